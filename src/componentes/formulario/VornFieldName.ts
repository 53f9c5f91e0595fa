/** A field may edit a property of a record inside the record: `cliente.cep`. */
export const VornFieldName = {
  getModel(name = ''): { entidade?: string; nome: string } {
    const ponto = name.lastIndexOf('.')
    return ponto < 0 ? { nome: name } : { entidade: name.slice(0, ponto), nome: name.slice(ponto + 1) }
  },

  /** The record that holds the field's property; undefined until the inner record is there. */
  buscaDono(registro: object | undefined, name?: string): Record<string, unknown> | undefined {
    const { entidade } = VornFieldName.getModel(name)
    return (entidade?.split('.') ?? []).reduce<Record<string, unknown> | undefined>(
      (dono, parte) => dono?.[parte] as Record<string, unknown> | undefined,
      registro as Record<string, unknown> | undefined,
    )
  },
}
