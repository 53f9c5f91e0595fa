import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Processador } from '../Processador'

export const GrupoProdutoImport: Processador = {
  entidadesFilhas: ['SubgrupoProduto'],
  chaveFilhas: ['idGrupoProduto'],
}

/** A product that comes anew comes as the company has it. */
export const ProdutoImport: Processador = {
  aoConcluir: restringeMarcas,
}

/** Handles of the runs in which the server reported deletions while the representative had brands. */
const perderamMarcas = new WeakSet<Conexao>()

export const MarcaRepresentanteImport: Processador = {
  async getFiltroExcluir(chaves, conexao) {
    if (await isPossuiMarcas(conexao)) perderamMarcas.add(conexao)
    return chaves
  },
  aoConcluir: restringeMarcas,
}

/** In the place of a product's representative: it was active until the brands were restricted. */
const TIRADO_PELA_MARCA = -1

/** Where the company wants it, products of brands that the representative doesn't sell are inactive. */
export async function restringeMarcas(conexao: Conexao): Promise<void> {
  const produto = BaseDadosEntidade.get('Produto', conexao)
  if (!produto.isPossuiColuna('Inativo') || !produto.isPossuiColuna('id_Marca')) return
  // A representative who was never given a brand sells them all.
  const restringe =
    (await Configuracoes.isRestringeProdutosMarcasRepresentante()) &&
    (perderamMarcas.has(conexao) || (await isPossuiMarcas(conexao)))
  const fora = restringe ? 'id_Marca NOT IN (SELECT id_Marca FROM MarcaRepresentante)' : '0'
  await BaseDados.execute(
    `UPDATE Produto SET Inativo = 0, id_Representante_Knd = NULL WHERE id_Representante_Knd = ? AND (${fora}) IS NOT TRUE`,
    [TIRADO_PELA_MARCA],
    conexao,
  )
  await BaseDados.execute(
    `UPDATE Produto SET Inativo = 1, id_Representante_Knd = ? WHERE Inativo = 0 AND ${fora}`,
    [TIRADO_PELA_MARCA],
    conexao,
  )
}

async function isPossuiMarcas(conexao: Conexao): Promise<boolean> {
  if (!BaseDadosEntidade.isPossuiEntidade('MarcaRepresentante', conexao)) return false
  return BaseDados.isPossuiRegistro('MarcaRepresentante', undefined, conexao)
}
