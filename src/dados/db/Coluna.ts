import type { DefinicaoColuna } from './Definicao'

/** A column of an entity's table and the property under which records carry its value. */
export class Coluna {
  readonly nome: string
  readonly tipo: string
  readonly pk: boolean
  readonly autoIncrement: boolean
  readonly protegida: boolean
  readonly variavel: string
  /** Asked for every value of an import. */
  private readonly boleana: boolean

  constructor(
    definicao: DefinicaoColuna,
    readonly chaveEstrangeira: boolean,
  ) {
    this.nome = definicao.nome
    this.tipo = definicao.tipo ?? ''
    this.pk = definicao.pk === true
    this.autoIncrement = definicao.autoIncrement === true
    this.protegida = definicao.protegida === true
    this.variavel = nomeVariavel(definicao.nome)
    this.boleana = this.tipo.includes('TINYINT')
  }

  isTipoDate(): boolean {
    return this.tipo === 'DATE' || this.tipo === 'DATETIME'
  }

  isTipoDateTime(): boolean {
    return this.tipo === 'DATETIME'
  }

  isTipoNumerico(): boolean {
    return this.tipo.includes('INT') || this.tipo.includes('DECIMAL')
  }

  isTipoBoleano(): boolean {
    return this.boleana
  }

  isChaveEstrangeira(): boolean {
    return this.chaveEstrangeira
  }
}

/** `id_Cliente` becomes `idCliente`; empty parts add nothing. */
function nomeVariavel(coluna: string): string {
  return coluna.split('_').reduce((nome, parte) => {
    const minuscula = parte.toLowerCase()
    return nome && minuscula ? nome + (minuscula[0] as string).toUpperCase() + minuscula.slice(1) : nome + minuscula
  }, '')
}
