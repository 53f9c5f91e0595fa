/** Long work on the page's own thread, in slices between which the page answers the user. */

const FATIA = 2000

/** As `map`. A long list gives way before its first slice too: whatever brought it has taken its time already. */
export async function mapeiaEmFatias<T, R>(lista: readonly T[], converte: (elemento: T) => R): Promise<R[]> {
  const convertidos: R[] = []
  for (let inicio = 0; inicio < lista.length; inicio += FATIA) {
    if (lista.length > FATIA) await cedeAVez()
    convertidos.push(...lista.slice(inicio, inicio + FATIA).map(converte))
  }
  return convertidos
}

/** A message comes sooner than a timer, which browsers hold back for 4 ms. */
export function cedeAVez(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(undefined)
  })
}
