/** State of a row of the stored dictionary: what the next import does with the entity. */
export const EntidadeStatus = {
  /** Imported after its last change. */
  PROCESSADO: 1,
  /** New or changed definition: downloaded in full. */
  MODIFICADO: 2,
  /** Emptied, then downloaded in full. */
  EXECUTA_TOTAL: 3,
} as const
export type EntidadeStatus = (typeof EntidadeStatus)[keyof typeof EntidadeStatus]
