import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador } from '../Processador'

export const GrupoProdutoImport: Processador = {
  entidadesFilhas: ['SubgrupoProduto'],
  chaveFilhas: ['idGrupoProduto'],
}

/**
 * Where the company wants it, products of brands that the representative doesn't sell are inactive. For every entity on
 * which that depends: a product that comes anew, for one, comes as the company has it.
 */
export const MarcaRepresentanteImport: Processador = {
  aoConcluir: restringeMarcas,
}

/** In the place of a product's representative: it was active until the brands were restricted. */
const TIRADO_PELA_MARCA = -1

async function restringeMarcas(conexao: Conexao): Promise<void> {
  const restringe = await Configuracoes.isRestringeProdutosMarcasRepresentante()
  const fora = restringe ? 'id_Marca NOT IN (SELECT id_Marca FROM MarcaRepresentante)' : '0'
  await BaseDados.execute(
    `UPDATE Produto SET Inativo = 0, id_Representante_Knd = NULL WHERE id_Representante_Knd = ? AND NOT (${fora})`,
    [TIRADO_PELA_MARCA],
    conexao,
  )
  await BaseDados.execute(
    `UPDATE Produto SET Inativo = 1, id_Representante_Knd = ? WHERE Inativo = 0 AND ${fora}`,
    [TIRADO_PELA_MARCA],
    conexao,
  )
}
