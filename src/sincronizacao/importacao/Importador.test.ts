import type { Registro } from '@servidor/empresa'
import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { linhasPorEntidade } from '@servidor/empresa/linhasPorEntidade'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import { emTransacao } from '@/dados/db/emTransacao'
import type { Cliente } from '@/dados/model/clientes'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { Importador } from './Importador'

/** Of representatives 5, 6 and 7, the first supervises the others. */
const FABIO = 5
const GISELE = 6
const HEITOR = 7

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>

async function abre(usuario: string, configuracoes: ValoresConfiguracoes = {}) {
  empresa = await iniciaEmpresa({ clientes: 45, produtos: 60, configuracoes })
  const { idRepresentante, tipo } = empresa.servidor.empresa.usuarios.find((outro) => outro.usuario === usuario) ?? {}
  await empresa.entra({ usuario, idRepresentante, tipoUsuario: tipo })
  await Sincronizador.sincronizar()
}
beforeEach(() => {
  navegacao.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  dialogos = respondeDialogos()
})
afterEach(async () => {
  dialogos.desfaz()
  await empresa.fecha()
})

const clienteDoServidor = async (idBlv: unknown) =>
  (await BaseDados.buscarPrimeiro('Cliente', { idBlv: idBlv as number })) as Cliente
const quantos = async (entidade: string, chave: object) => (await BaseDados.buscar(doServidor(entidade), chave)).length

describe('on an empty phone', () => {
  it("every row of the representative's arrives, tied to the customer and the order to which it belonged", async () => {
    await abre('ana', {
      'config.sistema.mobile.mesesIntegracaoPedidosDiretos': '99',
      'config.sistema.mobile.mesesIntegracaoPrecoVenda': '99',
      'config.sistema.mobile.mesesIntegracaoNF': '99',
      'config.sistema.mobile.quantidadeContatosTelemarketing': '99',
    })
    const idsBlv = new Map((await BaseDados.buscar('Cliente')).map((linha) => [linha.idCliente, linha.idBlv]))
    const pedidos = new Map((await BaseDados.buscar('Pedido')).map((linha) => [linha.idPedido, linha.idPedidoBlv]))

    const { empresa: casa } = empresa.servidor
    const doRepresentante = { ...casa, linhas: (entidade: string) => casa.linhas(entidade, 1) }
    for (const [entidade, registros] of linhasPorEntidade(doRepresentante)) {
      if (!registros.length || ['ControleFlex', 'RepresentantesSupervisionados'].includes(entidade)) continue
      const { pk } = BaseDadosEntidade.get(entidade, BaseDados.getConexao())
      const campos = [...pk.filter((coluna) => !coluna.isTipoDate()).map(({ variavel }) => variavel), 'idCliente']
      const identifica = (linha: object) => campos.map((campo) => (linha as Registro)[campo] ?? '').join('|')
      const noTelefone = (await BaseDados.buscar(doServidor(entidade))).map((linha) => ({
        ...linha,
        idCliente: idsBlv.get(linha.idCliente as number),
        idPedido: pedidos.get(linha.idPedido as number) ?? linha.idPedido,
        idEntidade: linha.tipo === '1' ? idsBlv.get(linha.idEntidade as number) : linha.idEntidade,
      }))
      expect(noTelefone.map(identifica).sort(), entidade).toEqual(registros.map(identifica).sort())
      expect(new Set(noTelefone.map((linha) => (linha as Registro).idRepresentanteKnd)), entidade).toEqual(new Set([1]))
    }
  })

  it.each<[string, ValoresConfiguracoes, string | undefined]>([
    [
      'the newest of each customer',
      { 'config.sistema.mobile.integracaoNF': '2', 'config.sistema.mobile.quantidadeIntegracaoNF': '2' },
      undefined,
    ],
    [
      'those of the last month with any and the one before',
      { 'config.sistema.mobile.integracaoNF': '1', 'config.sistema.mobile.mesesIntegracaoNF': '1' },
      '500',
    ],
  ])('keeps as much history as the company wants: %s', async (_, configuracoes, pageSize) => {
    await abre('ana', { ...configuracoes, 'config.sistema.mobile.quantidadeContatosTelemarketing': '1' })
    const { controle, empresa: casa } = empresa.servidor
    const datas = (linhas: readonly Registro[], campo: string) =>
      linhas.map((linha) => linha[campo] as string).sort((a, b) => b.localeCompare(a))
    const ultima = new Date(datas(casa.linhas('NotaFiscal', 1), 'dataEmissao')[0] as string)
    const corte = Data.formataISO(new Date(ultima.getFullYear(), ultima.getMonth() - 1, 1))

    for (const { idCliente, idBlv } of await BaseDados.buscar('Cliente')) {
      const notas = await BaseDados.execute('SELECT * FROM NotaFiscal WHERE id_Cliente = ?', [idCliente])
      const emitidas = datas(
        casa.linhas('NotaFiscal', 1).filter((nota) => nota.idCliente === idBlv),
        'dataHoraEmissao',
      )
      const esperadas = pageSize ? emitidas.filter((data) => data >= corte) : emitidas.slice(0, 2)
      expect(datas(notas as Registro[], 'Data_Hora_Emissao')).toEqual(
        esperadas.map((data) => new Date(data).toISOString()),
      )
      const contatos = await BaseDados.buscar('ContatoTelemarketingNovo', { idCliente })
      const feitos = datas(
        casa.linhas('ContatoTelemarketingNovo', 1).filter((contato) => contato.idCliente === idBlv),
        'dataHora',
      )
      expect(contatos.map(({ dataHora }) => dataHora)).toEqual(feitos.slice(0, 1).map((data) => new Date(data)))
    }
    const soltas = await BaseDados.execute(
      'SELECT Numero FROM ItemNotaFiscal WHERE Numero NOT IN (SELECT Numero FROM NotaFiscal) UNION ALL ' +
        'SELECT id_Contato FROM ContatoTelemarketingObservacaoNovo WHERE id_Contato NOT IN (SELECT id_Contato FROM ContatoTelemarketingNovo)',
    )
    expect(soltas).toEqual([])
    const pedido = controle.requisicoes().find(({ requisicao }) => requisicao === 'GET NotaFiscal')
    expect(pedido?.consulta.pageSize).toBe(pageSize)
  })
})

