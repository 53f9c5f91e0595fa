/** Where the phone is. Both answers always come, in the end. */
export interface Posicao {
  /** A fresh, exact position; fails after 20 seconds without one. */
  atual(): Promise<Coordenada>
  /** False when the phone's location service is switched off; true when it can't be told. */
  ligada(): Promise<boolean>
}

export interface Coordenada {
  latitude: number
  longitude: number
}

export const PRECISAO = { enableHighAccuracy: true, timeout: 20_000, maximumAge: 0 }

export const posicao: Posicao = {
  atual: () =>
    new Promise((resolve, reject) => {
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve({ latitude: coords.latitude, longitude: coords.longitude }),
        reject,
        PRECISAO,
      )
    }),
  ligada: async () => true,
}
