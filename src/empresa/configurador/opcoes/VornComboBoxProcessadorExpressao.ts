/** What a combo expression of a form layout asks for: "idTipoFrete as descricao for TipoFrete". */
export interface ExpressaoCombo {
  /** Property of the row that becomes the option's key. */
  chave: string
  /** Expression of the option's text. */
  valor: string
  entidade: string
  /** Column that tells active rows from others. */
  statusCampo?: string
  statusAtivo?: string
  statusInativo?: string
  /** Condition in SQL. */
  where?: string
}

const PARTES = /^(.*?)\sas\s(.*?)\sfor\s(.*?)(?:\sstatus\s(.*?))?(?:\swhere\s(.*))?$/
const VALORES_STATUS = /^(.*):(.)\|(.)$/

export const VornComboBoxProcessadorExpressao = {
  /** Throws the text for a malformed expression; whether its names exist shows only when it is read. */
  parser(expressao: string): ExpressaoCombo {
    const [tudo, chave, valor, entidade, status, where] = PARTES.exec(expressao) ?? []
    if (tudo === undefined) throw new Error('Expressão em formatado incorreto!')
    const [, statusCampo = status, statusAtivo, statusInativo] = VALORES_STATUS.exec(status ?? '') ?? []
    return { chave, valor, entidade, statusCampo, statusAtivo, statusInativo, where } as ExpressaoCombo
  },
}
