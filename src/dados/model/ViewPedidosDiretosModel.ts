import type { ViewPedidosDiretos } from './faturamento'
import { ModeloDe } from './ModeloDe'

/** An order entered outside the app: unread until it is marked as read. */
export class ViewPedidosDiretosModel extends ModeloDe<ViewPedidosDiretos>() {
  override async antesGravar(): Promise<void> {
    this.lido ||= 0
  }
}
