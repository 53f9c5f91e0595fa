import { iniciaServidor } from '@servidor/index'
import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { Configuracao } from '@/empresa/configuracoes/Configuracao'
import { Imagem } from '@/empresa/imagem/Imagem'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'
import { aparelho } from '@/plataforma/aparelho'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { ImportadorImagens } from './ImportadorImagens'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let arquivos: Awaited<ReturnType<typeof usaArquivosReais>>
let dialogos: ReturnType<typeof respondeDialogos>
let portas: (() => void)[]

beforeEach(async () => {
  navegacao.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa({ clientes: 5, produtos: 60 })
  arquivos = await usaArquivosReais()
  portas = [trocaPorta(aparelho, { noTelefone: true }), trocaPorta(rede, { tipo: () => 'wifi' })]
  dialogos = respondeDialogos()
  await empresa.entra()
  await ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil())
})
afterEach(async () => {
  dialogos.desfaz()
  for (const devolve of portas) devolve()
  await arquivos.desfaz()
  await empresa.fecha()
})

const perfil = () => Sessao.perfil as PerfilLogado
const fotos = async (contexto = 'lojamodelo') =>
  (await arquivos.lista(`${contexto}/img`)).filter((nome) => /^(PRODUTO|COMBINACAO)_/.test(nome))
const quantas = async () => (await BaseDados.buscar('Imagem')).length
const doServidor = (entidade: string) =>
  empresa.servidor.empresa.imagens.filter((imagem) => imagem.entidade === entidade)

it('keeps the pictures that came, and goes on before the first one that failed', async () => {
  const { controle, empresa: casa } = empresa.servidor
  const produtos = doServidor('Produto')
  controle.falha({ requisicao: `GET imagens/${produtos[25]?.nome}`, efeito: 'recusa', status: 500 })
  await expect(Sincronizador.sincronizarImagens()).rejects.toMatchObject({ mensagem: expect.stringMatching('imagens') })
  expect(await quantas()).toBe(39)
  expect(perfil().dataUltimaSincronizacaoImagem).toBeUndefined()

  controle.esqueceRequisicoes()
  await Sincronizador.sincronizarImagens()
  const pedido = controle.requisicoes().find(({ requisicao }) => requisicao === 'GET imagem')
  expect(pedido?.consulta.sequenciaUltimaTentativaSincronizacaoImagem).toBe(`${produtos[24]?.sequencia}`)
  expect(await fotos()).toHaveLength(casa.imagens.length)
  expect(dialogos.textos()).toEqual(['Sincronização realizada com sucesso!'])
  const [gravado] = await Perfil.buscaRegistros({ usuario: 'ana' })
  expect(gravado?.dataUltimaSincronizacaoImagem).toBe(perfil().dataUltimaSincronizacaoImagem)

  controle.excluiImagem({ nome: produtos[3]?.nome as string })
  await Sincronizador.sincronizarImagens()
  expect(await fotos()).toHaveLength(casa.imagens.length - 1)
  expect(await quantas()).toBe(casa.imagens.length - 1)
})

it("stores no public network's page as a picture or logo, and passes over a picture that the server lacks", async () => {
  const { controle, empresa: casa } = empresa.servidor
  const [primeira, segunda] = doServidor('Produto')
  const portal = { efeito: 'responde', corpo: '<!doctype html><svg></svg><h1>Wi-Fi grátis</h1>' } as const
  await ImportadorImagens.processaLogo(perfil())
  controle.falha({ requisicao: 'GET configuracoes/logotipo/url', ...portal })
  await ImportadorImagens.processaLogo(perfil())
  expect(await arquivos.le('lojamodelo/img/LOJAMODELO.PNG')).toMatch(/^.PNG/)

  controle.falha({ requisicao: `GET imagens/${segunda?.nome}`, ...portal })
  controle.falha({ requisicao: `GET imagens/${primeira?.nome}`, efeito: 'recusa', status: 404, vezes: 9 })
  await expect(Sincronizador.sincronizarImagens()).rejects.toThrow('uma página no lugar da imagem')
  expect((await fotos()).join()).not.toContain(segunda?.nome)
  await Sincronizador.sincronizarImagens()
  expect(await fotos()).toHaveLength(casa.imagens.length - 1)
  expect(await quantas()).toBe(casa.imagens.length - 1)
})

