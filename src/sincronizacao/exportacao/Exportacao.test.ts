import type { Registro } from '@servidor/empresa'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import type { Falha } from '@servidor/protocolo/controle'
import { abrePedido } from '@testes/ferramentas/capa'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { comInconsistencias, gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, idLocal, iniciaVendas } from '@testes/ferramentas/pedidos'
import { addDays, startOfDay } from 'date-fns'
import { afterEach, beforeEach, describe, expect, it, onTestFinished } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Cliente } from '@/modulos/cliente/Cliente'
import { EMAIL_SEM_CODIGO } from '@/modulos/pedido/envio/EmailPedido'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { http } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'
import { Exportacao } from './Exportacao'

const { PENDENTE, SINCRONIZADO, AGUARDANDO_REENVIO } = PedidoPosicao
const FORA_DO_AR = /^Falhou: WebService está temporariamente indisponível/

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeEach(async () => {
  empresa = await iniciaVendas({ produtos: 40 })
  empresa.servidor.controle.esqueceRequisicoes()
})
afterEach(() => empresa.fecha())

const perfil = () => Sessao.perfil as PerfilLogado
const falha = (requisicao: string, efeito: Falha['efeito'], mais?: Partial<Falha>) =>
  empresa.servidor.controle.falha({ requisicao, efeito, ...mais })
const pedidas = (padrao: RegExp) =>
  empresa.servidor.controle.requisicoes().filter(({ requisicao }) => padrao.test(requisicao))
const corpos = (padrao = /^POST pedido$/) => pedidas(padrao).map(({ corpo }) => corpo as Registro)
const vende = (itens: DadosItem[] = [{ idProduto: 2 }], idCliente?: number) =>
  semConexao(() => gravaPedido(itens, { idCliente }))
const gravado = (idPedido: number) => BaseDados.buscarPrimeiro('Pedido', { idPedido })
const posicoes = (ids: number[]) => Promise.all(ids.map(async (id) => (await gravado(id))?.posicao))
const doPedido = (texto: string, idPedido: number) => `${texto}<br/><br/>Código Pedido: ${idPedido}`

/** In the office: the next download brings it. */
function muda(entidade: string, chave: Registro, mudanca: Registro) {
  const registro = { ...chave, ...empresa.servidor.empresa.busca(entidade, chave), ...mudanca }
  empresa.servidor.controle.grava({ entidade, registro })
}
function altera(idPedido: number, mudanca: Partial<ObjetoPedido>) {
  return semConexao(async () => Object.assign(await Pedido.carregar(idPedido), mudanca).regravar())
}

