/** Scripts from outside, brought into the page when they are needed: the map service's. */
import { pagina } from '@/plataforma/pagina'

export const CarregadorArquivo = {
  carregaJS(url: string): Promise<void> {
    return pagina.carregaScript(url)
  },
}
