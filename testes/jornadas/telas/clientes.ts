/** The customer list, the customer form with its contacts and observation, and the read-only detail. */
import type { Page } from 'playwright-core'
import { abreModulo, pesquisaLinhas, responde, tela } from '../app'

type Campos = Record<string, string>

export function listaClientes(page: Page) {
  const linha = (nome: string) => tela(page).locator('.vorn-list-linha', { hasText: nome }).first()
  return {
    linha,
    /** From the home screen. */
    abre: () => abreModulo(page, 'Clientes', 'Listagem Clientes'),
    novo: () => tela(page).getByLabel('Novo cliente').click(),
    /** A customer far down the list is drawn only once he is searched for. */
    async pesquisa(texto: string) {
      const campo = tela(page).getByPlaceholder('Pesquisar')
      await tela(page).getByLabel('Mostrar pesquisa').waitFor()
      if (!(await campo.count())) await tela(page).getByLabel('Mostrar pesquisa').click()
      await campo.fill(texto)
      await tela(page)
        .locator('.vorn-list-filtro-button.ativa')
        .waitFor({ state: texto ? 'attached' : 'detached' })
    },
    /** One of the entries behind the row. */
    async opcao(nome: string, opcao: 'Localização' | 'Alterar' | 'Excluir') {
      await linha(nome).getByLabel('Opções do cliente').click()
      await responde(page, opcao)
    },
  }
}

export function formularioCliente(page: Page) {
  const confirma = () => tela(page).getByLabel('Confirmar').click()

  async function digita(campos: Campos) {
    for (const [titulo, valor] of Object.entries(campos)) {
      const campo = tela(page).getByPlaceholder(`Digite o campo ${titulo}`, { exact: true })
      await campo.fill('')
      await campo.pressSequentially(valor)
    }
  }

  /** An empty text takes the first option that isn't the entry for no choice. */
  async function escolhe(campos: Campos) {
    for (const [titulo, opcao] of Object.entries(campos)) {
      await tela(page)
        .locator('.vorn-combo-browser', { has: page.getByText(titulo, { exact: true }) })
        .getByRole('button')
        .click()
      const opcoes = page.locator('.dialogo:not(.dialogo-leave-active)')
      if (opcao) await pesquisaLinhas(opcoes, opcao)
      await (opcao ? opcoes.getByText(opcao, { exact: true }) : opcoes.locator('.vorn-opcao').nth(1)).click()
    }
  }

  async function abre(acao: 'Contato' | 'Observação') {
    await tela(page).locator('.vorn-float-action > button').click()
    await tela(page).getByRole('button', { name: acao, exact: true }).click()
  }

  return {
    digita,
    escolhe,
    abre,

    /** All that the company's form requires, for a company in São Paulo. */
    async preenche(razaoSocial: string, cnpj: string) {
      await digita({ 'CNPJ/CPF': cnpj, 'Razão social': razaoSocial })
      await digita({ Telefone: '1133334444', CEP: '01305000', Logradouro: 'Rua Augusta' })
      await escolhe({ Estado: 'São Paulo', Cidade: 'São Paulo', 'Grupo de cadastro': '' })
    },

    /** Ends on the form again. */
    async incluiContatos(...contatos: Campos[]) {
      await abre('Contato')
      for (const contato of contatos) {
        await tela(page).getByLabel('Novo contato').click()
        await digita(contato)
        await confirma()
        await tela(page).getByLabel('Novo contato').waitFor()
      }
      await confirma()
      await tela(page).locator('.vorn-float-action').waitFor()
    },

    async escreveObservacao(texto: string) {
      await abre('Observação')
      await tela(page).getByPlaceholder('Insira as observações aqui').fill(texto)
      await confirma()
      await tela(page).locator('.vorn-float-action').waitFor()
    },

    /** `resposta` is the text of the message that ends the save; after a success the list is in front. */
    async salva(resposta: string | RegExp = 'com sucesso!') {
      await confirma()
      await responde(page, 'Sim', 'Deseja salvar o cliente?')
      await responde(page, 'OK', resposta)
    },
  }
}

export function detalheCliente(page: Page) {
  return {
    async opcao(texto: string) {
      await tela(page).getByText('Detalhamento', { exact: true }).waitFor()
      await tela(page).getByLabel('Menu de opções').click()
      await responde(page, texto)
    },
  }
}

/** From the home screen to the list with the new customer in it. Offline he waits on the phone. */
export async function cadastraCliente(page: Page, razaoSocial: string, cnpj: string) {
  const [lista, formulario] = [listaClientes(page), formularioCliente(page)]
  await lista.abre()
  await lista.novo()
  await formulario.preenche(razaoSocial, cnpj)
  await formulario.salva('Cliente gravado com sucesso!')
}
