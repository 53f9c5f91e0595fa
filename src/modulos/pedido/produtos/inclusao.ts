/** Adds the chosen products to the order: all of them, or none. */
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { ListaPrecoGrupoProduto } from '@/modulos/lista-preco/limites/ListaPrecoGrupoProduto'
import { ItemPedido } from '../ItemPedido'
import { TRANSACOES } from '../transacoes'
import { calculaTributacaoItens } from '../tributacao/tributosItem'
import type { Contexto } from './configuracoesBrowser'
import { criaItemPedido } from './criaItemPedido'
import type { Escolha } from './Escolha'
import type { Fichas } from './Fichas'

/** Fails with a `ValidaException`. If one `Escolha` is to blame, the exception's `indice` is its `key`. */
export async function executaValidacoes(
  escolhas: readonly Escolha[],
  contexto: Contexto & { fichas: Fichas },
): Promise<void> {
  if (!escolhas.length) throw new ValidaException('Selecione pelo menos 1 produto!')
  const emCaixas = escolhas.filter(({ idProduto }) => contexto.fichas.get(idProduto)?.utilizaGradeFechada)
  for (const escolha of emCaixas) validaTipoCaixa(escolha, contexto)
  for (const escolha of escolhas) validaLista(escolha, contexto)
  let sequencia = contexto.pedido.itens.length
  const itens = escolhas.flatMap((escolha) =>
    criaItemPedido(escolha, contexto).map((item) => {
      item.sequencia = ++sequencia
      item.indice = escolha.key
      item.itensGradeFechadaOriginal = escolha.itensGrade.filter(({ idGradeFechada }) => idGradeFechada)
      item.quantidadeEscolhida = escolha[contexto.configuracoes.transacaoCaixa.quantidade]
      return item
    }),
  )
  await ItemPedido.validaItens(itens, true)
  await ListaPrecoGrupoProduto.executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(itens)
}

/** Boxes are of one type: `criaItemPedido` makes no item of what was typed for another. */
function validaTipoCaixa(escolha: Escolha, { configuracoes: { transacaoCaixa } }: Contexto): void {
  const outra = TRANSACOES.find(({ tipo, quantidade }) => tipo !== transacaoCaixa.tipo && escolha[quantidade])
  if (!outra) return
  const produto = protegeTexto(escolha.produto.descricao ?? '')
  throw new ValidaException(
    `O item (${produto}) é pedido em caixas, que entram como ${transacaoCaixa.descricao}. ` +
      `A quantidade de ${outra.descricao} não pode ir junto.<br><br>Informe 0 em ${outra.descricao}!`,
    escolha.key,
  )
}

/** A representative with lists of his own has no price without one, and typing it wouldn't give him the list. */
function validaLista(escolha: Escolha, { configuracoes, fichas }: Contexto & { fichas: Fichas }): void {
  const isSemLista = !escolha.valorUnitario && !escolha.idListaPrecoProduto
  if (!isSemLista || !configuracoes.isPossuiListasRepresentante) return
  if (!fichas.get(escolha.idProduto)?.listasDisponiveis?.length) return
  const onde = configuracoes.isDesabilitaComboListaPreco ? 'do pedido em "ADICIONAIS"' : 'do produto'
  const produto = protegeTexto(escolha.produto.descricao ?? '')
  throw new ValidaException(
    `O valor unitário do item (${produto}) não foi informado!<br>Selecione a lista de preço ${onde}.`,
    escolha.key,
  )
}

/** Adds all the items at once, in memory only, and asks for their taxes without waiting. */
export function incluiItens(escolhas: readonly Escolha[], contexto: Contexto): void {
  const { pedido, configuracoes } = contexto
  const novos = escolhas.flatMap((escolha) => criaItemPedido(escolha, contexto))
  const idLista = escolhas.find(({ idListaPrecoProduto }) => idListaPrecoProduto)?.idListaPrecoProduto
  if (idLista && configuracoes.isAceitaListaCapaPedido && !configuracoes.isUtilizaListaPrecoCliente) {
    pedido.idListaPrecoProduto ||= idLista
  }
  const incluidos = novos.map((novo) => pedido.addItem(novo))
  pedido.somaItens()
  calculaTributacaoItens(incluidos).catch(() => {})
}
