/**
 * A text from outside (a typed context or user, a picture's name on the server) as one name within a path. Ordinary
 * texts stay as they are; characters that a path, an address or the phone's storage would take for something else are
 * written as "~" and their code, so two texts never give the same name.
 */
export function segmentoSeguro(texto: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  const nome = texto.replace(/[\u0000-\u001f\u007f/\\:*?"<>|#%+~]/g, escreveCodigo)
  return /^\.+$/.test(nome) ? nome.replaceAll('.', escreveCodigo) : nome
}

function escreveCodigo(letra: string): string {
  return `~${letra.charCodeAt(0).toString(16).padStart(2, '0')}`
}
