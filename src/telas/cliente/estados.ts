/** The screens of the customers. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'
import type { ClienteContato } from '@/dados/model/clientes'

/** Naming one of these starts a new frame: screens opened from within the frame are given neither. */
export type MolduraCliente = { action?: Acao; idCliente?: number }
/**
 * Required here, unlike in `MolduraCliente`: the screens that take it stand outside the frame, so
 * the opener has to say which customer is meant.
 */
type DeCliente = { idCliente: number }

/**
 * Two families show much the same things. Names below `cliente-manutencao.` belong to the frame of
 * the customer under maintenance, and there the contact list, the note and the product history
 * take no parameters. Their `cliente-consulta-` counterparts stand alone and are given
 * `idCliente`. Only the detail and the form can name a customer within the frame, and so start a
 * new one.
 */
interface EstadosCliente {
  'home-menu-lateral.cliente-listagem': SemParametros
  'home-menu-lateral.cliente-manutencao': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos': SemParametros
  /** Without a contact, a new one. */
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-contato': { contato?: Partial<ClienteContato> }
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-observacao': SemParametros
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-historico-produto': SemParametros
  'home-menu-lateral.cliente-consulta-detalhe': { action?: Acao; idCliente?: number }
  'home-menu-lateral.cliente-consulta-listagem-contatos': DeCliente
  'home-menu-lateral.cliente-consulta-contato': { action?: Acao; contato?: Partial<ClienteContato> }
  'home-menu-lateral.cliente-consulta-observacao': DeCliente
  'home-menu-lateral.cliente-consulta-historico-produto': DeCliente
  'home-menu-lateral.cliente-mapa': DeCliente
  'home-menu-lateral.cliente-mapa-clientes-proximos': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  // Merged into the same app-wide `Estados` that the visits extend, so a name must not be declared
  // in both places with different parameters.
  interface Estados extends EstadosCliente {}
}

/**
 * Has to equal the key of the frame's own entry below, and the prefix of the names of its screens.
 * Renaming the frame means changing all three.
 */
const moldura = 'home-menu-lateral.cliente-manutencao'

/**
 * The frame's entry has no page of its own: it only lists `action` and `idCliente`, both
 * undefined. The screens that belong to it point back by `moldura`, and an entry without `moldura`
 * stands alone.
 */
export const estadosCliente: TabelaEstados<EstadosCliente> = {
  'home-menu-lateral.cliente-listagem': { pagina: () => import('./lista/cliente-listagem.vue'), entidade: 'Cliente' },
  'home-menu-lateral.cliente-manutencao': { parametros: { action: undefined, idCliente: undefined } },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe': {
    pagina: () => import('./manutencao/cliente-manutencao-detalhe.vue'),
    entidade: 'Cliente',
    moldura,
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario': {
    // The form has an `entidade` of its own, 'ClienteManutencao', while the detail beside it uses
    // 'Cliente'.
    pagina: () => import('./manutencao/cliente-manutencao-formulario.vue'),
    entidade: 'ClienteManutencao',
    moldura,
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos': {
    pagina: () => import('./manutencao/cliente-manutencao-listagem-contatos.vue'),
    moldura,
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-contato': {
    // The contact is the one parameter passed here. `action` is not among them, as it belongs to
    // the frame, whereas the lone contact screen further down carries its own.
    pagina: () => import('./manutencao/cliente-manutencao-contato.vue'),
    entidade: 'ClienteContato',
    moldura,
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-observacao': {
    pagina: () => import('./manutencao/cliente-manutencao-observacao.vue'),
    moldura,
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-historico-produto': {
    pagina: () => import('./manutencao/cliente-manutencao-historico-produto.vue'),
    entidade: 'ItemNotaFiscal',
    moldura,
  },
  'home-menu-lateral.cliente-consulta-detalhe': {
    // The opener may leave `action` out, and the table holds 'consultar' for it. `idCliente` is
    // optional too but has no value here.
    pagina: () => import('./consulta/cliente-consulta-detalhe.vue'),
    entidade: 'Cliente',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.cliente-consulta-listagem-contatos': {
    pagina: () => import('./consulta/cliente-consulta-listagem-contatos.vue'),
  },
  'home-menu-lateral.cliente-consulta-contato': {
    // Only `action` has a value in the table. `contato` has none, so an opener with a contact to
    // show must pass it.
    pagina: () => import('./consulta/cliente-consulta-contato.vue'),
    entidade: 'ClienteContato',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.cliente-consulta-observacao': {
    pagina: () => import('./consulta/cliente-consulta-observacao.vue'),
    entidade: 'Cliente',
  },
  'home-menu-lateral.cliente-consulta-historico-produto': {
    // Same `entidade` as the product history within the frame, but here the customer comes as a
    // parameter.
    pagina: () => import('./consulta/cliente-consulta-historico-produto.vue'),
    entidade: 'ItemNotaFiscal',
  },
  'home-menu-lateral.cliente-mapa': { pagina: () => import('./mapa/cliente-mapa.vue') },
  'home-menu-lateral.cliente-mapa-clientes-proximos': {
    // Takes no customer, unlike `cliente-mapa`, which can't be opened without one.
    pagina: () => import('./mapa/cliente-mapa-clientes-proximos.vue'),
  },
}
