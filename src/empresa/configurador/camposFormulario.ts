/** The fields of one form on screen: a copy of the layout's, changed by the screen, never the registered ones. */
import { ConfiguradorFormulario } from './ConfiguradorFormulario'
import type { CampoFormulario } from './layouts'

/** What a screen sets in the field of that name. */
export type AlteracaoCampo = CampoFormulario & { name: string }

/** Fails when the company and the app know no form of that name. */
export function copiaCampos(entidade: string): CampoFormulario[] {
  return ConfiguradorFormulario.get(entidade).campos.map((campo) => ({ ...campo }))
}

/** Merges what the screen sets into the fields of the same name; where two of them set a key, the later one wins. */
export function aplicaCampos(campos: CampoFormulario[], alteracoes: AlteracaoCampo[] = []): void {
  for (const alteracao of alteracoes) {
    const campo = campos.find(({ name }) => name === alteracao.name)
    if (campo) Object.assign(campo, alteracao)
  }
}

/** Before a form is submitted: the texts of the fields marked so, as they were shown. A locked one stays as stored. */
export function converteMaiusculas(campos: CampoFormulario[], registro: object): void {
  const valores = registro as Record<string, unknown>
  for (const { name, uppercase, disabled } of campos) {
    const valor = name && uppercase && !disabled ? valores[name] : undefined
    if (typeof valor === 'string') valores[name as string] = valor.toUpperCase()
  }
}
