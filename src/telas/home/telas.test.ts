import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { abreBanco } from '@testes/ferramentas/banco'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { configura } from '@testes/ferramentas/tabelas'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { estados } from '@/app/estados'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Login } from '@/empresa/perfil/Login'
import { Perfil } from '@/empresa/perfil/Perfil'
import { aparelho } from '@/plataforma/aparelho'
import { trocaPorta } from '@/plataforma/porta'
import { posicao } from '@/plataforma/posicao'
import { rede } from '@/plataforma/rede'
import { HomeMenuBotoesController, RELATORIOS } from './HomeMenuBotoesController'
import { HomeMenuMeusDadosController } from './HomeMenuMeusDadosController'

const INICIO = 'home-menu-botoes'
const telaAtual = () => navegacao.atual?.estado.replace('home-menu-lateral.', '')

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>
const portas: (() => void)[] = []

beforeEach(async () => {
  navegacao.registra(estados)
  empresa = await iniciaEmpresa()
  await empresa.entra()
  Login.setMensagemSincronizacao()
  dialogos = respondeDialogos()
})
afterEach(async () => {
  for (const devolve of portas.splice(0)) devolve()
  dialogos.desfaz()
  await empresa.fecha()
})
const desliga = () => portas.push(trocaPorta(rede, { conectada: () => false }))

describe('the home buttons', () => {
  async function abreInicio(configuracoes: ValoresConfiguracoes = {}) {
    await abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault())
    await configura(configuracoes)
    const inicio = HomeMenuBotoesController()
    inicio.aoCriar()
    inicio.aoEntrar()
    return inicio
  }
  it('open what the company allows, however soon after the login they are tapped', async () => {
    const inicio = await abreInicio()
    await inicio.vaiModuloPedido()
    expect(telaAtual()).toBe('pedido-home.pedido-home-pendentes')
    navegacao.volta()
    expect(telaAtual()).toBe(INICIO)

    await inicio.redirecionaListagemProduto()
    await inicio.redirecionaListaPreco()
    Object.assign(Sessao.perfil ?? {}, { dataUltimaSincronizacao: new Date() })
    await inicio.redirecionaListaPreco()
    expect(dialogos.textos()).toEqual([
      ...Array(2).fill(expect.stringContaining('Os dados da empresa ainda não estão neste aparelho')),
      expect.stringContaining('não está configurado para utilizar a consulta de produtos'),
    ])

    await configura({ 'config.sistema.mobile.utilizaFuncionalidadePedidos': 2 })
    await configura({ 'config.sistema.mobile.utilizaConsultaProdutos': 1 })
    inicio.aoEntrar()
    await inicio.vaiModuloPedido()
    expect([dialogos.textos()[3], telaAtual()]).toEqual([expect.stringContaining('funcionalidade de pedidos'), INICIO])
    await inicio.redirecionaListaPreco()
    expect(telaAtual()).toBe('lista-preco-produto-listagem')
  })

  it("close an open group at the phone's back button, and only then ask about leaving", async () => {
    const inicio = await abreInicio()
    inicio.exibeBotoesCliente()
    inicio.aoVoltar()
    expect([inicio.estado.grupoAberto, dialogos.textos()]).toEqual([undefined, []])
    inicio.aoVoltar()
    expect(dialogos.textos()).toEqual(['Deseja encerrar o aplicativo?'])
  })

  it('offer the reports that the company uses, and none to a supervisor', async () => {
    const inicio = await abreInicio({ 'config.utilizaSaldoFlex': 4, 'config.utilizaContatoTelemarketing': 1 })
    await expect
      .poll(() => inicio.estado)
      .toMatchObject({
        utilizaSaldoFlex: true,
        utilizaContatoTelemarketing: true,
        utilizaNotificacaoPedidosDiretos: false,
      })
    await inicio.exibeBotoesRelatorio()
    expect(inicio.estado.grupoAberto).toBe('relatorio')
    inicio.avaliaAcaoRelatorio(RELATORIOS.RESUMO_COMISSOES)
    expect(telaAtual()).toBe('apuracao-comissao')

    Login.setPerfil({ ...Sessao.perfil, tipoUsuario: 2 })
    inicio.aoEntrar()
    await inicio.exibeBotoesRelatorio()
    expect(inicio.estado.grupoAberto).toBeUndefined()
    expect(dialogos.textos()).toEqual([expect.stringContaining('usuário supervisor')])
  })

  it('forget the map of customers when its GPS check ends after another screen was opened', async () => {
    const inicio = await abreInicio()
    let responde = (_ligada: boolean) => {}
    const ligada = () => new Promise<boolean>((resolve) => (responde = resolve))
    portas.push(trocaPorta(aparelho, { plataforma: 'android' }), trocaPorta(posicao, { ligada }))

    const abreMapa = inicio.avaliaAcaoCliente(2)
    void inicio.avaliaAcaoCliente(1)
    inicio.aoSair()
    responde(true)
    await abreMapa
    expect(telaAtual()).toBe('cliente-listagem')
  })
})

