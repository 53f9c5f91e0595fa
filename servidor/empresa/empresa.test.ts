import { Lexer, Parser } from 'angular-expressions'
import { describe, expect, it } from 'vitest'
import { CnpjCpf } from '@/modulos/documentos/CnpjCpf'
import { propriedade } from './dicionario'
import { criaEmpresa, type Entidade, type Registro } from './index'
import type { Formulario, Listagem } from './layouts/formato'

const HOJE = new Date(2026, 2, 10)
const empresa = criaEmpresa({ hoje: HOJE, produtos: 300, clientes: 80 })
const entidades = new Map(empresa.dicionario.entidades.map((entidade) => [entidade.nome, entidade]))

/** Every row by entity, child rows beside those that were on their own. */
const linhas = new Map<string, Registro[]>([...entidades.keys()].map((nome) => [nome, []]))
for (const nome of entidades.keys()) {
  for (const linha of empresa.linhas(nome)) {
    linhas.get(nome)?.push(linha)
    for (const [filha, valor] of Object.entries(linha)) if (Array.isArray(valor)) linhas.get(filha)?.push(...valor)
  }
}

describe('the rows of the demonstration company', () => {
  it('keep to the columns and types of the dictionary', () => {
    // Names under which an order travels besides its columns.
    const soNoEnvio = ['Pedido.dataCriacao', 'ItemPedido.valor']
    const erros = new Set<string>()
    for (const [nome, { colunas }] of entidades) {
      const tipos = new Map(colunas.map((coluna) => [propriedade(coluna.nome), coluna.tipo]))
      for (const linha of linhas.get(nome) ?? []) {
        for (const [campo, valor] of Object.entries(linha)) {
          if (Array.isArray(valor) || soNoEnvio.includes(`${nome}.${campo}`)) continue
          const tipo = tipos.get(campo)
          if (!tipo || !serve(tipo, valor)) erros.add(`${nome}.${campo} ${tipo}: ${valor}`)
        }
      }
    }
    expect([...erros]).toEqual([])
  })

  it('find every row that they refer to, and no key twice', () => {
    const erros = new Set<string>()
    for (const [nome, { colunas, foreignKey }] of entidades) {
      const chave = colunas.filter(({ pk }) => pk).map((coluna) => coluna.nome)
      const registros = linhas.get(nome) ?? []
      if (indice(nome, chave).size !== registros.length) erros.add(`${nome}: chave repetida`)
      for (const { colunas, reference } of foreignKey) {
        const existentes = indice(reference.tabela, reference.colunas)
        for (const linha of registros) {
          const valores = colunas.map((coluna) => linha[propriedade(coluna)])
          if (valores.every(Boolean) && !existentes.has(valores.join('|'))) {
            erros.add(`${nome} ${colunas} ${valores} não existe em ${reference.tabela}`)
          }
        }
      }
    }
    expect([...erros]).toEqual([])
  })

  it('name customers by valid documents, each its own', () => {
    const clientes = empresa.linhas('Cliente')
    expect(clientes.filter(({ tipoInscricao, cnpjCpf }) => !CnpjCpf.valida(tipoInscricao, cnpjCpf))).toEqual([])
    expect(new Set(clientes.map(({ cnpjCpf }) => cnpjCpf)).size).toBe(clientes.length)
  })

  it('are the same for the same seed and day, whatever the hour', () => {
    const outra = criaEmpresa({ hoje: new Date(2026, 2, 10, 23, 59), produtos: 300, clientes: 80 })
    for (const nome of entidades.keys()) expect(outra.linhas(nome), nome).toEqual(empresa.linhas(nome))
    expect(criaEmpresa({ semente: 2, hoje: HOJE, produtos: 5, clientes: 5 }).linhas('Cliente')).not.toEqual(
      criaEmpresa({ hoje: HOJE, produtos: 5, clientes: 5 }).linhas('Cliente'),
    )
  })
})

