import { initialize } from '@ionic/core/components'
import '@ionic/core/css/core.css'
import '@ionic/core/css/structure.css'
import '@ionic/core/css/typography.css'

/** Before the first element is drawn. */
export function iniciaIonic(): void {
  // Tells the style sheet that elements are there at once: it hides them otherwise.
  document.documentElement.classList.add('ion-ce')
  // The phone's back button is answered in one place, which closes the menu too.
  initialize({ mode: 'md', hardwareBackButton: false })
}
