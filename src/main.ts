import { createApp } from 'vue'
import App from './app/App.vue'
import { corPrincipal } from './componentes/corPrincipal'
import { iniciaIonic } from './componentes/ionic/inicia'
import './app/estilo.css'
import { inicia } from './app/inicio'

document.querySelector('meta[name="theme-color"]')?.setAttribute('content', corPrincipal())
iniciaIonic()
void inicia()
createApp(App).mount('#app')