it.each([
  ['the user asks for it', async () => ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil())],
  [
    'the login came back from another phone',
    async () => {
      empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash: 'outrotelefone123' })
      dialogos.recomeca('Sim')
      await Sincronizador.sincronizar()
      await Login.login((await Perfil.buscaRegistros({ usuario: 'ana' }))[0] as object)
    },
  ],
  [
    'a backup brought back the resume points alone',
    async () => {
      await BaseDados.excluirAll('Imagem')
      perfil().dataUltimaSincronizacaoImagem = undefined
    },
  ],
])('fetches every picture again after %s', async (_titulo, recomeca) => {
  await Sincronizador.sincronizarImagens()
  await recomeca()
  empresa.servidor.controle.esqueceRequisicoes()
  await Sincronizador.sincronizarImagens()
  const baixadas = empresa.servidor.controle.requisicoes().filter(({ requisicao }) => /^GET imagens/.test(requisicao))
  expect(baixadas).toHaveLength(empresa.servidor.empresa.imagens.length)
  expect(await quantas()).toBe(empresa.servidor.empresa.imagens.length)
})

it.each([
  ['with its file', undefined, 1],
  ['but not its file, which another profile may still show', 'bruno', 0],
])('a reset takes away a picture that the company has withdrawn, %s', async (_titulo, outroUsuario, arquivosAMenos) => {
  if (outroUsuario) await Perfil.gravar({ ...empresa.ana, usuario: outroUsuario, idRepresentante: 2 })
  await Sincronizador.sincronizarImagens()
  const total = empresa.servidor.empresa.imagens.length
  empresa.servidor.controle.excluiImagem({ nome: doServidor('Produto')[3]?.nome as string })
  await ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil())
  await Sincronizador.sincronizarImagens()
  expect([await quantas(), (await fotos()).length]).toEqual([total - 1, total - arquivosAMenos])
})

it('an empty answer to a reset takes no picture away', async () => {
  await Sincronizador.sincronizarImagens()
  await ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil())
  empresa.servidor.controle.falha({ requisicao: 'GET imagem', vezes: 2, efeito: 'responde', corpo: [] })
  await Sincronizador.sincronizarImagens()
  expect(await quantas()).toBe(empresa.servidor.empresa.imagens.length)
})

it('an answer with the changes alone takes no picture away, also when the phone has lost its resume points', async () => {
  await Sincronizador.sincronizarImagens()
  Configuracao.limpaSequenciasImagens(perfil())
  // Nothing has changed since.
  perfil().dataUltimaSincronizacaoImagem = '2099-01-01T00:00:00'
  await Sincronizador.sincronizarImagens()
  expect(await quantas()).toBe(empresa.servidor.empresa.imagens.length)
})

it('asks before it uses mobile data, and ends quietly at "Não"', async () => {
  portas.push(trocaPorta(rede, { tipo: () => 'movel' }))
  Dispositivo.buscaDados().modelo = 'SM-A057M'
  dialogos.recomeca('Não')
  await Sincronizador.sincronizarImagens()
  expect(dialogos.textos()).toEqual([expect.stringMatching('rede Wi-fi')])
  expect(await quantas()).toBe(0)
})

it('two companies on one phone never see each other', async () => {
  const outra = await iniciaServidor({ contexto: 'outraloja', semente: 7, clientes: 5, produtos: 25 })
  const casas = { lojamodelo: empresa.servidor, outraloja: outra }
  const sincroniza = async () => {
    await Sincronizador.sincronizar()
    await Sincronizador.sincronizarImagens()
  }
  await sincroniza()
  await empresa.entra({ contexto: 'outraloja', webServiceHost: outra.host })
  await sincroniza()

  // Both know a customer by the same number.
  const [cliente] = outra.empresa.linhas('Cliente', 1)
  outra.controle.grava({ entidade: 'Cliente', registro: { ...cliente, razaoSocial: 'Só da outra' } as never })
  await sincroniza()

  for (const [contexto, { empresa: casa }] of Object.entries(casas)) {
    await Login.login((await Perfil.buscaRegistros({ contexto }))[0] as object)
    const clientes = await BaseDados.buscar('Cliente')
    const esperados = casa.linhas('Cliente', 1).map(({ razaoSocial }) => razaoSocial)
    expect(clientes.map(({ razaoSocial }) => razaoSocial).sort()).toEqual(esperados.sort())
    const idProduto = casa.imagens.find(({ entidade }) => entidade === 'Produto')?.chave.idProduto as number
    const { img } = await Imagem.buscaPrimeiraImagemProduto(idProduto)
    expect(img).toContain(`/${contexto}/img/PRODUTO_${idProduto}_`)
    expect(await fotos(contexto)).toHaveLength(casa.imagens.length)
  }
  await outra.fecha()
})
