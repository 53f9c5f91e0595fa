/** The product browser without its page, opened from an order's item list. */

import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { onTestFinished, vi } from 'vitest'
import { reactive } from 'vue'
import { dialogos } from '@/base/mensagem/dialogos'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { textoVisivel } from '@/base/utils/textoSimples'
import type { ObjetoPedido, Observador } from '@/modulos/pedido/ObjetoPedido'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import type { ParametrosListagem } from '@/modulos/produto/RedirecionaListagem'
import { estadosPedido } from '@/telas/pedido/estados'
import {
  type Browser,
  PedidoProdutoBrowserItemController,
} from '@/telas/pedido/produtos/PedidoProdutoBrowserItemController'
import { idLocal, novoPedido } from './pedidos'
import { aguardaDialogo } from './popups'
import { configura } from './tabelas'

export interface OpcoesBrowser<C extends string> extends ParametrosListagem {
  /** For this test alone. */
  configuracoes?: ValoresConfiguracoes<C>
  /** The server's id of the customer. */
  cliente?: number
  tipoTransacao?: number
  prepara?: (pedido: ObjetoPedido) => unknown
}

/**
 * Prepares the order and the controller but does not open the browser, so a test can still act
 * before `abre`. The settings come first, because the order is created under them.
 */
export async function montaBrowser<C extends string>(opcoes: OpcoesBrowser<C> = {}) {
  const { configuracoes, cliente, tipoTransacao, prepara, ...parametros } = opcoes
  if (configuracoes) await configura(configuracoes)
  // The list of open dialogs is shared by the module, so whatever a test leaves open is closed
  // before it can meet the next test.
  onTestFinished(() => {
    for (const { fecha } of dialogos.abertos) fecha()
  })
  // Without a customer the lookup is skipped and `novoPedido` receives undefined.
  const idCliente = cliente && (await idLocal(cliente))
  const pedido = await novoPedido([], { idCliente, tipoTransacao, observa: reactive as Observador })
  await prepara?.(pedido)
  navegacao.registra(estadosPedido)
  // The history starts afresh at the item list and the browser goes on top, so that going back
  // leads to the item list.
  navegacao.vai('home-menu-lateral.pedido-manutencao.item', {}, { novaHistoria: true })
  navegacao.vai('home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe')
  return { pedido, tela: PedidoProdutoBrowserItemController(pedido, parametros) }
}

export async function abreBrowser<C extends string>(opcoes?: OpcoesBrowser<C>) {
  const { pedido, tela } = await montaBrowser(opcoes)
  await tela.abre()
  const browser = tela.browser.value as Browser
  return {
    pedido,
    browser,
    ids: () => browser.listagem.lista.visiveis.map(({ idProduto }) => idProduto),
    // The product must already have its record in `fichas`; for any other id this read throws.
    escolha: (idProduto: number) => (browser.fichas.get(idProduto) as Ficha).escolha,
    pesquisa(filtro: string) {
      // The search reads its filter from the state, so the state is set before the call.
      browser.listagem.estado.pesquisa = { filtro, campos: ['Produto.Descricao'], configuracao: { pesquisaPalavra: 1 } }
      return browser.listagem.pesquisar()
    },
  }
}

/** Types into the record of the pop-up that `toque` opens, and confirms it; where that is refused, gives it up. */
export async function digita(toque: Promise<void>, titulo: string, valores: object): Promise<void> {
  // `toque` is an action already under way that may be waiting for this dialog, so it is awaited
  // only at the end, once the dialog is closed.
  const { pagina, aceita, fecha } = await aguardaDialogo<{ dados: object; aoMudar?: (campo: string) => void }>(titulo)
  // Fields are filled in the order of the keys in `valores`, and `aoMudar` runs after each one, so
  // a later value can override what an earlier one caused.
  for (const [campo, valor] of Object.entries(valores)) {
    Object.assign(pagina.dados, { [campo]: valor })
    pagina.aoMudar?.(campo)
  }
  try {
    // A dialog without `aceita` closes with true, any other with the answer of `aceita`. If that
    // rejects, the failure is shown and the dialog closes without a value.
    fecha(!aceita || (await aceita()))
  } catch (erro) {
    await mostraFalha(erro)
    fecha()
  }
  await toque
}

/** The text of the alert that `toque` ends with. */
export async function alertaDe(toque: Promise<void>): Promise<string> {
  const { texto = '', fecha } = await aguardaDialogo('Atenção')
  fecha()
  await toque
  return textoVisivel(texto)
}

/** Waits for the full-screen window whose page gets this property. */
export function aguardaTela<P>(propriedade: string) {
  // Throwing is what makes `waitFor` try again, every 2 ms for up to 10 seconds. The presence of
  // the property is enough, even if its value is undefined.
  return vi.waitFor(
    () => {
      const dialogo = dialogos.abertos.find(({ propriedades = {} }) => propriedade in propriedades)
      if (!dialogo) throw new Error(`No window with ${propriedade}`)
      return { ...(dialogo.propriedades as P), fecha: dialogo.fecha }
    },
    { interval: 2, timeout: 10_000 },
  )
}
