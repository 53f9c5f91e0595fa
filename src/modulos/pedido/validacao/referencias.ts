/**
 * What becomes of an order when the office deletes a row that it refers to. Only the foreign keys that the company's
 * dictionary declares count.
 */
import { Sessao } from '@/base/sessao/Sessao'
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { ErroValidacao, ReferenciaExcluida, validaCampo } from '@/dados/db/BaseDadosCampoValidador'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Pedido } from '@/dados/model/pedidos'
import { numero } from '../calculo/numeros'
import { DESCONTOS_ESPECIAIS } from '../condicoes/DescontoEspecial'
import type { ObjetoPedido } from '../ObjetoPedido'

/** An order can do without these, and not every company's forms have them. */
const DISPENSAVEIS = ['idLocalCobranca', 'idEspecieSaida'] as const

const RECUSAS_CAPA: Record<string, string> = {
  idTransportador: 'O transportador do pedido não existe mais!<br>Selecione outro em "ADICIONAIS".',
  idTransportadorRedespacho: 'O redespacho do pedido não existe mais!<br>Selecione outro em "ADICIONAIS".',
  idListaPrecoProduto: 'A lista de preço do pedido não existe mais!<br>Abra "ADICIONAIS", selecione outra e confirme.',
  idVendedorInterno: 'O vendedor interno do pedido não existe mais!<br>Selecione outro em "ADICIONAIS".',
  idRepresentante: 'O representante do pedido não existe mais!<br>Selecione o cliente novamente.',
}

/** The order would take the same one again. */
const PROPRIO_EXCLUIDO = 'O seu cadastro de representante não existe mais!<br>Peça à empresa que o refaça e sincronize.'

const RECUSAS_ITEM: Record<string, (item: string) => string> = {
  idProduto: (item) => `O produto do item ${item} não existe mais!<br>Exclua o item do pedido.`,
  idCombinacao: (item) => `A combinação do item ${item} não existe mais!<br>Exclua o item e inclua outra combinação.`,
  idGradeFechada: (item) =>
    `A grade fechada do item ${item} não existe mais!<br>Exclua o item e inclua o produto novamente.`,
  idListaPrecoProduto: (item) => `A lista de preço do item ${item} não existe mais!<br>Selecione outra no item.`,
}

/** Takes a deleted collection place and outbound type off the order; it gets no other in their place. */
export async function retiraDispensaveis(pedido: ObjetoPedido): Promise<void> {
  for (const campo of await buscaExcluidos(pedido, DISPENSAVEIS)) pedido[campo] = undefined
}

/** Takes deleted special discounts off the order, with their percentages, and names them. */
export async function retiraDescontosExcluidos(pedido: ObjetoPedido): Promise<string[]> {
  const excluidos = await buscaExcluidos(
    pedido,
    DESCONTOS_ESPECIAIS.map(({ id }) => id),
  )
  return DESCONTOS_ESPECIAIS.filter(({ id }) => excluidos.includes(id)).map((campos) => {
    const nome = nomeDesconto(pedido, campos)
    Object.assign(pedido, { [campos.id]: 0, [campos.percentual]: 0 })
    return nome
  })
}

/** Puts the refusal of a missing row in words that help the user; for a `catch`. */
export function explicaReferencia(pedido: ObjetoPedido): (erro: unknown) => never {
  return (erro) => {
    throw erro instanceof ErroValidacao ? new ValidaException(explica(erro, pedido)) : erro
  }
}

function explica(erro: ErroValidacao, pedido: ObjetoPedido): string {
  if (!(erro instanceof ReferenciaExcluida)) return erro.mensagem
  const campo = erro.campos.at(-1) ?? ''
  const { sequencia } = erro.registro
  if (sequencia) {
    const { produto, idProduto } = pedido.itens.find((item) => item.sequencia === sequencia) ?? {}
    const nome = protegeTexto(produto?.descricao ?? `Código ${idProduto}`)
    return RECUSAS_ITEM[campo]?.(`${sequencia} - ${nome}`) ?? erro.mensagem
  }
  if (campo === 'idRepresentante' && pedido.idRepresentante === Sessao.perfil?.idRepresentante) return PROPRIO_EXCLUIDO
  const desconto = DESCONTOS_ESPECIAIS.find(({ id }) => id === campo)
  if (!desconto) return RECUSAS_CAPA[campo] ?? erro.mensagem
  return `O ${nomeDesconto(pedido, desconto)} não existe mais!<br>Abra "ADICIONAIS" e confirme para retirá-lo do pedido.`
}

function nomeDesconto(pedido: ObjetoPedido, { id, percentual }: (typeof DESCONTOS_ESPECIAIS)[number]): string {
  return `desconto especial ${pedido[id]} (${String(numero(pedido[percentual])).replace('.', ',')}%)`
}

/** Those of the fields whose row is gone. */
async function buscaExcluidos<C extends keyof Pedido>(pedido: ObjetoPedido, campos: readonly C[]): Promise<C[]> {
  const entidade = BaseDadosEntidade.get('Pedido', BaseDados.getConexao())
  const achados = await Promise.all(
    campos.map(async (campo) => {
      const chaves = (entidade.foreignKey ?? []).filter(
        ({ colunas }) => entidade.getColuna(colunas.at(-1) ?? '')?.variavel === campo,
      )
      const validacao = Promise.all(chaves.map((chave) => validaCampo(entidade, chave, [pedido])))
      return validacao.then(
        () => [],
        (erro) => (erro instanceof ReferenciaExcluida ? [campo] : Promise.reject(erro)),
      )
    }),
  )
  return achados.flat()
}
