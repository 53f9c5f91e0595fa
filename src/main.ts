import { IonicVue } from '@ionic/vue'
import '@ionic/vue/css/core.css'
import '@ionic/vue/css/structure.css'
import '@ionic/vue/css/typography.css'
import { createApp } from 'vue'
import App from './app/App.vue'
import './app/estilo.css'
import { inicia } from './app/inicio'

void inicia()
createApp(App).use(IonicVue, { mode: 'md', animated: true }).mount('#app')
