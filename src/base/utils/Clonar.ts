export const Clonar = {
  /** Shallow copy of a record's own fields; what is no record comes back as it is. */
  clona<T>(obj: T): T {
    return typeof obj === 'object' && obj !== null ? ({ ...obj } as T) : obj
  },
}
