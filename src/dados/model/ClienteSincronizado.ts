/** Whether the server holds the customer as stored here (`clienteSincronizado`). */
export const ClienteSincronizado = {
  SIM: true,
  NAO: false,
} as const
export type ClienteSincronizado = (typeof ClienteSincronizado)[keyof typeof ClienteSincronizado]
