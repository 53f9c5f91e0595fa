/**
 * Tests that a day's work reaches the company exactly once, wherever its synchronisation breaks. They take hundreds of
 * runs, so each company has a test file of its own, and these run side by side.
 */

import type { Registro } from '@servidor/empresa'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { expect, it, onTestFinished } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Pedido } from '@/modulos/pedido/Pedido'
import { comInconsistencias, gravaClienteNovo, SUCESSO, semConexao, sincroniza } from './envios'
import { contaInstrucoes, falhaNaInstrucao } from './instrucoes'
import { iniciaVendas, novoPedido } from './pedidos'

interface Empresa {
  /** The flexible balance: 3 warns, 4 blocks. */
  modo: '3' | '4'
  desarrumada?: boolean
}

let empresa: Awaited<ReturnType<typeof iniciaVendas>>

async function inicia({ modo, desarrumada }: Empresa) {
  empresa = await iniciaVendas({ produtos: 20, desarrumada, configuracoes: { 'config.utilizaSaldoFlex': modo } })
  onTestFinished(empresa.fecha)
}

const ITEM = { idProduto: 2, percentualDesconto: 0.2999, itensDesconto: [{ percentual: 0.1 }, {}, { percentual: 0.2 }] }
const recusaSegundo = () =>
  empresa.servidor.controle.falha({
    requisicao: 'POST pedido',
    vez: 2,
    efeito: 'recusa',
    message: 'Sem <b>estoqueþLigue',
  })
const requisicoes = () => empresa.servidor.controle.requisicoes()

/** A new customer and three orders, the last of them his. Each order bears a mark of its own. */
async function trabalha() {
  const cliente = await gravaClienteNovo()
  const pedidos: { idPedido: number; observacao: string }[] = []
  await semConexao(async () => {
    for (const idCliente of [undefined, undefined, cliente.idCliente]) {
      const pedido = await novoPedido([ITEM], { idCliente })
      pedido.observacao = `${cliente.razaoSocial}, pedido ${pedidos.length + 1}`
      await pedido.gravar()
      pedidos.push({ idPedido: pedido.idGravado as number, observacao: pedido.observacao })
    }
  })
  empresa.servidor.controle.esqueceRequisicoes()
  return { cliente, pedidos }
}

async function confere({ cliente, pedidos }: Awaited<ReturnType<typeof trabalha>>, caso: string) {
  const { empresa: casa } = empresa.servidor
  const { razaoSocial, idCliente } = cliente
  const naEmpresa = casa.linhas('Cliente').filter((linha) => linha.razaoSocial === razaoSocial)
  expect(naEmpresa, caso).toHaveLength(1)
  const idBlv = naEmpresa[0]?.idCliente
  expect(await BaseDados.buscar('Cliente', { razaoSocial }), caso).toMatchObject([
    { idCliente, idBlv, clienteSincronizado: true },
  ])
  for (const [i, { idPedido, observacao }] of pedidos.entries()) {
    const recebidos = casa.linhas('Pedido').filter((linha) => linha.observacao === observacao)
    expect(recebidos, caso).toMatchObject([{ idCliente: i === 2 ? idBlv : EXEMPLO.SEM_PROBLEMAS }])
    expect(await BaseDados.buscar('Pedido', { observacao }), caso).toMatchObject([
      { idPedido, posicao: PedidoPosicao.SINCRONIZADO, valorTotal: recebidos[0]?.valorTotal },
    ])
  }
  const saldo = await BaseDados.buscarPrimeiro('ControleFlex', { idRepresentante: 1 })
  const { saldoBlv } = casa.busca('ControleFlex', { idRepresentante: 1 }) as Registro
  expect((saldo?.saldoBlv ?? 0) + (saldo?.saldoMobile ?? 0), caso).toBeCloseTo(saldoBlv as number, 3)
}

