/**
 * A synchronisation that sends 20 untaxed orders of 20 items from the make-believe phone over a line of 150 ms, beside the
 * time that the line alone takes for the requests that must follow one another.
 */

import type { Registro } from '@servidor/empresa/tipos'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { semConexao, sincroniza as sincronizaEmNode } from '../../ferramentas/envios.ts'
import { constroiApp } from '../../ferramentas/medidas.ts'
import { gravaPedido, iniciaVendas, itensVendaveis, novoPedido } from '../../ferramentas/pedidos.ts'
import { simulaTelefone } from '../../ferramentas/telefone.ts'
import { abreApp, abreModulo, criaPerfil, primeiraSincronizacao, responde, tela, voltar } from '../../jornadas/app.ts'
import { listaPedidos } from '../../jornadas/telas/pedidos.ts'

const PEDIDOS = 20
const ITENS = 20
const LATENCIA = 150
/** The items' tax rates, their tax amounts, the order itself. */
const EM_SERIE_POR_PEDIDO = 3
const EMPRESA = { clientes: 25, produtos: 100 }
const SUCESSO = 'Sincronização realizada com sucesso!'

type App = Awaited<ReturnType<typeof abreApp>>

// The engine's code is imported at its first use, which the bench allows only while this file loads.
await BaseDados.deleteDB(ConexaoGenerica)

export default async function mede(): Promise<Record<string, number>> {
  await constroiApp('envio')
  let telefone: Awaited<ReturnType<typeof simulaTelefone>> | undefined
  const app = await abreApp({
    ...EMPRESA,
    prepara: async (contexto) => {
      telefone = await simulaTelefone(contexto)
    },
  })
  const { controle } = app.empresa
  const { pedido, tamanhos } = await pedidoModelo()
  controle.grava({ entidade: 'Pedido', registro: { ...pedido, dataCriacao: '2099-01-01T08:00:00' } })
  for (const registro of tamanhos) controle.grava({ entidade: 'ItemPedidoGrade', registro })
  await criaPerfil(app.page)
  await primeiraSincronizacao(app.page, 'wifi')

  controle.falha({ efeito: 'demora', espera: LATENCIA, vezes: Number.POSITIVE_INFINITY })
  const vazia = await sincroniza(app)
  await duplicaModelo(app)
  const { tempo, requisicoes } = await sincroniza(app)
  await app.encerra()
  await telefone?.desfaz()

  const enviados = requisicoes.filter(({ requisicao }) => requisicao === 'POST pedido')
  const tributados = enviados.filter(({ corpo }) => (corpo as Registro).possuiDadosTributacao)
  const calculos = requisicoes.filter(({ requisicao }) => requisicao === 'POST tributacao/item/calcular')
  if (tributados.length !== PEDIDOS || calculos.length !== PEDIDOS * ITENS) throw new Error('Not the run measured')
  const emSerie = vazia.requisicoes.length + PEDIDOS * EM_SERIE_POR_PEDIDO
  return {
    'pedido.envio': tempo / (emSerie * LATENCIA),
    'pedido.envio.ms': tempo,
    'pedido.envio.emSerie': emSerie,
    'pedido.envio.requisicoes': requisicoes.length,
  }
}

/** An order that passes every check, as a company of the same kind holds it once it was sent. */
async function pedidoModelo() {
  const { servidor, fecha } = await iniciaVendas(EMPRESA)
  const todos = await novoPedido(await itensVendaveis())
  // An item on promotion can't be duplicated.
  const itens = todos.itens
    .filter((item) => !item.carregadoPrecoPromocional)
    .slice(0, ITENS)
    .map(({ idProduto, quantidade }) => ({ idProduto, quantidade }))
  const idPedido = await semConexao(() => gravaPedido(itens))
  await sincronizaEmNode()
  const enviado = await BaseDados.buscarPrimeiro('Pedido', { idPedido })
  await fecha()
  return {
    pedido: servidor.empresa.busca('Pedido', { idPedido: enviado?.idPedidoBlv }),
    tamanhos: servidor.empresa.linhas('ItemPedidoGrade').filter((linha) => linha.idPedido === enviado?.idPedidoBlv),
  }
}

/** A duplicate has no taxes until it is opened. */
async function duplicaModelo({ page }: App): Promise<void> {
  const lista = listaPedidos(page)
  await lista.entra()
  await lista.aba('TODOS OS PEDIDOS')
  for (let i = 0; i < PEDIDOS; i++) {
    await lista.acao('Duplicar')
    await responde(page, 'Sim', 'Deseja duplicar o pedido?')
    await page.locator('.dialogo').first().waitFor({ state: 'detached' })
  }
  await voltar(page)
}

/** From the tap to the closing message. */
async function sincroniza({ page, empresa: { controle } }: App) {
  await abreModulo(page, 'Sincronizar')
  controle.esqueceRequisicoes()
  await tela(page).getByText('SINCRONIZAR DADOS').click()
  const inicio = performance.now()
  await page.waitForFunction((texto) => document.querySelector('.dialogo')?.textContent?.includes(texto), SUCESSO, {
    timeout: 120_000,
  })
  const medida = { tempo: performance.now() - inicio, requisicoes: [...controle.requisicoes()] }
  await responde(page, 'OK', SUCESSO)
  await voltar(page)
  return medida
}
