/** The least that a page of this kind can be: one Ionic button. */
import { IonApp, IonButton, IonicVue } from '@ionic/vue'
import '@ionic/vue/css/core.css'
import { createApp, h } from 'vue'

createApp({ render: () => h(IonApp, () => h(IonButton, () => 'ENTRAR')) })
  .use(IonicVue)
  .mount('#app')
