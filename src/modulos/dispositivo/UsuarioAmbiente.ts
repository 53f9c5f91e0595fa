/** Tells the server on what phone and with how much free space a profile works. */
import { WebServiceBelvani } from '@/modulos/integracao/WebServiceBelvani'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'
import type { RespostaHttp } from '@/plataforma/http'
import { Dispositivo } from './Dispositivo'

export const UsuarioAmbiente = {
  gravar(perfil: PerfilLogado): Promise<RespostaHttp> {
    const { nome, usuario, contexto, dataUltimaSincronizacao: dataSincronizacao } = perfil
    const informacao = { ...Dispositivo.buscaDados(), nome, usuario, contexto, dataSincronizacao }
    return WebServiceBelvani.postForm(perfil, 'dispositivo/ambiente', { informacao })
  },
}