describe('which orders go', () => {
  it.each([2, 4])(
    'order by order, with the flexible balance %i: none without a list, else those listed',
    async (flex) => {
      empresa.servidor.controle.configura({
        'config.sistema.mobile.tipoSincronizacaoPedido': 2,
        'config.utilizaSaldoFlex': flex,
      })
      const ids = [await vende(), await vende()]
      const { idCliente } = await gravaClienteNovo()
      expect(await sincroniza()).toBe(SUCESSO)
      expect(await Cliente.carregar(idCliente)).toMatchObject({ clienteSincronizado: true })
      expect(await posicoes(ids)).toEqual([PENDENTE, PENDENTE])

      for (const _ of [1, 2]) expect(await sincroniza([{ idPedido: ids[1] }])).toBe(SUCESSO)
      expect(corpos()).toMatchObject([{ idPedido: ids[1] }])
    },
  )

  it("a supervisor's, also where the balance blocks, under his own id when they have none", async () => {
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': 4 })
    const id = await vende()
    await BaseDados.execute('UPDATE Pedido SET id_Representante = NULL WHERE id_Pedido = ?', [id])
    onTestFinished(trocaPorta(perfil(), { isSupervisor: () => true }))
    expect(await sincroniza()).toBe(SUCESSO)
    expect(corpos()).toMatchObject([{ idPedido: id, idRepresentante: 1 }])
    expect(pedidas(/ControleFlex/)).toEqual([])
  })

  it('one marked for resending replaces itself, however often its answer is lost', async () => {
    const id = await vende()
    await sincroniza()
    const { idPedidoBlv } = await Pedido.carregar(id)
    const quantos = empresa.servidor.empresa.linhas('Pedido').length
    await Pedido.reenviar(id)
    await altera(id, { observacao: 'Pela manhã' })
    falha('POST pedido', 'perdeResposta')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toBe(SUCESSO)
    expect(await gravado(id)).toMatchObject({ posicao: SINCRONIZADO, idPedidoBlv })
    expect(empresa.servidor.empresa.linhas('Pedido')).toHaveLength(quantos)
    expect(empresa.servidor.empresa.busca('Pedido', { idPedido: idPedidoBlv })?.observacao).toBe('Pela manhã')
  })

  it('a resend that fails a check is given up by the run that tells of it, and by no broken one', async () => {
    empresa.servidor.controle.configura({ 'config.bloqueiaDataEntregaLiberacao': 1 })
    const id = await vende()
    await sincroniza()
    await Pedido.reenviar(id)
    const pendente = await vende()
    await BaseDados.execute('UPDATE Pedido SET Data_Entrega = ?', [addDays(new Date(), -2).toISOString()])
    falha('POST sincronizacao/fim', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    const antes = await gravado(id)
    expect(antes?.posicao).toBe(AGUARDANDO_REENVIO)

    const VENCIDO = 'A data de entrega não pode ser inferior a data atual'
    expect(await sincroniza()).toMatch(new RegExp(`não foi reenviado[^<]*<br>Motivo: ${doPedido(VENCIDO, id)}`))
    expect(await gravado(id)).toEqual({ ...antes, posicao: SINCRONIZADO })
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(VENCIDO, pendente)))
  })

  const SO_ANTERIOR = /não foi reenviado: a empresa continua com o envio anterior/
  const QUALQUER_VERSAO = /a empresa pode ter o envio anterior ou o novo/
  it.each<[string, RegExp, (() => unknown)?, Partial<Falha>?]>([
    ['the server refuses', SO_ANTERIOR, undefined, {}],
    ['makes the server fail', QUALQUER_VERSAO, undefined, { status: 500 }],
    ['never gets an answer', QUALQUER_VERSAO, () => falha('POST pedido', 'nada'), { efeito: 'nada' }],
    ['names a deleted carrier', SO_ANTERIOR, () => BaseDados.execute('DELETE FROM Transportador')],
  ])(
    'a resend that %s is given up, and the user reads which version the company has',
    async (_titulo, dito, antes, resposta) => {
      const id = await vende()
      await sincroniza()
      await Pedido.reenviar(id)
      await antes?.()
      if (resposta?.efeito) expect(await sincroniza()).toMatch(FORA_DO_AR)
      if (resposta) falha('POST pedido', 'recusa', resposta)
      expect(await sincroniza()).toMatch(dito)
      expect(await posicoes([id])).toEqual([SINCRONIZADO])
      expect(await sincroniza()).toBe(SUCESSO)
    },
  )

  it.each<[string, Falha['efeito'], Partial<Falha>]>([
    ['no answer', 'nada', {}],
    ["an answer that isn't the company's", 'semMarcador', {}],
    ['the word that the service is down', 'recusa', { status: 503 }],
    ['the word that there is no such service', 'recusa', { status: 404 }],
  ])('none after %s; the download stays and the date too', async (_titulo, efeito, mais) => {
    const ids = [await vende(), await vende(), await vende()]
    const { dataUltimaSincronizacao } = perfil()
    muda('Produto', { idProduto: 3 }, { descricao: 'Camisa nova' })
    falha('POST pedido', efeito, { vez: 2, ...mais })
    expect(await sincroniza()).toMatch(/^Falhou/)
    expect(await posicoes(ids)).toEqual([SINCRONIZADO, PENDENTE, PENDENTE])
    expect((await BaseDados.buscarPrimeiro('Produto', { idProduto: 3 }))?.descricao).toBe('Camisa nova')
    expect(pedidas(/fim$/)).toEqual([])
    expect(perfil().dataUltimaSincronizacao).toBe(dataUltimaSincronizacao)
  })

  it("the next ones after each that the server can't digest; those are named, and go when they can", async () => {
    const respostas = [{ status: 500 }, { status: 422 }, { status: 413, message: '' }, { status: 403 }, { message: '' }]
    const ids: number[] = []
    for (const _ of [...respostas, {}]) ids.push(await vende())
    for (const [i, resposta] of respostas.entries()) falha('POST pedido', 'recusa', { vez: i + 1, ...resposta })
    const texto = await sincroniza()
    expect(await posicoes(ids)).toEqual([...respostas.map(() => PENDENTE), SINCRONIZADO])
    const [, ...linhas] = texto.split('<br/><br/>')
    expect(linhas.filter((_, i) => i % 2)).toEqual(ids.slice(0, -1).map((id) => `Código Pedido: ${id}`))
    expect(linhas.filter((_, i) => i % 2 === 0)).toEqual([
      expect.stringMatching(/erro 500.*<br>.*a empresa pode já tê-lo recebido/),
      'Recusado pelo teste',
      expect.stringMatching(/erro 413[^<]*$/),
      'Recusado pelo teste',
      expect.stringMatching(/erro 400[^<]*$/),
    ])
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it.each([
    ['last', 2, 3],
    ['first where the balance blocks', 4, 1],
  ])('the others beside one that always times out, which goes %s', async (_titulo, flex, vez) => {
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': flex })
    const ids = [await vende(), await vende(), await vende()]
    falha('POST pedido', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    falha('POST pedido', 'recusa', { vez, status: 504 })
    const texto = await sincroniza()
    expect(texto).toMatch(/inconsistências! <br\/><br\/>A empresa não respondeu.*a empresa pode já tê-lo recebido/)
    expect(texto.match(/Código Pedido: \d+/g)).toEqual([`Código Pedido: ${ids[0]}`])
    expect(await posicoes(ids)).toEqual([PENDENTE, SINCRONIZADO, SINCRONIZADO])
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it('those taken after a first run that never closed, although the next one loads everything anew', async () => {
    perfil().dataUltimaSincronizacao = undefined
    const { idCliente } = await gravaClienteNovo({ contatos: [{ nome: 'Rita' }] })
    const id = await vende(undefined, idCliente)
    expect(await sincroniza()).toBe(SUCESSO)
    expect(corpos(/^POST cliente$/)).toMatchObject([{ clienteContato: [{ nome: 'Rita' }] }])
    expect(corpos()).toMatchObject([{ idPedido: id, itens: [{ idProduto: 2 }] }])
  })

  it("the next one after a failure of the phone's database", async () => {
    const ids = [await vende(), await vende()]
    const envia = async () => (await Exportacao.executaExportacaoPedidos(perfil())).inconsistencias
    expect(await falhaNaInstrucao(1, envia, /FROM ItemPedidoGrade/)).toEqual([
      doPedido('Não foi possível ler ou gravar o pedido neste dispositivo.', ids[0]),
    ])
    expect(await posicoes(ids)).toEqual([PENDENTE, SINCRONIZADO])
  })
})

describe('before an order goes', () => {
  const PRAZO = { 'config.aceitaDataEntregaPedido': 4, 'config.diasPrazoEntrega': 3 }
  it.each([
    ["the company's term replaces any date", PRAZO, 30, 3],
    ['a term of 0 days leaves it', { ...PRAZO, 'config.diasPrazoEntrega': 0 }, 30, 30],
    ['a past date becomes today', {}, -1, 0],
    ['or holds the order back', { 'config.bloqueiaDataEntregaLiberacao': 1 }, -1, undefined],
  ])('%s', async (_titulo, valores, dias, esperados) => {
    empresa.servidor.controle.configura({ ...valores, 'config.sistema.mobile.calculaTributacao': 2 })
    const id = await vende()
    const dia = (n: number) => startOfDay(addDays(new Date(), n))
    await BaseDados.regravar('Pedido', { ...(await gravado(id)), dataEntrega: dia(dias) })
    await sincroniza()
    const enviadas = corpos().map(({ dataEntrega }) => startOfDay(String(dataEntrega)))
    expect(enviadas).toEqual(esperados === undefined ? [] : [dia(esperados)])
    expect(startOfDay((await gravado(id))?.dataEntrega as Date)).toEqual(dia(esperados ?? dias))
  })

  it('its promotions are held against this download, and the company hears of the refusal in plain text', async () => {
    const id = await vende([{ idProduto: 16 }])
    const faixas = empresa.servidor.empresa.linhas('FaixaListaPrecoProduto')
    for (const faixa of faixas.filter(({ idProduto }) => idProduto === 16)) {
      muda('FaixaListaPrecoProduto', faixa, { precoPromocional: 1 })
    }
    muda('Produto', { idProduto: 16 }, { descricao: 'Meia <P> & G' })
    expect(await sincroniza()).toContain('preço promocional inválido! <br><br>Item: 1 - Meia &lt;P> &amp; G<br>')
    expect(corpos()).toEqual([])
    const detalhe = expect.stringMatching(
      /! \n\nItem: 1 - Meia <P> & G\n[^<]*\n\nFavor entrar no pedido e ajustar o item !$/,
    )
    await expect
      .poll(() => corpos(/log_inconsistencia/))
      .toEqual([{ usuario: 'ana', entidade: 'Pedido', info: `Código KND: ${id}`, detalhe }])
  })

  it('what its items refer to must still be there', async () => {
    await vende([{ idProduto: 1, idCombinacao: 1 }])
    await BaseDados.execute('DELETE FROM Combinacao WHERE id_Produto = 1')
    expect((await Exportacao.executaExportacaoPedidos(perfil())).inconsistencias).toEqual([
      expect.stringMatching(/^A combinação do item 1 - .* não existe mais!/),
    ])
  })

  it('a blocking balance is that of this run, also when the company has only just switched it on', async () => {
    const id = await vende([{ idProduto: 2, percentualDesconto: 1 }])
    await BaseDados.execute('DELETE FROM ControleFlex')
    const linha = empresa.servidor.empresa.busca('ControleFlex', { idRepresentante: 1 })
    empresa.servidor.empresa.grava('ControleFlex', { ...linha, saldoBlv: -500, saldoDravik: 0 }, new Date(0))
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': 4 })
    expect(await sincroniza()).toBe(comInconsistencias(doPedido('Saldo flexível ultrapassa o limite permitido!', id)))
  })

  it('taxes that came for some items only are neither stored nor sent', async () => {
    const id = await vende([{ idProduto: 2 }, { idProduto: 13, quantidade: 30 }])
    const antes = await gravado(id)
    falha('POST tributacao/item/calcular', 'recusa', { vez: 2, espera: 30 })
    expect(await sincroniza()).toBe(SUCESSO)
    const { valorTotal, valorIcms } = antes ?? {}
    expect(corpos()).toMatchObject([{ valorTotal, valorIcms, possuiDadosTributacao: false }])
    const envio = { posicao: SINCRONIZADO, idPedidoBlv: expect.any(Number), dataUltimaAlteracao: expect.any(Date) }
    expect(await gravado(id)).toEqual({ ...antes, ...envio })
  })

  it('it is read in as many statements with forty items as with four', async () => {
    const conta = async (vezes: number) => {
      await vende(
        Array(vezes)
          .fill([{ idProduto: 16 }, { idProduto: 1, idCombinacao: 1 }])
          .flat(),
      )
      return (await contaInstrucoes(() => Exportacao.executaExportacaoPedidos(perfil()))).length
    }
    await conta(1)
    expect(await conta(20)).toBe(await conta(2))
    expect(corpos()).toHaveLength(3)
  })
})

describe('after a lost answer', () => {
  const JA_RECEBIDO = 'Pedido já sincronizado!'
  const OUTRA_VERSAO = /as alterações feitas depois do primeiro envio podem não ter chegado/
  async function perdeResposta(efeito: Falha['efeito'] = 'perdeResposta') {
    falha('POST pedido', efeito)
    expect(await sincroniza()).toMatch(FORA_DO_AR)
  }

  it("the user is told once of a change that the company didn't take, even if that run breaks too", async () => {
    const id = await vende()
    await perdeResposta()
    await altera(id, { observacao: 'Pela manhã' })
    falha('POST sincronizacao/fim', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await gravado(id)).toMatchObject({ posicao: SINCRONIZADO, idPedidoBlv: undefined })
    expect(await sincroniza()).toMatch(OUTRA_VERSAO)
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it('the user is also told when the order has been changed back, and the company took the version in between', async () => {
    const id = await vende()
    await altera(id, { observacao: 'Pela manhã' })
    await perdeResposta('nada')
    await altera(id, { observacao: 'À tarde' })
    falha('POST pedido', 'perdeResposta')
    await sincroniza()
    await altera(id, { observacao: 'Pela manhã' })
    expect(await sincroniza()).toMatch(OUTRA_VERSAO)
  })

  it('an order that the web view has repeated stays in a blocking balance, which was fetched without it', async () => {
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': 4 })
    const id = await vende([{ idProduto: 2, percentualDesconto: 1 }])
    falha('POST pedido', 'recusaDepois', { code: 4, message: JA_RECEBIDO })
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(JA_RECEBIDO, id)))
    const { saldoBlv = 0, saldoMobile = 0 } =
      (await BaseDados.buscarPrimeiro('ControleFlex', { idRepresentante: 1 })) ?? {}
    const daEmpresa = empresa.servidor.empresa.busca('ControleFlex', { idRepresentante: 1 })
    expect(saldoBlv + saldoMobile).toBeCloseTo(Number(daEmpresa?.saldoBlv), 3)
  })

  it('a resend that is given up warns of no changes', async () => {
    empresa.servidor.controle.configura({ 'config.bloqueiaDataEntregaLiberacao': 1 })
    const id = await vende()
    await perdeResposta()
    await sincroniza()
    await Pedido.reenviar(id)
    await perdeResposta('nada')
    await BaseDados.execute('UPDATE Pedido SET Data_Entrega = ?', [addDays(new Date(), -2).toISOString()])
    const mensagem = await sincroniza()
    expect(mensagem).toContain('não foi reenviado')
    expect(mensagem).not.toMatch(OUTRA_VERSAO)
  })

  it('an order settled without an id and marked for resending is still there only once', async () => {
    const id = await vende()
    await perdeResposta()
    await sincroniza()
    const quantos = empresa.servidor.empresa.linhas('Pedido').length
    await Pedido.reenviar(id)
    const texto = `O pedido não foi reenviado: a empresa continua com o envio anterior.<br>Motivo: ${JA_RECEBIDO}`
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(texto, id)))
    expect(await posicoes([id])).toEqual([SINCRONIZADO])
    expect(empresa.servidor.empresa.linhas('Pedido')).toHaveLength(quantos)
  })

  it('the user is told that such an order was not resent, even if that run breaks', async () => {
    const id = await vende()
    await perdeResposta()
    await sincroniza()
    await Pedido.reenviar(id)
    await vende()
    falha('POST pedido', 'nada', { vez: 2 })
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toMatch(new RegExp(`não foi reenviado[^<]*<br>Motivo: ${doPedido(JA_RECEBIDO, id)}$`))
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it('the user is told once that the company may hold an order that he has deleted, and of no later one', async () => {
    const id = await vende()
    await perdeResposta()
    await Pedido.excluir(id)
    await vende()
    const texto = await sincroniza()
    expect(texto).toMatch(/excluído.*a empresa pode tê-lo recebido/)
    expect(texto.match(/Código Pedido: \d+/g)).toEqual([`Código Pedido: ${id}`])
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it('an order that never arrived goes with its changes and without a word', async () => {
    const id = await vende()
    await perdeResposta('nada')
    await altera(id, { observacao: 'Pela manhã' })
    expect(await sincroniza()).toBe(SUCESSO)
    expect(corpos().at(-1)).toMatchObject({ observacao: 'Pela manhã' })
  })

  it('an e-mail scheduled meanwhile is no change; that it lacks an id is told, even if that run breaks too', async () => {
    const id = await vende()
    await perdeResposta()
    await altera(id, { enviaEmail: true })
    falha('POST sincronizacao/fim', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(EMAIL_SEM_CODIGO, id)))
    expect(pedidas(/mobile$/)).toEqual([])
  })

  it('taxes that come only at the second upload are no change', async () => {
    const id = await vende()
    falha('POST tributacao/item/calcular', 'nada')
    await perdeResposta()
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(JA_RECEBIDO, id)))
  })

  it.each([
    ['perdeResposta', true],
    ['recusa', false],
  ] as const)(
    'an order that met "%s" and now fails a check is said to be possibly there: %s',
    async (efeito, isDito) => {
      await vende()
      falha('POST pedido', efeito)
      await sincroniza()
      muda('Produto', { idProduto: 2 }, { inativo: true })
      const texto = await sincroniza()
      expect(texto).toContain('está inativo!')
      expect(texto.includes('a empresa pode já tê-lo recebido')).toBe(isDito)
    },
  )

  it('an order that both shares of a blocking balance count holds back neither itself nor the others', async () => {
    const comDesconto = [{ idProduto: 2, percentualDesconto: 1 }]
    const ids = [await vende(comDesconto), await vende(comDesconto)]
    const saldoFlexivel = (await gravado(ids[0]))?.saldoFlexivel as number
    // Room for two and a half such orders.
    muda('ControleFlex', { idRepresentante: 1 }, { saldoBlv: -500 - 2.5 * saldoFlexivel, saldoDravik: 0 })
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': 4 })
    falha('POST pedido', 'recusa')
    falha('POST pedido', 'perdeResposta', { vez: 2 })
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(JA_RECEBIDO, ids[1])))
    expect(await posicoes(ids)).toEqual([SINCRONIZADO, SINCRONIZADO])
  })

  it('nor do two such orders hold back each other', async () => {
    const comDesconto = [{ idProduto: 2, percentualDesconto: 1 }]
    const ids = [await vende(comDesconto), await vende(comDesconto)]
    const saldoFlexivel = (await gravado(ids[0]))?.saldoFlexivel as number
    muda('ControleFlex', { idRepresentante: 1 }, { saldoBlv: -500 - 2.5 * saldoFlexivel, saldoDravik: 0 })
    empresa.servidor.controle.configura({ 'config.utilizaSaldoFlex': 4 })
    await perdeResposta('nada')
    falha('POST pedido', 'perdeResposta', { vezes: 2 })
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toBe(comInconsistencias(...ids.map((id) => doPedido(JA_RECEBIDO, id))))
    expect(await sincroniza()).toBe(SUCESSO)
  })

  it('such an order can also be saved for a new delivery date, and the others follow it', async () => {
    const comDesconto = [{ idProduto: 2, percentualDesconto: 1 }]
    const ids = [await vende(comDesconto), await vende(comDesconto)]
    const saldoFlexivel = (await gravado(ids[0]))?.saldoFlexivel as number
    muda('ControleFlex', { idRepresentante: 1 }, { saldoBlv: -500 - 2.5 * saldoFlexivel, saldoDravik: 0 })
    empresa.servidor.controle.configura({
      'config.utilizaSaldoFlex': 4,
      'config.aceitaDataEntregaPedido': 3,
      'config.bloqueiaDataEntregaLiberacao': 1,
    })
    await perdeResposta()
    const ontem = addDays(new Date(), -1).toISOString()
    await BaseDados.execute('UPDATE Pedido SET Data_Entrega = ? WHERE id_Pedido = ?', [ontem, ids[0]])
    expect(await sincroniza()).toContain('Abra o pedido e salve-o novamente')

    const { desfaz } = respondeDialogos('Sim')
    await semConexao(async () => (await abrePedido({ action: 'alterar', idPedido: ids[0] })).salva()).finally(desfaz)
    await sincroniza()
    expect(await posicoes(ids)).toEqual([SINCRONIZADO, SINCRONIZADO])
  })
})

describe('the scheduled e-mail', () => {
  const [LOGIN, EMAIL, LOGOUT] = [
    'POST login/login/mobile',
    'POST pedido/%/envioEmail/mobile',
    'GET login/logout/mobile',
  ]
  const SO_O_EMAIL = /inconsistências! <br\/><br\/>O pedido foi enviado à empresa, mas o e-mail não.*indisponível/
  it.each<[string, string, Partial<Falha>, RegExp, string[]]>([
    ['is asked for between a login and a logout', 'nenhuma', {}, /com sucesso/, [LOGIN, EMAIL, LOGOUT]],
    ['is an inconsistency when it fails', EMAIL, { status: 500 }, SO_O_EMAIL, [LOGIN, EMAIL, LOGOUT]],
    ['is the same when its login gets no answer', LOGIN, { efeito: 'nada' }, SO_O_EMAIL, [LOGIN]],
    ['gives the logout five tries', LOGOUT, { vezes: 9 }, /com sucesso/, [LOGIN, EMAIL, ...Array(5).fill(LOGOUT)]],
  ])('%s, and the order stays sent', async (_titulo, requisicao, mais, fim, esperadas) => {
    const anterior = await vende()
    await sincroniza()
    const id = await vende()
    await altera(id, { enviaEmail: true })
    const idPedidoBlv = Number((await gravado(anterior))?.idPedidoBlv) + 1
    const comId = (nome: string) => nome.replace('%', `${idPedidoBlv}`)
    falha(comId(requisicao), 'recusa', mais)
    expect(await sincroniza()).toMatch(fim)
    expect(pedidas(/\/mobile$/).map(({ requisicao }) => requisicao)).toEqual(esperadas.map(comId))
    expect(await gravado(id)).toMatchObject({ posicao: SINCRONIZADO, idPedidoBlv })
    await expect.poll(() => corpos(/log_inconsistencia/).length).toBe(fim === SO_O_EMAIL ? 1 : 0)
  })

  it('is noted as failed until it went, and no longer: the app may be killed meanwhile', async () => {
    const id = await vende()
    await altera(id, { enviaEmail: true })
    const { envia } = http
    const notas: unknown[] = []
    const desfaz = trocaPorta(http, {
      async envia(requisicao) {
        if (/envioEmail|logout/.test(requisicao.url))
          notas.push(await BaseDados.execute('SELECT * FROM EmailNaoEnviado'))
        return envia(requisicao)
      },
    })
    expect(await sincroniza().finally(desfaz)).toBe(SUCESSO)
    expect(notas).toMatchObject([[{ idPedido: id }], []])
  })

  it('is told of once by a later run when the line stays down', async () => {
    await altera(await vende(), { enviaEmail: true })
    falha(LOGIN, 'nada')
    falha('POST sincronizacao/fim', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await sincroniza()).toMatch(SO_O_EMAIL)
    expect(await sincroniza()).toBe(SUCESSO)
  })
})

describe('customers', () => {
  it('a refused one keeps his order waiting; a changed one and the other orders go', async () => {
    const novo = await gravaClienteNovo({ razaoSocial: 'Silva & <Filhos>' })
    const ids = [await vende(undefined, novo.idCliente), await vende()]
    const conhecido = await Cliente.carregar(await idLocal(EXEMPLO.SEM_PROBLEMAS))
    await semConexao(() => Cliente.regravar(Object.assign(conhecido, { bairro: 'Centro Novo' }), perfil()))
    falha('POST cliente', 'recusa', { message: 'CEP inválido' })
    expect(await sincroniza()).toBe(
      comInconsistencias(
        'CEP inválido<br/><br/>Cliente: Silva &amp; &lt;Filhos>',
        doPedido('O cliente ainda não foi sincronizado!', ids[0]),
      ),
    )
    expect(corpos()).toMatchObject([{ idPedido: ids[1] }])
    expect(empresa.servidor.empresa.busca('Cliente', { idCliente: conhecido.idBlv })?.bairro).toBe('Centro Novo')
    expect(new Set(pedidas(/existe/).map(({ requisicao }) => requisicao)).size).toBe(1)
  })

  it('one whose document belongs to a customer of a colleague ends the upload, and is named', async () => {
    const { cnpjCpf } = await gravaClienteNovo({ razaoSocial: 'Loja <Sul>', cnpjCpf: '11222333000181' })
    await vende()
    muda('Cliente', { idCliente: 99_999 }, { cnpjCpf, tipoInscricao: 'J' })
    expect(await sincroniza()).toBe(
      'Falhou: Já existe um cliente cadastrado com este CNPJ/CPF!<br><br> Favor remover o seguinte cliente com ' +
        'CNPJ/CPF inválido: Loja &lt;Sul> (11.222.333/0001-81) !',
    )
    expect(pedidas(/^POST (cliente|pedido|sincronizacao)/)).toEqual([])
  })

  it.each<Partial<Falha>>([{ status: 500 }, { status: 502 }, { efeito: 'nada' }])(
    'a new one about whose document the company answers with %o is named; the next run tries again',
    async (mais) => {
      const { cnpjCpf, razaoSocial } = await gravaClienteNovo()
      const id = await vende()
      falha(`GET cliente/existe/cnpj/${cnpjCpf}`, 'recusa', mais)
      expect(await sincroniza()).toMatch(new RegExp(`inconsistências.*Cliente: ${razaoSocial}$`))
      expect(await posicoes([id])).toEqual([SINCRONIZADO])
      expect(await sincroniza()).toBe(SUCESSO)
      expect(pedidas(/^GET Cliente$/).filter(({ consulta }) => !consulta.dataUltimaAlteracao)).toEqual([])
      expect(await BaseDados.buscar('Cliente', { razaoSocial })).toMatchObject([{ clienteSincronizado: true }])
    },
  )

  it('those whom the company has deleted lose their changes, are told of once, and go when no order waits', async () => {
    const exemplos = [EXEMPLO.SEM_PROBLEMAS, EXEMPLO.SEM_LIMITE, EXEMPLO.SEM_COMPRAS]
    const [comPedido, alterado, reenviado] = await Promise.all(exemplos.map(idLocal))
    const reenvio = await vende(undefined, reenviado)
    await sincroniza()
    await Pedido.reenviar(reenvio)
    const pedido = await vende(undefined, comPedido)
    for (const id of [comPedido, alterado]) {
      const cliente = Object.assign(await Cliente.carregar(id), { bairro: 'Centro Novo' })
      await semConexao(() => Cliente.regravar(cliente, perfil()))
    }
    for (const idCliente of exemplos) empresa.servidor.controle.exclui({ entidade: 'Cliente', chave: { idCliente } })
    const ficam = async () => {
      const ids = (await BaseDados.buscar('Cliente')).map(({ idCliente }) => idCliente)
      return [comPedido, alterado, reenviado].filter((id) => ids.includes(id as number))
    }

    falha('POST sincronizacao/fim', 'nada')
    expect(await sincroniza()).toMatch(FORA_DO_AR)
    expect(await ficam()).toEqual([comPedido, alterado, reenviado])
    const texto = await sincroniza()
    expect(texto.match(/as alterações feitas nele não foram aceitas/g)).toHaveLength(2)
    expect(texto.match(/exclua o pedido ou escolha outro cliente/g)).toHaveLength(1)
    expect(await ficam()).toEqual([comPedido])
    const recusa = `Cliente ${EXEMPLO.SEM_PROBLEMAS} não encontrado!`
    expect(await sincroniza()).toBe(comInconsistencias(doPedido(recusa, pedido)))
    await Pedido.excluir(pedido)
    expect(await sincroniza()).toBe(SUCESSO)
    expect(await ficam()).toEqual([])
  })

  it('one whom the company has deleted and taken back stays once his order is sent', async () => {
    const { controle, empresa: casa } = empresa.servidor
    const registro = casa.busca('Cliente', { idCliente: EXEMPLO.SEM_COMPRAS }) as Registro
    const id = await vende(undefined, await idLocal(EXEMPLO.SEM_COMPRAS))
    controle.exclui({ entidade: 'Cliente', chave: { idCliente: EXEMPLO.SEM_COMPRAS } })
    expect(await sincroniza()).toContain('A empresa excluiu este cliente.')
    controle.grava({ entidade: 'Cliente', registro })
    expect(await sincroniza()).toBe(SUCESSO)
    expect(await posicoes([id])).toEqual([SINCRONIZADO])
    expect(await idLocal(EXEMPLO.SEM_COMPRAS)).toBeGreaterThan(0)
  })

  it('one whose deletion this phone has never heard of loses his refused change, and goes', async () => {
    const cliente = await Cliente.carregar(await idLocal(EXEMPLO.SEM_COMPRAS))
    await semConexao(() => Cliente.regravar(cliente, perfil()))
    empresa.servidor.controle.exclui({ entidade: 'Cliente', chave: { idCliente: EXEMPLO.SEM_COMPRAS } })
    falha('GET Cliente/excluidos', 'responde', { corpo: [], vezes: 2 })
    expect(await sincroniza()).toContain('as alterações feitas nele não foram aceitas')
    expect(await sincroniza()).toBe(SUCESSO)
    expect(await BaseDados.buscar('Cliente', { idBlv: EXEMPLO.SEM_COMPRAS })).toEqual([])
  })

  it('one whom the company has keeps his change after a 404', async () => {
    const cliente = await Cliente.carregar(await idLocal(EXEMPLO.SEM_COMPRAS))
    await semConexao(() => Cliente.regravar(Object.assign(cliente, { bairro: 'Centro Novo' }), perfil()))
    falha(`POST cliente/${EXEMPLO.SEM_COMPRAS}`, 'recusa', { status: 404 })
    expect(await sincroniza()).toContain(`Cliente: ${cliente.razaoSocial?.slice(0, 5)}`)
    expect(await sincroniza()).toBe(SUCESSO)
    expect(empresa.servidor.empresa.busca('Cliente', { idCliente: cliente.idBlv })?.bairro).toBe('Centro Novo')
  })

  it.each<Partial<Falha>>([{ efeito: 'nada' }, { efeito: 'semMarcador' }, { status: 504 }])(
    '%o to a new one holds back only his own order, and he is there once',
    async (mais) => {
      const { razaoSocial, idCliente } = await gravaClienteNovo()
      const ids = [await vende(undefined, idCliente), await vende()]
      falha('POST cliente', 'recusa', mais)
      expect(await sincroniza()).toContain(`Cliente: ${razaoSocial}`)
      expect(await posicoes(ids)).toEqual([PENDENTE, SINCRONIZADO])
      expect(await sincroniza()).toBe(SUCESSO)
      expect(await posicoes(ids)).toEqual([SINCRONIZADO, SINCRONIZADO])
      const { empresa: casa } = empresa.servidor
      expect(casa.linhas('Cliente').filter((cliente) => cliente.razaoSocial === razaoSocial)).toHaveLength(1)
    },
  )

  it("the run stays open where the server doesn't answer the next question either", async () => {
    const { cnpjCpf } = await gravaClienteNovo()
    await vende()
    falha('POST cliente', 'nada')
    falha(`GET cliente/existe/cnpj/${cnpjCpf}`, 'nada', { vez: 2 })
    expect(await sincroniza()).toMatch(/^Falhou/)
    expect(pedidas(/^POST pedido$|fim$/)).toEqual([])
  })
})
