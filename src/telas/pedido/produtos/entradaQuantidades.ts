/** The ways in which a product or a combination gets its quantities: plus and minus, the pop-up, and the grids. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { equivale } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import { somaQuantidades } from '@/modulos/grade/rateio'
import { ListaPrecoValidaQuantidadeMinima } from '@/modulos/lista-preco/limites/ListaPrecoValidaQuantidadeMinima'
import { arredonda, numero } from '@/modulos/pedido/calculo/numeros'
import { criaItemPedido } from '@/modulos/pedido/produtos/criaItemPedido'
import { type Escolha, produtoPossuiQuantidade, type Quantidades, tamanhosDe } from '@/modulos/pedido/produtos/Escolha'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import { validaAumento } from '@/modulos/pedido/produtos/validaAumento'
import { TRANSACOES, type Transacao } from '@/modulos/pedido/transacoes'
import { ProdutoValidaQuantidade } from '@/modulos/produto/ProdutoValidaQuantidade'
import { aceitaGrade } from '../grade/aceitaGrade'
import type { EstadoBrowser } from './estadoBrowser'
import pagina from './pedido-item-template-quantidade.vue'

export type EntradaQuantidades = ReturnType<typeof criaEntradaQuantidades>

const USA_GRADE =
  'Este produto está configurado que utiliza grade. Por favor utilize o botão de grade para informar as quantidades!'
const USA_COMBINACAO =
  'Este produto está configurado que utiliza combinação. Por favor utilize o botão de combinação para informá-las!'
const CASAS_QUANTIDADE_UNICA = 3

/** Each operation is for the product itself, unless it is given one of its combinations; a refusal is thrown. */
export function criaEntradaQuantidades(estado: EstadoBrowser) {
  const { configuracoes, selecao } = estado

  /** From 0 a quantity can only rise, so a blocked repeat is refused before the pop-up opens, not after the typing. */
  function validaAbertura(escolha: Escolha, campo: keyof Quantidades): void {
    if (!escolha[campo]) validaAumento(escolha, { [campo]: 1 }, estado)
  }

  /** Only warns about the minimum and the multiple; refusing is left to `executaValidacoes`. */
  async function avisaQuantidade(escolha: Escolha): Promise<void> {
    const [item] = criaItemPedido(escolha, estado)
    await ListaPrecoValidaQuantidadeMinima.valida(item).catch(avisaRecusa)
    if (!escolha.quantidade) return
    if (escolha.produtoAlerta) await Mensagem.alerta(ProdutoValidaQuantidade.montaMensagemQuantidadeMultipla(item))
    if (escolha.produtoAlertaQuantidadeMinima) {
      await Mensagem.alerta(ProdutoValidaQuantidade.montaMensagemQuantidadeMinima(item))
    }
  }

  /** False when the user gives up, or the product has no grid. */
  async function aceitaGradeTipo(escolha: Escolha, { tipo, descricao, quantidade }: Transacao): Promise<boolean> {
    validaAbertura(escolha, quantidade)
    const itensGrade = tamanhosDe(escolha, tipo)
    const outroTipo = tipo === configuracoes.transacao.tipo ? undefined : descricao
    const aceita = await aceitaGrade({ ...escolha, itensGrade, quantidade: escolha[quantidade], outroTipo })
    if (!aceita) return false
    validaAumento(escolha, { [quantidade]: aceita.quantidade }, estado)
    const dosOutros = escolha.itensGrade.filter((entrada) => !itensGrade.includes(entrada))
    const novos = aceita.itensGrade.map((entrada) => ({ ...entrada, tipoTransacao: tipo }))
    await selecao.altera(escolha, { itensGrade: [...dosOutros, ...novos], [quantidade]: aceita.quantidade })
    return true
  }

  return {
    adicionaQuantidade(ficha: Ficha, escolha = ficha.escolha): Promise<void> {
      validaPasso(ficha, escolha)
      const { quantidade } = configuracoes.transacao
      validaAumento(escolha, { [quantidade]: escolha[quantidade] + 1 }, estado)
      return selecao.adicionaQuantidade(escolha)
    },

    diminuiQuantidade(ficha: Ficha, escolha = ficha.escolha): Promise<void> {
      validaPasso(ficha, escolha)
      return selecao.diminuiQuantidade(escolha)
    },

    async aceitacaoQuantidade(ficha: Ficha, escolha = ficha.escolha): Promise<void> {
      if (ficha.utilizaBotaoCombinacao && !escolha.combinacao) throw recusa(USA_COMBINACAO)
      // The product's pop-up has no quantities of its combinations.
      if (configuracoes.isQuantidadeNoProduto && !escolha.combinacao) return
      const { isQuantidadePorTipo: isPorTipo } = configuracoes
      const tipos = isPorTipo ? configuracoes.transacoesOferecidas : [configuracoes.transacao]
      if (tipos.length === 1 && tipos[0]) validaAbertura(escolha, tipos[0].quantidade)
      const casasProduto = numero(ficha.produto.casasDecimaisQuantidade)
      const casas = isPorTipo ? casasProduto : CASAS_QUANTIDADE_UNICA
      const porTipo = (valor: (campo: keyof Quantidades) => number | undefined): Partial<Quantidades> =>
        Object.fromEntries(tipos.map(({ quantidade }) => [quantidade, valor(quantidade)]))

      const dados = reactive(porTipo((campo) => escolha[campo] || undefined))
      // Whole pieces are shown without decimals.
      const propriedades = {
        produto: ficha.produto.descricao,
        combinacao: escolha.combinacao?.descricao,
        dados,
        tipos,
        casas: isPorTipo || casasProduto ? casas : undefined,
        casasProduto,
        isPorTipo,
      }
      const aceita = () => aceitaAumento(escolha, dados, estado)
      if (!(await abrePopup({ titulo: 'Quantidade', pagina, propriedades, aceita }))) return
      await selecao.altera(
        escolha,
        porTipo((campo) => arredonda(numero(dados[campo]), casas)),
      )
      if (isPorTipo && produtoPossuiQuantidade(escolha)) await avisaQuantidade(escolha)
    },

    async aceitacaoGrade(ficha: Ficha, escolha = ficha.escolha): Promise<void> {
      // A box may go without a combination, sizes may not.
      const isTamanhoCombinado = ficha.utilizaBotaoCombinacao && ficha.utilizaBotaoGrade && !ficha.utilizaGradeFechada
      if (!escolha.combinacao && (isTamanhoCombinado || ficha.itensCombinacao.length)) throw recusa(USA_COMBINACAO)
      const informadas = TRANSACOES.filter(({ quantidade }) => escolha[quantidade])
      // Where some are split already, "Cancelar" on theirs must not bar the way to the others.
      const faltam = informadas.filter(
        ({ tipo, quantidade }) => !equivale(somaQuantidades(tamanhosDe(escolha, tipo)), escolha[quantidade]),
      )
      const tipos = [faltam, informadas].find(({ length }) => length) ?? [configuracoes.transacao]
      for (const transacao of ficha.utilizaGradeFechada ? [configuracoes.transacaoCaixa] : tipos) {
        if (!(await aceitaGradeTipo(escolha, transacao))) return
      }
    },
  }
}

/** For a pop-up's "Ok": a refused repeat keeps it open, with all else that was typed in it. */
export function aceitaAumento(escolha: Escolha, dados: Partial<Quantidades>, estado: EstadoBrowser): true {
  validaAumento(escolha, dados, estado)
  return true
}

/** For checks that only warn while a row is edited: a refusal is shown, any other failure is only logged. */
export async function avisaRecusa(erro: unknown): Promise<void> {
  if (erro instanceof ValidaException) await Mensagem.alerta(erro.mensagem)
  else Log.error(erro)
}

/** Refuses plus and minus for a product with a grid or combinations. A row shows them before its `Ficha` is read. */
function validaPasso(ficha: Ficha, escolha: Escolha): void {
  if (ficha.utilizaBotaoCombinacao && !escolha.combinacao) throw recusa(USA_COMBINACAO)
  if (ficha.utilizaBotaoGrade) throw recusa(USA_GRADE)
}

const recusa = (texto: string) => new ValidaException(justificado(texto))
