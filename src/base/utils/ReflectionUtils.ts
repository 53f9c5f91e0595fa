/** Runs handlers that a text names, such as "filtrar(idGrupo, 2); fechar()", on a screen's data. */
const CHAMADA = /([\w$.]+)\s*\(\s*([\w$\s,]*)\)/

export const ReflectionUtils = {
  hasValidSignature: (fnSignature?: string): boolean => Boolean(fnSignature),

  hasMoreThanOneSignature: (fnSignature?: string): boolean => Boolean(fnSignature?.includes(';')),

  /** Name and argument text of the first call in the text. */
  loadFunction(fnSignature: string): [nome: string, argumentos: string] {
    const [, nome, argumentos] = CHAMADA.exec(fnSignature) ?? []
    if (nome === undefined || argumentos === undefined) throw new Error(`Not a call: ${fnSignature}`)
    return [nome, argumentos]
  },

  applyAndExecFunction(scope: object, fnName: string, fnParams: string, _thisRef?: unknown): unknown {
    const operacao = avalia(scope, fnName)
    if (typeof operacao !== 'function') return undefined
    return operacao.apply(
      _thisRef,
      fnParams.split(',').map((parametro) => avalia(scope, parametro.trim())),
    )
  },

  async loadApplyAndExecFunctions(scope: object, fnSignature: string, _thisRef?: unknown): Promise<unknown[]> {
    const chamadas = fnSignature.split(';').filter((texto) => texto.trim())
    const lidas = chamadas.map(ReflectionUtils.loadFunction)
    return Promise.all(
      lidas.map(([nome, argumentos]) => ReflectionUtils.applyAndExecFunction(scope, nome, argumentos, _thisRef)),
    )
  },
}

const CONSTANTES = new Map<string, unknown>([
  ['true', true],
  ['false', false],
  ['null', null],
])

/** A number, a constant or a dotted path; the way from a value to its maker is closed. */
function avalia(scope: object, expressao: string): unknown {
  if (/^\d/.test(expressao)) return Number(expressao)
  if (CONSTANTES.has(expressao)) return CONSTANTES.get(expressao)
  return expressao
    .split('.')
    .reduce<unknown>(
      (valor, nome) =>
        /^(constructor|prototype|__proto__)$/.test(nome) ? undefined : (valor as Record<string, unknown>)?.[nome],
      scope,
    )
}
