/** The part of the start-up that nobody waits for: the profiles' database, layouts, preferences, device facts. */

import { Log } from '@/base/log/Log'
import { ConexaoConfiguracaoMobile } from '@/dados/db/ConexaoConfiguracaoMobile'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import { ConfiguracoesPerfil } from '@/empresa/configuracoes/ConfiguracoesPerfil'
import { ConfiguradorCarregador } from '@/empresa/configurador/ConfiguradorCarregador'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'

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
