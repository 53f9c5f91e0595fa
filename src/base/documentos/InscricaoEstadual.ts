export const InscricaoEstadual = {
  /** A test of form only: each state has digits and check rules of its own. */
  valida(inscricaoEstadual: unknown): boolean {
    if (!inscricaoEstadual) return false
    return inscricaoEstadual === 'ISENTO' || /[\d./-]{8}/.test(String(inscricaoEstadual))
  },
}
