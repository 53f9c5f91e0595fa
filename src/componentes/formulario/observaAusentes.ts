import { isReactive } from 'vue'

/**
 * A record for a formula to read. Expressions first ask whether a property is the record's own, a question that Vue
 * doesn't note: without this, a formula would never learn of a property that comes later.
 */
export function observaAusentes<T>(registro: T): T {
  if (!isReactive(registro)) return registro
  return new Proxy(registro as T & object, {
    get: (alvo, nome) => observaAusentes(Reflect.get(alvo, nome)),
    getOwnPropertyDescriptor: (alvo, nome) => (nome in alvo ? Reflect.getOwnPropertyDescriptor(alvo, nome) : undefined),
  })
}
