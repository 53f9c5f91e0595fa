import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { abreBanco } from '@testes/ferramentas/banco'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Log } from '@/base/log/Log'
import { textoDaFalha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { WebServiceServidor } from '@/dados/model/perfis'
import { Imagem } from '@/empresa/imagem/Imagem'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'
import { Arquivo } from './Arquivo'
import { Diretorio } from './Diretorio'
import { Download } from './Download'

let disco: Awaited<ReturnType<typeof usaArquivosReais>>
let servidor: Server
let host: string
const desfaz: (() => void)[] = []

/** Answers with the picture's own address; "quebra" in it breaks off half-way, "falta" is not found. */
beforeEach(async () => {
  servidor = createServer(({ url = '' }, resposta) => {
    if (url.includes('falta')) resposta.writeHead(404).end()
    else if (!url.includes('quebra')) resposta.end(`\0${url}`)
    else resposta.writeHead(200, { 'content-length': 1000 }).write('metade', () => resposta.destroy())
  })
  await new Promise<void>((resolve) => servidor.listen(0, '127.0.0.1', resolve))
  host = `127.0.0.1:${(servidor.address() as AddressInfo).port}`
  disco = await usaArquivosReais()
  desfaz.push(trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' }))
  const tabelas = BaseDadosEntidadeCarregador.getEntidadeDefault()
  await abreBanco(tabelas, ConexaoGenerica)
  await abreBanco(tabelas)
  Diretorio.defineContexto('acme')
})

afterEach(async () => {
  for (const volta of desfaz.splice(0)) volta()
  servidor.close()
  await disco.desfaz()
  vi.restoreAllMocks()
})

test('gives every context its own directory below the root, whatever its name', async () => {
  const contextos = ['Loja São João', '..', '.', '../acme', 'acme/log', 'acme~2flog', 'a%2Fb', 'a\\b', 'con:1']
  const buscas = contextos.map((contexto) => {
    Diretorio.defineContexto(contexto)
    return Diretorio.buscaDiretorioPdf()
  })
  Diretorio.defineContexto('outro')
  const locais = await Promise.all(buscas)

  expect(locais[0]).toBe(`file://${disco.pasta}/Loja São João/pdf/`)
  expect(new Set(locais).size).toBe(contextos.length)
  expect(await disco.lista()).toHaveLength(contextos.length)
  for (const local of locais) expect(local.replace(arquivos.raiz(), '')).toMatch(/^[^/%]+\/pdf\/$/)
})

test('renames a picture to other letter case, and back when that fails', async () => {
  const diretorio = await Diretorio.buscaDiretorioImagem()
  await arquivos.escreve(`${diretorio}PRODUTO_1_foto.JPG`, 'foto')
  await Arquivo.rename(`${diretorio}PRODUTO_1_foto.JPG`, 'PRODUTO_1_foto.jpg')
  await expect(Arquivo.rename(`${diretorio}PRODUTO_1_foto.jpg`, 'falta/a.jpg')).rejects.toThrow()
  expect(await disco.lista('acme/img')).toEqual(['PRODUTO_1_foto.jpg'])
})

test('keeps pictures and their rows together', async () => {
  const mostra = async (id: number) => (await Imagem.buscaImagensProduto(id)).map(({ img }) => img)
  const img = `file://${disco.pasta}/acme/img/`

  await Imagem.importa(`http://${host}/x/foto1.jpg`, 'Produto', '123')
  await Imagem.importa(`http://${host}/x/foto2+.jpg?v=2`, 'Produto', '123')
  expect(await mostra(123)).toEqual([`${img}PRODUTO_123_foto1.jpg`, `${img}PRODUTO_123_foto2~2b.jpg~3fv=2`])
  expect(await disco.le('acme/img/PRODUTO_123_foto1.jpg')).toBe('\0/x/foto1.jpg')
  expect((await Imagem.buscaPrimeiraImagemProduto(123)).path).toMatch(/^https:.*\/acme\/img\/PRODUTO_123_foto1.jpg$/)

  // A new version of the picture that breaks off leaves the old one; a first one leaves nothing.
  const quebrado = { nomeMobile: 'PRODUTO_123_foto1.jpg' }
  await expect(Download.imagem(`http://${host}/quebra.jpg`, quebrado)).rejects.toThrow()
  await expect(Imagem.importa(`http://${host}/quebra.jpg`, 'Produto', '9')).rejects.toThrow()
  expect(await disco.le('acme/img/PRODUTO_123_foto1.jpg')).toBe('\0/x/foto1.jpg')
  expect(await mostra(9)).toEqual(['img/semfoto.png'])

  const [linha] = await BaseDados.buscar('Imagem')
  await arquivos.remove(`${img}PRODUTO_123_foto1.jpg`)
  await Imagem.deleta(linha as NonNullable<typeof linha>)
  expect(await mostra(123)).toEqual([`${img}PRODUTO_123_foto2~2b.jpg~3fv=2`])
  expect(await disco.lista('acme/img')).toEqual(['PRODUTO_123_foto2~2b.jpg~3fv=2'])
})

test('shows the logo of the profile asked for, and goes on without one', async () => {
  const registra = vi.spyOn(Log, 'error').mockImplementation(() => {})
  const perfil = (contexto: string, demonstracao = false) => ({
    contexto,
    webServiceServidor: WebServiceServidor.DESENVOLVIMENTO,
    webServiceHost: host,
    isTipoDemonstracao: () => demonstracao,
  })
  const generica = BaseDados.criaConexao(ConexaoGenerica)
  const mostra = async (...dono: Parameters<typeof perfil>) => (await Imagem.buscaLogo(perfil(...dono), generica)).img

  await Imagem.importaLogo(perfil('lojamodelo'))
  expect(registra).not.toHaveBeenCalled()
  await Imagem.importaLogo(perfil('falta'))
  expect(registra).toHaveBeenCalledOnce()
  expect(await mostra('lojamodelo')).toBe(`file://${disco.pasta}/lojamodelo/img/LOJAMODELO.PNG`)
  expect(await mostra('falta')).toBe('img/logo_perfil.png')
  expect(await mostra('lojamodelo', true)).toBe('img/logo_perfil.png')
})

const GB = 1024 ** 3
const TITULO = 'Não foi possível executar o download dos arquivos PDF.<br/><br/>'
test.each([
  [{ code: 3 }, 0.05 * GB, 'Erro ao gravar arquivo!<br/><br/>Verifique o espaço disponível em disco.<br/><br/>'],
  [{ code: 1, mensagem: 'Sem rede' }, GB, 'Sem rede<br/><br/>'],
  [{ code: 3 }, undefined, 'Erro ao gravar arquivo!<br/><br/>'],
])('explains the failed download %o with %s bytes free', async (falha, livre, texto) => {
  const espacoLivre = async () => livre ?? Promise.reject(new Error('sem resposta'))
  desfaz.push(trocaPorta(arquivos, { espacoLivre, baixa: () => Promise.reject(falha) }))
  await expect(Download.pdf('http://x/', 'mix')).rejects.toMatchObject({ mensagem: TITULO + texto })
})

test.each([
  ['a page', 'login', false],
  ['a mark within the first kilobyte', `${'x'.repeat(1000)}%PDF`, true],
  ['a mark beyond it', `${'x'.repeat(1024)}%PDF`, false],
])('keeps a download only when it is a PDF: %s', async (_, conteudo, isPdf) => {
  const falha = await Download.pdf(`http://${host}/${conteudo}`, 'pedido').then(() => undefined, textoDaFalha)
  expect(falha).toEqual(isPdf ? undefined : expect.stringContaining('não é um arquivo PDF'))
  expect(await disco.lista('acme/pdf')).toHaveLength(isPdf ? 1 : 0)
})