it('what the server sends twice, on one page or on two, is there once, as it came last', async () => {
  empresa = await iniciaEmpresa()
  const { controle, empresa: casa } = empresa.servidor
  await empresa.entra()
  const versoes = { Cliente: ['email', 'a@loja', 'b@loja', 'c@loja'], Pedido: ['observacao', 'a', 'b', 'c'] }
  for (const [entidade, [campo, ...valores]] of Object.entries(versoes)) {
    const registro = casa.linhas(entidade, 1).find(({ ItemPedido = [{}] }) => (ItemPedido as Registro[]).length)
    const [a, b, c] = valores.map((valor) => ({ ...registro, [campo as string]: valor }))
    const requisicao = `GET ${entidade}`
    const primeira = { data: [a, b], links: { next: `${entidade}?cursor=2` } }
    controle.falha({ requisicao, efeito: 'responde', corpo: primeira })
    controle.falha({ requisicao, vez: 2, efeito: 'responde', corpo: { data: [c] } })
  }
  await Sincronizador.sincronizar()
  expect(await BaseDados.buscar('Cliente')).toMatchObject([{ email: 'c@loja' }])
  const pedidos = await BaseDados.buscar('Pedido')
  expect(pedidos).toMatchObject([{ observacao: 'c' }])
  const itens = casa.busca('Pedido', { idPedido: pedidos[0]?.idPedidoBlv as number })?.ItemPedido as Registro[]
  expect(await quantos('ItemPedido', {})).toBe(itens.length)
})

