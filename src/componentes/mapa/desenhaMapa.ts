/// <reference types="google.maps" />
import type { Marcador, ModeloMapa, Posicao, Rota } from './VornMapa'

/**
 * Draws a map model with the map service and keeps following it; the result ends that. `janela` makes the element that
 * a marker's window shows.
 */
export function desenhaMapa(
  elemento: HTMLElement,
  modelo: ModeloMapa,
  janela: (conteudo: unknown, contexto?: object) => HTMLElement,
): () => void {
  const mapa = new google.maps.Map(elemento, {
    center: ponto(modelo.getCenter()),
    zoom: modelo.getZoom(),
    mapTypeId: google.maps.MapTypeId.ROADMAP,
  })
  const servico = new google.maps.DirectionsService()
  const tracado = new google.maps.DirectionsRenderer()
  const fim = [
    modelo.addPropertyChange('zoom', (_, zoom) => mapa.setZoom(zoom)),
    modelo.addPropertyChange('rota', (_, rota) => rota && tracaRota(rota)),
  ]

  for (const { options, contexto } of modelo.getMarkers()) colocaMarcador(options, contexto)
  modelo.onComplete(mapa)
  return () => {
    for (const para of fim) para()
  }

  function colocaMarcador({ position, icon, content, events }: Marcador, contexto?: object) {
    const marcador = new google.maps.Marker({ position: ponto(position), map: mapa, icon })
    if (content) {
      // Made at the first tap: a map may hold thousands of markers.
      let aberta: google.maps.InfoWindow | undefined
      marcador.addListener('click', () => {
        aberta ??= new google.maps.InfoWindow({ content: janela(content, contexto) })
        aberta.open(mapa, marcador)
      })
    }
    for (const [evento, trata] of Object.entries(events ?? {})) marcador.addListener(evento, trata)
  }

  function tracaRota(rota: Rota) {
    const { origin, destination, provideRouteAlternatives, onComplete } = rota
    tracado.setMap(mapa)
    const trajeto = {
      origin: ponto(origin),
      destination: ponto(destination),
      provideRouteAlternatives,
      travelMode: google.maps.TravelMode.DRIVING,
    }
    void servico.route(trajeto, (resposta, status) => {
      const trecho = resposta?.routes[0]?.legs[0]
      // Of two routes asked for only the newer one counts, whichever answer comes last.
      if (status !== google.maps.DirectionsStatus.OK || !trecho || rota !== modelo.getRota()) return
      tracado.setDirections(resposta)
      tracado.setOptions({ suppressMarkers: true, preserveViewport: true })
      onComplete(trecho)
    })
  }
}

const ponto = ({ latitude, longitude }: Posicao) => ({ lat: latitude, lng: longitude })
