import { CapacitorHttp } from '@capacitor/core'
import { afterEach, expect, it, vi } from 'vitest'
import { aparelho } from '../aparelho'
import { trocaPorta } from '../porta'
import { httpTelefone } from './http'

vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request: vi.fn() } }))
const plugin = vi.mocked(CapacitorHttp.request)
let desfaz = () => {}
afterEach(() => desfaz())

const requisicao = { metodo: 'POST', url: 'http://servidor/caminho?cursor=2', tempoLimite: 1000 } as const
const base64 = (...bytes: number[]) => btoa(String.fromCharCode(...bytes))

it.each([
  ['android', 200, 'text/plain; charset=ISO-8859-1', base64(0xe7, 0xe3, 0x6f), 'ção'],
  ['android', 200, 'text/plain', `${base64(0xc3, 0xa7)}\n`, 'ç'],
  ['android', 200, 'application/json', { versao: '1' }, { versao: '1' }],
  ['android', 200, 'text/plain', btoa('{"versao":"1"}'), { versao: '1' }],
  ['android', 400, 'text/plain', '{"code":4}', { code: 4 }],
  ['ios', 500, 'text/html', btoa('Falha'), 'Falha'],
] as const)(
  '%s, status %i, %s: reads what the native client makes of a body',
  async (plataforma, status, tipo, data, esperado) => {
    desfaz = trocaPorta(aparelho, { noTelefone: true, plataforma })
    plugin.mockResolvedValueOnce({ status, data, headers: { 'Content-Type': tipo, 'Vorn-Token': 't' }, url: '' })
    expect(await httpTelefone.envia(requisicao)).toMatchObject({
      status,
      data: esperado,
      cabecalhos: { 'vorn-token': 't' },
    })
  },
)

it.each([
  [200, { 'Content-Length': '0' }],
  [204, {}],
])('an empty answer of status %i is empty, although an iPhone has words for it', async (status, mais) => {
  desfaz = trocaPorta(aparelho, { noTelefone: true, plataforma: 'ios' })
  const headers = { 'Content-Type': 'application/json', ...mais }
  plugin.mockResolvedValueOnce({ status, data: 'The data couldn’t be read.', headers, url: '' })
  expect((await httpTelefone.envia(requisicao)).data).toBe('')
})

it('sends forms and parameters encoded, and takes a failure of the connection for no answer', async () => {
  plugin.mockRejectedValueOnce(new Error('offline'))
  const resposta = await httpTelefone.envia({
    ...requisicao,
    parametros: { contexto: 'a b', pageSize: undefined },
    formulario: { usuario: 'joão', senha: 'YQ==' },
  })
  expect(resposta.status).toBe(-1)
  expect(plugin.mock.lastCall?.[0]).toMatchObject({
    url: 'http://servidor/caminho?cursor=2&contexto=a+b',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    data: 'usuario=jo%C3%A3o&senha=YQ%3D%3D',
  })
})
