/** The part of the start-up that nobody waits for: the profiles' database, layouts, preferences, device facts. */
import { ConfiguracoesPerfil } from '@/modulos/configuracoes/ConfiguracoesPerfil'
import { ConfiguradorCarregador } from '@/modulos/configurador/ConfiguradorCarregador'
import { ConexaoConfiguracaoMobile } from '@/modulos/db/ConexaoConfiguracaoMobile'
import { ControleVersaoMobile } from '@/modulos/db/versao/ControleVersaoMobile'
import { Dispositivo } from '@/modulos/dispositivo/Dispositivo'
import { Log } from '@/modulos/log/Log'

export async function preparaServicos(): Promise<void> {
  ConexaoConfiguracaoMobile.setConexaoGenerica()
  Dispositivo.carregaDados().catch(Log.error)
  try {
    await ControleVersaoMobile.executa()
    await ConfiguradorCarregador.carrega()
  } finally {
    ConfiguracoesPerfil.aplicaConfiguracoes().catch(Log.error)
  }
}
