/** Orders for tests, made as the screens make them, against a demonstration company that was synchronised. */

import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import type { OpcoesServidor } from '@servidor/index'
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ClienteBrowser } from '@/modulos/pedido/condicoes/ClienteBrowser'
import { type DadosItem, ItemPedido } from '@/modulos/pedido/ItemPedido'
import type { ObjetoPedido, Observador } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { respondeDialogos } from './dialogos'
import { iniciaEmpresa } from './empresa'
import { navegacaoLivre } from './navegacao'

/** Ana, or whoever is named, after the first synchronisation, with every example customer and 100 products; `fecha` ends it. */
export async function iniciaVendas<C extends string>(
  opcoes: OpcoesServidor<C> = {},
  perfil?: { usuario: string; idRepresentante: number },
) {
  const empresa = await iniciaEmpresa({ clientes: 25, produtos: 100, ...opcoes })
  navegacaoLivre.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  await empresa.entra(perfil)
  const { desfaz } = respondeDialogos('Sim', 'OK')
  await Sincronizador.sincronizar().finally(desfaz)
  return empresa
}

/** The phone's id of a customer, by the server's: `idLocal(EXEMPLO.BLOQUEADO)`. */
export async function idLocal(idBlv: number): Promise<number> {
  const cliente = await BaseDados.buscarPrimeiro('Cliente', { idBlv })
  if (!cliente) throw new Error(`No customer ${idBlv} on the phone`)
  return cliente.idCliente
}

interface OpcoesPedido {
  /** The phone's id; without one, the customer who gives no trouble. */
  idCliente?: number
  tipoTransacao?: number
  observa?: Observador
}

/** An order that isn't saved yet. */
export async function novoPedido(itens: DadosItem[] = [], opcoes: OpcoesPedido = {}): Promise<ObjetoPedido> {
  const pedido = Pedido.criar(opcoes.tipoTransacao, opcoes.observa)
  await ClienteBrowser.seleciona(pedido, opcoes.idCliente ?? (await idLocal(EXEMPLO.SEM_PROBLEMAS)))
  for (const dados of itens) await incluiItem(pedido, dados)
  return pedido
}

/** Ten pieces at the price of the order's list, all in the first size, unless `dados` says otherwise. */
export async function incluiItem(pedido: ObjetoPedido, dados: DadosItem) {
  const { idProduto, quantidade = 10, idListaPrecoProduto = pedido.idListaPrecoProduto } = dados
  const produto = await BaseDados.buscarPrimeiro('Produto', { idProduto })
  const { preco, isPromocional } = await ListaPrecoPedido.buscaPreco(idListaPrecoProduto, idProduto, quantidade)
  const valorUnitarioPadrao = dados.valorUnitarioPadrao ?? (preco || produto?.preco)
  const padroes: DadosItem = {
    produto,
    quantidade,
    idListaPrecoProduto,
    tipoTransacao: pedido.tipoTransacao ?? TIPO_TRANSACAO_VENDA,
    valorUnitarioPadrao,
    valorUnitario: valorUnitarioPadrao,
    carregadoPrecoPromocional: isPromocional,
    itensGrade: produto?.idGrade ? [{ itemGrade: produto.gradeInicial, quantidade }] : [],
    ...(produto?.indiceCurso && { indiceCurso: produto.indiceCurso, curso: 1 }),
  }
  const item = pedido.addItem(ItemPedido.criar({ ...padroes, ...dados }, pedido))
  pedido.calculaValorTotal()
  return item
}

/** Saves a new order and gives its id. */
export async function gravaPedido(itens: DadosItem[], opcoes?: OpcoesPedido): Promise<number> {
  const pedido = await novoPedido(itens, opcoes)
  await pedido.gravar()
  return pedido.idGravado as number
}

/** Every active product of the standard list, in a quantity that passes every rule. */
export async function itensVendaveis(): Promise<DadosItem[]> {
  const vendaveis = await BaseDados.buscar('ItemListaPrecoProduto', { idListaPrecoProduto: 1, ativo: 1 })
  const inativos = (await BaseDados.buscar('Produto', { inativo: true })).map(({ idProduto }) => idProduto)
  return vendaveis
    .filter(({ idProduto }) => !inativos.includes(idProduto))
    .map(({ idProduto }) => ({ idProduto, quantidade: 60 }))
}
