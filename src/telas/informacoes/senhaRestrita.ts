/** Checks the restricted area's password against the digest that the build carries. */
const ITERACOES = 200_000

export async function confereSenhaRestrita(senha: string, guardada: string): Promise<boolean> {
  const [sal, esperado] = guardada.split(':')
  if (!sal || !esperado) return false
  return (await resumo(senha, sal)) === esperado
}

/** Hexadecimal digest; `scripts/senha-restrita.mjs` prints the same for a new password. */
export async function resumo(senha: string, sal: string): Promise<string> {
  const texto = new TextEncoder()
  const chave = await crypto.subtle.importKey('raw', texto.encode(senha), 'PBKDF2', false, ['deriveBits'])
  const parametros = { name: 'PBKDF2', hash: 'SHA-256', salt: texto.encode(sal), iterations: ITERACOES }
  const bits = new Uint8Array(await crypto.subtle.deriveBits(parametros, chave, 256))
  return [...bits].map((byte) => byte.toString(16).padStart(2, '0')).join('')
}
