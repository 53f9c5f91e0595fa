/** What the frame of every screen is made of. */
import { defineCustomElement as defineApp } from '@ionic/core/components/ion-app.js'
import { defineCustomElement as defineButton } from '@ionic/core/components/ion-button.js'
import { defineCustomElement as defineButtons } from '@ionic/core/components/ion-buttons.js'
import { defineCustomElement as defineContent } from '@ionic/core/components/ion-content.js'
import { defineCustomElement as defineFooter } from '@ionic/core/components/ion-footer.js'
import { defineCustomElement as defineHeader } from '@ionic/core/components/ion-header.js'
import { defineCustomElement as defineSpinner } from '@ionic/core/components/ion-spinner.js'
import { defineCustomElement as defineToolbar } from '@ionic/core/components/ion-toolbar.js'
import { defineCustomElement as defineIcon } from 'ionicons/components/ion-icon.js'
import { elemento } from './elemento'

/**
 * Each call registers its tag with the browser as the module loads. The mark lets the bundler drop
 * a call whose constant nobody imports, and the registration with it: a tag written straight into
 * a template, without its constant, may therefore stay an unknown element.
 */
export const IonApp = /*@__PURE__*/ elemento('ion-app', defineApp)
export const IonButton = /*@__PURE__*/ elemento('ion-button', defineButton)
export const IonButtons = /*@__PURE__*/ elemento('ion-buttons', defineButtons)
export const IonContent = /*@__PURE__*/ elemento('ion-content', defineContent)
export const IonFooter = /*@__PURE__*/ elemento('ion-footer', defineFooter)
export const IonHeader = /*@__PURE__*/ elemento('ion-header', defineHeader)
/**
 * Comes from the ionicons package, not from Ionic's core, but goes through the same `elemento`, so
 * its attributes and events are translated alike.
 */
export const IonIcon = /*@__PURE__*/ elemento('ion-icon', defineIcon)
export const IonSpinner = /*@__PURE__*/ elemento('ion-spinner', defineSpinner)
export const IonToolbar = /*@__PURE__*/ elemento('ion-toolbar', defineToolbar)
