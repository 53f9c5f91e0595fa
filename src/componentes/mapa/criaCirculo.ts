/// <reference types="google.maps" />
import type { Posicao } from './VornMapa'

/** A translucent disc on a drawn map; nothing of it shows until it is given a radius. */
export function criaCirculo(mapa: google.maps.Map, { latitude, longitude }: Posicao): google.maps.Circle {
  return new google.maps.Circle({
    map: mapa,
    center: { lat: latitude, lng: longitude },
    fillColor: 'blue',
    fillOpacity: 0.2,
    strokeWeight: 0,
  })
}
