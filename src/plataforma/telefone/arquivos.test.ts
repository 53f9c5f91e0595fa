import { expect, it, vi } from 'vitest'
import { arquivosTelefone, enderecoRemoto } from './arquivos'

vi.mock('@capacitor/core', async (original) => ({
  ...(await original<object>()),
  CapacitorHttp: { request: async () => ({ status: 404 }) },
}))
vi.mock('@capacitor/filesystem', async (original) => ({
  ...(await original<object>()),
  Filesystem: {
    getUri: async () => ({ uri: 'file:///var/raiz/' }),
    downloadFile: ({ url }: { url: string }) => Promise.reject(new Error(`Error downloading file: ${url}`)),
  },
}))

it.each([
  ['http://loja/Camisa 100% algodão #2.jpg', 'http://loja/Camisa%20100%25%20algod%C3%A3o%20%232.jpg'],
  ['http://loja/Camisa%20azul.jpg?v=2', 'http://loja/Camisa%20azul.jpg?v=2'],
])('asks for the picture %s at %s', (url, endereco) => {
  expect(enderecoRemoto(url)).toBe(endereco)
})

it('an iPhone hears that a picture is missing, although its plugin hides the status', async () => {
  const { baixa } = await arquivosTelefone('ios')
  await expect(baixa('http://loja/falta.jpg', 'file:///var/falta.jpg')).rejects.toMatchObject({ status: 404 })
})
