/** Answers that nothing keeps: company data by document, and the preview of an order. */
import { type Casa, clienteComDocumento } from './casa'
import { pdfPedido } from './documentos'
import { CODIGO, Recusa } from './recusa'
import { leCorpo, type Rotas } from './rotas'

export function rotasConsultas(rotas: Rotas, casa: Casa) {
  rotas.get('/consulta/receitaws/:documento/:tipo{[JF]}', (c) => {
    const tamanho = c.req.param('tipo') === 'J' ? 14 : 11
    const documento = c.req.param('documento').replace(/\W/g, '').padStart(tamanho, '0')
    if (documento.length !== tamanho) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'CNPJ/CPF inválido!')
    }
    const conhecido = clienteComDocumento(casa, documento)
    return c.json({
      razaoSocial: conhecido?.razaoSocial ?? `Comercial ${documento.slice(0, 4)} Ltda`,
      email: `contato@comercial${documento.slice(0, 4)}.example`,
      uf: conhecido?.estado ?? 'SC',
      municipio: conhecido?.cidade ?? 'Blumenau',
      logradouro: conhecido?.logradouro ?? 'Rua XV de Novembro',
      cep: conhecido?.cep ?? '89010000',
      telefone1: `(47) 3${documento.slice(0, 3)}-${documento.slice(3, 7)}`,
      bairro: 'Centro',
      numero: conhecido?.numero ?? documento.slice(1, 4),
      complemento: '',
    })
  })

  rotas.post('/preview/pdf', async (c) => {
    const pedido = await leCorpo(c)
    const arquivo = pdfPedido(casa, pedido, `${pedido.idPedido} (prévia)`)
    c.header('recurso', `Pedido_${pedido.idPedido}.pdf`)
    return c.text(Buffer.from(arquivo).toString('base64'))
  })
}
