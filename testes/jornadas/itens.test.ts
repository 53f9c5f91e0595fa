import { COM_PRECOS_PROPRIOS } from '@servidor/empresa/geracao/exemplos'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { simulaTelefone } from '../ferramentas/telefone'
import { abreApp, criaPerfil, primeiraSincronizacao, responde } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { escolheQuantidadeScanner, formularioItem, listaItens, popupGrade } from './telas/itens'
import { listaPedidos } from './telas/pedidos'

const ID_PRODUTO = 9001
const ETIQUETA = '00090010007'

let app: Awaited<ReturnType<typeof abreApp>>
let telefone: Awaited<ReturnType<typeof simulaTelefone>>
beforeAll(async () => {
  app = await abreApp({
    clientes: 3,
    produtos: 8,
    configuracoes: { 'config.inicializaDescontoValorUnitarioLiquido': '1' },
    prepara: async (contexto) => {
      telefone = await simulaTelefone(contexto)
    },
  })
  const { empresa, controle } = app.empresa
  const modelo = empresa.linhas('Produto').find(({ idGrade }) => idGrade)
  const proprio = { idProduto: ID_PRODUTO, preco: 100, descontoMaximo: 20, percentualIpi: 0 }
  controle.grava({ entidade: 'Produto', registro: { ...modelo, ...proprio } })
  const cor = { idProduto: ID_PRODUTO, idCombinacao: 7, descricao: 'Azul', ativo: 1 }
  controle.grava({ entidade: 'Combinacao', registro: cor })
})
afterAll(async () => {
  await app.encerra()
  await telefone.desfaz()
})

/** Holds the label before the camera until it was read; one that is refused takes the camera away. */
async function escaneia(codigo: string) {
  const { page } = app
  await page.locator('.mira').waitFor()
  await expect
    .poll(async () => {
      await telefone.mostraCodigo(page, codigo)
      return page.getByText(codigo).count()
    })
    .toBeGreaterThan(0)
}

it('at a fair, labels become items, and a net price typed key by key becomes their discount', async () => {
  const { page } = app
  const [pedidos, capa, itens, item] = [listaPedidos(page), capaPedido(page), listaItens(page), formularioItem(page)]
  const saiDaCamera = () => page.locator('.mira').getByText('Voltar').click()
  await criaPerfil(page, 'joão')
  await primeiraSincronizacao(page, 'wifi')
  await telefone.conecta(page, false)
  await pedidos.entra()
  await pedidos.novo('Feira')
  await escolhaCliente(page).pesquisa(COM_PRECOS_PROPRIOS)
  await escolhaCliente(page).escolhe('Bom Acordo')
  await capa.abre('ITENS')

  await escolheQuantidadeScanner(page, '6')
  await escaneia('00099990001')
  await responde(page, 'OK', 'Produto/combinação não existentes na base de dados!')
  await escaneia('<img src=x>0007')
  await responde(page, 'OK', 'Código de barras <img src=x>0007 inválido!')
  await escaneia(ETIQUETA)
  await saiDaCamera()
  await expect.poll(itens.resumo).toBe('1 item comprado Total: R$ 600,00')
  await itens.adiciona()
  await escolheQuantidadeScanner(page, '12')
  await escaneia(ETIQUETA)
  await responde(page, 'OK', 'Item duplicado!!')
  await saiDaCamera()

  await itens.abre()
  await item.acao('valorUnitarioLiquido')
  await page.locator('.popup-vorn-desconto input:focus').pressSequentially('90')
  await responde(page, 'Ok')
  await expect.poll(() => item.valor('percentualDesconto')).toBe('10,00')
  expect(await item.valor('valorUnitario')).toBe('100,00')
  await item.acao('quantidade')
  await popupGrade(page).adiciona()
  await popupGrade(page).confirma()
  await responde(page, 'Sim', 'Quantidade digitada (7) não é igual a quantidade informada para o item (6)!')
  await expect.poll(() => item.valor('valorTotalLiquido')).toMatch(/R\$ /)
  await item.confirma()
  await expect.poll(itens.resumo).toBe('1 item comprado Total: R$ 630,00')

  // The back button ends the typing too.
  await itens.opcao('Duplicar')
  await responde(page, 'Sim', 'Deseja duplicar o item?')
  await itens.abre()
  await item.digita('percentualDesconto', '20')
  await telefone.voltar(page)
  await expect.poll(itens.resumo).toBe('2 itens comprados Total: R$ 1.190,00')
  await itens.confirma()
  await capa.salva()
  expect(await pedidos.total()).toBe('R$ 1.190,00')
  expect(app.erros).toEqual([])
})
