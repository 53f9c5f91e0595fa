/*
 * Runs the home screen's alerts, its synchronisation screen and its notifications against a test
 * company with a server of its own. Each test starts logged in and synchronised, with a helper
 * that answers the dialogs and records them. The server's `controle` or a swapped port sets up the
 * trouble. The outcome is then read from the dialog texts, the current screen, the session and the
 * counters. Swapped ports are put back after each test, so none reaches the next.
 */
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { Login } from '@/empresa/perfil/Login'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { executaAlertas } from './alertas'
import { HomeMenuSincronizarController } from './HomeMenuSincronizarController'
import { criaNotificacoes } from './notificacoes'

const LOGIN = 'home-menu-lateral.login-login'
const INICIO = 'home-menu-lateral.home-menu-botoes'
const MEUS_DADOS = 'home-menu-lateral.home-menu-meus-dados'
/**
 * The patterns match just enough of each message to tell it from the others.
 */
const SUCESSO = /com sucesso!$/
const FORA_DO_AR = /^WebService está temporariamente indisponível/
const NOVA_SENHA = /alteração de senha do seu usuário!<br\/><br\/>Deseja alterar a senha do usuário agora\?$/
const VENCIDO = /a mais de 7 dias sem sincronizar/
const INICIAL = /ainda não realizou a sincronização inicial/
const WIFI = /É recomendável utilizar a conexão Wi-Fi/

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>
/**
 * Functions that put the swapped ports back, gathered by `noAndroid` and `desliga`.
 */
const portas: (() => void)[] = []

beforeEach(async () => {
  navegacao.registra({ [LOGIN]: {}, [INICIO]: { raiz: true }, [MEUS_DADOS]: {} })
  empresa = await iniciaEmpresa()
  await empresa.entra()
  dialogos = respondeDialogos()
  // Gives each test a finished data run and stored customers, such as customer 1, which some cases
  // change. The dialogs must be answered by then, so the helper comes first.
  await Sincronizador.sincronizar()
})
afterEach(async () => {
  // `splice(0)` empties the list while handing it over, so no port is put back a second time by a
  // later test.
  for (const devolve of portas.splice(0)) devolve()
  dialogos.desfaz()
  await empresa.fecha()
})

/**
 * Installs version 1.0.0 on the pretended phone. Against it, 9.0.0 is newer, and a minimum of
 * 9.0.0 makes it too old.
 */
const noAndroid = () =>
  portas.push(
    trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' }),
    trocaPorta(ficha, { versaoAplicativo: async () => '1.0.0' }),
  )
const desliga = () => portas.push(trocaPorta(rede, { conectada: () => false }))
const cai = () => empresa.servidor.controle.falha({ requisicao: 'GET dispositivo/hash', efeito: 'recusa', status: 500 })
const exigeSenha = () => empresa.servidor.controle.exigeNovaSenha({ usuario: 'ana' })
const outroTelefone = () => empresa.servidor.controle.registraDispositivo({ usuario: 'ana', hash: 'outrotelefone123' })
/** A new customer with the document of one whom the company has. */
const clienteRepetido = () =>
  BaseDados.execute('UPDATE Cliente SET id_Blv = 0, Cliente_Sincronizado = 0 WHERE id_Cliente = 1').then(() =>
    empresa.servidor.controle.falha({ requisicao: 'POST entidades/sincronizar', efeito: 'responde', corpo: [] }),
  )

/**
 * One row of the table below. `respostas` are given in the order of the dialogs, `textos` lists
 * every dialog expected, and without `tela` the user must still be on the home screen.
 */
interface Caso {
  titulo: string
  /** Since the last synchronisation; none at all when absent. */
  dias?: number
  prepara?: () => unknown
  respostas?: string[]
  textos: (RegExp | string)[]
  tela?: string
}

