import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'

/**
 * What the app notes for itself, in a profile's file beside the tables of the company's dictionary. The service that
 * bears a table's name tells what it is for.
 */
const TABELAS_LOCAIS = {
  AlteracaoCliente: 'idCliente INTEGER PRIMARY KEY, versoes TEXT',
  SaidaClientes:
    'idBlv INTEGER PRIMARY KEY, idCliente INTEGER, isExcluido INTEGER, isRecusado INTEGER DEFAULT 0, ' +
    'isAvisado INTEGER DEFAULT 0',
  EmailNaoEnviado: 'idPedido INTEGER PRIMARY KEY, texto TEXT',
  EnvioSemResposta: 'idPedido INTEGER PRIMARY KEY, resumo TEXT, saldoFlexivel REAL',
}

/** At each opening of the file and each synchronisation: an older version may have left it without one. */
export async function criaTabelasLocais(): Promise<void> {
  const tabelas = Object.entries(TABELAS_LOCAIS)
  await aguardaTodos(
    tabelas.map(([nome, colunas]) => BaseDados.execute(`CREATE TABLE IF NOT EXISTS ${nome} (${colunas})`)),
  )
}
