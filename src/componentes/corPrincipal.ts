/** The main colour of the style sheet, for what CSS doesn't reach: a canvas, the browser's own bar. */
export function corPrincipal(opacidade = 1): string {
  const canais = getComputedStyle(document.documentElement).getPropertyValue('--ion-color-primary-rgb')
  return `rgba(${canais}, ${opacidade})`
}
