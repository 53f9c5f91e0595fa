/** The rows that both programs of the measurement write: products as the company's server sends them. */
export const QUANTIDADE = 100_000
/** Rows written together. */
export const FATIA = 3000

/**
 * The order must match the properties that criaLinha returns: cru.ts drops their names and fills
 * column i from value i, so a column moved here alone would receive another's data.
 */
export const COLUNAS = [
  { nome: 'id_Produto', tipo: 'INTEGER', pk: true },
  { nome: 'Descricao', tipo: 'VARCHAR(120)' },
  { nome: 'Referencia', tipo: 'VARCHAR(30)' },
  { nome: 'id_Grupo_Produto', tipo: 'INTEGER' },
  { nome: 'id_Marca', tipo: 'INTEGER' },
  { nome: 'Unidade', tipo: 'VARCHAR(6)' },
  { nome: 'Peso_Bruto', tipo: 'DECIMAL(15,4)' },
  { nome: 'Preco', tipo: 'DECIMAL(15,4)' },
  { nome: 'Multiplo', tipo: 'INTEGER' },
  { nome: 'Inativo', tipo: 'TINYINT' },
  { nome: 'Codigo_Barras', tipo: 'VARCHAR(20)' },
  { nome: 'Data_Inclusao', tipo: 'DATE' },
]

/**
 * Depends on i alone, so both programs store equal rows. The key i + 1 never repeats, so no row
 * replaces another: i = 977 gives product 978, reference REF-0-977, group 18 and brand 6.
 */
export function criaLinha(i: number) {
  return {
    idProduto: i + 1,
    descricao: `Produto de teste número ${i}`,
    referencia: `REF-${i % 977}-${i}`,
    idGrupoProduto: (i % 40) + 1,
    idMarca: (i % 12) + 1,
    unidade: 'UN',
    pesoBruto: (i % 1000) / 8,
    preco: (i % 9973) * 1.17,
    multiplo: (i % 6) + 1,
    inativo: 0,
    codigoBarras: `789${String(i).padStart(10, '0')}`,
    dataInclusao: '2026-05-17T03:00:00.000Z',
  }
}
