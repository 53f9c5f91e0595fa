/** The profiles of this phone. They live in the generic database, whichever is current. */

import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import type { Perfil as RegistroPerfil } from '@/dados/model/perfis'
import { TipoPerfilUsuario } from '@/dados/model/perfis'
import { Imagem } from '@/empresa/imagem/Imagem'
import { isSenhaPerdida } from '@/empresa/integracao/credencial'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'

/** A profile under edit, with the address of its server for display. */
export type PerfilFormulario = PerfilModel & { url: string; loadURL(): void }

export const Perfil = {
  /** All profiles, each with the path of its logo. */
  async busca(): Promise<PerfilModel[]> {
    const perfis = (await Perfil.buscaRegistros()).map(Perfil.cria)
    for (const perfil of perfis) perfil.logo = (await Imagem.buscaLogo(perfil, conexaoGenerica())).path
    return perfis
  },

  /** In the order in which they were made. */
  buscaRegistros(chave: Partial<RegistroPerfil> = {}): Promise<RegistroPerfil[]> {
    return BaseDados.buscar('Perfil', chave, conexaoGenerica())
  },

  /** The stored profile for the form, or a new one without an id. */
  async carregar(idPerfil?: number): Promise<PerfilFormulario> {
    const [registro] = idPerfil ? await Perfil.buscaRegistros({ idPerfil }) : []
    if (idPerfil && !registro) throw new Falha('Perfil não encontrado!')
    const perfil = Object.assign(Perfil.cria(registro), {
      url: '',
      loadURL(this: PerfilFormulario) {
        this.url = WebServiceBelvani.getHostKnd(this)
      },
    })
    perfil.loadURL()
    if (isSenhaPerdida(perfil.senha)) perfil.senha = undefined
    return perfil
  },

  cria(dados?: object): PerfilModel {
    return ModelFactory.create('Perfil', dados, conexaoGenerica())
  },

  /** Stores a new profile and returns it with its id. */
  async gravar(dados: object): Promise<PerfilModel> {
    const perfil = Perfil.cria(dados)
    await perfil.gravar(conexaoGenerica())
    return perfil
  },

  /** Writes every column of the stored profile again. */
  async regravar(dados: object): Promise<void> {
    await Perfil.cria(dados).regravar(conexaoGenerica())
  },

  /** Its database, files and logo stay: a profile made anew for the same user finds them again. */
  async excluir(perfil: PerfilModel): Promise<void> {
    await perfil.excluir(conexaoGenerica())
  },

  async inativaPerfisDemonstracao(): Promise<void> {
    for (const registro of await Perfil.buscaRegistros({ tipo: TipoPerfilUsuario.DEMONSTRACAO })) {
      const perfil = Perfil.cria(registro)
      perfil.inativar()
      await Perfil.regravar(perfil)
    }
  },
}

function conexaoGenerica(): Conexao {
  return BaseDados.criaConexao(ConexaoGenerica)
}
