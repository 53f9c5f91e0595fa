/** How the statements grow from 5 to 200: with the items of an order, and with the orders of the pending tab. */
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Pedido } from '@/modulos/pedido/Pedido'
import { PedidoHomeController } from '@/telas/pedido/lista/PedidoHomeController'
import { contaInstrucoes } from '../../ferramentas/instrucoes.ts'
import { gravaPedido, iniciaVendas, itensVendaveis } from '../../ferramentas/pedidos.ts'

const [POUCOS, MUITOS] = [5, 200]

// The engine's code is imported at its first use, which the bench allows only while this file loads.
await BaseDados.deleteDB(ConexaoGenerica)

export default async function mede(): Promise<Record<string, number>> {
  const configuracoes = { 'config.sistema.mobile.calculaTributacao': '2', 'config.controlaDescontoMaximo': '2' }
  const empresa = await iniciaVendas({ produtos: 260, configuracoes })
  const itens = await itensVendaveis()
  if (itens.length < MUITOS || !(await Configuracoes.isUtilizaSaldoFlex())) throw new Error('Not the company measured')

  async function abaPendentes(quantidade: number) {
    const pendentes = (await BaseDados.buscar('Pedido', { posicao: 1 })).length
    for (let i = pendentes; i < quantidade; i++) await gravaPedido(itens.slice(0, 2))
    return conta(PedidoHomeController('pendentes').recarrega)
  }
  async function abreEGrava(quantidade: number) {
    const idPedido = await gravaPedido(itens.slice(0, quantidade))
    return conta(async () => (await Pedido.carregar(idPedido)).regravar())
  }
  const figuras = { ...(await razao('pedido.lista', abaPendentes)), ...(await razao('pedido.consultas', abreEGrava)) }
  await empresa.fecha()
  return figuras
}

async function razao(nome: string, instrucoes: (quantidade: number) => Promise<number>) {
  const [poucas, muitas] = [await instrucoes(POUCOS), await instrucoes(MUITOS)]
  return { [nome]: muitas / poucas, [`${nome}.instrucoes`]: muitas }
}

/** Neither size profits from the settings that the other has read. */
async function conta(trabalho: () => Promise<unknown>): Promise<number> {
  Configuracoes.clearConfiguracao()
  return (await contaInstrucoes(trabalho)).length
}
