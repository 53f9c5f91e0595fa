/** Makes or changes a profile. The server must know its user, so this works online only. */

import { reactive, shallowReactive, watch } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Falha } from '@/base/utils/Falha'
import { protegeTexto } from '@/base/utils/textoSimples'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { ValidaException } from '@/base/utils/ValidaException'
import { ColunaProtegida } from '@/dados/db/ColunaProtegida'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { Perfil as RegistroPerfil } from '@/dados/model/perfis'
import { Configuracao } from '@/empresa/configuracoes/Configuracao'
import { cabeEmLatin1, mensagemForaDeLatin1 } from '@/empresa/integracao/credencial'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { Login } from '@/empresa/perfil/Login'
import { buscaNaoEnviados } from '@/empresa/perfil/naoEnviados'
import { Perfil, type PerfilFormulario } from '@/empresa/perfil/Perfil'
import { relogio } from '@/plataforma/relogio'
import { ImportadorImagens } from '@/sincronizacao/importacao/ImportadorImagens'

/** The makers' own profiles of this name use the development server. */
const NOME_DESENVOLVIMENTO = 'zulm'

export function PerfilDetalheController({ idPerfil }: { idPerfil?: number }) {
  const estado = shallowReactive({
    titulo: idPerfil ? 'Alteração Perfil' : 'Inclusão Perfil',
    /** Without a value until it was read. */
    perfil: undefined as PerfilFormulario | undefined,
  })
  /** As stored. */
  let anterior: Partial<Pick<RegistroPerfil, 'contexto' | 'usuario' | 'idRepresentante'>> = {}

  watch(
    () => estado.perfil?.nome,
    (nome) => {
      const { perfil } = estado
      if (!perfil || nome?.toLowerCase() !== NOME_DESENVOLVIMENTO) return
      // That server is reached unencrypted: a stored password goes there only once somebody has typed it.
      if (idPerfil && perfil.isWebServiceServidorProducao()) perfil.senha = undefined
      perfil.setWebServiceServidorDesenvolvimento()
      perfil.loadURL()
    },
    { flush: 'sync' },
  )

  async function verificaServidor(perfil: PerfilFormulario) {
    const token = WebServiceBelvani.getTokenFromData(await WebServiceBelvani.login(perfil))
    const { data } = await WebServiceBelvani.buscaDadosUsuario(perfil, token)
    perfil.idRepresentante = Number(data?.idRepresentante) || undefined
    perfil.tipoUsuario = Number(data?.tipo) || perfil.tipoUsuario
    WebServiceBelvani.logout(perfil).catch(() => {})
  }

  async function grava(perfil: PerfilFormulario): Promise<object> {
    if (!idPerfil) return Perfil.gravar({ ...perfil, dataInclusao: relogio.agora() })
    // Another database opens, which was never synchronised or not up to these dates.
    const outraBase = nomeBase(perfil) !== nomeBase(anterior)
    // The login has passed to another representative, of whom nothing is here yet.
    const outroRepresentante = perfil.idRepresentante !== anterior.idRepresentante
    const semDatas = { dataUltimaSincronizacao: undefined, dataUltimaSincronizacaoImagem: undefined }
    const alterado = { ...perfil, ...((outraBase || outroRepresentante) && semDatas) }
    await Perfil.regravar(alterado)
    if (outroRepresentante && !outraBase) Configuracao.limpaSequenciasImagens(perfil)
    return alterado
  }

  /** What waits in the old user's database could be neither seen nor sent once another one opens. */
  async function montaPergunta(perfil: PerfilFormulario): Promise<string> {
    const naoEnviados =
      idPerfil && nomeBase(perfil) !== nomeBase(anterior) && (await buscaNaoEnviados(nomeBase(anterior)))
    if (!naoEnviados) return 'Deseja salvar o perfil?'
    const usuario = protegeTexto(`${anterior.usuario} (${anterior.contexto})`)
    return (
      `O usuário ${usuario} tem dados não sincronizados neste aparelho: ${naoEnviados}. Só ele pode enviá-los.` +
      '<br/><br/>Para isso, responda Não e sincronize antes de trocar de usuário. ' +
      'Se ele não existe mais, peça à empresa que o reative.<br/><br/>Deseja trocar mesmo assim?'
    )
  }

  async function salva(perfil: PerfilFormulario) {
    perfil.contexto = perfil.contexto?.toLowerCase()
    if (!(await Mensagem.confirmacao(await montaPergunta(perfil)))) return
    if (!Network.isOnline()) throw new ValidaException('É necessário estar Online para incluir um novo perfil!')
    await recusaExistente(perfil, idPerfil)
    // The server may take its time, and nobody should leave the form or press twice meanwhile.
    Loading.exibeLoading('Efetuando rotinas de LOGIN...')
    await verificaServidor(perfil)
    Diretorio.defineContexto(perfil.contexto ?? '')
    await ImportadorImagens.processaLogo(perfil)
    await ColunaProtegida.garanteChave().catch(Log.error)
    const gravado = await grava(perfil)
    await Perfil.inativaPerfisDemonstracao().catch(Log.error)
    await Login.loginHash(gravado)
  }

  return {
    estado,

    async aoCriar() {
      try {
        const perfil = await Perfil.carregar(idPerfil)
        const { contexto, usuario, idRepresentante } = perfil
        anterior = { contexto, usuario, idRepresentante: idRepresentante || undefined }
        estado.perfil = reactive(perfil) as PerfilFormulario
      } catch (erro) {
        await mostraFalha(erro)
      }
    },

    /** For a form whose fields are valid. */
    salvaPerfil: umaPorVez(async () => {
      const { perfil } = estado
      if (!perfil) return
      try {
        recusaCredencial(perfil)
        await salva(perfil)
      } catch (erro) {
        Loading.apagaLoading()
        await mostraFalha(erro)
      }
    }),
  }
}

function recusaCredencial({ usuario, senha }: PerfilFormulario): void {
  if (!cabeEmLatin1(usuario)) throw new ValidaException(mensagemForaDeLatin1('O usuário'))
  if (!cabeEmLatin1(senha)) throw new ValidaException(mensagemForaDeLatin1('A senha'))
}

/** No two profiles for one user, and never two users on one database file. */
async function recusaExistente(perfil: PerfilFormulario, idPerfil?: number): Promise<void> {
  const perfis = await Perfil.buscaRegistros().catch((erro) => {
    throw new Falha('Não foi possível verificar os perfis deste aparelho. Tente novamente.', erro)
  })
  const mesmoUsuario = (outro: RegistroPerfil) => outro.contexto === perfil.contexto && outro.usuario === perfil.usuario
  const existe = perfis.some(
    (outro) =>
      outro.idPerfil !== idPerfil && nomeBase(outro) === nomeBase(perfil) && (!idPerfil || !mesmoUsuario(outro)),
  )
  if (existe) throw new ValidaException('Perfil de usuário já existente!')
}

function nomeBase({ contexto = '', usuario = '' }: { contexto?: string; usuario?: string }): string {
  return ConexaoConfiguracaoMobile.montaNomeConexaoPerfil({ contexto, usuario })
}