describe('a new password', () => {
  const certa = { senhaAtual: 'campo123', senhaNova: 'café1', senhaNovaConfirmacao: 'café1' }

  async function troca(senhas: object) {
    navegacao.vai('home-menu-lateral.home-menu-meus-dados')
    const tela = HomeMenuMeusDadosController()
    tela.aoEntrar()
    Object.assign(tela.estado, senhas)
    dialogos.recomeca('Sim')
    await tela.salvaMeusDados()
    return dialogos.textos().slice(1)
  }

  it('is the one that server, phone and running app use from then on', async () => {
    expect(await troca(certa)).toEqual([])
    expect(telaAtual()).toBe(INICIO)
    const [gravado] = await Perfil.buscaRegistros({ usuario: 'ana' })
    expect([gravado?.senha, Sessao.perfil?.senha]).toEqual(['café1', 'café1'])
    expect(await WebServiceBelvani.login(gravado as object)).toMatchObject({ status: 200 })
    await expect(WebServiceBelvani.login({ ...gravado, senha: 'campo123' })).rejects.toBeDefined()
  })

  it('reaches the phone although the answer of the server is lost, at the next try at the latest', async () => {
    await WebServiceBelvani.login(Sessao.perfil as object)
    const { controle } = empresa.servidor
    controle.falha({ requisicao: 'POST auth/alterarsenha', efeito: 'perdeResposta' })
    controle.falha({ requisicao: 'POST auth/login', efeito: 'nada' })
    expect(await troca(certa)).toEqual(['Erro ao atualizar senha do perfil!'])
    controle.expiraSessoes()
    expect(await troca(certa)).toEqual([])
    expect(Sessao.perfil?.senha).toBe('café1')
  })

  it.each([
    [{ ...certa, senhaAtual: 'outra', senhaNovaConfirmacao: 'x' }, 'A senha atual informada não esta correta!'],
    [{ senhaNovaConfirmacao: 'x' }, 'A senha atual deve ser informada!'],
    [{ ...certa, senhaNovaConfirmacao: 'cafe1' }, 'As senhas informadas não conferem!'],
    [
      { ...certa, senhaNova: 'café', senhaNovaConfirmacao: 'café' },
      'A nova senha deve conter pelo menos 5 caracteres!',
    ],
    [{ ...certa, senhaNova: '100 €', senhaNovaConfirmacao: '100 €' }, expect.stringMatching(/^A nova senha contém/)],
  ])('is refused: %o', async (senhas, texto) => {
    expect(await troca(senhas)).toEqual([texto])
    expect(telaAtual()).toBe('home-menu-meus-dados')
  })

  it('changes nothing when the server refuses it, offline, or when none was typed', async () => {
    empresa.servidor.controle.falha({ requisicao: 'POST auth/alterarsenha', efeito: 'recusa' })
    expect(await troca(certa)).toEqual(['Erro ao atualizar senha do perfil!'])
    expect([Sessao.perfil?.senha, Loading.visivel, telaAtual()]).toEqual(['campo123', false, 'home-menu-meus-dados'])
    expect(await troca({})).toEqual(['Nenhuma alteração será efetuada!'])
    expect(telaAtual()).toBe(INICIO)
    desliga()
    expect(await troca({})).toEqual(['É necessário estar Online para alterar os meus dados!'])
  })
})
