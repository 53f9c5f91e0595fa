/** The visit screens and their pop-ups. Dates and times are typed as `2031-03-10T09:00`. */
import type { Page } from 'playwright-core'
import { abreModulo, pesquisaLinhas, responde, tela } from '../app'

const TITULO_DIA = new Intl.DateTimeFormat('pt-BR')

export function listaAtividades(page: Page) {
  const visita = (texto: string) => tela(page).locator('.cartao-atividade', { hasText: texto }).first()
  async function inclui(tipo: 'Normal' | 'Múltiplas') {
    await tela(page).getByLabel('Adicionar').click()
    await tela(page).getByRole('button', { name: tipo }).click()
  }
  return {
    /** A visit of the open day, by its customer or its description. */
    visita,
    inclui,
    /** From the home screen. */
    abre: () => abreModulo(page, 'Atividades', 'Listagem Atividades'),
    abreDia: (dia = new Date()) => tela(page).getByText(TITULO_DIA.format(dia)).click(),
    dias: tela(page).locator('.dia-atividades'),
    abreFiltro: () => tela(page).getByLabel('Filtros').click(),
    abreCalendario: () => tela(page).getByLabel('Calendário').click(),
    async registra(texto: string, desfecho: Desfecho) {
      await visita(texto).getByRole('button', { name: 'Registrar' }).click()
      await responde(page, desfecho)
    },
  }
}

export function formularioAtividade(page: Page) {
  return {
    /** A representative or a customer, by part of his name. */
    async escolhe(campo: 'Representante' | 'Cliente', nome: string) {
      await tela(page).locator('.vorn-combo-browser', { hasText: campo }).getByRole('button').click()
      await pesquisaLinhas(page.locator('.dialogo'), nome)
      await page.locator('.dialogo .vorn-list-linha', { hasText: nome }).first().click()
    },
    preenche: (campos: Record<string, string>) => preenche(tela(page), campos),
    async salva() {
      await tela(page).getByLabel('Confirmar').click()
      await responde(page, 'Sim', 'Deseja salvar a atividade?')
    },
  }
}

export function calendarioAtividades(page: Page) {
  const visita = (texto: string) => tela(page).locator('.vorn-list-linha', { hasText: texto }).first()
  const dia = (numero: number) =>
    tela(page)
      .locator('.dias > button')
      .nth(numero - 1)
  return {
    visita,
    dia,
    async escolheDia(data: Date) {
      await tela(page).getByLabel('Ano', { exact: true }).selectOption(String(data.getFullYear()))
      await tela(page).getByLabel('Mês', { exact: true }).selectOption({ index: data.getMonth() })
      await dia(data.getDate()).click()
    },
    async registra(texto: string, desfecho: Desfecho) {
      await visita(texto).getByLabel('Registrar').click()
      await responde(page, desfecho)
    },
  }
}

/** The pop-up of an outcome; after an order its title is "Atividade". */
export function registroAtividade(page: Page, titulo: 'Registro' | 'Atividade' = 'Registro') {
  const popup = page.locator('.dialogo:not(.dialogo-leave-active)').getByRole('alertdialog', { name: titulo })
  const toca = (name: string) => popup.getByRole('button', { name }).click()
  return {
    popup,
    preenche: (campos: Record<string, string>) => preenche(popup, campos),
    checkin: () => toca('Checkin'),
    esperaCheckin: () => popup.getByLabel('Feito').waitFor(),
    cancela: () => toca('Cancelar'),
    confirma: () => toca('Confirmar'),
    /** The last question, which the visit after an order doesn't ask. */
    responde: (botao: 'Sim' | 'Não') => responde(page, botao, 'Deseja registrar a atividade?'),
  }
}

type Desfecho = 'Realizado' | 'Não realizado' | 'Cancelado'

async function preenche(onde: ReturnType<typeof tela>, campos: Record<string, string>) {
  for (const [campo, valor] of Object.entries(campos)) await onde.getByLabel(campo).fill(valor)
}