it('a first run that broke off at its end costs no position that the ERP has given since', async () => {
  empresa = await iniciaEmpresa()
  const { controle, empresa: casa } = empresa.servidor
  await empresa.entra()
  controle.falha({ requisicao: 'POST sincronizacao/fim', efeito: 'nada' })
  await expect(Sincronizador.sincronizar()).rejects.toThrow()
  const pedido = casa.linhas('Pedido', 1)[0] as Registro
  controle.grava({ entidade: 'Pedido', registro: { ...pedido, idPosicaoPedido: 33 } })
  const posicoes = () => controle.requisicoes().filter(({ requisicao }) => requisicao === 'GET pedido').length
  expect(posicoes()).toBe(0)

  await Sincronizador.sincronizar()
  expect(posicoes()).toBe(1)
  expect(await quantos('Pedido', { idPedidoBlv: pedido.idPedido, idPosicaoPedido: 33 })).toBe(1)
})

describe('a later run', () => {
  beforeEach(() => abre('ana'))

  it('finds changed and deleted rows by the ids that the server gives to their customers', async () => {
    const { controle, empresa: casa } = empresa.servidor
    const [mudado, perdido, comPreco] = casa.linhas('Cliente', 1) as [Registro, Registro, Registro]
    const antes = await clienteDoServidor(mudado.idCliente)
    const vizinho = await clienteDoServidor(perdido.idCliente)
    const titulos = await quantos('TitulosAbertos', { idCliente: vizinho.idCliente })
    const preco = { idCliente: comPreco.idCliente as number, idProduto: 1, idCombinacao: 0 }
    // The server's id of a customer that isn't on the phone is the local id of another one.
    const estranho = { idCliente: antes.idCliente, idProduto: 2, idCombinacao: 0 }
    controle.grava({ entidade: 'ItemListaPrecoCliente', registro: preco })
    await Sincronizador.sincronizar()
    const local = (await clienteDoServidor(comPreco.idCliente)).idCliente
    expect(await quantos('ItemListaPrecoCliente', { idCliente: local, idProduto: 1 })).toBe(1)

    const contatos = [{ idCliente: mudado.idCliente as number, sequencia: 2, ativo: true, nome: 'Nova compradora' }]
    controle.grava({
      entidade: 'Cliente',
      registro: { ...mudado, razaoSocial: 'Outro nome', ClienteContato: contatos },
    })
    controle.exclui({ entidade: 'ClienteContato', chave: { idCliente: mudado.idCliente as number, sequencia: 1 } })
    controle.exclui({
      entidade: 'ClienteRepresentante',
      chave: { idCliente: perdido.idCliente as number, idRepresentante: 1 },
    })
    controle.exclui({ entidade: 'ItemListaPrecoCliente', chave: preco })
    controle.grava({ entidade: 'ClienteRepresentante', registro: { idCliente: antes.idCliente, idRepresentante: 1 } })
    controle.grava({ entidade: 'ItemListaPrecoCliente', registro: estranho })
    await Sincronizador.sincronizar()

    expect(await clienteDoServidor(mudado.idCliente)).toMatchObject({
      idCliente: antes.idCliente,
      razaoSocial: 'Outro nome',
    })
    expect(await BaseDados.buscar('ClienteContato', { idCliente: antes.idCliente })).toMatchObject([
      { nome: 'Nova compradora' },
    ])
    expect(await clienteDoServidor(perdido.idCliente)).toBeUndefined()
    expect(titulos).toBeGreaterThan(0)
    for (const entidade of ['ClienteContato', 'TitulosAbertos']) {
      expect(await quantos(entidade, { idCliente: vizinho.idCliente }), entidade).toBe(0)
    }
    expect(await quantos('ItemListaPrecoCliente', { idCliente: local, idProduto: 1 })).toBe(0)
    expect(await quantos('ItemListaPrecoCliente', { idCliente: antes.idCliente, idProduto: 2 })).toBe(0)
  })

  it("copies the ERP's positions into the phone's orders and leaves their own position alone", async () => {
    const { controle, empresa: casa } = empresa.servidor
    const enviado = casa.linhas('Pedido', 1).find(({ ItemPedido }) => (ItemPedido as Registro[]).length > 1) as Registro
    const { AGUARDANDO_REENVIO } = PedidoPosicao
    await BaseDados.execute('UPDATE Pedido SET Posicao = ? WHERE id_Pedido_Blv = ?', [
      AGUARDANDO_REENVIO,
      enviado.idPedido as number,
    ])
    const [primeiro, ...outros] = enviado.ItemPedido as Registro[]
    const ItemPedido = [{ ...primeiro, idPosicaoPedido: 3, idPosicaoBloqueio: 41 }, ...outros]
    // The second one was taken on another phone.
    for (const idPedido of [enviado.idPedido as number, 999_999]) {
      controle.grava({
        entidade: 'Pedido',
        registro: { ...enviado, idPedido, idPosicaoPedido: 33, idPosicaoBloqueio: 42, ItemPedido },
      })
    }
    // No order goes: its upload would change the position.
    await Sincronizador.sincronizar([])

    const pedidos = await BaseDados.buscar('Pedido', { idPosicaoPedido: 33, idPosicaoBloqueio: 42 })
    expect(pedidos).toMatchObject([{ idPedidoBlv: enviado.idPedido, posicao: AGUARDANDO_REENVIO }])
    const itens = await BaseDados.buscar('ItemPedido', { idPosicaoPedido: 3, idPosicaoBloqueio: 41 })
    expect(itens).toMatchObject([{ idPedido: pedidos[0]?.idPedido, sequencia: primeiro?.sequencia }])
  })

  it('ends well where the company answers nothing because no order has moved', async () => {
    empresa.servidor.controle.falha({ requisicao: 'GET pedido', efeito: 'responde', corpo: '' })
    await expect(Sincronizador.sincronizar()).resolves.toBeUndefined()
  })

  it('deletes no history because the phone has the wrong year', async () => {
    const historico = ['NotaFiscal', 'ItemNotaFiscal', 'PrecoVenda', 'ViewPedidosDiretos']
    const conta = () => Promise.all(historico.map((entidade) => quantos(entidade, {})))
    const antes = await conta()
    await BaseDados.execute('UPDATE Entidade SET Status = ?', [EntidadeStatus.MODIFICADO])
    const { agora } = relogio
    const acerta = trocaPorta(relogio, { agora: () => new Date(agora().getTime() + 365 * 24 * 3600 * 1000) })
    await Sincronizador.sincronizar().finally(acerta)
    expect(await conta()).toEqual(antes)
  })

  it('deletes no history because an invoice has the wrong year', async () => {
    const { controle, empresa: casa } = empresa.servidor
    const antes = await quantos('NotaFiscal', {})
    const registro = { ...casa.linhas('NotaFiscal', 1)[0], numero: 999_999, dataEmissao: '2099-01-01T00:00:00' }
    controle.grava({ entidade: 'NotaFiscal', registro })
    await Sincronizador.sincronizar()
    expect(await quantos('NotaFiscal', {})).toBe(antes + 1)
  })

  it("fills the progress bar with an entity's last page", async () => {
    const importador = Importador.create(Sessao.perfil as PerfilLogado)
    const percentuais: (number | undefined)[] = []
    const depoisGravar = async () => percentuais.push(Loading.espera?.percentual)
    for (const entidade of ['Cidade', 'Estado']) importador.addKnd(entidade, '', { depoisGravar, semData: true })
    await Loading.durante('', () => emTransacao((conexao) => importador.processa(conexao)))
    expect(percentuais).toEqual([100, 100])
  })

  it('already follows the settings that come with it', async () => {
    const { controle, empresa: casa } = empresa.servidor
    controle.configura({ 'config.sistema.mobile.integracaoNF': 2, 'config.sistema.mobile.quantidadeIntegracaoNF': 1 })
    const notas = [...casa.linhas('NotaFiscal', 1)]
    for (const registro of notas) controle.grava({ entidade: 'NotaFiscal', registro })
    controle.esqueceRequisicoes()
    await Sincronizador.sincronizar()
    const pedido = controle.requisicoes().find(({ requisicao }) => requisicao === 'GET NotaFiscal')
    expect(pedido?.consulta).not.toHaveProperty('pageSize')
    // One for each customer who has bought anything.
    const clientes = (await BaseDados.buscar('NotaFiscal')).map(({ idCliente }) => idCliente)
    const compradores = new Set(notas.map(({ idCliente }) => idCliente)).size
    expect([clientes.length, new Set(clientes).size]).toEqual([compradores, compradores])
  })

  it('leaves nothing that the company has deleted since, also when the profile was made anew', async () => {
    const { controle, empresa: casa } = empresa.servidor
    const [cliente] = await BaseDados.buscar('Cliente')
    await BaseDados.gravar('Pedido', { idCliente: cliente?.idCliente, posicao: PedidoPosicao.PENDENTE })
    const { idListaPrecoProduto, idProduto } = casa.linhas('ItemListaPrecoProduto')[0] as Registro
    controle.exclui({ entidade: 'ItemListaPrecoProduto', chave: { idListaPrecoProduto, idProduto } })
    const ajuste = { chave: 'config.sistema.mobile.qtdDiasSemSincronizar' } as const
    controle.configura({ [ajuste.chave]: null })

    await Perfil.excluir((await Perfil.busca())[0] as PerfilModel)
    await Login.login(await Perfil.gravar({ ...empresa.ana, idRepresentante: 1 }))
    await Sincronizador.sincronizar()
    expect(await quantos('ItemListaPrecoProduto', {})).toBe(casa.linhas('ItemListaPrecoProduto').length)
    expect(await quantos('Pedido', { posicao: PedidoPosicao.PENDENTE })).toBe(1)
    expect(await quantos('Configuracoes', ajuste)).toBe(0)
    expect(await quantos('Configuracoes', { chave: 'config.sistema.mobile.revisao' })).toBe(1)
    expect(await clienteDoServidor(cliente?.idBlv)).toMatchObject({ idCliente: cliente?.idCliente })
  })

  it("a customer with an unsent change keeps it and his contacts, and gets the office's block and limit", async () => {
    const { controle, empresa: casa } = empresa.servidor
    const registro = casa.linhas('Cliente', 1)[0] as Registro
    const antes = await clienteDoServidor(registro.idCliente)
    const { idCliente } = antes
    const mudanca = { email: 'novo@loja.exemplo', complemento: undefined, clienteSincronizado: false }
    await BaseDados.regravar('Cliente', { ...antes, ...mudanca })
    await BaseDados.gravar('ClienteContato', { idCliente, sequencia: 9, nome: 'Da estrada', ativo: true })
    const contatos = await BaseDados.buscar('ClienteContato', { idCliente })

    const doEscritorio = { bloqueado: true, razaoSocial: 'Outro nome' }
    const ClienteLimiteCredito = [{ idCliente: registro.idCliente, limiteCredito: 77 }]
    controle.grava({
      entidade: 'Cliente',
      registro: { ...registro, ...doEscritorio, complemento: 'Sala 2', ClienteContato: [], ClienteLimiteCredito },
    })
    controle.falha({ requisicao: `POST cliente/${registro.idCliente}`, efeito: 'recusa' })
    await Sincronizador.sincronizar()
    expect(await clienteDoServidor(registro.idCliente)).toMatchObject({ idCliente, ...mudanca, ...doEscritorio })
    expect(await BaseDados.buscar('ClienteContato', { idCliente })).toEqual(contatos)
    expect(await BaseDados.buscar('ClienteLimiteCredito', { idCliente })).toMatchObject([{ limiteCredito: 77 }])
  })

  it.each([
    [
      [4, 2],
      [2, 4],
    ],
    [
      [0, 0],
      [1, 2],
    ],
    [
      [2, null],
      [1, 2],
    ],
    [
      [3, 3],
      [1, 2],
    ],
  ])('contacts numbered %j are stored as %j, whichever was reported as deleted', async (recebidas, gravadas) => {
    const { controle, empresa: casa } = empresa.servidor
    const registro = casa.linhas('Cliente', 1)[0] as Registro
    const ClienteContato = recebidas.map((sequencia) => ({ sequencia, nome: 'Compras' }))
    controle.grava({ entidade: 'Cliente', registro: { ...registro, ClienteContato } })
    controle.exclui({ entidade: 'ClienteContato', chave: { idCliente: registro.idCliente, sequencia: 1 } })
    await Sincronizador.sincronizar()
    const { idCliente } = await clienteDoServidor(registro.idCliente)
    const contatos = await BaseDados.buscar('ClienteContato', { idCliente })
    expect(contatos.map(({ sequencia }) => sequencia).sort()).toEqual(gravadas)
  })

  const INCOMPLETA = 'A resposta do servidor veio incompleta.'
  it.each([
    ['without its records', { links: {} }, INCOMPLETA],
    ['with a record that is none', { data: [null] }, INCOMPLETA],
    ['with a customer without id', { data: [{}] }, INCOMPLETA],
    ['with a customer whose id is no number', { data: [{ idCliente: 'null' }] }, INCOMPLETA],
    ['with contacts that are no list', { data: [{ idCliente: 1, ClienteContato: 'x' }] }, INCOMPLETA],
    ['that leads to itself', { data: [], links: { next: 'Cliente?cursor=1' } }, INCOMPLETA],
    [
      'with a bad date',
      { data: [{ idCliente: 1, dataCadastro: '31/12/2020' }] },
      'Não foi possível executar sincronização!<br/><br/>Erro: Cliente: Data inválida: 31/12/2020',
    ],
  ])('a page %s fails the run and leaves the date', async (_, corpo, mensagem) => {
    const { controle, empresa: casa } = empresa.servidor
    const data = '2020-01-01T00:00:00'
    Object.assign(Sessao.perfil as object, { dataUltimaSincronizacao: data })
    controle.falha({ requisicao: 'GET Cliente', efeito: 'responde', corpo, vezes: 99 })
    await expect(Sincronizador.sincronizar()).rejects.toMatchObject({ mensagem })
    expect(Sessao.perfil?.dataUltimaSincronizacao).toBe(data)
    expect(await quantos('Cliente', {})).toBe(casa.linhas('Cliente', 1).length)
  })

  it('takes no customer away for whom something still waits to be sent', async () => {
    const { controle, empresa: casa } = empresa.servidor
    const [alterado, comPedido, livre] = casa.linhas('Cliente', 1) as [Registro, Registro, Registro]
    const mudado = {
      ...(await clienteDoServidor(alterado.idCliente)),
      email: 'novo@loja.exemplo',
      clienteSincronizado: false,
    }
    await BaseDados.regravar('Cliente', mudado)
    const { idCliente } = await clienteDoServidor(comPedido.idCliente)
    await BaseDados.gravar('Pedido', { idCliente, posicao: PedidoPosicao.PENDENTE })

    for (const cliente of [alterado, comPedido, livre]) {
      const chave = { idCliente: cliente.idCliente as number }
      controle.exclui({ entidade: 'ClienteContato', chave: { ...chave, sequencia: 1 } })
      controle.exclui({ entidade: 'Cliente', chave })
      controle.exclui({ entidade: 'ClienteRepresentante', chave: { ...chave, idRepresentante: 1 } })
    }
    controle.falha({ requisicao: `POST cliente/${alterado.idCliente}`, efeito: 'recusa', status: 503 })
    await Sincronizador.sincronizar()
    expect(await clienteDoServidor(alterado.idCliente)).toMatchObject({ email: 'novo@loja.exemplo' })
    expect(await clienteDoServidor(comPedido.idCliente)).toMatchObject({ idCliente })
    expect(await quantos('ClienteContato', { idCliente: mudado.idCliente, sequencia: 1 })).toBe(1)
    expect(await quantos('ClienteContato', { idCliente, sequencia: 1 })).toBe(0)
    expect(await clienteDoServidor(livre.idCliente)).toBeUndefined()
  })
})

