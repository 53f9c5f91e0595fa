/** Shows the list controls and the map alone, with made-up products: `/testes/amostra/lista.html` while developing. */

import { createApp } from 'vue'
import App from '@/app/App.vue'
import { estados } from '@/app/estados'
import { dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { iniciaIonic } from '@/componentes/ionic/inicia'
import type { EstadoTela } from '@/componentes/TabelaEstados'
import { sistema } from '@/plataforma/sistema'
import { abreBanco } from '../ferramentas/banco'
import { navegacaoLivre as navegacao } from '../ferramentas/navegacao'
import '@/app/estilo.css'
import { respondeVoltar } from '@/app/voltar'
import AmostraFalha from './AmostraFalha.vue'
import { TABELAS } from './produtosAmostra'

/**
 * Must be the name under which `produtosAmostra` adds its layout; importing `TABELAS` from there
 * also runs that registration.
 */
const entidade = 'ProdutoAmostra'
/**
 * `falha` is imported at the top and wrapped to look like a loaded module, with a `default`. That
 * way the screen and the global object below share one component.
 */
const telas: Record<string, EstadoTela> = {
  amostra: { pagina: () => import('./AmostraLista.vue') },
  longa: { entidade, pagina: () => import('./ListaLonga.vue') },
  ferramentas: { entidade, pagina: () => import('./ListaFerramentas.vue') },
  espera: { entidade, pagina: () => import('./ListaEspera.vue') },
  quantidades: { entidade, pagina: () => import('./ListaQuantidades.vue') },
  falha: { pagina: async () => ({ default: AmostraFalha }) },
  mapa: { pagina: () => import('./AmostraMapa.vue') },
}
Object.assign(estados, telas)
navegacao.registra(estados)
sistema.aoVoltar(respondeVoltar)
// The tables are opened before the first navigation, so no screen starts without its database.
await abreBanco(TABELAS, 'lista.db')

// For who looks on from outside.
Object.assign(globalThis, { dialogos, Loading, AmostraFalha })

// The screen is chosen before the application is mounted, so the sample list is the first one
// shown.
navegacao.vai('amostra')
iniciaIonic()
createApp(App).mount('#app')
