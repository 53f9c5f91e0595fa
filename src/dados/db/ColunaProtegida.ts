import { xchacha20poly1305 } from '@noble/ciphers/chacha.js'
import { Falha } from '@/base/utils/Falha'
import { segredo } from '@/plataforma/segredo'

const NOME_CHAVE = 'banco.chave'
const PREFIXO = 'protegido1:'
/** Longer than any password that the app accepts, so none is taken for a sealed one. */
const FORMA = /^protegido1:[A-Za-z0-9+/=]{56,}$/
const TAMANHO_NONCE = 24

let chave: Uint8Array | undefined
let preparo: Promise<void> | undefined

/**
 * Columns that the database file must not show, such as a profile's password: sealed on the way into the row and opened
 * on the way out. Rows are converted at once, without waiting, hence a cipher that doesn't wait either.
 */
export const ColunaProtegida = {
  /** Loads the phone's key, or makes it at the first start. Before that protected columns can't be read or written. */
  preparaChave(): Promise<void> {
    preparo ??= carregaChave().catch((erro) => {
      preparo = undefined
      throw erro
    })
    return preparo
  },

  /**
   * For a password that was just typed: a stored key that still can't be read gives way to a new one. Passwords sealed
   * with it are lost, and have to be typed again too.
   */
  async garanteChave(): Promise<void> {
    if (!chave) await ColunaProtegida.preparaChave().catch(criaChave)
  },

  protege(texto: string): string {
    // What couldn't be opened goes back as it came: a profile whose key was lost can still be used offline.
    if (ColunaProtegida.isProtegido(texto)) return texto
    if (!chave)
      throw new Falha('Não foi possível guardar a senha com segurança. Feche o aplicativo e abra-o novamente.')
    const nonce = crypto.getRandomValues(new Uint8Array(TAMANHO_NONCE))
    const cifrado = xchacha20poly1305(chave, nonce).encrypt(new TextEncoder().encode(texto))
    return PREFIXO + paraBase64(new Uint8Array([...nonce, ...cifrado]))
  },

  /** A text that an older version stored in the clear is given back as it is. */
  revela(guardado: string): string {
    if (!chave || !ColunaProtegida.isProtegido(guardado)) return guardado
    try {
      const dados = deBase64(guardado.slice(PREFIXO.length))
      const aberto = xchacha20poly1305(chave, dados.subarray(0, TAMANHO_NONCE)).decrypt(dados.subarray(TAMANHO_NONCE))
      return new TextDecoder().decode(aberto)
    } catch {
      return guardado
    }
  },

  isProtegido(texto: string): boolean {
    return FORMA.test(texto)
  },
}

async function carregaChave(): Promise<void> {
  const guardada = await segredo.busca(NOME_CHAVE)
  if (guardada) chave = deBase64(guardada)
  else await criaChave()
}

async function criaChave(): Promise<void> {
  const nova = crypto.getRandomValues(new Uint8Array(32))
  await segredo.grava(NOME_CHAVE, paraBase64(nova))
  chave = nova
}

function paraBase64(dados: Uint8Array): string {
  return btoa(String.fromCharCode(...dados))
}

function deBase64(texto: string): Uint8Array {
  return Uint8Array.from(atob(texto), (letra) => letra.charCodeAt(0))
}
