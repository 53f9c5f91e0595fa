import { createApp } from 'vue'
import App from './app/App.vue'
import { iniciaIonic } from './componentes/ionic/inicia'
import './app/estilo.css'
import { inicia } from './app/inicio'

iniciaIonic()
void inicia()
createApp(App).mount('#app')
