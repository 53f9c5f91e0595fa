/** What the orders on the phone add up to, month by month over the last year. */
import { leData, MESES } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import { relogio } from '@/plataforma/relogio'

/** Oldest month first, the current one last. */
export interface Grafico {
  /** "Jan/26" */
  labels: string[]
  /** One series: the months' sums with two decimals. */
  data: [string[]]
}

const QUANTIDADE_MESES = 12

/** Every order counts, whatever its position, in the local month of its inclusion. */
export async function buscaGraficoPedidos(): Promise<Grafico> {
  const { linhas } = await BaseDados.consulta('SELECT Data_Inclusao, Valor_Total FROM Pedido')
  const somas = new Map<number, number>()
  for (const [dataInclusao, valorTotal] of linhas) {
    const data = leData(dataInclusao)
    if (data) somas.set(mesCorrido(data), (somas.get(mesCorrido(data)) ?? 0) + (Number(valorTotal) || 0))
  }
  const primeiro = mesCorrido(relogio.agora()) - QUANTIDADE_MESES + 1
  const meses = Array.from({ length: QUANTIDADE_MESES }, (_, i) => primeiro + i)
  return { labels: meses.map(rotulo), data: [meses.map((mes) => (somas.get(mes) ?? 0).toFixed(2))] }
}

/** Months counted from the year 0. */
function mesCorrido(data: Date): number {
  return data.getFullYear() * 12 + data.getMonth()
}

function rotulo(mes: number): string {
  return `${MESES[mes % 12]?.slice(0, 3)}/${String(Math.floor(mes / 12)).slice(-2)}`
}