describe('layouts', () => {
  const listagens = empresa.linhas('ConfiguradorMobileListagem') as unknown as Listagem[]

  it.each(listagens)('$nome reads only columns that its fields bring along', ({ tabela, expressoes, agrupadores }) => {
    const principal = entidades.get(tabela) as Entidade
    for (const { expressao, campos } of expressoes) {
      expect(campos.filter((campo) => !resolve(principal, campo))).toEqual([])
      expect(lidos(expressao).filter((campo) => !campos.includes(campo))).toEqual([])
    }
    for (const { tabela: nivel, colunas } of agrupadores) {
      expect(colunas.filter((coluna) => !resolve(principal, `${nivel}.${coluna}`))).toEqual([])
    }
  })

  it('of forms edit columns of their record', () => {
    const formularios = empresa.linhas('ConfiguradorMobileFormulario') as unknown as Formulario[]
    const registro: Record<string, string> = { ClienteManutencao: 'Cliente', ProdutoCombinacao: 'Combinacao' }
    for (const { nome, campos } of formularios) {
      const entidade = entidades.get(registro[nome] ?? nome) as Entidade
      expect(campos.filter(({ name }) => name && !resolve(entidade, name))).toEqual([])
    }
  })
})

describe('changes while the company runs', () => {
  it('reach the representative whose row it is, and a row that came back is no longer deleted', () => {
    const propria = criaEmpresa({ hoje: HOJE, produtos: 20, clientes: 5 })
    const antes = new Date(2026, 2, 10, 8)
    const depois = new Date(2026, 2, 10, 9)
    const [cliente] = propria.linhas('Cliente', 1)
    const baixadas = propria.linhas('Cliente', 1)

    propria.grava('Cliente', { ...cliente, fantasia: 'Outra' }, depois)
    expect(propria.alteradas('Cliente', 1, depois)).toEqual([{ ...cliente, fantasia: 'Outra' }])
    expect(propria.alteradas('Cliente', 2, antes)).toEqual([])
    expect(propria.alteradas('Cliente', 10, antes)).toHaveLength(1)
    expect(baixadas[0].fantasia).toBe(cliente.fantasia)

    propria.exclui('Cliente', { idCliente: cliente.idCliente }, depois)
    expect(propria.busca('Cliente', cliente)).toBeUndefined()
    expect(propria.excluidas('Cliente', 1, depois)).toEqual([{ idCliente: cliente.idCliente }])
    expect(propria.excluidas('Cliente', 2, antes)).toEqual([])
    propria.grava('Cliente', cliente, depois)
    expect(propria.excluidas('Cliente', 1, antes)).toEqual([])
  })
})

function serve(tipo: string, valor: Registro[string]): boolean {
  if (valor === null) return true
  if (tipo === 'TINYINT') return typeof valor === 'boolean'
  if (tipo === 'DATE') return /^\d{4}-\d\d-\d\dT00:00:00$/.test(String(valor))
  if (tipo === 'DATETIME') return /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/.test(String(valor))
  const largura = /^VARCHAR\((\d+)\)$/.exec(tipo)
  return largura ? typeof valor === 'string' && valor.length <= Number(largura[1]) : Number.isFinite(valor)
}

function indice(entidade: string, colunas: string[]): Set<string> {
  const nomes = colunas.map(propriedade)
  return new Set((linhas.get(entidade) ?? []).map((linha) => nomes.map((nome) => linha[nome]).join('|')))
}

/** Whether a list of an entity can show a field: its own, or one of an entity that it refers to. */
function resolve(entidade: Entidade, campo: string): boolean {
  const [dona, nome] = campo.includes('.') ? campo.split('.') : [undefined, campo]
  const tabela = dona && dona[0].toUpperCase() + dona.slice(1)
  if (tabela && !entidade.foreignKey.some(({ reference }) => reference.tabela === tabela)) return false
  const alvo = tabela ? entidades.get(tabela) : entidade
  return !!alvo?.colunas.some((coluna) => propriedade(coluna.nome) === nome)
}

/** The record's fields that an expression reads. */
function lidos(expressao: string): string[] {
  const campos: string[] = []
  const registro = (caminho: string): object =>
    new Proxy(() => '', {
      get(_, nome) {
        if (typeof nome === 'symbol') return () => ''
        if (nome !== 'getObject') campos.push(caminho + nome)
        return registro(`${caminho}${nome}.`)
      },
      has: () => true,
    })
  const literais = { true: true, false: false, null: null, undefined: undefined }
  new Parser(new Lexer({}), () => () => '', { csp: true, literals: literais }).parse(expressao)(registro(''))
  return campos.filter((campo) => !campos.some((outro) => outro.startsWith(`${campo}.`)))
}