it('products of foreign brands are inactive until the brand is given to the representative', async () => {
  await abre('gisele')
  const { controle, empresa: casa } = empresa.servidor
  const marcas = new Set(casa.linhas('MarcaRepresentante', GISELE).map(({ idMarca }) => idMarca))
  const inativos = async () => parados((await BaseDados.buscar('Produto', { inativo: true })) as unknown as Registro[])
  const daEmpresa = casa.linhas('Produto').filter(({ inativo }) => inativo)
  const deFora = casa.linhas('Produto').filter(({ idMarca }) => !marcas.has(idMarca))
  const parados = (...listas: (readonly Registro[])[]) =>
    [...new Set(listas.flat().map(({ idProduto }) => idProduto as number))].sort((a, b) => a - b)
  expect(deFora.length).toBeGreaterThan(0)
  expect(await inativos()).toEqual(parados(daEmpresa, deFora))

  // One of them comes anew, and another one is stopped by the company itself.
  const [anunciado, retirado] = deFora as [Registro, Registro]
  controle.grava({ entidade: 'Produto', registro: { ...anunciado, descricao: 'Em promoção' } })
  controle.grava({ entidade: 'Produto', registro: { ...retirado, inativo: true } })
  await Sincronizador.sincronizar()
  expect(await inativos()).toEqual(parados(daEmpresa, deFora))

  controle.grava({
    entidade: 'MarcaRepresentante',
    registro: { idRepresentante: GISELE, idMarca: retirado.idMarca as number },
  })
  await Sincronizador.sincronizar()
  expect(await inativos()).toEqual(parados(daEmpresa, [retirado]))
})

