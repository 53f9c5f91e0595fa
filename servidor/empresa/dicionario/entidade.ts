/** Short writing for the entities of the dictionary. */
import type { ChaveEstrangeira, Coluna, Entidade } from '../tipos'

/** A downloaded table; every one of them tells for which representative a row came to the phone. */
export function entidade(nome: string, colunas: string[], ligacoes: ChaveEstrangeira[] = []): Entidade {
  return tabelaFixa(nome, [...colunas, 'id_Representante_Knd INT'], ligacoes)
}

/** A table that the app fills itself. */
export function tabelaFixa(nome: string, colunas: string[], ligacoes: ChaveEstrangeira[] = []): Entidade {
  return { nome, colunas: colunas.map(coluna), foreignKey: ligacoes }
}

/** `id_Cliente INTEGER pk auto` */
function coluna(texto: string): Coluna {
  const [nome, tipo, ...marcas] = texto.split(' ')
  return { nome, tipo, pk: marcas.includes('pk'), autoIncrement: marcas.includes('auto') }
}

/** A foreign key; the other table's columns have the same names unless given. */
export function liga(colunas: string | string[], tabela: string, referidas = colunas): ChaveEstrangeira {
  return { colunas: [colunas].flat(), reference: { tabela, colunas: [referidas].flat() } }
}
