/** Whether the app runs on a phone, with its plugins, or in a desktop browser, and on which system. */
export interface Aparelho {
  /** True on a phone or tablet. */
  noTelefone: boolean
  plataforma: 'android' | 'ios' | 'navegador'
}

export const aparelho: Aparelho = {
  noTelefone: false,
  plataforma: 'navegador',
}
