import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { abreNovoPedido, abrePedido, preparaVendas, telaAtual } from '@testes/ferramentas/capa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { idLocal } from '@testes/ferramentas/pedidos'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { describe, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { relogio } from '@/plataforma/relogio'
import { PedidoBrowserClienteController } from './PedidoBrowserClienteController'
import { PedidoClienteHistoricoController } from './PedidoClienteHistoricoController'

const dialogos = preparaVendas()

const BLOQUEADO = 'Cliente bloqueado para venda!<br>Não é possível prosseguir.'
const linhaDe = async (idBlv: number) => ({ idCliente: await idLocal(idBlv) })

async function abreEscolha() {
  const aberto = await abrePedido({ action: 'incluir' })
  const tela = PedidoBrowserClienteController(aberto.moldura)
  await tela.lista.carrega()
  return { ...aberto, tela, ids: () => tela.lista.linhas?.map(({ idCliente }) => idCliente) }
}

describe('the customer choice', () => {
  async function defineRota(clientes: number[]) {
    const hoje = relogio.agora()
    await defineTabela('Rota', [{ idRota: 1, diaSemana: hoje.getDay(), periodicidade: 1, dataInicioRota: hoje }])
    await defineTabela(
      'RotaItem',
      clientes.map((idCliente, sequencia) => ({ idRota: 1, sequencia, idCliente })),
    )
  }

  it("starts with the active customers of today's route, in its order, and marks a sale outside it", async () => {
    const [a = 0, inativo = 0, b = 0] = await Promise.all(
      [EXEMPLO.EM_ATRASO, EXEMPLO.INATIVO, EXEMPLO.SEM_PROBLEMAS].map(idLocal),
    )
    await defineRota([a, inativo, b, a])
    const { tela, ids, pedido } = await abreEscolha()
    expect(ids()).toEqual([a, b])
    expect(tela.lista.linhas?.[0]?.exibeMarcadorTituloAtraso).toBe(true)

    await tela.onChangeExibeClientesRota()
    expect(ids()?.length).toBeGreaterThan(15)
    await tela.entra()
    expect(ids()).toEqual([a, b])
    // The screen was left open overnight.
    await defineRota([b])
    await tela.lista.carrega()
    expect(ids()).toEqual([b])
    await tela.selecionarCliente(await linhaDe(EXEMPLO.SEM_COMPRAS))
    expect(pedido.clienteForaRota).toBe(true)
  })

  it('is empty on a day without a route, and whole for a company without routes', async () => {
    await defineRota([])
    expect((await abreEscolha()).ids()).toEqual([])
    await configura({ 'config.sistema.mobile.utilizaVendasRotaDiaria': 2 })
    expect((await abreEscolha()).ids()?.length).toBeGreaterThan(15)
  })

  it.each([
    ['BLOQUEADO', 2, 'cliente-browser', [BLOQUEADO]],
    ['BLOQUEADO', 1, 'capa', []],
    ['ACIMA_DO_LIMITE', 2, 'capa', ['']],
  ] as const)('of %s, with blocking in mode %i, ends on %s', async (cliente, modo, destino, textos) => {
    await configura({ 'config.permiteIncluirPedidoClienteBloqueado': modo })
    const { tela, pedido } = await abreEscolha()
    await tela.selecionarCliente(await linhaDe(EXEMPLO[cliente]))
    expect([telaAtual(), dialogos.textos()]).toEqual([destino, textos])
    expect(pedido.cliente.idBlv).toBe(destino === 'capa' ? EXEMPLO[cliente] : undefined)
  })

  it('takes the first of two quick taps, and another one after a failure, which it tells', async () => {
    const { tela, pedido } = await abreEscolha()
    const [primeiro, segundo] = [await linhaDe(EXEMPLO.SEM_COMPRAS), await linhaDe(EXEMPLO.SEM_PROBLEMAS)]
    await falhaNaInstrucao(1, () => tela.selecionarCliente(segundo), /FROM CondicaoPagamento\b/)
    expect([telaAtual(), pedido.idCliente]).toEqual(['cliente-browser', undefined])
    await falhaNaInstrucao(1, () => tela.selecionarCliente(segundo), /FROM Pedido\b/)
    expect(dialogos.textos()).toEqual([
      expect.stringContaining('Não foi possível concluir a seleção do cliente!'),
      expect.stringContaining('Não foi possível verificar o limite de crédito do cliente!'),
    ])
    await Promise.all([tela.selecionarCliente(primeiro), tela.selecionarCliente(segundo)])
    expect([telaAtual(), pedido.idCliente]).toEqual(['capa', primeiro.idCliente])
  })

  it('asks before an order without a customer is left, and never takes a step past the header', async () => {
    await (await abreEscolha()).tela.voltar()
    expect(dialogos.textos()).toEqual(['Deseja encerrar o pedido?'])

    const { moldura, capa } = await abreNovoPedido()
    capa.aceitacaoBrowserCliente()
    const tela = PedidoBrowserClienteController(moldura)
    const escolha = tela.selecionarCliente(await linhaDe(EXEMPLO.SEM_COMPRAS))
    await tela.voltar()
    await escolha
    expect([telaAtual(), dialogos.abertos.length]).toEqual(['capa', 1])
  })
})

describe('the start from the history', () => {
  async function abreHistorico(idBlv: number) {
    const aberto = await abrePedido({ action: 'incluir' })
    const idCliente = await idLocal(idBlv)
    navegacao.vai('home-menu-lateral.pedido-manutencao.cliente-browser-historico', { idCliente })
    const tela = PedidoClienteHistoricoController(aberto.moldura, idCliente)
    await tela.itens.carrega()
    return { ...aberto, tela, idCliente }
  }

  it.each([
    ['SEM_COMPRAS', 'Não existe histórico para seleção!'],
    ['BLOQUEADO', BLOQUEADO],
    ['SEM_PROBLEMAS', 'Selecione pelo menos 1 produto!'],
  ] as const)('is refused for %s', async (cliente, texto) => {
    const { tela, pedido } = await abreHistorico(EXEMPLO[cliente])
    await tela.prosseguir()
    expect([telaAtual(), dialogos.textos(), pedido.idCliente]).toEqual([
      'cliente-browser-historico',
      [texto],
      undefined,
    ])
  })

  it('takes what is ticked at the last try, and leads from the header to the items once', async () => {
    const { tela, pedido, capa, idCliente } = await abreHistorico(EXEMPLO.SEM_PROBLEMAS)
    tela.selecao.selecionarItens()
    await falhaNaInstrucao(1, tela.prosseguir, /FROM CondicaoPagamento\b/)
    expect(pedido.dadosHistorico).toEqual({ idCliente: 0, itens: [] })

    tela.selecao.selecionarItens()
    const [, linha] = tela.itens.linhas ?? []
    if (linha) tela.selecao.marca(linha, true)
    await Promise.all([tela.prosseguir(), tela.prosseguir()])
    const chave = { serie: linha?.serie, numero: linha?.numero, sequencia: linha?.sequencia }
    expect(pedido.dadosHistorico).toEqual({ idCliente, itens: await BaseDados.buscar('ItemNotaFiscal', chave) })
    expect([telaAtual(), pedido.idCliente]).toEqual(['capa', idCliente])

    await capa.entra()
    expect(telaAtual()).toBe('item')
    navegacao.volta()
    await capa.entra()
    expect(telaAtual()).toBe('capa')
  })
})
