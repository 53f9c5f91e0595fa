/** Reads product labels one after the other: seven digits of product, four of combination. */
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { Falha, textoDaFalha } from '@/base/utils/Falha'
import { leNumero, Parse } from '@/base/utils/Parse'
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { BloqueioVendaGrade } from '@/modulos/grade/BloqueioVendaGrade'
import { GradeNormalAceitacao } from '@/modulos/grade/GradeNormalAceitacao'
import { GradeNormalItem } from '@/modulos/grade/GradeNormalItem'
import type { EntradaGrade, ProdutoGrade } from '@/modulos/grade/rateio'
import { leitor } from '@/plataforma/leitor'

export interface ItemEscaneado {
  idProduto: number
  idCombinacao: number
  quantidade: number
  descricaoProduto?: string
  descricaoCombinacao?: string
}

type Etiquetado = Partial<Pick<ItemEscaneado, 'idProduto' | 'idCombinacao'>>

const DIGITOS = { PRODUTO: 7, COMBINACAO: 4 }

export const Scanner = {
  /** The quantities that the company offers to choose from before scanning. */
  async busca(): Promise<number[]> {
    const linhas = await BaseDados.buscar('ConfiguradorGenericoValor', { chavePai: 'scanner' })
    return linhas.length ? linhas.map(({ valor }) => Parse.Float(valor, 3)) : [1]
  },

  /**
   * Scans until the user leaves the camera, and returns the accepted labels in the order read. A label already in
   * `itens` is refused as a duplicate. If the camera fails, the labels read so far are still returned.
   */
  async startScanner(itens: readonly Etiquetado[], quantidade: number): Promise<ItemEscaneado[]> {
    const doPedido = new Set(itens.filter(({ idCombinacao }) => idCombinacao !== undefined).map(montaEtiqueta))
    const aceitos = new Map<string, ItemEscaneado>()

    async function aoLer(codigo: string): Promise<void> {
      try {
        const lido = await processaItemEscaneado(codigo, quantidade)
        if (doPedido.has(codigo) || aceitos.has(codigo)) await Mensagem.alerta(mensagemDuplicado(lido))
        else aceitos.set(codigo, lido)
      } catch (erro) {
        if (!(erro instanceof ValidaException)) Log.error(erro)
        const motivo = textoDaFalha(erro)
        await Mensagem.alerta(`Código de barras <b>${protegeTexto(codigo)}</b> inválido! <br/><b>Motivo:</b> ${motivo}`)
      }
    }

    try {
      await leitor.leVarios(
        `Posicione o código de barras na área do scanner.\nQuantidade selecionada: ${quantidade}`,
        aoLer,
      )
    } catch (erro) {
      Log.error(erro)
      const texto = protegeTexto(erro instanceof Error ? erro.message : String(erro))
      await Mensagem.alerta(`Não foi possível ler o código de barras (Erro: ${texto})`)
    }
    return [...aceitos.values()]
  },

  /** Refuses a fraction for a product that is sold in sizes. */
  async isQuantidadeGradeNaoInteira(idGrade: number | undefined, quantidade: number): Promise<void> {
    if (!Number.isInteger(quantidade) && (await GradeNormalItem.isPossuiGrade(idGrade))) {
      throw new ValidaException('Não é possível adicionar quantidade com decimais em itens com grade!')
    }
  },

  /** The whole quantity on the product's first size that isn't blocked; no split where there is none. */
  async geraGradeItemScanner(produto: ProdutoGrade, quantidade: number): Promise<EntradaGrade[]> {
    if (!produto.idGrade) return []
    const [posicoes, bloqueios] = await Promise.all([
      GradeNormalItem.busca(produto.idGrade),
      BloqueioVendaGrade.busca(produto.idProduto),
    ])
    const livre = GradeNormalAceitacao.getTamanhos(posicoes, produto).find(
      ({ itemGrade }) => !bloqueios.some(({ ocorrencia }) => ocorrencia === itemGrade),
    )
    return livre ? [{ itemGrade: livre.itemGrade, quantidade }] : []
  },
}

/** Fails with the reason for which the label is refused. */
async function processaItemEscaneado(codigo: string, quantidade: number): Promise<ItemEscaneado> {
  if (codigo.length <= DIGITOS.COMBINACAO) throw new ValidaException('Não possui o mínimo de 5 caracteres')
  const idProduto = leNumero(codigo.slice(0, -DIGITOS.COMBINACAO))
  const idCombinacao = leNumero(codigo.slice(-DIGITOS.COMBINACAO))
  if (!Number.isFinite(idProduto + idCombinacao)) {
    throw new ValidaException('Código do produto ou da combinação não são números válidos!')
  }
  const produto = await BaseDados.buscarPrimeiro('Produto', { idProduto }).catch(falhaAoLer('produto'))
  const combinacao = await BaseDados.buscarPrimeiro('Combinacao', { idProduto, idCombinacao }).catch(
    falhaAoLer('combinação'),
  )
  if (!produto || !combinacao) throw new ValidaException('Produto/combinação não existentes na base de dados!')
  if (produto.inativo || !combinacao.ativo) throw new ValidaException('Produto/combinação inativo!')
  await Scanner.isQuantidadeGradeNaoInteira(produto.idGrade, quantidade)
  const descricoes = { descricaoProduto: produto.descricao, descricaoCombinacao: combinacao.descricao }
  return { idProduto, idCombinacao, quantidade, ...descricoes }
}

const falhaAoLer = (registro: string) => (erro: unknown) => {
  throw new Falha(`Falha ao ler ${registro} na base de dados`, erro)
}

function montaEtiqueta({ idProduto, idCombinacao }: Etiquetado): string {
  return String(idProduto).padStart(DIGITOS.PRODUTO, '0') + String(idCombinacao).padStart(DIGITOS.COMBINACAO, '0')
}

function mensagemDuplicado(lido: ItemEscaneado): string {
  const produto = `Produto: ${lido.idProduto} ${lido.descricaoProduto ?? ''}`
  const combinacao = lido.idCombinacao ? ` (Combinação ${lido.idCombinacao} ${lido.descricaoCombinacao ?? ''})` : ''
  return `Item duplicado!! <br/><b>${protegeTexto(produto + combinacao)}</b>`
}
