/** The least that a page of this kind can be: one Ionic button. */
import { initialize } from '@ionic/core/components'
import { defineCustomElement } from '@ionic/core/components/ion-button.js'
import '@ionic/core/css/core.css'
import { createApp, h } from 'vue'

document.documentElement.classList.add('ion-ce')
initialize({ mode: 'md' })
defineCustomElement()
createApp({ render: () => h('ion-button', 'ENTRAR') }).mount('#app')