export function testaRequisicoes(opcoes: Empresa): void {
  it('sends the customer and two orders, keeps the refused one, and hears from the ERP in the next run', async () => {
    await inicia(opcoes)
    const trabalho = await trabalha()
    const [primeiro, segundo, terceiro] = trabalho.pedidos.map(({ idPedido }) => idPedido)
    recusaSegundo()
    expect(await sincroniza()).toBe(comInconsistencias(`Sem &lt;b>estoque<br>Ligue<br/><br/>Código Pedido: ${segundo}`))

    const passos = requisicoes().filter(({ requisicao }) => /^POST (cliente|pedido|sinc)|Flex$/.test(requisicao))
    const envios = Array(3).fill('POST pedido')
    expect(passos.map(({ requisicao }) => requisicao)).toEqual([
      'POST cliente',
      ...(opcoes.modo === '4' ? ['GET ControleFlex', ...envios] : [...envios, 'GET ControleFlex']),
      'POST sincronizacao/fim',
    ])
    const enviado = await Pedido.carregar(terceiro as number)
    expect(passos.findLast(({ requisicao }) => requisicao === 'POST pedido')?.corpo).toEqual(
      expect.objectContaining({
        idPedido: terceiro,
        idCliente: enviado.cliente.idBlv,
        usuario: 'ana',
        idRepresentante: 1,
        possuiDadosTributacao: true,
        valorTotal: enviado.valorTotal,
        dataEntrega: expect.stringMatching(/^\d{4}-\d\d-\d\dT.*\.\d{3}Z$/),
        listaDescontoAcrescimo: Array(6).fill({}),
        listaCondicaoPagamento: Array(6).fill({}),
        itens: [
          expect.objectContaining({
            valor: enviado.itens[0]?.valorTotalLiquido,
            valorIcms: enviado.itens[0]?.valorIcms,
            itensGrade: [expect.objectContaining({ quantidade: 10 })],
            itensDesconto: [
              { idPedido: terceiro, sequencia: 1, desconto: 1, percentual: 0.1 },
              { idPedido: terceiro, sequencia: 1, desconto: 3, percentual: 0.2 },
            ],
          }),
        ],
      }),
    )
    expect(enviado).toMatchObject({ posicao: PedidoPosicao.SINCRONIZADO, idPedidoBlv: expect.any(Number) })
    expect(await Pedido.carregar(segundo as number)).toMatchObject({ posicao: 1, idPedidoBlv: undefined })

    expect(await sincroniza()).toBe(SUCESSO)
    await confere(trabalho, 'next run')
    expect(await BaseDados.buscarPrimeiro('Pedido', { idPedido: primeiro })).toMatchObject({
      idPedidoErp: expect.any(Number),
      idPosicaoPedido: 32,
    })
  })

  it.each(['recusa', 'perdeResposta'] as const)(
    'has everything once after each request in turn met "%s"',
    async (efeito) => {
      await inicia(opcoes)
      const { controle } = empresa.servidor
      // Which entities come depends on what the ERP did last, so the requests are named, not counted.
      await trabalha()
      await sincroniza()
      await trabalha()
      await sincroniza()
      const nomes = requisicoes().map(({ requisicao }) => requisicao)
      for (const [i, nome] of nomes.entries()) {
        const trabalho = await trabalha()
        const requisicao = nome.replace(/(?<=cnpj\/)\d+/, String(trabalho.cliente.cnpjCpf))
        const vez = nomes.slice(0, i + 1).filter((outro) => outro === nome).length
        const caso = `${requisicao} (${vez})`
        const data = Sessao.perfil?.dataUltimaSincronizacao
        controle.falha({ requisicao, vez, efeito, status: [400, 500, 403][i % 3] })
        recusaSegundo()
        const quebrada = await sincroniza()
        expect(quebrada, caso).not.toMatch(/^$|Favor remover/)
        if (quebrada.startsWith('Falhou')) expect(Sessao.perfil?.dataUltimaSincronizacao, caso).toBe(data)
        expect(Loading.visivel).toBe(false)

        controle.semFalhas()
        const jaRecebido = `Pedido já sincronizado!<br/><br/>Código Pedido: ${trabalho.pedidos[vez - 1]?.idPedido}`
        const isPerdido = efeito === 'perdeResposta' && nome === 'POST pedido'
        expect(await sincroniza(), caso).toBe(isPerdido ? comInconsistencias(jaRecebido) : SUCESSO)
        await confere(trabalho, caso)
      }
    },
    120_000,
  )
}

export function testaEscritas(opcoes: Empresa): void {
  it('has everything once after each write of the uploads in turn failed, as when the app dies there', async () => {
    await inicia(opcoes)
    const ESCRITAS = /^COMMIT|^(INSERT|DELETE).* EnvioSemResposta/
    await trabalha()
    const escritas = (await contaInstrucoes(sincroniza)).filter((sql) => ESCRITAS.test(sql))
    for (const [i, sql] of escritas.entries()) {
      const trabalho = await trabalha()
      await falhaNaInstrucao(i + 1, sincroniza, ESCRITAS)
      expect(await sincroniza(), `${i} ${sql}`).not.toMatch(/Falhou|alterações/)
      await confere(trabalho, `${i} ${sql}`)
    }
  }, 60_000)
}
