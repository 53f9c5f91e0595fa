/** The web order-entry system: its login, order e-mails, the check of a customer's document, and the PDFs. */
import { type Context, Hono } from 'hono'
import { type Casa, CLIENTE_EXISTE, clienteComDocumento } from './casa'
import { pdfMix, pdfPedido } from './documentos'
import { arquivosImagens } from './imagens'
import { CODIGO, Recusa } from './recusa'
import { leFormulario } from './sessoes'

/**
 * These pages keep sessions of their own, `casa.paginas`, apart from the `casa.servico` that the
 * app's web service asks.
 */
export function paginas(casa: Casa): Hono {
  const { empresa, paginas: sessoes } = casa
  // Login and logout need the same path, since a browser drops a cookie only when the path matches
  // the one it was set with.
  const caminhoCookie = `/${empresa.contexto}`
  const rotas = new Hono()

  rotas.post('/login/login/mobile', async (c) => {
    await sessoes.entra(c, caminhoCookie)
    return c.text('')
  })

  rotas.get('/login/logout/mobile', (c) => {
    sessoes.sai(c, caminhoCookie)
    return c.text('')
  })

  rotas.post('/pedido/:id{\\d+}/envioEmail/mobile', async (c) => {
    sessoes.exige(c)
    const idPedido = Number(c.req.param('id'))
    // The form repeats the id of the address. A missing field becomes NaN, which equals no id, and
    // is refused.
    if (Number((await leFormulario(c)).idEntidade) !== idPedido) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Pedido inválido!')
    }
    // Called for its 404 alone; the order it returns is not used.
    pedidoGuardado(idPedido)
    return c.text('')
  })

  // The pattern `.+` lets the document contain slashes, as a punctuated CNPJ does. An empty answer
  // means that no customer has it.
  rotas.get('/cliente/existe/cnpj/:documento{.+}', (c) =>
    c.text(clienteComDocumento(casa, c.req.param('documento')) ? CLIENTE_EXISTE : ''),
  )

  rotas.get('/pedido/:id{\\d+}/v2/download', (c) => {
    exigeCabecalho(c)
    const idPedido = Number(c.req.param('id'))
    return pdf(pdfPedido(casa, pedidoGuardado(idPedido), String(idPedido)))
  })

  rotas.get('/v2/mixprodutos', (c) => {
    exigeCabecalho(c)
    // The parameter may be repeated, once for each price list; without it the list is empty.
    return pdf(pdfMix(casa, (c.req.queries('bean.listasPrecoProduto') ?? []).map(Number)))
  })

  arquivosImagens(rotas, casa)

  /** File downloads carry no cookie but the company's context as their token. */
  function exigeCabecalho(c: Context) {
    if (c.req.header('token') !== btoa(empresa.contexto)) throw new Recusa(401, CODIGO.ACESSO, 'Acesso negado!')
  }

  function pedidoGuardado(idPedido: number) {
    const pedido = empresa.busca('Pedido', { idPedido })
    if (!pedido) throw new Recusa(404, CODIGO.NAO_ENCONTRADO, `Pedido ${idPedido} não encontrado!`)
    return pedido
  }

  return rotas
}

function pdf(arquivo: Uint8Array): Response {
  return new Response(arquivo.slice(), { headers: { 'content-type': 'application/pdf' } })
}
