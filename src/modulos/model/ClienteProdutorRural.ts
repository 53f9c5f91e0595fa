/** Rural-producer flag as the screens use it; the row and the server hold a boolean. */
export const ClienteProdutorRural = {
  SIM: { key: 1, text: 'Sim' },
  NAO: { key: 2, text: 'Não' },
} as const
export type ClienteProdutorRural = (typeof ClienteProdutorRural)[keyof typeof ClienteProdutorRural]
