/*
 * Holds one profile row together with its defaults, its checks and small methods that read or set
 * its numeric codes. A new model starts as an active, normal representative on the production
 * servers. The setters change only the object in memory, so a change is kept only if the model is
 * saved afterwards.
 */
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { exigeCampos, ModeloDe } from './ModeloDe'
import type { Perfil } from './perfis'
import { PerfilTipoUsuario, TipoPerfilUsuario, WebServiceServidor } from './perfis'

const ATIVO = 1
const INATIVO = 2
export const LOGO_PADRAO = 'img/logo_perfil.png'
/** The last seven days. */
const PERIODO_PADRAO = 3

/** A user of the server in one company's context. Its row lives in the generic database: always pass a handle on it. */
export class PerfilModel extends ModeloDe<Perfil>() implements PerfilLogado {
  override tipo: number = TipoPerfilUsuario.NORMAL
  override tipoUsuario: number = PerfilTipoUsuario.REPRESENTANTE
  override status: number = ATIVO
  override webServiceServidor: number = WebServiceServidor.PRODUCAO

  isSupervisor(): boolean {
    return this.tipoUsuario === PerfilTipoUsuario.SUPERVISOR
  }

  isAtivo(): boolean {
    return this.status === ATIVO
  }

  ativar(): void {
    this.status = ATIVO
  }

  inativar(): void {
    this.status = INATIVO
  }

  isTipoDemonstracao(): boolean {
    return this.tipo === TipoPerfilUsuario.DEMONSTRACAO
  }

  setTipoDemonstracao(): void {
    this.tipo = TipoPerfilUsuario.DEMONSTRACAO
  }

  setUsuarioRepresentante(): void {
    this.tipoUsuario = PerfilTipoUsuario.REPRESENTANTE
  }

  isWebServiceServidorProducao(): boolean {
    return this.webServiceServidor === WebServiceServidor.PRODUCAO
  }

  setWebServiceServidorDesenvolvimento(): void {
    this.webServiceServidor = WebServiceServidor.DESENVOLVIMENTO
  }

  override async antesGravar(): Promise<void> {
    this.logo ||= LOGO_PADRAO
    // A 0 counts as no choice, just like a missing value: `||=` replaces both with the default.
    // The same holds for an empty `logo` above.
    this.filtroPeriodoSelecionado ||= PERIODO_PADRAO
  }

  override aoValidar(): void {
    // The representative's code is demanded only of a representative. For a supervisor the
    // condition gives `false`, and spreading `false` adds no field to the list.
    exigeCampos<PerfilModel>(this, {
      nome: 'nome',
      ...(this.tipoUsuario === PerfilTipoUsuario.REPRESENTANTE && { idRepresentante: 'código do representante' }),
      usuario: 'usuario',
      senha: 'senha',
      contexto: 'contexto',
    })
  }
}
