/** What a customer was billed: by month, and by day within a month. */
import { addMonths } from 'date-fns'
import { filtros } from '@/base/filtros/filtros'
import { navegacao } from '@/base/navegacao/navegacao'
import { type BlocoPeriodo, criaMes, emReais, type Mes, somaPor } from '@/componentes/consulta/blocos'
import { criaConsulta } from '@/componentes/consulta/criaConsulta'
import { NotaFiscal, type SomaFaturada } from '@/modulos/nota-fiscal/NotaFiscal'

export function NotaFiscalEstatisticaController({ idCliente }: { idCliente: number }) {
  return {
    lista: criaConsulta(async () =>
      somaPor('mes', await NotaFiscal.buscaItensNotaFiscalCustom(idCliente), dia, valores),
    ),

    vaiNotaFiscalEstatisticaDiario({ data }: BlocoPeriodo): void {
      navegacao.vai('home-menu-lateral.nota-fiscal-estatistica-diario', { idCliente, data })
    },
  }
}

export function NotaFiscalEstatisticaDiarioController({ idCliente, data }: { idCliente: number; data: Date }) {
  const lista = criaConsulta(async () => {
    const somas = await NotaFiscal.buscaItensNotaFiscalCustom(idCliente, mes.inicio, addMonths(mes.inicio, 1))
    return somaPor('dia', somas, dia, valores)
  })
  const mes: Mes = criaMes(data, lista)

  return {
    lista,
    mes,

    vaiNotaFiscalEstatisticaDia(bloco: BlocoPeriodo): void {
      navegacao.vai('home-menu-lateral.nota-fiscal-listagem', { idCliente, data: bloco.data })
    },
  }
}

const dia = (soma: SomaFaturada) => soma.dataEmissaoOrdenacao

/** Items of neither CFOP type count in the total alone. */
function valores(somas: SomaFaturada[]) {
  return emReais({
    Cobrança: NotaFiscal.calculaTotal(filtros.tipoCfop(somas, 'C')),
    Remessa: NotaFiscal.calculaTotal(filtros.tipoCfop(somas, 'R')),
    TOTAL: NotaFiscal.calculaTotal(somas),
  })
}
