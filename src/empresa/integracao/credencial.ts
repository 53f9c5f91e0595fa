import { Falha } from '@/base/utils/Falha'
import { ColunaProtegida } from '@/dados/db/ColunaProtegida'

export const SENHA_PERDIDA =
  'Não foi possível ler a senha guardada neste aparelho. Altere o perfil e informe a senha novamente.'

/** A stored password whose key is gone is read still sealed. */
export function isSenhaPerdida(senha = ''): boolean {
  return ColunaProtegida.isProtegido(senha)
}

/** User names and passwords as the server takes them: Base64 of one byte for each character, ISO-8859-1. */
export function paraBase64Latin1(texto = ''): string {
  if (!cabeEmLatin1(texto)) throw new Falha(mensagemForaDeLatin1('O usuário ou a senha'))
  return btoa(texto)
}

/** "€" and emojis, for instance, don't exist in ISO-8859-1. */
export function cabeEmLatin1(texto = ''): boolean {
  return [...texto].every((letra) => (letra.codePointAt(0) as number) <= 0xff)
}

/** `campo` with its article: "A senha". */
export function mensagemForaDeLatin1(campo: string): string {
  return `${campo} contém um caractere que o servidor não aceita. Use apenas letras, números e símbolos comuns.`
}
