import { CarregadorArquivo } from '@/base/aparelho/CarregadorArquivo'
import { CONFIG } from '@/config'

let carga: Promise<void> | undefined

/** Brings the map service into the page, once in the app's run. After a failure the next call tries again. */
export function carregaGoogleMaps(): Promise<void> {
  const parametros = new URLSearchParams({
    key: CONFIG.chaveGoogleMaps,
    libraries: 'places,geometry',
    language: 'pt',
  })
  carga ??= CarregadorArquivo.carregaJS(`https://maps.googleapis.com/maps/api/js?${parametros}`).catch((erro) => {
    carga = undefined
    throw erro
  })
  return carga
}
