/** The side menu. */
import { defineCustomElement as defineMenu } from '@ionic/core/components/ion-menu.js'
import { elemento } from './elemento'

export const IonMenu = /*@__PURE__*/ elemento('ion-menu', defineMenu)
