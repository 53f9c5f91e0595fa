/**
 * What is chosen in the product browser, in the order of choice, and every way to change it.
 *
 * A quantity counts at once. Its price follows in a queue, one change after the other, and the totals follow the price.
 */
import { Log } from '@/base/log/Log'
import { semRuido } from '@/modulos/grade/rateio'
import { CondicaoListaPrecoProduto } from '@/modulos/lista-preco/CondicaoListaPrecoProduto'
import type { Preco } from '@/modulos/lista-preco/faixas'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { isAbaixoMinima, isForaMultipla } from '@/modulos/produto/quantidadeVenda'
import { seisEntradas } from '../calculo/cascata'
import type { Contexto } from './configuracoesBrowser'
import { avaliaEscolha } from './criaItemPedido'
import { definePreco, type Escolha, produtoPossuiQuantidade, SEM_QUANTIDADE } from './Escolha'
import type { Fichas } from './Fichas'
import type { Ficha } from './leFichas'

export type Selecao = ReturnType<typeof criaSelecao>

export function criaSelecao(contexto: Contexto, fichas: Fichas) {
  const { pedido, configuracoes } = contexto
  /** Each with a plain copy of its `valorVenda`, so that summing them at every tap stays fast. */
  const escolhidas = new Map<Escolha['key'], { escolha: Escolha; valor: number }>()
  /** The choices whose quantity has changed and whose price is yet to be reloaded. */
  const semPreco = new Set<Escolha>()
  const resumo = pedido.observa({
    itensSelecionados: 0,
    valorItensSelecionados: 0,
    /** The id of the product that the last inclusion refused, until the next change. */
    produtoInconsistente: undefined as number | undefined,
  })
  let fila: Promise<unknown> = Promise.resolve()

  const fichaDe = ({ idProduto }: Escolha) => fichas.get(idProduto) as Ficha
  /** A product with a chosen combination isn't ordered as itself. */
  const isSubstituida = (escolha: Escolha) => !escolha.combinacao && fichaDe(escolha).itensCombinacao.length > 0

  function enfileira(trabalho: () => Promise<void>): Promise<void> {
    const feito = fila.then(trabalho)
    fila = feito.catch(() => {})
    return feito
  }

  /** Never fails: a price that can't be read is asked for again at the next change, and before the inclusion. */
  function altera(escolha: Escolha, mudancas: Partial<Escolha>): Promise<void> {
    Object.assign(escolha, mudancas)
    const ficha = fichaDe(escolha)
    if (escolha.combinacao) registraCombinacao(escolha, ficha)
    if (isSubstituida(escolha)) {
      const valorUnitario = escolha.precoDigitado ?? escolha.valorUnitarioPadrao
      Object.assign(escolha, SEM_QUANTIDADE, { itensGrade: [], valorUnitario })
    }
    registra(escolha)
    if (escolha.combinacao || !ficha.utilizaBotaoCombinacao) avisa(escolha)
    semPreco.add(escolha)
    return enfileira(() => recarregaPreco(escolha)).catch(Log.error)
  }

  /** Moves the combination to the end of `itensCombinacao`, or removes it when it has no quantity. */
  function registraCombinacao(escolha: Escolha, ficha: Ficha): void {
    escolhidas.delete(escolha.key)
    const outras = ficha.itensCombinacao.filter(({ key }) => key !== escolha.key)
    ficha.itensCombinacao = produtoPossuiQuantidade(escolha) ? [...outras, escolha] : outras
  }

  function registra(escolha: Escolha): void {
    if (produtoPossuiQuantidade(escolha)) escolhidas.set(escolha.key, { escolha, valor: escolha.valorVenda })
    else escolhidas.delete(escolha.key)
    resumo.itensSelecionados = escolhidas.size
    resumo.produtoInconsistente = undefined
  }

  function avisa(escolha: Escolha): void {
    const { produto } = escolha
    escolha.produtoAlerta = configuracoes.isAlertaQuantidadeMultiplaProduto && isForaMultipla(escolha, produto)
    escolha.produtoAlertaQuantidadeMinima =
      configuracoes.isAlertaQuantidadeMinimaProduto && isAbaixoMinima(escolha, produto)
  }

  /** A new standard price replaces a typed one, except where the typed one applies to the product's combinations. */
  async function recarregaPreco(escolha: Escolha): Promise<void> {
    if (!semPreco.delete(escolha)) return
    try {
      const { idListaPrecoProduto } = escolha
      const preco = idListaPrecoProduto ? await buscaPreco(escolha, idListaPrecoProduto) : undefined
      if (!preco || preco.preco === escolha.valorUnitarioPadrao) return
      const { precoDigitado } = escolha
      definePreco(escolha, preco)
      if (precoDigitado && isSubstituida(escolha))
        Object.assign(escolha, { precoDigitado, valorUnitario: precoDigitado })
    } catch (erro) {
      semPreco.add(escolha)
      throw erro
    } finally {
      calculaValores(escolha)
    }
  }

  async function buscaPreco({ idProduto, quantidade }: Escolha, idListaPrecoProduto: number): Promise<Preco> {
    const daLista = await ListaPrecoPedido.buscaPreco(idListaPrecoProduto, idProduto, quantidade)
    const item = { idProduto, idListaPrecoProduto }
    return ListaPrecoPedido.getPrecoItem(item, daLista, configuracoes.isPossuiListasRepresentante)
  }

  /** Recalculates the product with all its chosen combinations: they copy its fields and share its surcharge. */
  function calculaValores(alterada: Escolha): void {
    const { escolha, itensCombinacao } = fichaDe(alterada)
    avaliaEscolha(escolha, contexto, itensCombinacao)
    for (const { key } of [escolha, ...itensCombinacao]) {
      const escolhida = escolhidas.get(key)
      if (escolhida) escolhida.valor = escolhida.escolha.valorVenda
    }
    somaValores()
  }

  function somaValores(): void {
    let total = 0
    for (const { valor } of escolhidas.values()) total += valor
    resumo.valorItensSelecionados = total
  }

  return {
    resumo,
    escolhas: (): Escolha[] =>
      [...escolhidas.values()].map(({ escolha }) => escolha).filter((escolha) => !isSubstituida(escolha)),
    altera,

    adicionaQuantidade(escolha: Escolha): Promise<void> {
      const { quantidade } = configuracoes.transacao
      return altera(escolha, { [quantidade]: semRuido(escolha[quantidade] + 1) })
    },

    /** Takes one away; a quantity below 1 is left as it is. */
    diminuiQuantidade(escolha: Escolha): Promise<void> {
      const { quantidade } = configuracoes.transacao
      const atual = escolha[quantidade]
      return altera(escolha, { [quantidade]: atual >= 1 ? semRuido(atual - 1) : atual })
    },

    /** List, price and discount change together, in the chosen combinations too; or, when a read fails, none of them. */
    trocaLista(escolha: Escolha, idListaPrecoProduto: number): Promise<void> {
      return enfileira(async () => {
        const { percentualDesconto, itensDesconto } = escolha
        const naLista = { idListaPrecoProduto, percentualDesconto, itensDesconto: seisEntradas(itensDesconto) }
        const todas = [escolha, ...fichaDe(escolha).itensCombinacao]
        const [precos] = await Promise.all([
          Promise.all(todas.map(async (cada) => [cada, await buscaPreco(cada, idListaPrecoProduto)] as const)),
          CondicaoListaPrecoProduto.inicializaPercentualCondicaoPagamentoLista(
            naLista,
            pedido,
            escolha.precoHistorico === undefined ? escolha.idListaPrecoProduto : undefined,
          ),
        ])
        for (const [cada, preco] of precos) definePreco(Object.assign(cada, naLista), preco)
        resumo.produtoInconsistente = undefined
        calculaValores(escolha)
      })
    },

    /** Chooses the products that were read with a quantity: the past sales that the order repeats. */
    preseleciona(lidas: readonly Ficha[]): void {
      for (const { escolha } of lidas) if (produtoPossuiQuantidade(escolha)) registra(escolha)
      somaValores()
    },

    /** Waits until every change has its price, even one made during the wait; fails when a price can't be read. */
    async aguardaPrecos(): Promise<void> {
      let esperada: Promise<unknown>
      do {
        const faltam = [...semPreco].map((escolha) => enfileira(() => recarregaPreco(escolha)))
        esperada = fila
        await Promise.all([...faltam, esperada])
      } while (esperada !== fila)
    },

    /** Returns a function that is true as long as nothing has changed since this call. */
    marca(): () => boolean {
      const marcada = fila
      return () => marcada === fila
    },
  }
}
