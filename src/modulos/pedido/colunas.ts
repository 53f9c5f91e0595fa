import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Registro } from '@/dados/db/Entidades'

/** Picks from `dados` every column of the company's dictionary, including those that the record types don't declare. */
export function colunasDe(entidade: 'Pedido' | 'ItemPedido' | 'ItemNotaFiscal', dados: object): Registro {
  const valores: Registro = {}
  for (const { variavel } of BaseDadosEntidade.get(entidade, BaseDados.getConexao()).colunas) {
    valores[variavel] = (dados as Registro)[variavel]
  }
  return valores
}
