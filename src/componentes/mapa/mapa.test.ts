import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pagina } from '@/plataforma/pagina'
import { trocaPorta } from '@/plataforma/porta'
import { carregaGoogleMaps } from './carregaGoogleMaps'
import { desenhaMapa } from './desenhaMapa'
import { type Rota, VornMapa } from './VornMapa'

/** The map service as far as the app uses it: notes what is drawn and answers route requests when told to. */
function servicoMapa() {
  const desenho = { zoom: 0, tracada: undefined as unknown, cliques: [] as (() => void)[], janelas: [] as unknown[] }
  const rotas: ((resposta: unknown, status: string) => void)[] = []
  const maps = {
    Map: class {
      constructor(_: unknown, { zoom }: { zoom: number }) {
        desenho.zoom = zoom
      }
      setZoom(zoom: number) {
        desenho.zoom = zoom
      }
    },
    Marker: class {
      addListener(_: string, trata: () => void) {
        desenho.cliques.push(trata)
      }
    },
    InfoWindow: class {
      constructor(private readonly opcoes: { content: unknown }) {}
      open() {
        desenho.janelas.push(this.opcoes.content)
      }
    },
    DirectionsService: class {
      route(_: unknown, responde: (typeof rotas)[number]) {
        rotas.push(responde)
      }
    },
    DirectionsRenderer: class {
      setMap() {}
      setOptions() {}
      setDirections(rota: unknown) {
        desenho.tracada = rota
      }
    },
    MapTypeId: {},
    TravelMode: {},
    DirectionsStatus: { OK: 'OK' },
  }
  return { maps, desenho, rotas }
}

let servico: ReturnType<typeof servicoMapa>
beforeEach(() => {
  servico = servicoMapa()
  vi.stubGlobal('google', servico)
})
afterEach(() => vi.unstubAllGlobals())
const desenha = (mapa: ReturnType<typeof VornMapa.create>) =>
  desenhaMapa({} as HTMLElement, mapa, (conteudo) => conteudo as HTMLElement)

it('follows the zoom of its model until it is taken down, and opens the window of a marker before its own handler', () => {
  const mapa = VornMapa.create(-30, -51)
  const click = vi.fn(() => expect(servico.desenho.janelas).toEqual(['Você está aqui!']))
  mapa.addMarker({ position: mapa.getCenter(), content: 'Você está aqui!', events: { click } })
  mapa.addMarker({ position: mapa.getCenter() })
  mapa.setZoom(9)
  const para = desenha(mapa)
  expect(servico.desenho.zoom).toBe(9)
  for (const clique of servico.desenho.cliques) clique()
  expect(click).toHaveBeenCalledOnce()
  mapa.setZoom(12)
  para()
  mapa.setZoom(3)
  expect(servico.desenho.zoom).toBe(12)
})

it('draws the route asked for last and ignores one that was not found', () => {
  const mapa = VornMapa.create(-30, -51)
  const trechos: unknown[] = []
  const rota = (): Rota => ({
    origin: mapa.getCenter(),
    destination: mapa.getCenter(),
    provideRouteAlternatives: false,
    onComplete: (trecho) => void trechos.push(trecho),
  })
  const resposta = (trecho: string) => ({ routes: [{ legs: [trecho] }] })
  desenha(mapa)
  mapa.setRota(rota())
  mapa.setRota(rota())
  servico.rotas[1]?.(resposta('nova'), 'OK')
  servico.rotas[0]?.(resposta('antiga'), 'OK')
  mapa.setRota(rota())
  servico.rotas[2]?.(null, 'ZERO_RESULTS')
  expect([trechos, servico.desenho.tracada]).toEqual([['nova'], resposta('nova')])
})

it('asks for the map service again after a failure, and only then', async () => {
  const enderecos: string[] = []
  const desfaz = trocaPorta(pagina, {
    async carregaScript(endereco) {
      enderecos.push(endereco)
      if (enderecos.length === 1) throw new Error('offline')
    },
  })
  await expect(carregaGoogleMaps()).rejects.toThrow('offline')
  await carregaGoogleMaps()
  await carregaGoogleMaps()
  desfaz()
  expect(enderecos).toHaveLength(2)
  expect(enderecos[1]).toContain('libraries=places%2Cgeometry&language=pt')
})
