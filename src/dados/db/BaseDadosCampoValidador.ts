import { Falha } from '@/base/utils/Falha'
import { BaseDados } from './BaseDados'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import type { Conexao } from './Conexao'
import type { DefinicaoChaveEstrangeira } from './Definicao'
import type { Entidade } from './Entidade'
import type { Registro } from './Entidades'
import { doServidor } from './Entidades'

/** Checks, in place of the database, that the rows which a record refers to exist. */
export const BaseDadosCampoValidador = {
  async valida(entidade: Entidade, modelo: object, conexao?: Conexao): Promise<void> {
    await Promise.all((entidade.foreignKey ?? []).map((chave) => validaCampo(entidade, chave, modelo, conexao)))
  },
}

/** A reference with any part unset refers to nothing: a product without combination, for one. */
async function validaCampo(
  entidade: Entidade,
  { colunas, reference }: DefinicaoChaveEstrangeira,
  modelo: object,
  conexao?: Conexao,
): Promise<void> {
  const referida = BaseDadosEntidade.get(reference.tabela, BaseDados.getConexao())
  const chave: Registro = {}
  for (const [posicao, nome] of reference.colunas.entries()) {
    const variavel = referida.getColuna(nome)?.variavel
    const local = entidade.getColuna(colunas[posicao] ?? '')?.variavel
    const valor = local && (modelo as Registro)[local]
    if (!variavel || !valor) return
    chave[variavel] = valor
  }
  if (!(await BaseDados.isPossuiRegistro(doServidor(reference.tabela), chave, conexao))) {
    throw new ErroValidacao(`Registro não encontrado! Entidade: ${reference.tabela} Chave: ${JSON.stringify(chave)}`)
  }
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
