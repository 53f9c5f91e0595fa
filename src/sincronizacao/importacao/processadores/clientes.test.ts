/** What the office does to a customer while something of his waits on the phone. */

import type { Registro } from '@servidor/empresa'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { gravaPedido, iniciaVendas } from '@testes/ferramentas/pedidos'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'

let vendas: Awaited<ReturnType<typeof iniciaVendas>>
beforeEach(async () => {
  vendas = await iniciaVendas({ produtos: 20 })
})
afterEach(() => vendas.fecha())

it('a new customer whose document the office gives to a known one leaves him his orders, and goes', async () => {
  const { controle, empresa } = vendas.servidor
  const novo = await gravaClienteNovo({ contatos: [{ nome: 'Rita' }] })
  await semConexao(() => gravaPedido([{ idProduto: 2 }], { idCliente: novo.idCliente }))
  const conhecido = empresa.linhas('Cliente', 1)[0] as Registro
  const idBlv = conhecido.idCliente as number
  controle.grava({ entidade: 'Cliente', registro: { ...conhecido, cnpjCpf: Number(novo.cnpjCpf) } })
  const pedidos = () => empresa.linhas('Pedido').filter(({ idCliente }) => idCliente === idBlv).length
  const antes = pedidos()

  expect(await sincroniza()).toBe(SUCESSO)
  expect(pedidos()).toBe(antes + 1)
  for (const entidade of ['Cliente', 'ClienteContato', 'ClienteRepresentante', 'Pedido'] as const) {
    expect(await BaseDados.buscar(entidade, { idCliente: novo.idCliente }), entidade).toEqual([])
  }
})
