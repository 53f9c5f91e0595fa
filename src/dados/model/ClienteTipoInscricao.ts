/** Registration type of a customer (`tipoInscricao`). */
export const ClienteTipoInscricao = {
  JURIDICA: { key: 'J', descricao: 'Jurídica' },
  FISICA: { key: 'F', descricao: 'Física' },
} as const
export type ClienteTipoInscricao = (typeof ClienteTipoInscricao)[keyof typeof ClienteTipoInscricao]
