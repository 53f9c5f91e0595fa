import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, iniciaVendas } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { Network } from '@/base/aparelho/Network'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { SEM_INTERNET } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { TrocaSenhaExigida } from '@/empresa/integracao/respostas'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import type { LinhaPedido } from '@/modulos/pedido/consultas/listagemPedidos'
import { Pedido } from '@/modulos/pedido/Pedido'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { estadosPedido } from '../estados'
import { ABAS, type Aba } from './abas'
import { opcoesLinha } from './menus'
import { PedidoHomeController, type TelaPedidos } from './PedidoHomeController'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
let dialogos: ReturnType<typeof respondeDialogos>
beforeAll(async () => {
  navegacao.registra(estadosPedido)
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  dialogos = respondeDialogos()
})
beforeEach(async () => {
  await BaseDados.execute('UPDATE Pedido SET Posicao = ?', [PedidoPosicao.SINCRONIZADO])
  vi.restoreAllMocks()
  dialogos.recomeca()
  navegacao.vai(ABAS.pendentes.estado, {}, { novaHistoria: true })
})
afterAll(async () => {
  dialogos.desfaz()
  await empresa.fecha()
})

const pendente = (dados = {}) => gravaPedido([{ idProduto: 2, ...dados }])
const altera = (idPedido: number, colunas: string) =>
  BaseDados.execute(`UPDATE Pedido SET ${colunas} WHERE id_Pedido = ?`, [idPedido])
async function enviado(colunas = 'id_Pedido_Blv = 901') {
  const idPedido = await pendente()
  await altera(idPedido, `Posicao = 2, ${colunas}`)
  return idPedido
}
async function abre(aba: Aba) {
  const tela = PedidoHomeController(aba)
  await tela.atualiza()
  return tela
}
const ids = ({ lista }: TelaPedidos) => lista.visiveis.map(({ idPedido }) => idPedido)
const linha = ({ lista }: TelaPedidos, id: number) => lista.linhas?.find((lida) => lida.idPedido === id) as LinhaPedido
const entradas = (tela: TelaPedidos, id: number) => opcoesLinha(tela, linha(tela, id)).filter(({ oculta }) => !oculta)
async function escolhe(tela: TelaPedidos, id: number, entrada: string, ...respostas: string[]) {
  dialogos.recomeca(...respostas)
  const opcao = entradas(tela, id).find(({ texto }) => texto === entrada)
  expect(opcao).toBeDefined()
  await opcao?.acao()
  return dialogos.textos()
}

