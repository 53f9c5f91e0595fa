/** Controls with which the user chooses. */
import { defineCustomElement as defineCheckbox } from '@ionic/core/components/ion-checkbox.js'
import { defineCustomElement as defineRadio } from '@ionic/core/components/ion-radio.js'
import { defineCustomElement as defineRadioGroup } from '@ionic/core/components/ion-radio-group.js'
import { defineCustomElement as defineToggle } from '@ionic/core/components/ion-toggle.js'
import { elemento } from './elemento'

export const IonCheckbox = /*@__PURE__*/ elemento('ion-checkbox', defineCheckbox)
export const IonRadio = /*@__PURE__*/ elemento('ion-radio', defineRadio)
export const IonRadioGroup = /*@__PURE__*/ elemento('ion-radio-group', defineRadioGroup)
export const IonToggle = /*@__PURE__*/ elemento('ion-toggle', defineToggle)
