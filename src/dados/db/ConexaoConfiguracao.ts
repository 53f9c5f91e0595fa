const MODO_ACESSO_SQL = 1
const MODO_ACESSO_LOCAL_STORAGE = 2

let nomeConexao: string | undefined
let modoAcesso = MODO_ACESSO_SQL
const ouvintes: (() => void)[] = []

/** The database file that is current for everyone who names none. */
export const ConexaoConfiguracao = {
  /** Tells the listeners also when the name stays the same. */
  setNomeConexao(nome: string): void {
    nomeConexao = nome
    for (const ouvinte of ouvintes) ouvinte()
  },

  getNomeConexao(): string | undefined {
    return nomeConexao
  },

  isModoAcessoSQL(): boolean {
    return modoAcesso === MODO_ACESSO_SQL
  },

  setModoAcessoLocalStorage(): void {
    modoAcesso = MODO_ACESSO_LOCAL_STORAGE
  },

  setModoAcessoSQL(): void {
    modoAcesso = MODO_ACESSO_SQL
  },

  addEventListner(ouvinte: () => void): void {
    ouvintes.push(ouvinte)
  },
}
