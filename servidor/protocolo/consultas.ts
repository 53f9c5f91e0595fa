/** Answers that nothing keeps: company data by document, and the preview of an order. */
import { telefoneFixo } from '../empresa/geracao/documentos'
import type { Casa } from './casa'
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
    // Only documents of no customer are asked for.
    return c.json({
      razaoSocial: `Comercial ${documento.slice(0, 4)} Ltda`,
      email: `contato@comercial${documento.slice(0, 4)}.exemplo`,
      uf: 'SC',
      municipio: 'Blumenau',
      logradouro: 'Rua XV de Novembro',
      cep: '89010000',
      telefone1: String(telefoneFixo(47, Number(documento.slice(0, 5)))),
      bairro: 'Centro',
      numero: documento.slice(1, 4),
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
