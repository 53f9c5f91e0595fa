import { iniciaServidor } from '@servidor/index'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { estados } from '@/app/estados'
import { dialogos } from '@/base/mensagem/dialogos'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import { TipoPerfilUsuario, WebServiceServidor } from '@/dados/model/perfis'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Perfil } from '@/empresa/perfil/Perfil'
import { email, type MensagemEmail } from '@/plataforma/email'
import { trocaPorta } from '@/plataforma/porta'
import { HomeMenuInformacoesController } from './HomeMenuInformacoesController'
import { HomeMenuInformacoesRestritoBaseDedadosController } from './HomeMenuInformacoesRestritoBaseDedadosController'
import { resumo } from './senhaRestrita'

const RESTRITA = 'home-menu-lateral.home-menu-informacoes-restrito-basededados'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
beforeEach(async () => {
  navegacao.registra(estados)
  empresa = await iniciaEmpresa()
  await empresa.entra()
})
afterEach(() => empresa.fecha())

it('tells when the profile was synchronised, in the form of the server as well as of the database', () => {
  const tela = HomeMenuInformacoesController()
  const datas = [undefined, '2026-03-01T22:30:00', new Date('2026-03-01T22:30:00')].map((dataUltimaSincronizacao) => {
    Object.assign(Sessao.perfil as object, { dataUltimaSincronizacao })
    tela.aoEntrar()
    return tela.estado.dataSincronizacao
  })
  expect(datas).toEqual(['Não sincronizado', '01/03/2026', '01/03/2026'])
})

it('mails the logs to support with the name of the profile, also when there are none', async () => {
  const enviados: MensagemEmail[] = []
  const devolve = trocaPorta(email, { escreve: async (mensagem) => void enviados.push(mensagem) })
  await HomeMenuInformacoesController().enviaLog()
  devolve()
  expect(enviados).toEqual([
    expect.objectContaining({
      assunto: 'Logs de inconsistências Mobile',
      corpo: 'Contexto: lojamodelo<br/>Perfil:ana',
      anexos: expect.any(Array),
    }),
  ])
})

it('the restricted area opens for its password alone, and never for the demonstration company', async () => {
  const tela = HomeMenuInformacoesController()
  const ultimo = () => dialogos.abertos.at(-1)
  const fecha = async () => {
    const corpo = ultimo()?.corpo
    ultimo()?.fecha()
    await expect.poll(() => ultimo()?.corpo).not.toBe(corpo)
    return corpo
  }
  void tela.areaRestrita('pagina')
  expect(await fecha()).toBe('A área restrita não está habilitada neste aplicativo.')

  const devolve = trocaPorta(CONFIG, { senhaAreaRestrita: `sal:${await resumo('girassol', 'sal')}` })
  const entrada = tela.areaRestrita('pagina')
  const senha = ultimo()?.propriedades as { confere(senha: string): Promise<boolean> }
  const errada = senha.confere('Girassol')
  await expect.poll(() => ultimo()?.corpo).toBe('Senha inválida!')
  await fecha()
  expect([await errada, await senha.confere('girassol')]).toEqual([false, true])
  ultimo()?.fecha(true)
  await entrada
  expect(navegacao.atual?.estado).toBe(RESTRITA)

  navegacao.volta()
  Object.assign(Sessao.perfil as object, { tipo: TipoPerfilUsuario.DEMONSTRACAO })
  void tela.areaRestrita('pagina')
  expect(await fecha()).toBe('Não é possível acessar a área restrita na empresa demonstração!')
  devolve()
})

it('the server chosen in the restricted area is used at once, with a login of its own, and after the next opening', async () => {
  const tela = HomeMenuInformacoesRestritoBaseDedadosController()
  const gravado = async () => (await Perfil.buscaRegistros({ usuario: 'ana' }))[0]
  tela.aoEntrar()
  expect(tela.estado).toMatchObject({ servidor: WebServiceServidor.DESENVOLVIMENTO, url: empresa.servidor.host })

  const pergunta = () => WebServiceBelvani.get(Sessao.perfil as object, 'liberado/versao')
  await pergunta()
  const outro = await iniciaServidor({ clientes: 1, produtos: 1 })
  await tela.changeUrl(outro.host)
  await pergunta()
  const tokens = outro.controle
    .requisicoes()
    .map(({ requisicao, cabecalhos }) => [requisicao, cabecalhos['vorn-token']])
  expect(tokens).toEqual([
    ['POST auth/login', undefined],
    ['GET liberado/versao', expect.any(String)],
  ])
  expect(await gravado()).toMatchObject({ webServiceHost: outro.host })
  await outro.fecha()

  const padrao = WebServiceBelvani.getHostDesenvolvimento()
  await tela.changeUrl(padrao)
  expect([tela.estado.url, (await gravado())?.webServiceHost || '']).toEqual([padrao, ''])

  await tela.changeServidor(WebServiceServidor.PRODUCAO)
  expect(tela.estado.url).toBe(CONFIG.webServiceHostProducaoKnd)
  expect(await gravado()).toMatchObject({ webServiceServidor: WebServiceServidor.PRODUCAO })
})
