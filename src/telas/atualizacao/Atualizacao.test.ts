/*
 * Runs both version checks against a test company's server, with the platform and the installed
 * version supplied through swapped ports. The company and the profile are made once and shared by
 * all the cases, so each case releases its own version before asking.
 */
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Sessao } from '@/base/sessao/Sessao'
import type { PerfilModel } from '@/dados/model/PerfilModel'
import { Perfil } from '@/empresa/perfil/Perfil'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { trocaPorta } from '@/plataforma/porta'
import { Atualizacao } from './Atualizacao'

let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let perfil: PerfilModel

beforeAll(async () => {
  empresa = await iniciaEmpresa()
  perfil = Perfil.cria(empresa.ana)
  Sessao.define(perfil)
})
afterAll(() => empresa.fecha())

// Covers numeric order (as text, 2.5.10 would come before 2.5.9), a missing group read as 0, an
// ignored suffix, and an unreadable version on either side, which ends as false.
it.each([
  ['2.5.9', '2.5.10', true],
  ['2.10.3', '3.0.0', true],
  ['1.10.0', '1.9.5', false],
  ['9.9.9', '10.0.1', true],
  ['2.5.3', '2.5.3', false],
  ['2.5', '2.5.0', false],
  ['2.5.3-beta', '2.5.4', true],
  ['', '2.5.4', false],
  ['2.5.3', 'em breve', false],
])('with %s installed and %s released an update is offered: %s', async (instalada, versao, esperado) => {
  const portas = [
    trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' }),
    trocaPorta(ficha, { versaoAplicativo: async () => instalada }),
  ]
  // The same version is released and demanded, so one expected value serves both checks.
  empresa.servidor.controle.liberaVersao({ versao, versaoMinima: versao })
  expect([await Atualizacao.versaoNova(perfil), await Atualizacao.versaoMinima(perfil)]).toEqual([esperado, esperado])
  // The last test needs the platform put back, as it expects a check that stops before the server.
  for (const desfaz of portas) desfaz()
})

it('asks no server off an Android phone', async () => {
  // Forgets the requests of the earlier cases, which would otherwise fill the list compared below.
  empresa.servidor.controle.esqueceRequisicoes()
  expect(await Atualizacao.versaoNova(perfil)).toBe(false)
  expect(empresa.servidor.controle.requisicoes()).toEqual([])
})
