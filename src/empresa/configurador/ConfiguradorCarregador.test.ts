import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, expect, it, vi } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConfiguradorCarregador } from './ConfiguradorCarregador'
import { ConfiguradorFormulario } from './ConfiguradorFormulario'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import { aplicaCampos, converteMaiusculas, copiaCampos } from './camposFormulario'

const TABELAS = ['ConfiguradorMobileListagem', 'ConfiguradorMobileFormulario'].map((nome) => ({
  nome,
  colunas: [
    { nome: 'Nome', tipo: 'VARCHAR(120)', pk: true },
    { nome: 'Dado', tipo: 'VARCHAR(60000)' },
  ],
}))
const listagem = (tabela: string) => JSON.stringify({ tabela, expressoes: [] })
const erros = vi.spyOn(console, 'error')
beforeEach(() => void erros.mockReset().mockImplementation(() => {}))

it('replaces the layouts of one company by those of the next, in one step', async () => {
  await abreBanco(TABELAS)
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'Rota', dado: listagem('Rota') })
  await BaseDados.gravar('ConfiguradorMobileFormulario', { nome: 'Produto', dado: '{"campos":[{"name":"cor"}]}' })
  await ConfiguradorCarregador.carrega()
  expect(ConfiguradorGrid.get('Rota').tabela).toBe('Rota')
  expect(ConfiguradorFormulario.isColunaDisponivel('Produto', 'cor')).toBe(true)

  await abreBanco(TABELAS)
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'Produto', dado: listagem('Produto') })
  const carga = ConfiguradorCarregador.carrega()
  expect(ConfiguradorGrid.get('Rota').tabela).toBe('Rota')
  await carga
  expect(() => ConfiguradorGrid.get('Rota')).toThrow('Não foi possível encontrar configuração de grid! Rota')
  expect(ConfiguradorGrid.get('Perfil').getExpressoes()).toHaveLength(3)
  expect(ConfiguradorFormulario.isColunaDisponivel('Produto', 'cor')).toBe(false)
  expect(ConfiguradorFormulario.isColunaDisponivel('Produto', 'referencia')).toBe(true)
})

it('takes the layouts of a table up to the first that can not be read', async () => {
  await abreBanco(TABELAS.slice(0, 1))
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'A', dado: listagem('A') })
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'B', dado: '{' })
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'C', dado: listagem('C') })
  await ConfiguradorCarregador.carrega()
  expect(ConfiguradorGrid.get('A').tabela).toBe('A')
  expect(() => ConfiguradorGrid.get('B')).toThrow()
  expect(() => ConfiguradorGrid.get('C')).toThrow()
  expect(ConfiguradorFormulario.get('Perfil').campos).toHaveLength(5)
  // B is no JSON; a file without a table of forms is no failure.
  expect(erros).toHaveBeenCalledTimes(1)
})

it('takes null for what a layout leaves out', async () => {
  await abreBanco(TABELAS)
  const expressao = '{"expressao":"getObject() | endereco","campos":null,"agrupador":null}'
  await BaseDados.gravar('ConfiguradorMobileListagem', { nome: 'Cliente', dado: `{"expressoes":[null,${expressao}]}` })
  const campo = '{"name":null,"decimal":null,"formula":"cor"}'
  await BaseDados.gravar('ConfiguradorMobileFormulario', { nome: 'Produto', dado: `{"campos":[${campo}]}` })
  await ConfiguradorCarregador.carrega()
  expect(ConfiguradorGrid.get('Cliente').getExpressoes()[0]?.campos).toEqual([])
  expect(ConfiguradorFormulario.get('Produto').campos).toEqual([{ formula: 'cor' }])
})

it('lets a screen change its own copy of the fields, later values winning', async () => {
  await abreBanco(TABELAS)
  await ConfiguradorCarregador.carrega()
  const campos = copiaCampos('Perfil')
  const aoSair = () => {}
  aplicaCampos(campos, [
    { name: 'nome', disabled: true, uppercase: true, onBlur: aoSair },
    { name: 'usuario', disabled: true, uppercase: true },
    { name: 'outro', disabled: true },
    { name: 'nome', disabled: false },
  ])
  expect(campos[0]).toMatchObject({ titulo: 'Nome', disabled: false, uppercase: true, onBlur: aoSair })
  expect(ConfiguradorFormulario.get('Perfil').campos[0]).not.toHaveProperty('disabled')

  const perfil = { nome: 'ana', usuario: 'ana' }
  converteMaiusculas(campos, perfil)
  expect(perfil).toEqual({ nome: 'ANA', usuario: 'ana' })
})
