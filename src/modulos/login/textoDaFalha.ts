/** What the user reads of something caught: a text, a record with `mensagem`, or an error. */
export function textoDaFalha(falha: unknown): string {
  if (typeof falha === 'string') return falha
  const { mensagem, message } = (falha ?? {}) as { mensagem?: string; message?: string }
  return mensagem || message || 'Não foi possível concluir a operação.'
}
