/** Rows and what stands between, above and below them. */
import { defineCustomElement as defineBadge } from '@ionic/core/components/ion-badge.js'
import { defineCustomElement as defineItem } from '@ionic/core/components/ion-item.js'
import { defineCustomElement as defineItemDivider } from '@ionic/core/components/ion-item-divider.js'
import { defineCustomElement as defineLabel } from '@ionic/core/components/ion-label.js'
import { defineCustomElement as defineList } from '@ionic/core/components/ion-list.js'
import { defineCustomElement as defineRefresher } from '@ionic/core/components/ion-refresher.js'
import { defineCustomElement as defineRefresherContent } from '@ionic/core/components/ion-refresher-content.js'
import { defineCustomElement as defineReorder } from '@ionic/core/components/ion-reorder.js'
import { defineCustomElement as defineReorderGroup } from '@ionic/core/components/ion-reorder-group.js'
import { elemento } from './elemento'

export const IonBadge = /*@__PURE__*/ elemento('ion-badge', defineBadge)
export const IonItem = /*@__PURE__*/ elemento('ion-item', defineItem)
export const IonItemDivider = /*@__PURE__*/ elemento('ion-item-divider', defineItemDivider)
export const IonLabel = /*@__PURE__*/ elemento('ion-label', defineLabel)
export const IonList = /*@__PURE__*/ elemento('ion-list', defineList)
export const IonRefresher = /*@__PURE__*/ elemento('ion-refresher', defineRefresher)
export const IonRefresherContent = /*@__PURE__*/ elemento('ion-refresher-content', defineRefresherContent)
export const IonReorder = /*@__PURE__*/ elemento('ion-reorder', defineReorder)
/**
 * Dragging is off by default, so the group needs `:disabled="false"`. After a drop the handler
 * must call `complete` of the event's detail, as the group accepts no further drag until then;
 * with `false` it leaves the order of the nodes to Vue.
 */
export const IonReorderGroup = /*@__PURE__*/ elemento('ion-reorder-group', defineReorderGroup)
