import { preferencias } from './preferencias'

/** Short secrets, such as keys, kept where no other app and no copy of the app's files can read them. */
export interface Segredo {
  busca(nome: string): Promise<string | null>
  grava(nome: string, valor: string): Promise<void>
}

const TABELA = 'segredos'

/**
 * A desktop browser has no such place: good enough for development. Its preferences reach the disk seconds later than the
 * row that a key has sealed, so they serve only where there is no IndexedDB, and for a key kept there earlier.
 */
export const segredo: Segredo = {
  async busca(nome) {
    const guardado = globalThis.indexedDB && (await naTabela('readonly', (tabela) => tabela.get(nome)))
    return guardado ?? preferencias.busca(nome)
  },
  async grava(nome, valor) {
    if (globalThis.indexedDB) await naTabela('readwrite', (tabela) => tabela.put(valor, nome))
    else preferencias.grava(nome, valor)
  },
}

/** Ends once a write is on the disk. */
async function naTabela<T>(modo: IDBTransactionMode, operacao: (tabela: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const banco = await new Promise<IDBDatabase>((resolve, reject) => {
    const abertura = indexedDB.open(TABELA)
    abertura.onupgradeneeded = () => abertura.result.createObjectStore(TABELA)
    abertura.onsuccess = () => resolve(abertura.result)
    abertura.onerror = () => reject(abertura.error)
  })
  return new Promise<T>((resolve, reject) => {
    const transacao = banco.transaction(TABELA, modo, { durability: 'strict' })
    const pedido = operacao(transacao.objectStore(TABELA))
    transacao.oncomplete = () => resolve(pedido.result)
    transacao.onabort = () => reject(transacao.error)
  }).finally(() => banco.close())
}
