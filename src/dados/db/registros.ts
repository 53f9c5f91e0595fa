/** Translates records to the values of a statement, and rows to records. */
import { Falha } from '@/base/utils/Falha'
import { relogio } from '@/plataforma/relogio'
import type { Resultado, Valor } from '@/plataforma/sqlite'
import { BaseDadosFiltro, Filtro, FiltroCondicao } from './BaseDadosFiltro'
import { BaseDadosFormatValue } from './BaseDadosFormatValue'
import type { Coluna } from './Coluna'
import type { Entidade } from './Entidade'

import type { Registro } from './Entidades'

/** Column stamped with the time of every write, whatever the record holds. */
const COLUNA_DATA_ULTIMA_ALTERACAO = 'Data_Ultima_Alteracao'

/** One value a column, in the order of the table. */
export function valoresGravacao(info: Entidade, registro: object): Valor[] {
  return info.colunas.map((coluna) => {
    if (coluna.nome === COLUNA_DATA_ULTIMA_ALTERACAO) return BaseDadosFormatValue.unformat(coluna, relogio.agora())
    const valor = (registro as Registro)[coluna.variavel]
    // The database numbers what comes without a number.
    return coluna.autoIncrement && valor === 0 ? null : BaseDadosFormatValue.unformat(coluna, valor)
  })
}

export function valoresChave(info: Entidade, registro: object): Valor[] {
  return info.pk.map((coluna) => BaseDadosFormatValue.unformat(coluna, (registro as Registro)[coluna.variavel]))
}

/** Puts the number that the database gave into the record. */
export function recebeChave(info: Entidade, registro: object, { idInserido }: Resultado): void {
  const chave = info.colunas[info.chaveNumerada]
  if (chave && idInserido) (registro as Registro)[chave.variavel] = idInserido
}

export function leRegistros(info: Entidade, { colunas, linhas }: Resultado): Registro[] {
  const campos = colunas.map((nome) => {
    const coluna = info.getColuna(nome) as Coluna
    return { variavel: coluna.variavel, le: (valor: Valor) => BaseDadosFormatValue.format(coluna, valor) }
  })
  return linhas.map((linha) => {
    const registro: Registro = {}
    for (let i = 0; i < campos.length; i++) {
      const campo = campos[i] as (typeof campos)[number]
      registro[campo.variavel] = campo.le(linha[i] as Valor)
    }
    return registro
  })
}

/** A key record becomes equalities; properties that name no column don't count. */
export function montaFiltro(info: Entidade, filtro: object = {}): Filtro {
  if (filtro instanceof Filtro) return filtro
  const condicao = BaseDadosFiltro.create()
  for (const [variavel, valor] of Object.entries(filtro)) {
    const coluna = info.getColunaNomeVariavel(variavel)
    if (!coluna) continue
    // An unset value matches no row, while a reference to nothing (0) asks for NULL.
    const semValor = valor === undefined || valor === null
    const gravado = semValor ? undefined : BaseDadosFormatValue.unformat(coluna, valor)
    condicao.addFiltro(coluna.nome, FiltroCondicao.IGUAL, gravado)
  }
  return condicao
}

/** As `montaFiltro`, but a key of which no property names a column is a mistake: it would empty the table. */
export function montaFiltroExclusao(info: Entidade, filtro: object = {}): Filtro {
  const condicao = montaFiltro(info, filtro)
  const propriedades = filtro instanceof Filtro ? [] : Object.keys(filtro)
  if (propriedades.length && !condicao.isPossuiFiltro()) {
    throw new Falha(`Chave inválida na exclusão de ${info.nome}: ${propriedades.join(', ')}`)
  }
  return condicao
}
