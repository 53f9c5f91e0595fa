import { criaEmpresa, type Empresa } from '@servidor/empresa'
import { linhasPorEntidade } from '@servidor/empresa/linhasPorEntidade'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { doServidor } from '@/dados/db/Entidades'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorFormulario } from '@/empresa/configurador/ConfiguradorFormulario'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import type { LayoutFormulario, LayoutListagem } from '@/empresa/configurador/layouts'
import { abreBanco } from './banco'

/** The app as after Ana's login and first synchronisation, without a server: rows, settings and layouts are there. */
export async function abreDadosEmpresa(empresa: Empresa = criaEmpresa({ clientes: 5, produtos: 60 })) {
  const { entidades } = empresa.dicionario
  const proprias = BaseDadosEntidadeCarregador.getEntidadeDefault()
  await abreBanco([...entidades, ...proprias.filter(({ nome }) => !entidades.some((outra) => outra.nome === nome))])

  const conexao = await BaseDados.criaConexaoTransacao()
  const tabelas = linhasPorEntidade(empresa).set('Configuracoes', [...empresa.linhas('Configuracoes')])
  const escritas = [...tabelas].flatMap(([nome, linhas]) =>
    linhas.map((linha) => BaseDados.gravarOuRegravar(doServidor(nome), linha, conexao)),
  )
  await Promise.all(escritas)
  await BaseDados.commit(conexao)
  await BaseDados.close(conexao)

  Configuracoes.clearConfiguracao()
  const layouts = <T>(nome: string) => structuredClone(empresa.linhas(nome)) as unknown as (T & { nome: string })[]
  for (const layout of layouts<LayoutListagem>('ConfiguradorMobileListagem')) ConfiguradorGrid.add(layout.nome, layout)
  for (const layout of layouts<LayoutFormulario>('ConfiguradorMobileFormulario')) {
    ConfiguradorFormulario.add(layout.nome, layout)
  }
  const ana = empresa.usuarios.find(({ usuario }) => usuario === 'ana')
  const perfil = { ...ana, contexto: empresa.contexto, tipo: 1, isTipoDemonstracao: () => perfil.tipo === 2 }
  Sessao.define(perfil as unknown as PerfilLogado)
  return { empresa, perfil }
}
