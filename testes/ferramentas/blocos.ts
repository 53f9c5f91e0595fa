import type { Bloco } from '@/componentes/consulta/blocos'
import type { Lista } from '@/componentes/lista/Lista'

/** What a report shows: for each block its heading and its figures, without the currency sign. */
export function textosBlocos({ linhas }: Pick<Lista<Bloco>, 'linhas'>): string[][] | undefined {
  return linhas?.map(({ titulo, valores = {} }) => [
    titulo,
    ...Object.values(valores).map((valor) => valor.replace(/R\$\s?/, '')),
  ])
}