describe('the rows', () => {
  it('come newest first; an order waiting to be sent again is not a pending one', async () => {
    const [antigo, novo, reenvio, ontem] = [await pendente(), await pendente(), await pendente(), await pendente()]
    await altera(reenvio, 'Posicao = 3')
    await altera(ontem, "Data_Inclusao = STRFTIME('%Y-%m-%dT%H:%M:%fZ', 'now', '-1 day')")
    expect(ids(await abre('pendentes'))).toEqual([novo, antigo, ontem])
    const todos = await abre('todos')
    const datas = todos.lista.visiveis.map(({ dataInclusao }) => Number(dataInclusao))
    expect(datas).toEqual([...datas].sort((a, b) => b - a))
    expect(datas).toHaveLength((await BaseDados.buscar('Pedido')).length)
  })

  it("carry their balances, but not a supervisor's, and stay when those can't be read", async () => {
    await pendente({ percentualDesconto: 2 })
    await pendente({ percentualAcrescimo: 10 })
    const sinais = ({ lista }: TelaPedidos) => lista.visiveis.map(({ saldoFlexivel = 0 }) => Math.sign(saldoFlexivel))
    expect(sinais(await abre('pendentes'))).toEqual([1, -1])
    expect(sinais(await falhaNaInstrucao(1, () => abre('pendentes'), /FROM ItemPedido/))).toEqual([0, 0])
    vi.spyOn(Sessao.perfil as PerfilLogado, 'isSupervisor').mockReturnValue(true)
    expect(sinais(await abre('pendentes'))).toEqual([0, 0])
    expect(dialogos.textos()).toEqual([])
  })

  it('take no more statements when they are many', async () => {
    await pendente()
    await abre('pendentes')
    const comUm = await contaInstrucoes(() => abre('pendentes'))
    await BaseDados.execute('UPDATE Pedido SET Posicao = 1')
    expect(await contaInstrucoes(() => abre('pendentes'))).toHaveLength(comUm.length)
  })

  it('do not pass for "all sent" when they could not be read', async () => {
    await falhaNaInstrucao(1, () => abre('pendentes'), /FROM Pedido /)
    expect(dialogos.textos()).toEqual(['Não foi possível carregar os pedidos!'])
  })

  it('say so when the customer is no longer on the phone', async () => {
    const orfao = await enviado('id_Cliente = 99999')
    const tela = await abre('todos')
    tela.lista.pesquisa = 'CLIENTE INVÁLIDO PARA O REPRESENTANTE'
    await expect.poll(() => ids(tela)).toEqual([orfao])
  })

  it('are narrowed to billing or blocking positions, also when read again, and all come back without one', async () => {
    const tela = await abre('todos')
    const todos = [...tela.lista.visiveis]
    const esperados = todos.filter((pedido) => pedido.idPosicaoPedido === 31 || pedido.idPosicaoBloqueio === 41)
    expect(esperados.some(({ idPosicaoPedido }) => idPosicaoPedido !== 31)).toBe(true)
    const oferecidas = tela.estado.configuracoes?.posicoes ?? []
    tela.estado.posicoesSelecionadas = oferecidas.filter(({ idPosicaoPedido }) => [31, 41].includes(idPosicaoPedido))
    for (const le of [tela.filtrarPosicoes, tela.recarrega, tela.atualiza]) {
      await le()
      expect(ids(tela)).toEqual(esperados.map(({ idPedido }) => idPedido))
    }
    tela.estado.posicoesSelecionadas = []
    await tela.filtrarPosicoes()
    expect(ids(tela)).toHaveLength(todos.length)
  })
})

it.each([
  { sem: ['Venda', 'Consignacao'], oferecidas: 'Troca 2 Comodato 5 Bonificação 3 Feira 6' },
  { sem: ['Venda', 'Troca', 'Bonificacao', 'Consignacao', 'Comodato', 'Feira'], oferecidas: 'Venda 1' },
])("offers the transaction types other than $sem in the menu's own order", async ({ sem, oferecidas }) => {
  const desligadas: ValoresConfiguracoes = Object.fromEntries(sem.map((tipo) => [`config.tipoTransacao${tipo}`, 2]))
  await configura(desligadas)
  const acoes = (await abre('pendentes')).estado.configuracoes?.acoes
  expect(acoes?.map(({ nome, tipoTransacao }) => `${nome} ${tipoTransacao}`).join(' ')).toBe(oferecidas)
})

it.each([
  [1, 'alterar', ['Duplicar', 'Excluir', 'Cancelar envio', 'Compartilhar']],
  [2, 'consultar', ['Informações', 'Duplicar', 'Reenviar', 'Enviar E-mail', 'Compartilhar']],
  [3, 'consultar', ['Duplicar', 'Cancelar envio', 'Compartilhar']],
])('opens an order in position %i to "%s" and offers what fits it', async (posicao, action, textos) => {
  const idPedido = await pendente()
  await altera(idPedido, `Posicao = ${posicao}, Envia_Email = 1`)
  const tela = await abre('todos')
  expect(entradas(tela, idPedido).map(({ texto }) => texto)).toEqual(textos)
  tela.manutencaoPedido(linha(tela, idPedido))
  expect(navegacao.atual?.moldura?.parametros).toMatchObject({ action, idPedido })
})

