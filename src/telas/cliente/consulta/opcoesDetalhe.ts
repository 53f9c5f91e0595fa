/** The option menu of a customer's detail: everything that the app holds about him. */
import {
  cashOutline,
  chatbubbleOutline,
  gridOutline,
  headsetOutline,
  locationOutline,
  peopleOutline,
  receiptOutline,
  timeOutline,
} from 'ionicons/icons'
import { navegacao } from '@/base/navegacao/navegacao'
import type { OpcaoMenu } from '@/componentes/MenuOpcoes.vue'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { consultaNotaFiscal } from '@/telas/nota-fiscal/consultaNotaFiscal'
import { abreMapaLocalizacaoCliente } from '../mapa/abreMapaLocalizacaoCliente'
import { geraMixProdutos } from '../mix/MixProdutos'

/** The screens that exist twice: on their own, and over the customer under maintenance. */
export type Subtela = 'listagem-contatos' | 'observacao' | 'historico-produto'

/**
 * What the menu needs from the screen that shows it: whose detail it is, and how to open the
 * screens that come in two variants.
 */
export interface Detalhe {
  idCliente: number
  /** No value until he has been read. */
  cliente?: ClienteModel
  /**
   * Left to the caller, who knows which variant fits. 'observacao', for one, is the ending of both
   * `cliente-consulta-observacao` and `cliente-manutencao-observacao`.
   */
  abre: (subtela: Subtela) => void
}

/**
 * The actions keep the values given at this call. A list built before the customer was read goes
 * on seeing no `cliente`, and its "Mix de Produtos" does nothing when chosen, so the list has to
 * be built again once he is there. The other entries work from the start, as they need only
 * `idCliente` or `abre`.
 */
export function opcoesDetalhe({ idCliente, cliente, abre }: Detalhe): OpcaoMenu[] {
  return [
    { texto: 'Contatos', icone: peopleOutline, acao: () => abre('listagem-contatos') },
    { texto: 'Observação', icone: chatbubbleOutline, acao: () => abre('observacao') },
    { texto: 'Notas Fiscais', icone: receiptOutline, acao: () => consultaNotaFiscal(idCliente) },
    {
      texto: 'Telemarketing',
      icone: headsetOutline,
      // This screen has no variant over the maintenance, so the menu goes to it directly instead
      // of through `abre`.
      acao: () => navegacao.vai('home-menu-lateral.telemarketing-contato-listagem', { idCliente }),
    },
    { texto: 'Ver Localização', icone: locationOutline, acao: () => abreMapaLocalizacaoCliente(idCliente) },
    { texto: 'Mix de Produtos', icone: gridOutline, acao: () => cliente && geraMixProdutos(cliente) },
    {
      texto: 'Títulos em Aberto',
      icone: cashOutline,
      acao: () => navegacao.vai('home-menu-lateral.titulos-abertos-listagem', { idCliente }),
    },
    { texto: 'Histórico Produtos', icone: timeOutline, acao: () => abre('historico-produto') },
  ]
}
