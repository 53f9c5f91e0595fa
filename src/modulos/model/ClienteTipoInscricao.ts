/** Registration type of a customer (`tipoInscricao`). */
export const ClienteTipoInscricao = {
  JURIDICA: { key: 'J', text: 'Jurídica' },
  FISICA: { key: 'F', text: 'Física' },
} as const
export type ClienteTipoInscricao = (typeof ClienteTipoInscricao)[keyof typeof ClienteTipoInscricao]
