/** What a customer still owes, as the ERP last told. */
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import type { TitulosAbertos as RegistroTitulo } from '@/dados/model/faturamento'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { acrescenta, VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'

const CHAVE = ['idCliente', 'numero', 'desdobramento', 'parcela', 'sigla'] as const
export type ChaveTitulo = Pick<RegistroTitulo, (typeof CHAVE)[number]>

export const TitulosAbertos = {
  /** As the company's layout lists them; key, amount and due date come along even where it names none of them. */
  async busca(idCliente: number) {
    const dados = VisaoDinamicaDados.monta('TitulosAbertos')
    for (const campo of [...CHAVE, 'valor', 'dataVencimento']) {
      acrescenta(dados.colunas, dados.tabela.getColunaNomeVariavel(campo))
    }
    return VisaoDinamica.buscarDados<RegistroTitulo>('TitulosAbertos', { idCliente }, undefined, dados)
  },

  async carregar(chave: ChaveTitulo): Promise<RegistroTitulo | undefined> {
    // Compared here: parts of the key may be unset, and in the database those would match nothing.
    const titulos = await BaseDados.buscar('TitulosAbertos', { idCliente: chave.idCliente })
    return titulos.find((titulo) => CHAVE.every((campo) => titulo[campo] === chave[campo]))
  },
}

/** A title due today, or without a due date, isn't overdue. */
export function totalizaValores(titulos: readonly RegistroTitulo[], hoje: Date) {
  let vencido = 0
  let vencer = 0
  for (const { dataVencimento = hoje, valor = 0 } of titulos) {
    if (Data.isDataMaiorIgualDataAtual(dataVencimento, hoje)) vencer += valor
    else vencido += valor
  }
  return { vencido, vencer, total: vencer + vencido }
}
