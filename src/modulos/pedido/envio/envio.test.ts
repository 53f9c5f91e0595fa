import { gravaClienteNovo, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { gravaPedido, iniciaVendas } from '@testes/ferramentas/pedidos'
import { afterAll, beforeAll, beforeEach, expect, it, onTestFinished } from 'vitest'
import { Download } from '@/base/arquivos/Download'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { SemInternet } from '@/base/utils/Falha'
import { arquivos } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'
import type { ObjetoPedido } from '../ObjetoPedido'
import { Pedido } from '../Pedido'
import { EMAIL_SEM_CODIGO, EmailPedido } from './EmailPedido'
import { PdfPedido } from './PdfPedido'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
let perfil: PerfilLogado
let enviado: ObjetoPedido
beforeAll(async () => {
  empresa = await iniciaVendas({ produtos: 20 })
  perfil = Sessao.perfil as PerfilLogado
  const id = await gravaPedido([{ idProduto: 2 }])
  await sincroniza()
  enviado = await Pedido.carregar(id)
})
beforeEach(() => empresa.servidor.controle.esqueceRequisicoes())
afterAll(() => empresa.fecha())

const requisicoes = () => empresa.servidor.controle.requisicoes()

it.each([
  [{ posicao: 1 }, true],
  [{ posicao: 3, idPedidoBlv: 7 }, true],
  [{ posicao: 2 }, true],
  [{ posicao: 2, idPedidoBlv: 7 }, false],
])('the PDF of an order %o is a preview: %s', (pedido, isPreview) => {
  expect(PdfPedido.isPreview(pedido)).toBe(isPreview)
})

it('the preview of an order for a new customer names customer 0 and becomes a PDF', async () => {
  const { idCliente } = await gravaClienteNovo()
  const pedido = await Pedido.carregar(await semConexao(() => gravaPedido([{ idProduto: 2 }], { idCliente })))
  pedido.dataEntrega = new Date('2031-03-15T12:00:00Z')
  const entregues: Blob[] = []
  onTestFinished(trocaPorta(arquivos, { entrega: (_nome, conteudo) => void entregues.push(conteudo) }))
  await PdfPedido.preview(perfil, pedido)
  expect(await entregues[0]?.text()).toMatch(/^%PDF/)
  const itens = [{ valor: pedido.itens[0]?.valorTotalLiquido, itensDesconto: [] }]
  expect(requisicoes()).toMatchObject([
    {
      requisicao: 'POST preview/pdf',
      corpo: { idCliente: 0, usuario: 'ana', dataEntrega: '2031-03-15T12:00:00.000Z', itens },
    },
  ])
})

it("the PDF of a sent order is the company's", async () => {
  const pdf: typeof Download.pdf = async (url, _nome, opcoes) => (await fetch(url, opcoes)).text()
  onTestFinished(trocaPorta(Download, { pdf }))
  expect(await PdfPedido.download(perfil, enviado)).toMatch(/^%PDF/)
  expect(requisicoes()).toMatchObject([
    { requisicao: `GET pedido/${enviado.idPedidoBlv}/v2/download`, cabecalhos: { usuario: 'ana' } },
  ])
})

it('an e-mail asked for now logs out afterwards, also after a refused login', async () => {
  const [login, logout] = ['POST login/login/mobile', 'GET login/logout/mobile']
  const pedidas = () => requisicoes().map(({ requisicao }) => requisicao)
  await EmailPedido.envia(perfil, enviado)
  await expect.poll(pedidas).toEqual([login, `POST pedido/${enviado.idPedidoBlv}/envioEmail/mobile`, logout])

  empresa.servidor.controle.falha({ requisicao: login, efeito: 'recusa', status: 403, message: 'Proibido' })
  await expect(EmailPedido.envia(perfil, enviado)).rejects.toThrow(/^Proibido<br\/><br\/>Erro: HTTP 403/)
  await expect.poll(() => pedidas().slice(3)).toEqual([login, logout])
})

it("no e-mail is asked for without the server's id or without a connection", async () => {
  await expect(EmailPedido.envia(perfil, { posicao: 2 })).rejects.toThrow(EMAIL_SEM_CODIGO)
  await expect(semConexao(() => EmailPedido.envia(perfil, enviado))).rejects.toBeInstanceOf(SemInternet)
  expect(requisicoes()).toEqual([])
})
