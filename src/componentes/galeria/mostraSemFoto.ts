import { SEM_FOTO } from '@/empresa/imagem/Imagem'

/** For the `error` of a product's or a combination's picture: its file may be gone, or hold no picture. */
export function mostraSemFoto({ target }: Event): void {
  const foto = target as HTMLImageElement
  // The substitute's own failure would call back for ever.
  if (foto.getAttribute('src') !== SEM_FOTO) foto.src = SEM_FOTO
}
