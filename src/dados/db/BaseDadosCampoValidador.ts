import { Falha } from '@/base/utils/Falha'
import { BaseDados, leAposFila } from './BaseDados'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import { BaseDadosFormatValue } from './BaseDadosFormatValue'
import type { Conexao } from './Conexao'
import type { DefinicaoChaveEstrangeira } from './Definicao'
import type { Entidade } from './Entidade'
import type { Registro } from './Entidades'

/** Checks, in place of the database, that the rows which a record refers to exist. */
export const BaseDadosCampoValidador = {
  async valida(entidade: Entidade, modelo: object, conexao?: Conexao): Promise<void> {
    await Promise.all((entidade.foreignKey ?? []).map((chave) => validaCampo(entidade, chave, [modelo], conexao)))
  },
}

/**
 * One foreign key of any number of records, in one query. A reference with any part unset refers to nothing: a product
 * without combination, for one. Nor is one checked that names what the dictionary lacks.
 */
export async function validaCampo(
  entidade: Entidade,
  { colunas, reference }: DefinicaoChaveEstrangeira,
  modelos: object[],
  conexao?: Conexao,
): Promise<void> {
  const referida = BaseDadosEntidade.get(reference.tabela, BaseDados.getConexao())
  const pares = reference.colunas.flatMap((nome, i) => {
    const [alvo, local] = [referida.getColuna(nome), entidade.getColuna(colunas[i] ?? '')]
    return alvo && local ? [{ alvo, local }] : []
  })
  if (!pares.length || pares.length < reference.colunas.length) return

  const ligados = (modelos as Registro[]).filter((modelo) => pares.every(({ local }) => modelo[local.variavel]))
  const chaves = ligados.map((modelo) =>
    Object.fromEntries(pares.map(({ alvo, local }) => [alvo.variavel, modelo[local.variavel]])),
  )
  if (!chaves.length) return
  const valores = chaves.map((chave) =>
    pares.map(({ alvo }) => BaseDadosFormatValue.unformat(alvo, chave[alvo.variavel])),
  )
  const iguais = pares.map(({ alvo }, i) => `referida.${alvo.nome} = chave.value->>${i}`).join(' AND ')
  const { linhas } = await leAposFila(
    'SELECT chave.key AS posicao FROM json_each(?) chave ' +
      `WHERE NOT EXISTS (SELECT 1 FROM ${referida.nome} referida WHERE ${iguais}) LIMIT 1`,
    [JSON.stringify(valores)],
    conexao,
  )
  if (!linhas[0]) return
  const posicao = Number(linhas[0][0])
  const mensagem = `Registro não encontrado! Entidade: ${reference.tabela} Chave: ${JSON.stringify(chaves[posicao])}`
  const campos = pares.map(({ local }) => local.variavel)
  throw new ReferenciaExcluida(mensagem, campos, ligados[posicao] as Registro)
}

/** Words the refusal of a required field: `throw MensagemValidacao.obrigatorio('cliente')`. */
export const MensagemValidacao = {
  obrigatorio(campo: string): ErroValidacao {
    return new ErroValidacao(`Campo ${campo} é obrigatório!`)
  },
}

/** A record that may not be saved as it is. */
export class ErroValidacao extends Falha {
  override name = 'ErroValidacao'
}

/** `campos` of the record refer to a row that isn't there. */
export class ReferenciaExcluida extends ErroValidacao {
  override name = 'ReferenciaExcluida'

  constructor(
    mensagem: string,
    readonly campos: string[],
    readonly registro: Registro,
  ) {
    super(mensagem)
  }
}
