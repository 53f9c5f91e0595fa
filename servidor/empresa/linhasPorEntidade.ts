import type { Empresa, Registro } from './tipos'

/** Every row of the company by entity, child rows beside those that travel on their own. */
export function linhasPorEntidade(empresa: Empresa): Map<string, Registro[]> {
  const entidades = empresa.dicionario.entidades.map(({ nome }) => nome)
  const todas = new Map<string, Registro[]>(entidades.map((nome) => [nome, []]))
  for (const nome of entidades) {
    for (const linha of empresa.linhas(nome)) {
      todas.get(nome)?.push(linha)
      for (const [filha, valor] of Object.entries(linha)) if (Array.isArray(valor)) todas.get(filha)?.push(...valor)
    }
  }
  return todas
}
