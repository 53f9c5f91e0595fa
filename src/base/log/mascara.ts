/** A copy of a value that may be written down: no password, token or cookie in it, at any depth. */
const SEGREDOS = 'senha|password|passwd|token|authorization|cookie|secret|segredo'
const NOME_SECRETO = new RegExp(SEGREDOS, 'i')
/** `senha=abc`, `"token": "abc"`, `Authorization: Bearer abc` within a text. */
const TRECHO_SECRETO = new RegExp(
  `((?:${SEGREDOS})[\\w-]*["']?\\s*[:=]\\s*)("(?:[^"\\\\]|\\\\.)*"|'[^']*'|(?:(?:basic|bearer)\\s+)?[^\\s&;,"'})\\]]+)`,
  'gi',
)
const MASCARA = '***'

export function mascara(valor: unknown, acima: readonly object[] = []): unknown {
  if (typeof valor === 'string') return mascaraTexto(valor)
  if (typeof valor === 'bigint') return String(valor)
  if (typeof valor !== 'object' || valor === null) return valor
  if (ArrayBuffer.isView(valor)) return `(${valor.byteLength} bytes)`
  if (acima.includes(valor)) return '(circular)'
  const caminho = [...acima, valor]
  if (Array.isArray(valor)) return valor.map((item) => mascara(item, caminho))
  if ('toJSON' in valor && typeof valor.toJSON === 'function') return mascara(valor.toJSON(), caminho)
  const campos = Object.entries(valor instanceof Error ? camposErro(valor) : valor)
  return Object.fromEntries(campos.map(([nome, campo]) => [nome, mascaraCampo(nome, campo, caminho)]))
}

/** Flags such as `trocaSenha` are no secrets. */
function mascaraCampo(nome: string, campo: unknown, caminho: readonly object[]): unknown {
  const secreto = NOME_SECRETO.test(nome) && campo !== null && campo !== '' && !/boolean|undefined/.test(typeof campo)
  return secreto ? MASCARA : mascara(campo, caminho)
}

/** An error's own texts don't show when it is written as JSON. */
function camposErro(erro: Error): object {
  const { name, message, stack, cause } = erro
  return Object.assign({ name, message, stack }, erro, cause === undefined ? {} : { cause })
}

function mascaraTexto(texto: string): string {
  if (!NOME_SECRETO.test(texto)) return texto
  if (/^\s*[[{]/.test(texto)) {
    try {
      return JSON.stringify(mascara(JSON.parse(texto)))
    } catch {
      // It only looked like JSON.
    }
  }
  return texto.replace(TRECHO_SECRETO, `$1${MASCARA}`)
}
