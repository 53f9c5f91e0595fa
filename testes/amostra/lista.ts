/** Shows the list controls and the map alone, with made-up products: `/testes/amostra/lista.html` while developing. */

import { createApp } from 'vue'
import App from '@/app/App.vue'
import { estados } from '@/app/estados'
import { iniciaIonic } from '@/componentes/ionic/inicia'
import type { EstadoTela } from '@/componentes/TabelaEstados'
import { sistema } from '@/plataforma/sistema'
import { abreBanco } from '../ferramentas/banco'
import { navegacaoLivre as navegacao } from '../ferramentas/navegacao'
import '@/app/estilo.css'
import { respondeVoltar } from '@/app/voltar'
import { TABELAS } from './produtosAmostra'

const entidade = 'ProdutoAmostra'
const telas: Record<string, EstadoTela> = {
  amostra: { titulo: 'Listas', pagina: () => import('./AmostraLista.vue') },
  longa: { titulo: 'Lista longa', entidade, pagina: () => import('./ListaLonga.vue') },
  ferramentas: { titulo: 'Ferramentas', entidade, pagina: () => import('./ListaFerramentas.vue') },
  espera: { titulo: 'Sem resposta', entidade, pagina: () => import('./ListaEspera.vue') },
  mapa: { titulo: 'Mapa', pagina: () => import('./AmostraMapa.vue') },
}
Object.assign(estados, telas)
navegacao.registra(estados)
sistema.aoVoltar(respondeVoltar)
await abreBanco(TABELAS, 'lista.db')

navegacao.vai('amostra')
iniciaIonic()
createApp(App).mount('#app')
