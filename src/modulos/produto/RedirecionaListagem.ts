/** Opens the product listings: by groups, straight as a list, or by quick navigation, as the company prefers. */

import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { NavegacaoRapida } from '@/empresa/configurador/NavegacaoRapida'

const PRODUTOS = 'home-menu-lateral.produto-listagem'
const PEDIDO = 'home-menu-lateral.pedido-manutencao.produto-browser-item'

export type EstadoAgrupador = typeof PRODUTOS | typeof PEDIDO
export type EstadoListagem = `${EstadoAgrupador}-detalhe`
const detalhe = (estado: EstadoAgrupador): EstadoListagem => `${estado}-detalhe`

export type ParametrosListagem = {
  /** The groups chosen, or the first rows only. */
  filtro?: Filtro
  /** The groups chosen, as a text. */
  chave?: string
  navegacaoRapida?: boolean
  quantidadeLinhasGrid?: number
  /** The order whose products are chosen; none in the catalogue. */
  parametro?: object
}

export const RedirecionaListagem = {
  /** The product catalogue, from the home screen. */
  async produto(): Promise<void> {
    navegacao.limpaMantidas()
    await abre('Produto', PRODUTOS)
  },

  /** The order's item screen. An order built from the customer's history goes straight to its list. */
  async produtoBrowserItem(pedido: { dadosHistorico?: { idCliente?: number } }): Promise<void> {
    await abre('ProdutoBrowserItem', PEDIDO, { parametro: pedido }, !!pedido.dadosHistorico?.idCliente)
  },

  /** A list that starts with the first rows only; typing finds the others. */
  async navegacaoRapida(stateDestino: EstadoListagem, quantidadeLinhasGrid?: number): Promise<void> {
    const filtro = await Configuracoes.getQuantidadeRegistrosNavegacaoRapida().then(
      (limite) => NavegacaoRapida.getFiltroLimite(undefined, limite),
      () => undefined,
    )
    navegacao.vai(stateDestino, { filtro, navegacaoRapida: true, quantidadeLinhasGrid: linhas(quantidadeLinhasGrid) })
  },

  /** Where the grouping screen leads after its last level. */
  redirecionaStateDestino(
    stateDestino: EstadoListagem,
    filtro?: Filtro,
    chave?: string,
    parametro?: object,
    quantidadeLinhasGrid?: number,
  ): void {
    navegacao.vai(stateDestino, {
      filtro,
      chave,
      parametro,
      quantidadeLinhasGrid: linhas(quantidadeLinhasGrid),
    })
  },
}

async function abre(
  entidade: string,
  agrupador: EstadoAgrupador,
  parametros?: { parametro: object },
  semGrupos = false,
): Promise<void> {
  const layout = ConfiguradorGrid.busca(entidade)
  if (!layout) return navegacao.vai(agrupador, parametros)
  const { quantidadeLinhasGrid } = layout
  if (await isNavegacaoRapida()) await RedirecionaListagem.navegacaoRapida(detalhe(agrupador), quantidadeLinhasGrid)
  else if (layout.agrupadores?.[0] && !semGrupos) navegacao.vai(agrupador, parametros)
  else navegacao.vai(detalhe(agrupador), { quantidadeLinhasGrid: linhas(quantidadeLinhasGrid) })
}

/** A setting that can't be read costs nobody his products. */
async function isNavegacaoRapida(): Promise<boolean> {
  try {
    return await Configuracoes.isModoBuscaProdutosNavegacaoRapida()
  } catch (erro) {
    Log.error(erro)
    return false
  }
}

const linhas = (quantidade?: number) => quantidade || Configuracoes.constantes.QUANTIDADE_LINHAS_GRID.PADRAO
