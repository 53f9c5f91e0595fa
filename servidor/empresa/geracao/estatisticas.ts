/*
 * Adds up sales by representative and day in one map, then derives both the daily report and the
 * monthly commissions from it, so that the two rest on the same amounts. The map must be complete
 * before either is built. Returns are not drawn by lot: a day whose number divides by nine gives
 * back 4 percent, and both results apply that rule separately, so change it in both.
 */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { VENDEDORES } from './representantes'
import type { Venda } from './vendas'

/** Sales by day, and the commission of each month. */
export function estatisticas(calendario: Calendario, vendas: Venda[]): Record<string, Registro[]> {
  const dias = new Map<
    string,
    { idRepresentante: number; dia: number; valor: number; quantidade: number; peso: number }
  >()
  for (const { dia, idRepresentante, itens, total } of vendas) {
    // A Map compares object keys by identity, hence the text. The space keeps representative 1 on
    // day 23 apart from 12 on day 3.
    const chave = `${idRepresentante} ${dia}`
    const soma = dias.get(chave) ?? { idRepresentante, dia, valor: 0, quantidade: 0, peso: 0 }
    soma.valor += total
    for (const { produto, quantidade } of itens) {
      soma.quantidade += quantidade
      soma.peso += quantidade * produto.pesoLiquido
    }
    dias.set(chave, soma)
  }
  const relatorio = [...dias.values()].flatMap(({ idRepresentante, dia, valor, quantidade, peso }) =>
    // One day in nine brings goods back.
    [1, ...(dia % 9 ? [] : [2])].map((tipo) => {
      // Sales of 1000 with 30 pieces on day -18 give a second row of 40 and, as 1.2 is rounded up,
      // 2 pieces.
      const parte = tipo === 1 ? 1 : 0.04
      return {
        idRepresentante,
        dataFaturamento: calendario.dia(dia),
        tipo,
        valorTotal: arredonda(valor * parte),
        quantidadeTotal: Math.ceil(quantidade * parte),
        pesoTotal: arredonda(peso * parte, 3),
      }
    }),
  )

  const comissoes = VENDEDORES.flatMap(({ id, tipo }) =>
    Array.from({ length: 12 }, (_, indice) => {
      const { primeiro, ultimo } = calendario.mes(-indice)
      const doMes = [...dias.values()].filter(
        ({ idRepresentante, dia }) => idRepresentante === id && dia >= primeiro && dia <= ultimo,
      )
      const faturado = arredonda(doMes.reduce((total, { valor }) => total + valor, 0))
      // Rounded once for the month, so it can differ by cents from the report's daily rows.
      const devolvido = arredonda(doMes.reduce((total, { dia, valor }) => total + (dia % 9 ? 0 : valor * 0.04), 0))
      const percentualComissao = tipo === 1 ? 6 : 4
      const valorComissao = arredonda(((faturado - devolvido) * percentualComissao) / 100)
      // Falls on months 1, 5 and 9 back. A month without sales still has its row, which then ends
      // at -500.
      const valorAdiantamento = indice % 4 === 1 ? 500 : 0
      return {
        idRepresentante: id,
        dataInicialApuracao: calendario.dia(primeiro),
        dataFinalApuracao: calendario.dia(ultimo),
        situacao: indice ? 2 : 1,
        valorFaturado: faturado,
        valorDevolvido: devolvido,
        percentualComissao,
        valorComissao,
        valorAdiantamento,
        valorLiquido: arredonda(valorComissao - valorAdiantamento),
      }
    }),
  )
  // What each gets in advance on the month that runs.
  const { primeiro } = calendario.mes(0)
  const adiantamentos = VENDEDORES.map(({ id }) => ({
    idRepresentante: id,
    dataInicialApuracao: calendario.dia(primeiro),
    dataFinalApuracao: calendario.dia(primeiro + 14),
    situacao: 3,
    valorLiquido: 500,
  }))
  return { RelatorioMobile: relatorio, ApuracaoComissaoRepresentante: [...comissoes, ...adiantamentos] }
}
