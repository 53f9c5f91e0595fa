/** The screens of the customers. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

/** What every screen of the frame may be opened with: naming one of these starts a new frame. */
type MolduraCliente = { action?: Acao; idCliente?: number; contato?: unknown }

interface EstadosCliente {
  'home-menu-lateral.cliente-listagem': SemParametros
  'home-menu-lateral.cliente-manutencao': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-contato': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-observacao': MolduraCliente
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-historico-produto': MolduraCliente
  'home-menu-lateral.cliente-consulta-detalhe': { action?: Acao; idCliente?: number }
  'home-menu-lateral.cliente-consulta-listagem-contatos': { idCliente?: number }
  'home-menu-lateral.cliente-consulta-contato': { action?: Acao; contato?: unknown }
  'home-menu-lateral.cliente-consulta-observacao': { idCliente?: number }
  'home-menu-lateral.cliente-consulta-historico-produto': { idCliente?: number }
  'home-menu-lateral.cliente-mapa': { idCliente?: number }
  'home-menu-lateral.cliente-mapa-clientes-proximos': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosCliente {}
}

export const estadosCliente: TabelaEstados<EstadosCliente> = {
  'home-menu-lateral.cliente-listagem': { titulo: 'Clientes', entidade: 'Cliente' },
  'home-menu-lateral.cliente-manutencao': {
    titulo: 'Cliente',
    parametros: { action: undefined, idCliente: undefined, contato: undefined },
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe': {
    titulo: 'Cliente',
    entidade: 'Cliente',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario': {
    titulo: 'Cliente',
    entidade: 'ClienteManutencao',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos': {
    titulo: 'Contatos',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-contato': {
    titulo: 'Contato',
    entidade: 'ClienteContato',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-observacao': {
    titulo: 'Observação',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-historico-produto': {
    titulo: 'Histórico de produtos',
    entidade: 'ItemNotaFiscal',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-consulta-detalhe': { titulo: 'Cliente', entidade: 'Cliente' },
  'home-menu-lateral.cliente-consulta-listagem-contatos': { titulo: 'Contatos' },
  'home-menu-lateral.cliente-consulta-contato': { titulo: 'Contato', entidade: 'ClienteContato' },
  'home-menu-lateral.cliente-consulta-observacao': { titulo: 'Observação', entidade: 'Cliente' },
  'home-menu-lateral.cliente-consulta-historico-produto': {
    titulo: 'Histórico de produtos',
    entidade: 'ItemNotaFiscal',
  },
  'home-menu-lateral.cliente-mapa': { titulo: 'Localização' },
  'home-menu-lateral.cliente-mapa-clientes-proximos': { titulo: 'Clientes Próximos' },
}
