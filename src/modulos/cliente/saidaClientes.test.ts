import { DICIONARIO } from '@servidor/empresa/dicionario'
import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, expect, it, onTestFinished } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { emTransacao } from '@/dados/db/emTransacao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import { saidaClientes } from './saidaClientes'

beforeEach(async () => {
  await abreBanco([], 'saida.db')
  await ControleVersaoMobile.executa(DICIONARIO)
  await BaseDados.gravar('Cliente', { idCliente: 1, razaoSocial: 'Loja da Ana' })
  await BaseDados.gravar('ClienteContato', { idCliente: 1, sequencia: 1, ativo: true })
  Sessao.define({ idRepresentante: 7 } as PerfilLogado)
  onTestFinished(() => Sessao.define(undefined))
})

it.each([
  ['the own representative still serves him', [7], [], undefined, true],
  ['a supervised representative still serves him', [8], [8], undefined, true],
  ["only others' representatives serve him", [8], [], undefined, false],
  ['nobody serves him', [], [], undefined, false],
  ['nobody serves him, but an order of his is still to be sent', [], [], PedidoPosicao.PENDENTE, true],
])('a customer who has lost a link: %s', async (_, restantes, supervisionados, posicao, fica) => {
  await Promise.all([
    ...restantes.map((idRepresentante) => BaseDados.gravar('ClienteRepresentante', { idCliente: 1, idRepresentante })),
    ...supervisionados.map((id) => BaseDados.gravar('RepresentantesSupervisionados', { idRepresentante: id })),
  ])
  if (posicao) await BaseDados.gravar('Pedido', { idCliente: 1, posicao })
  await emTransacao((conexao) => saidaClientes.retiraSemAtendimento([1], conexao))
  const ficaram = [await BaseDados.buscar('Cliente'), await BaseDados.buscar('ClienteContato')]
  expect(ficaram.map(({ length }) => length)).toEqual(fica ? [1, 1] : [0, 0])
})