it('a representative without brands sells them all, but not one who has just lost his last', async () => {
  await abre('ana')
  const { controle, empresa: casa } = empresa.servidor
  const ativos = () => quantos('Produto', { inativo: false })
  const todos = await ativos()
  for (const chave of casa.linhas('MarcaRepresentante', 1)) controle.exclui({ entidade: 'MarcaRepresentante', chave })
  await Sincronizador.sincronizar()
  expect(await ativos()).toBe(0)

  await empresa.entra()
  await Sincronizador.sincronizar()
  expect(await ativos()).toBe(todos)
})

it('a customer who has moved to a supervised representative goes when that supervision ends', async () => {
  await abre('fabio')
  const { controle, empresa: casa } = empresa.servidor
  const { idCliente, idBlv } = await clienteDoServidor(casa.linhas('Cliente', FABIO)[0]?.idCliente)
  // His rows still bear Fabio's mark.
  await BaseDados.execute('UPDATE ClienteRepresentante SET id_Representante = ? WHERE id_Cliente = ?', [
    GISELE,
    idCliente,
  ])
  const gisele = casa.busca('Representante', { idRepresentante: GISELE }) as Registro
  controle.grava({ entidade: 'Representante', registro: { ...gisele, idSupervisor: 10 } })
  await Sincronizador.sincronizar()
  expect(await clienteDoServidor(idBlv)).toBeUndefined()
  for (const entidade of ['ClienteContato', 'ClienteRepresentante', 'NotaFiscal']) {
    expect(await quantos(entidade, { idCliente }), entidade).toBe(0)
  }
})

