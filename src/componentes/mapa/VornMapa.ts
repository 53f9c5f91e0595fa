/** What a screen says of its map: centre, markers, zoom and route. It knows nothing of the map service. */
export interface Posicao {
  latitude: number
  longitude: number
}

export interface Marcador {
  position: Posicao
  /** Address of an image. */
  icon?: string
  /** What the marker's window shows: a text with simple markup, or a component. */
  content?: unknown
  /** Handlers by the names of the map service's marker events: `click`. */
  events?: Record<string, () => void>
}

export interface Rota {
  origin: Posicao
  destination: Posicao
  provideRouteAlternatives: boolean
  /** Gets the first leg of the route found, with its distance and duration. */
  onComplete(trecho: google.maps.DirectionsLeg): void
}

interface Propriedades {
  zoom: number
  rota: Rota | undefined
}
type Ouvinte<V> = (anterior: V, novo: V) => void

export const VornMapa = {
  create: (latitude: number, longitude: number) => new ModeloMapa({ latitude, longitude }),
}

export class ModeloMapa {
  private readonly marcadores: { options: Marcador; contexto?: object }[] = []
  private readonly valores: Propriedades = { zoom: 15, rota: undefined }
  private readonly ouvintes: { [P in keyof Propriedades]: Set<Ouvinte<Propriedades[P]>> } = {
    zoom: new Set(),
    rota: new Set(),
  }
  /** Runs after each drawing. */
  onComplete: (mapa: google.maps.Map) => void = () => {}

  constructor(private readonly centro: Posicao) {}

  getCenter(): Posicao {
    return this.centro
  }

  /** Shown from the next drawing on. A component gets the fields of `contexto` as its properties. */
  addMarker(options: Marcador, contexto?: object): void {
    this.marcadores.push({ options, contexto })
  }
  getMarkers(): readonly { options: Marcador; contexto?: object }[] {
    return this.marcadores
  }

  setZoom(zoom: number): void {
    this.define('zoom', zoom)
  }
  getZoom(): number {
    return this.valores.zoom
  }

  setRota(rota?: Rota): void {
    this.define('rota', rota)
  }
  getRota(): Rota | undefined {
    return this.valores.rota
  }

  /** Calls back at every setting, also of the same value; the result ends it. */
  addPropertyChange<P extends keyof Propriedades>(propriedade: P, callBack: Ouvinte<Propriedades[P]>): () => void {
    const ouvintes: Set<Ouvinte<Propriedades[P]>> = this.ouvintes[propriedade]
    ouvintes.add(callBack)
    return () => void ouvintes.delete(callBack)
  }

  private define<P extends keyof Propriedades>(propriedade: P, novo: Propriedades[P]): void {
    const anterior = this.valores[propriedade]
    this.valores[propriedade] = novo
    for (const ouvinte of [...this.ouvintes[propriedade]]) ouvinte(anterior, novo)
  }
}
