/*
 * Checks that stored preferences take effect where they are used, and that image positions stay
 * apart per profile. The first two tests open a database, let `ConfiguracoesPerfil` read it and
 * watch the result, in the navigation's direction or in a subscriber. The last one works on
 * `Configuracao` alone and opens no database.
 */
import { abreBanco } from '@testes/ferramentas/banco'
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { expect, test, vi } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { Configuracao } from './Configuracao'
import { Configuracoes } from './Configuracoes'
import { ConfiguracoesPerfil } from './ConfiguracoesPerfil'

test('a preference saved in the form holds from the next start on', async () => {
  await abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault())
  navegacao.registra({ a: {}, b: {} })
  // Passing through 'a' first makes the step to 'b' a real move on every call; only that last
  // step's direction is read.
  const direcao = () => {
    navegacao.vai('a')
    navegacao.vai('b')
    return navegacao.historia.direcao
  }
  await ConfiguracoesPerfil.aplicaConfiguracoes()
  expect(direcao()).toBe('frente')

  const formulario = ConfiguracoesPerfil.create()
  formulario.carregar()
  expect(formulario.campos.map(({ model }) => model)).toEqual([
    { utilizaTransicoes: '1' },
    { habilitaConsolidacaoSiglas: '2' },
  ])
  formulario.campos[0].model = { utilizaTransicoes: '2' }
  await formulario.gravar()
  // Saving alone leaves the running navigation as it was; the second `aplicaConfiguracoes` stands
  // for the next start.
  expect(direcao()).toBe('frente')

  await ConfiguracoesPerfil.aplicaConfiguracoes()
  expect(direcao()).toBe('nenhuma')
})

test('hands the way of the quick search on; without settings it is the usual one, and nothing is logged', async () => {
  const lidas: boolean[] = []
  const para = ConfiguracoesPerfil.acompanhaPesquisa((isContemInicio) => lidas.push(isContemInicio))
  await abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault())
  await BaseDados.gravar('Configuracoes', { chave: 'config.sistema.mobile.condicaoPesquisaListagem', valor: '2' })
  Configuracoes.clearConfiguracao()
  await ConfiguracoesPerfil.carregar()
  Configuracoes.clearConfiguracao()
  await abreBanco()
  // Spied on only from here, so just the load without settings has to stay silent.
  const registro = vi.spyOn(console, 'error')
  await ConfiguracoesPerfil.carregar()
  para()
  // Two loads but three values: the first false comes before the stored '2' is read as true.
  expect(lidas).toEqual([false, true, false])
  expect(registro).not.toHaveBeenCalled()
})

test('each profile has image positions of its own', () => {
  const ana = { contexto: 'lojamodelo', usuario: 'ana' }
  Configuracao.setUltimoPerfilLogado(3)
  Configuracao.setSequenciaUltimaTentativaSincronizacaoImagens(ana, 'Produto', 120)
  // A second entity of the same profile must not overwrite the 120 of 'Produto'.
  Configuracao.setSequenciaUltimaTentativaSincronizacaoImagens(ana, 'Combinacao', 7)
  expect(Configuracao.getSequenciaUltimaTentativaSincronizacaoImagens(ana, 'Produto')).toBe(120)
  const rui = { ...ana, usuario: 'rui' }
  expect(Configuracao.getSequenciaUltimaTentativaSincronizacaoImagens(rui, 'Produto')).toBeUndefined()
  expect(Configuracao.getUltimoPerfilLogado()).toBe(3)
})
