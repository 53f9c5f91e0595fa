/** An order's customer choice, its header, and the screens that complete the header. */
import type { Page } from 'playwright-core'
import { pesquisaLinhas, responde, tela } from '../app'
import { formularioCliente } from './clientes'

export const naTela = (page: Page, estado: string) =>
  page.locator(`.tela[data-estado="home-menu-lateral.pedido-manutencao.${estado}"]:not([inert])`)
export const semEspacoFixo = (texto: string) => texto.replace(/\s+/g, ' ').trim()

export function escolhaCliente(page: Page) {
  const lista = naTela(page, 'cliente-browser')
  /** The first customer of the list, or the first with this text; a list starts with those of today's route. */
  const linha = (texto?: string | RegExp) => lista.locator('.vorn-list-linha', { hasText: texto }).first()
  return {
    linha,
    /** Leaves today's route and searches among all customers. */
    async pesquisa(texto: string) {
      await lista.getByText('Exibir Somente Clientes Rota').click()
      await pesquisaLinhas(lista, texto)
    },
    escolhe: (texto?: string | RegExp) => linha(texto).locator('h2').click(),
    /** One of the entries behind the row. */
    async opcao(entrada: string, texto?: string | RegExp) {
      await linha(texto).getByLabel('Opções do cliente').click()
      await responde(page, entrada)
    },
  }
}

export function capaPedido(page: Page) {
  const capa = naTela(page, 'capa')
  const aguarda = () => capa.locator('.capa-total').waitFor()
  const abre = (botao: 'ADICIONAIS' | 'ITENS' | 'PERCENTUAIS' | 'OBSERVAÇÃO') =>
    capa.getByRole('button', { name: botao }).click()
  async function confirma() {
    await tela(page).getByLabel('Confirmar').click()
    await aguarda()
  }
  async function pedeGravacao() {
    await capa.getByLabel('Salvar pedido').click()
    await responde(page, 'Sim', 'Deseja salvar o pedido?')
  }
  return {
    aguarda,
    abre,
    pedeGravacao,
    cliente: () => capa.locator('.capa-cliente .vorn-list-item-expressao h2').innerText(),
    trocaCliente: () => capa.locator('.capa-escolha').click(),
    consultaCliente: () => capa.getByLabel('Consultar Cliente').click(),
    /** As the screen words it: "R$ 1.234,50". */
    total: async () => semEspacoFixo(await capa.locator('.capa-total strong').innerText()),
    valor: async (rotulo: string) => semEspacoFixo(await capa.locator(`dt:text-is("${rotulo}") + dd`).innerText()),

    /** Until the total has lost its sign of missing taxes. */
    async aguardaTributos() {
      await aguarda()
      await capa.locator('.capa-total .vorn-pedido-nao-tributado').waitFor({ state: 'detached' })
    },

    async opcao(entrada: string) {
      await capa.getByLabel('Menu de opções').click()
      await responde(page, entrada)
    },

    /** Chooses in the additional data, by the fields' titles, and returns. */
    async escolheAdicionais(campos: Record<string, string>) {
      await abre('ADICIONAIS')
      await formularioCliente(page).escolhe(campos)
      await confirma()
    },

    async escreveObservacao(texto: string) {
      await abre('OBSERVAÇÃO')
      await tela(page).getByPlaceholder('Insira as observações aqui').fill(texto)
      await confirma()
    },

    /** Ends on the list. Online, a new order is followed by the offer of a visit: use `pedeGravacao` then. */
    async salva() {
      await pedeGravacao()
      await capa.waitFor({ state: 'detached' })
    },

    /** Leaves without saving. */
    async encerra() {
      await capa.locator('.vorn-voltar').click()
      await responde(page, 'Sim', 'Deseja encerrar o pedido?')
    },
  }
}
