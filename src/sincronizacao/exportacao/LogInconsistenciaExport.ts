import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { textoDaFalha } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { textoVisivel } from '@/base/utils/textoSimples'
import type { AbstractModel } from '@/dados/db/AbstractModel'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'

/** Tells the company why the upload of a record failed. */
export const LogInconsistenciaExport = {
  /** Neither delays nor fails its caller. A failure without words for the user goes without `detalhe`. */
  exporta(perfil: PerfilLogado, registro: AbstractModel, falha?: unknown): void {
    const texto = Texto.removeTagsHtml(Texto.convertQuebraLinhaToText(textoDaFalha(falha, '')))
    WebServiceBelvani.post(perfil, 'log_inconsistencia_mobile', {
      usuario: perfil.usuario,
      entidade: registro.getNomeEntidade(),
      info: registro.getInformacoes(),
      detalhe: textoVisivel(texto) || undefined,
    }).catch(Log.error)
  },
}
