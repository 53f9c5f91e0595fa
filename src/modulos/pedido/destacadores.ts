/** The ids of the markers that the ERP has set on an order, which it sends as one text: "1,12" holds 1 and 12. */
export function destacadoresDe({ destacadores }: { destacadores?: string }): Set<number> {
  return new Set(
    String(destacadores ?? '')
      .match(/\d+/g)
      ?.map(Number),
  )
}
