/** The descriptions of an item's tax statuses. Never fails: no id, no row or a failed read gives `{}`. */
import { Log } from '@/base/log/Log'
import { buscaVarios } from '@/dados/db/buscaVarios'

export const SituacaoTributariaIcms = {
  carregar: (id?: number) => primeira(buscaVarios('SituacaoTributariaIcms', { idSituacaoTributariaIcms: [id] })),
}

export const SituacaoTributariaIpi = {
  carregar: (id?: number) => primeira(buscaVarios('SituacaoTributariaIpi', { idSituacaoTributariaIpi: [id] })),
}

async function primeira<T>(leitura: Promise<T[]>): Promise<Partial<T>> {
  return (await leitura.catch(Log.error))?.[0] ?? {}
}
