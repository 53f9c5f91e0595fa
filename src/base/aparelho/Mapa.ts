/** Distances on the map. */
const CIRCUNFERENCIA_TERRA_KM = 40_075

export const Mapa = {
  /** Latitude and longitude of two places, in degrees taken as plane coordinates; 0 when one of them is missing. */
  calculaDistanciaKm(x1?: number | null, y1?: number | null, x2?: number | null, y2?: number | null): number {
    if (!x1 || !y1 || !x2 || !y2) return 0
    return (Math.hypot(x1 - x2, y1 - y2) * CIRCUNFERENCIA_TERRA_KM) / 360
  },
}