// The rows sit close to the limits: 2.9 days say nothing, 7.9 still warn and are told as 7, and 8
// lock the app.
it.each<Caso>([
  { titulo: 'nothing within 3 days', dias: 2.9, textos: [] },
  {
    titulo: 'a warning up to the limit',
    dias: 7.9,
    textos: ['Você está há 7 dias sem sincronizar as informações. Após o 7º dia o aplicativo será bloqueado.'],
  },
  { titulo: 'past the limit: "Não" logs out', dias: 8, respostas: ['Não'], textos: [VENCIDO], tela: LOGIN },
  { titulo: 'past the limit: "Sim" synchronises', dias: 8, respostas: ['Sim'], textos: [VENCIDO, SUCESSO] },
  {
    titulo: 'past the limit: a failed run is told once and logs out',
    dias: 8,
    prepara: cai,
    respostas: ['Sim'],
    textos: [VENCIDO, FORA_DO_AR],
    tela: LOGIN,
  },
  {
    titulo: 'past the limit: who must remove a customer stays to do so',
    dias: 8,
    prepara: clienteRepetido,
    respostas: ['Sim'],
    textos: [VENCIDO, /Favor remover o seguinte cliente/],
  },
  {
    titulo: 'past the limit: who must change his password may do so',
    dias: 8,
    prepara: exigeSenha,
    respostas: ['Sim', 'Sim'],
    textos: [VENCIDO, NOVA_SENHA],
    tela: MEUS_DADOS,
  },
  {
    titulo: 'past the limit: a login left to another phone is closed here',
    dias: 8,
    prepara: outroTelefone,
    respostas: ['Sim', 'Não'],
    textos: [VENCIDO, /ocorreu em outro dispositivo móvel/],
    tela: LOGIN,
  },
  {
    titulo: 'past the limit: who has something unsent stays to read it, though his login is on another phone',
    dias: 8,
    // Differs from the case before only in the unsent customer, and that alone keeps the user
    // logged in after the same two answers.
    prepara: async () => {
      await BaseDados.execute('UPDATE Cliente SET Cliente_Sincronizado = 0 WHERE id_Cliente = 1')
      outroTelefone()
    },
    respostas: ['Sim', 'Não'],
    textos: [VENCIDO, /ocorreu em outro dispositivo móvel/],
  },
  { titulo: 'never: "Não" leaves the app open', respostas: ['Não'], textos: [INICIAL] },
  { titulo: 'never: Wi-Fi is recommended', respostas: ['Sim', 'Sim'], textos: [INICIAL, WIFI, SUCESSO] },
  { titulo: 'never: offline', prepara: desliga, respostas: ['Sim'], textos: [INICIAL, /sem acesso à Internet/] },
  {
    titulo: 'never: a failed run is told once',
    prepara: cai,
    respostas: ['Sim', 'Sim'],
    textos: [INICIAL, WIFI, FORA_DO_AR],
  },
])('days without synchronisation, $titulo', async ({ dias, prepara, respostas = [], textos, tela = INICIO }) => {
  // 7.9 days become 682,560,000 ms before now. Without `dias` the result stays undefined, which
  // stands for a profile that never synchronised.
  const dataUltimaSincronizacao = dias && new Date(Date.now() - dias * 24 * 3_600_000)
  // Logs in again with the same profile and only the date replaced, since the setup has just
  // synchronised.
  await Login.login({ ...Sessao.perfil, dataUltimaSincronizacao })
  await prepara?.()
  // Starts the record afresh after the preparation, so only the dialogs of the alerts are
  // compared.
  dialogos.recomeca(...respostas)
  // Called twice on purpose: the list of texts below is exact, so anything the second call told
  // again would fail the test.
  await executaAlertas(() => {})
  await executaAlertas(() => {})
  expect(dialogos.textos()).toEqual(textos.map((texto) => expect.stringMatching(texto)))
  expect(navegacao.atual?.estado).toBe(tela)
  // The profile must be gone exactly when the case ends at the login screen.
  expect(!!Sessao.perfil).toBe(tela !== LOGIN)
})