it.each([
  ["within a supervisor's team", 'rui', 2, 3],
  ['to a supervised representative', 'fabio', FABIO, GISELE],
])('a customer who moves %s is the same one on the phone', async (_, usuario, de, para) => {
  await abre(usuario)
  const { controle, empresa: casa } = empresa.servidor
  const chave = { idCliente: casa.linhas('Cliente', de)[0]?.idCliente as number }
  const { idCliente } = await clienteDoServidor(chave.idCliente)
  controle.grava({ entidade: 'ClienteRepresentante', registro: { ...chave, idRepresentante: para } })
  controle.exclui({ entidade: 'ClienteRepresentante', chave: { ...chave, idRepresentante: de } })
  await Sincronizador.sincronizar()
  expect(await clienteDoServidor(chave.idCliente)).toMatchObject({ idCliente })
  expect(await quantos('ClienteRepresentante', { idCliente, idRepresentante: de })).toBe(0)
})

it('the customers of supervised representatives come and go with the supervision', async () => {
  await abre('fabio')
  const { controle, empresa: casa } = empresa.servidor
  const doRepresentante = (id: number) => casa.linhas('Cliente', id).map(({ idCliente }) => idCliente as number)
  const noTelefone = async () => (await BaseDados.buscar('Cliente')).map(({ idBlv }) => idBlv).sort()
  const equipe = [FABIO, GISELE, HEITOR].flatMap(doRepresentante)
  expect(await noTelefone()).toEqual(equipe.sort())

  // Two of Gisele's customers are also served by others; the titles are to be loaded anew.
  const [doFabio, doHeitor, comPedido] = doRepresentante(GISELE) as [number, number, number]
  controle.grava({ entidade: 'ClienteRepresentante', registro: { idCliente: doFabio, idRepresentante: FABIO } })
  controle.grava({ entidade: 'ClienteRepresentante', registro: { idCliente: doHeitor, idRepresentante: HEITOR } })
  await BaseDados.execute("UPDATE Entidade SET Status = 3 WHERE Nome = 'TitulosAbertos'")
  const titulos = await quantos('TitulosAbertos', {})
  await Sincronizador.sincronizar()
  expect(titulos).toBeGreaterThan(0)
  expect(await quantos('TitulosAbertos', {})).toBe(titulos)

  const { idCliente } = await clienteDoServidor(comPedido)
  await BaseDados.gravar('Pedido', { idCliente, posicao: PedidoPosicao.PENDENTE })
  const gisele = casa.busca('Representante', { idRepresentante: GISELE }) as Registro
  controle.grava({ entidade: 'Representante', registro: { ...gisele, idSupervisor: 10 } })
  await Sincronizador.sincronizar()
  const ficam = [...[FABIO, HEITOR].flatMap(doRepresentante), comPedido].sort()
  expect(await noTelefone()).toEqual(ficam)
  expect(await BaseDados.buscar('RepresentantesSupervisionados')).toMatchObject([{ idRepresentante: HEITOR }])

  // Nothing is left of the others, and nothing is missing of those who stay.
  const clientes = new Map((await BaseDados.buscar('Cliente')).map((linha) => [linha.idCliente, linha.idBlv]))
  for (const entidade of ['ClienteContato', 'TitulosAbertos', 'NotaFiscal', 'PedidoDravik']) {
    const linhas = await BaseDados.buscar(doServidor(entidade))
    const donos = new Set(linhas.map((linha) => clientes.get(linha.idCliente as number)))
    const esperados = linhasPorEntidade(casa)
      .get(entidade)
      ?.map((linha) => linha.idCliente as number)
    expect([...donos].sort(), entidade).toEqual([...new Set(esperados)].filter((id) => ficam.includes(id)).sort())
  }
  const notas = new Set((await BaseDados.buscar('NotaFiscal')).map(({ numero }) => numero))
  const itens = await BaseDados.buscar('ItemNotaFiscal')
  expect(new Set(itens.map(({ numero }) => numero))).toEqual(notas)
})
