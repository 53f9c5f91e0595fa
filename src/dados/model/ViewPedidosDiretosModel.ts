import { ModeloDe } from './ModeloDe'
import type { ViewPedidosDiretos } from './registros'

/** An order entered outside the app: unread until it is marked as read. */
export class ViewPedidosDiretosModel extends ModeloDe<ViewPedidosDiretos>() {
  override async antesGravar(): Promise<void> {
    this.lido ||= 0
  }
}
