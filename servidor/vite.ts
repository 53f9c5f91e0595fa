/** Puts the demonstration company on the address of the app's own pages, in development and in previews. */
import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { criaServidor, type OpcoesServidor } from './index'

export function empresaDemonstracao(opcoes: OpcoesServidor = {}): Plugin {
  const servidor = criaServidor(opcoes)
  const responde = getRequestListener(servidor.app.fetch, { overrideGlobalObjects: false })
  const atende: Connect.NextHandleFunction = (requisicao, resposta, next) => {
    if (servidor.atende(requisicao.url ?? '')) void responde(requisicao, resposta)
    else next()
  }
  return {
    name: 'empresa-demonstracao',
    config: () => ({
      define: {
        // The page finds its company where it came from itself, whatever name or port that is.
        'import.meta.env.VITE_HOST_PRODUCAO_KND': 'location.host',
        'import.meta.env.VITE_HOST_PRODUCAO_BLV': 'location.host',
        'import.meta.env.VITE_HOST_DESENVOLVIMENTO_INTERNO': 'location.host',
        'import.meta.env.VITE_HOST_DESENVOLVIMENTO_EXTERNO': 'location.host',
        'import.meta.env.VITE_PROTOCOLO_PRODUCAO': '"http"',
      },
    }),
    configureServer: (vite) => void vite.middlewares.use(atende),
    configurePreviewServer: (vite) => void vite.middlewares.use(atende),
  }
}
