import { type ShallowRef, shallowRef } from 'vue'
import { Log } from '@/base/log/Log'

/** What a page shows once it was read. A failed read is logged and leaves the place empty. */
export function useLeitura<T>(leitura: Promise<T>): Readonly<ShallowRef<T | undefined>> {
  const lido = shallowRef<T>()
  leitura.then((valor) => {
    lido.value = valor
  }, Log.error)
  return lido
}
