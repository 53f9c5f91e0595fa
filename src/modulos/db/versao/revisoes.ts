/** For databases from before the app's layouts had a table; new ones get it with their other tables. */
export const CRIA_CONFIGURADOR_LISTAGEM =
  'CREATE TABLE IF NOT EXISTS ConfiguradorMobileListagem (Nome VARCHAR(120) NOT NULL, Dado VARCHAR(60000), PRIMARY KEY (Nome))'
