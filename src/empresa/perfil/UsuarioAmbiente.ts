/** Tells the server on what phone and with how much free space a profile works. */

import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import type { RespostaHttp } from '@/plataforma/http'

export const UsuarioAmbiente = {
  gravar(perfil: PerfilLogado): Promise<RespostaHttp> {
    const { nome, usuario, contexto, dataUltimaSincronizacao: dataSincronizacao } = perfil
    const informacao = { ...Dispositivo.buscaDados(), nome, usuario, contexto, dataSincronizacao }
    return WebServiceBelvani.postForm(perfil, 'dispositivo/ambiente', { informacao })
  },
}
