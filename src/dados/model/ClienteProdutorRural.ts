/** Rural-producer flag as the screens use it; the row and the server hold a boolean. */
export const ClienteProdutorRural = {
  SIM: { key: 1, descricao: 'Sim' },
  NAO: { key: 2, descricao: 'Não' },
} as const
export type ClienteProdutorRural = (typeof ClienteProdutorRural)[keyof typeof ClienteProdutorRural]