describe('marking', () => {
  it('takes pending orders alone, makes a tap a mark, and ends with a "Não"', async () => {
    const [a, b, foi] = [await pendente(), await pendente(), await enviado()]
    const tela = await abre('todos')
    for (const id of [foi, a]) tela.marcaPedidoSincronizacao(linha(tela, id))
    for (const id of [b, foi, a]) tela.manutencaoPedido(linha(tela, id))
    expect([...tela.marcados]).toEqual([b])
    expect(navegacao.atual?.estado).toBe(ABAS.pendentes.estado)
    dialogos.recomeca('Não')
    await tela.executaAcaoSincronizacao()
    expect([tela.marcados.size, linha(tela, b).posicao]).toEqual([0, PedidoPosicao.PENDENTE])
  })

  it('takes an order to be sent again only where nothing goes unmarked', async () => {
    const id = await enviado()
    await altera(id, `Posicao = ${PedidoPosicao.AGUARDANDO_REENVIO}`)
    const marca = async (tipo: string) => {
      await configura({ 'config.sistema.mobile.tipoSincronizacaoPedido': tipo })
      const tela = await abre('todos')
      tela.marcaPedidoSincronizacao(linha(tela, id))
      return [...tela.marcados]
    }
    expect([await marca('2'), await marca('1')]).toEqual([[id], []])
  })

  it.each([
    [new Error('disco'), 'Falha ao realizar sincronização de pedidos marcados'],
    [new DocumentoJaCadastrado('Favor remover o seguinte cliente'), 'Favor remover o seguinte cliente'],
    [Object.create(TrocaSenhaExigida.prototype), 'Deseja alterar a senha do usuário agora?'],
  ])('tells a failed run, and no longer lists what went out before the failure', async (erro, texto) => {
    const [saiu, ficou] = [await pendente(), await pendente()]
    const tela = await abre('pendentes')
    for (const id of [saiu, ficou]) tela.marcaPedidoSincronizacao(linha(tela, id))
    vi.spyOn(Sincronizador, 'sincronizar').mockImplementation(async () => {
      await altera(saiu, 'Posicao = 2')
      throw erro
    })
    dialogos.recomeca('Sim')
    await tela.executaAcaoSincronizacao()
    expect(dialogos.textos()[1]).toContain(texto)
    expect([tela.marcados.size, ids(tela)]).toEqual([0, [ficou]])
  })
})