describe('the synchronisation screen', () => {
  it('shows when each run last ended, and a failure once', async () => {
    const tela = HomeMenuSincronizarController()
    tela.aoEntrar()
    expect(tela.estado).toMatchObject({
      dados: expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d$/),
      imagens: 'Não Utilizado',
    })
    // The two answers go to the question about the first image run and to the Wi-Fi advice. With
    // the success message that makes three dialogs.
    dialogos.recomeca('Sim', 'Sim')
    await tela.sincronizarImagens()
    expect(tela.estado.imagens).not.toBe('Não Utilizado')
    expect(dialogos.textos()).toEqual([/poderá ser longo/, WIFI, SUCESSO].map((texto) => expect.stringMatching(texto)))

    cai()
    await tela.sincronizarDados()
    // Skips the three dialogs of the image run. The list must then hold one entry, so a failure
    // told twice would show.
    expect(dialogos.textos().slice(3)).toEqual([expect.stringMatching(FORA_DO_AR)])
    expect(tela.estado.desabilitaSincronizacao).toBe(false)
  })
})

it('the bell counts kinds of news, and an answer that comes after a newer round counts nothing', async () => {
  noAndroid()
  const { controle } = empresa.servidor
  controle.liberaVersao({ versao: '9.0.0', versaoMinima: '1.0.0' })
  // One unread direct order is one kind of news and the newer version is the other, hence the 2
  // below.
  await ModelFactory.create('ViewPedidosDiretos', {
    origem: 'ERP',
    tipoPedido: 'V',
    pedidoDravik: 1,
    sequencia: 1,
  }).gravar()
  const configuracoes = {
    utilizaNotificacaoPedidosDiretos: true,
    utilizaNotificacaoNovaVersaoDisponivel: 1,
    quantidadeNotificacoes: 0,
  }
  const { verificaNotificacoesEnter: mostra, estado } = criaNotificacoes(configuracoes)
  mostra()
  // The second round starts before the first has its answers. The count must settle at 2, without
  // both rounds adding up.
  mostra()
  await expect.poll(() => configuracoes.quantidadeNotificacoes).toBe(2)

  // Holds back the version answer for 150 ms, so that the round started next is still waiting when
  // the order is marked as read and the setting changes.
  controle.falha({ requisicao: 'GET liberado/versao', efeito: 'demora', espera: 150 })
  mostra()
  await BaseDados.execute('UPDATE ViewPedidosDiretos SET Lido = 1')
  configuracoes.utilizaNotificacaoNovaVersaoDisponivel = 2
  mostra()
  // Waits well past the 150 ms, so the late answer has arrived before the count is checked.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(configuracoes.quantidadeNotificacoes).toBe(0)
  expect(estado.novaVersaoDisponivel).toBe(false)
})

// Each row gives the title, the notification setting, the versions on the server and the titles of
// the windows expected.
it.each([
  ['a newer version opens its window', 3, { versao: '9.0.0', versaoMinima: '1.0.0' }, ['NOVA VERSÃO DISPONÍVEL']],
  ['a version too old opens another', 2, { versao: '9.0.0', versaoMinima: '9.0.0' }, ['ATUALIZAÇÃO OBRIGATÓRIA']],
  ['the newest version opens none', 3, { versao: '1.0.0', versaoMinima: '1.0.0' }, []],
])('%s', async (_, utilizaNotificacaoNovaVersaoDisponivel, versoes, janelas) => {
  noAndroid()
  empresa.servidor.controle.liberaVersao(versoes)
  dialogos.recomeca()
  const configuracoes = { utilizaNotificacaoPedidosDiretos: false, quantidadeNotificacoes: 0 }
  criaNotificacoes({ ...configuracoes, utilizaNotificacaoNovaVersaoDisponivel }).verificaNotificacoesLoaded()
  // The wait matters for the row without windows: an empty list would match at the first poll,
  // before a wrong window had time to open.
  await new Promise((resolve) => setTimeout(resolve, 300))
  const abertas = () => dialogos.abertos.map(({ propriedades }) => propriedades)
  const esperadas = janelas.map((titulo) => expect.objectContaining({ titulo }))
  await expect.poll(abertas).toEqual(esperadas)
})
