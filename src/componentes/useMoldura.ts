/** Things that all screens of one frame share: made by the first screen that asks, gone with the frame's last one. */
import { type EffectScope, effectScope, inject } from 'vue'
import { type Estados, type Moldura, type NomeEstado, navegacao } from '@/base/navegacao/navegacao'
import { CHAVE_TELA } from './useTela'

const molduras = new Map<number, { escopo: EffectScope; valor: unknown }>()

navegacao.acompanha(({ telas }) => {
  const vivas = new Set(telas.filter((tela) => tela.mantida).map((tela) => tela.moldura?.id))
  for (const [id, { escopo }] of molduras) {
    if (vivas.has(id)) continue
    molduras.delete(id)
    escopo.stop()
  }
})

export function useMoldura<N extends NomeEstado, T>(estado: N, cria: (parametros: Estados[N]) => T): T {
  const moldura: Moldura | undefined = inject(CHAVE_TELA)?.tela.value.moldura
  if (moldura?.estado !== estado) throw new Error(`The screen doesn't belong to the frame ${estado}`)
  const aberta = molduras.get(moldura.id)
  if (aberta) return aberta.valor as T
  // Detached: the shared things outlive the page that happened to come first.
  const escopo = effectScope(true)
  const valor = escopo.run(() => cria(moldura.parametros as Estados[N])) as T
  molduras.set(moldura.id, { escopo, valor })
  return valor
}
