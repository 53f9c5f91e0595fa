/** The screens of the reports. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import type { TabelaEstados } from '@/componentes/TabelaEstados'

interface EstadosRelatorio {
  'home-menu-lateral.relatorio-estatistico': SemParametros
  'home-menu-lateral.relatorio-estatistico-diario': { data?: Date; dataInicial?: Date; dataFinal?: Date }
  'home-menu-lateral.apuracao-comissao': SemParametros
  'home-menu-lateral.saldo-flexivel': SemParametros
  'home-menu-lateral.apuracao-comissao-detalhe': { dataInicialApuracao?: Date; dataFinalApuracao?: Date; action?: Acao }
  'home-menu-lateral.relatorio-periodo-vendas': SemParametros
  'home-menu-lateral.relatorio-contatos-telemarketing': SemParametros
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosRelatorio {}
}

export const estadosRelatorio: TabelaEstados<EstadosRelatorio> = {
  'home-menu-lateral.relatorio-estatistico': { titulo: 'Relatório Estatístico' },
  'home-menu-lateral.relatorio-estatistico-diario': { titulo: 'Relatório diário' },
  'home-menu-lateral.apuracao-comissao': { titulo: 'Resumo de Comissões', entidade: 'ApuracaoComissaoRepresentante' },
  'home-menu-lateral.saldo-flexivel': { titulo: 'Saldo flexível' },
  'home-menu-lateral.apuracao-comissao-detalhe': {
    titulo: 'Comissão',
    entidade: 'ApuracaoComissaoRepresentante',
    parametros: { action: 'consultar' },
  },
  'home-menu-lateral.relatorio-periodo-vendas': { titulo: 'Período de Vendas' },
  'home-menu-lateral.relatorio-contatos-telemarketing': {
    titulo: 'Contatos Telemarketing',
    entidade: 'ContatoTelemarketingPeriodo',
  },
}
