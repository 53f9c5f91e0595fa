import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { afterEach, expect, it } from 'vitest'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { CONFIG } from '@/config'
import { aparelho } from '@/plataforma/aparelho'
import { http } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { PdfServidor } from './PdfServidor'

const PERFIL = { contexto: 'acme', webServiceServidor: 2, webServiceHost: 'servidor' }
const desfazer: (() => unknown)[] = []
afterEach(() => Promise.all(desfazer.splice(0).map((desfaz) => desfaz())))

it.each([
  [{ recurso: 'Pedido_123.pdf' }, 'Pedido_123_20240315142733.pdf'],
  [{}, 'PDF_preview_45_20240315142733.pdf'],
  [{ recurso: '../../knDB.db' }, '..~2f..~2fknDB_20240315142733.pdf'],
])('keeps a preview with the headers %o as %s', async (recurso, nome) => {
  const pasta = await usaArquivosReais()
  const cabecalhos = { 'x-application-server': CONFIG.webServiceMarcador, ...recurso }
  desfazer.push(
    pasta.desfaz,
    trocaPorta(aparelho, { noTelefone: true }),
    trocaPorta(relogio, { agora: () => new Date(2024, 2, 15, 14, 27, 33) }),
    trocaPorta(http, { envia: async () => ({ status: 200, statusText: '', cabecalhos, data: btoa('%PDF') }) }),
  )
  Diretorio.defineContexto('acme')

  await PdfServidor.preview(PERFIL, 'preview/pdf', { idPedido: 45 })
  expect(await pasta.le(`acme/pdf/${nome}`)).toBe('%PDF')
})

it.each(['<html>Hotel</html>', btoa('<html>Hotel</html>')])(
  'hands the browser no preview that reads %s',
  async (data) => {
    const cabecalhos = { 'x-application-server': CONFIG.webServiceMarcador }
    desfazer.push(trocaPorta(http, { envia: async () => ({ status: 200, statusText: '', cabecalhos, data }) }))
    await expect(PdfServidor.preview(PERFIL, 'preview/pdf', {})).rejects.toThrow('não é um arquivo PDF')
  },
)
