/** Reads the options that a combo expression describes from the profile's database. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { doServidor } from '@/dados/db/Entidades'
import { avaliaExpressao } from '@/empresa/configurador/avaliaExpressao'
import type { Opcao } from './VornComboBox'
import { type ExpressaoCombo, VornComboBoxProcessadorExpressao } from './VornComboBoxProcessadorExpressao'

export const VornComboBoxProcessador = {
  /** Sorted by text. A field that can't be changed lists inactive rows too: its value may be one of them. */
  async carrega(expressao: string, disabled = false): Promise<Opcao[]> {
    const partes = VornComboBoxProcessadorExpressao.parser(expressao)
    const linhas = await BaseDados.buscar(doServidor(partes.entidade), montaFiltro(partes, disabled))
    const opcoes: Opcao[] = []
    for (const linha of linhas) {
      const valor = avaliaExpressao(partes.valor, linha)
      if (valor !== undefined && valor !== null) opcoes.push({ chave: linha[partes.chave], valor: String(valor) })
    }
    return opcoes.sort((a, b) => ordem.compare(a.valor, b.valor))
  },
}

const ordem = new Intl.Collator('pt-BR', { sensitivity: 'accent' })

/** Table and status column are names of the dictionary; the condition is the company's own and stays. */
function montaFiltro({ entidade, statusCampo, statusAtivo, where }: ExpressaoCombo, disabled: boolean): Filtro {
  const conexao = BaseDados.getConexao()
  if (!BaseDadosEntidade.isPossuiEntidade(entidade, conexao)) throw new Error(`Entidade desconhecida: ${entidade}`)
  const filtro = BaseDadosFiltro.create()
  if (disabled || !statusCampo) return filtro.setFiltroSql(where)
  const coluna = BaseDadosEntidade.get(entidade, conexao).getColuna(statusCampo.trim())
  if (!coluna) throw new Error(`Coluna desconhecida: ${entidade}.${statusCampo}`)
  if (where) filtro.setFiltroSql(`(${where})`)
  return filtro.addFiltro(coluna.nome, FiltroCondicao.IGUAL, statusAtivo ?? 1)
}