describe("a row's actions", () => {
  it('delete and copy that very order, and only after a "Sim"', async () => {
    const [a, b] = [await pendente(), await pendente()]
    const tela = await abre('pendentes')
    expect(await escolhe(tela, a, 'Excluir', 'Não')).toEqual(['Deseja excluir o pedido?'])
    expect(await escolhe(tela, a, 'Duplicar', 'Não')).toEqual(['Deseja duplicar o pedido?'])
    expect(ids(await abre('pendentes'))).toEqual([b, a])
    expect(await escolhe(tela, a, 'Excluir', 'Sim')).toContain('Pedido excluído com sucesso!')
    expect(await escolhe(tela, b, 'Duplicar', 'Sim')).toContain('Pedido duplicado com sucesso!')
    expect(ids(tela)).toEqual([b + 1, b])
  })

  it('prepare a sent order for resending', async () => {
    const id = await enviado()
    const tela = await abre('todos')
    expect(await escolhe(tela, id, 'Reenviar', 'Sim')).toContain('Pedido preparado para reenvio!')
    expect(linha(tela, id).posicao).toBe(PedidoPosicao.AGUARDANDO_REENVIO)
  })

  it.each([
    ['Excluir', pendente, 'Não foi possível excluir o pedido'],
    ['Reenviar', enviado, 'Não foi possível reenviar o pedido'],
    ['Enviar E-mail', pendente, 'Não foi possível definir pedido com status para envio de e-mail'],
  ])('tell when "%s" fails, and leave the order as it was', async (entrada, cria, texto) => {
    const idPedido = await cria()
    const [tela, antes] = [await abre('todos'), await BaseDados.buscar('Pedido', { idPedido })]
    const textos = await falhaNaInstrucao(1, () => escolhe(tela, idPedido, entrada, 'Sim'), /^(DELETE|UPDATE)/)
    expect(textos.at(-1)).toBe(texto)
    expect(await BaseDados.buscar('Pedido', { idPedido })).toEqual(antes)
  })

  it('give the reason why an order cannot be copied', async () => {
    const id = await pendente()
    await BaseDados.execute('UPDATE ItemPedido SET Tipo_Transacao = 2 WHERE id_Pedido = ?', [id])
    expect((await escolhe(await abre('pendentes'), id, 'Duplicar', 'Sim'))[1]).toBe(
      'Não foi possível duplicar o pedido! Motivo:<br>Pedido não possui um item com tipo de transação venda definido!',
    )
  })

  it("switch a pending order's e-mail on and off without a network, and need one for the rest", async () => {
    const [id, foi] = [await pendente(), await enviado()]
    // A new order would now need a later delivery date than this one has.
    await configura({ 'config.aceitaDataEntregaPedido': 6 })
    const tela = await abre('todos')
    vi.spyOn(Network, 'isOnline').mockReturnValue(false)
    const espera = vi.spyOn(Loading, 'exibeLoading')
    expect((await escolhe(tela, id, 'Enviar E-mail'))[0]).toMatch(
      /^Agendamento .* para: \S+@\S+<br\/> <br\/> O envio do/,
    )
    expect((await escolhe(tela, id, 'Cancelar envio'))[0]).toMatch(/^Cancelado o agendamento/)
    expect(linha(tela, id).enviaEmail).toBe(false)
    expect(await escolhe(tela, foi, 'Enviar E-mail')).toEqual([SEM_INTERNET])
    expect(await escolhe(tela, id, 'Compartilhar')).toEqual([SEM_INTERNET])
    expect(espera).not.toHaveBeenCalled()
  })

  it('e-mail a sent order at once', async () => {
    const id = await enviado()
    const [texto] = await escolhe(await abre('todos'), id, 'Enviar E-mail')
    expect(texto).toMatch(/^E-mail enviado com sucesso para: \S+@/)
    expect(JSON.stringify(empresa.servidor.controle.requisicoes())).toContain('pedido/901/envioEmail')
    expect(Loading.visivel).toBe(false)
  })

  it('claim no success of an e-mail to a customer without address', async () => {
    const ids = [await pendente(), await enviado()]
    const tela = await abre('todos')
    const { idCliente, email } = (await Pedido.carregar(ids[0])).cliente
    const defineEmail = async (valor: string | null) => {
      await BaseDados.execute('UPDATE Cliente SET Email = ? WHERE id_Cliente = ?', [valor, idCliente as number])
    }
    await defineEmail(null)
    onTestFinished(() => defineEmail(email as string))
    for (const id of ids) {
      expect(await escolhe(tela, id, 'Enviar E-mail')).toEqual([expect.stringContaining('não tem endereço de e-mail')])
    }
  })

  it("open the ERP's information only where orders are billed in parts", async () => {
    const idPedido = await enviado()
    const tela = await abre('todos')
    await configura({ 'config.utilizaFaturamentoParcialPedidos': 0 })
    expect((await escolhe(tela, idPedido, 'Informações'))[0]).toMatch(/^Somente é possível consultar/)
    expect(navegacao.atual?.estado).toBe(ABAS.pendentes.estado)
    await configura({ 'config.utilizaFaturamentoParcialPedidos': 1 })
    await escolhe(tela, idPedido, 'Informações')
    expect(navegacao.atual?.parametros).toMatchObject({ pedido: { idPedido } })
  })
})
