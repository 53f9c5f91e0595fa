import { describe, expect, it } from 'vitest'
import { CnpjCpf } from '@/modulos/documentos/CnpjCpf'
import { propriedade } from './dicionario'
import { criaEmpresa, type Registro } from './index'
import { linhasPorEntidade } from './linhasPorEntidade'

const HOJE = new Date(2026, 2, 10)
const empresa = criaEmpresa({ hoje: HOJE, produtos: 300, clientes: 80 })
const entidades = new Map(empresa.dicionario.entidades.map((entidade) => [entidade.nome, entidade]))

const linhas = linhasPorEntidade(empresa)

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
