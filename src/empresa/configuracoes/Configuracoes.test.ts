import type { ChaveConfiguracao } from '@servidor/empresa/configuracoes'
import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, expect, test } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { Configuracoes, type NomeConfiguracao } from './Configuracoes'

beforeEach(async () => {
  await abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault())
  Configuracoes.clearConfiguracao()
})

const grava = (chave: ChaveConfiguracao, valor?: string) =>
  BaseDados.gravarOuRegravar('Configuracoes', { chave, valor })

type Linhas = Partial<Record<ChaveConfiguracao, string>>
const casos: [Linhas, Partial<Record<NomeConfiguracao, unknown>>][] = [
  // Without rows each setting has its own default.
  [
    {},
    {
      isExibeQuantidadeEstoque: false,
      getAceitaGrade: 'false',
      getCondicaoPesquisaListagem: 1,
      getExibeImagemProduto: 2,
      isUtilizaListaPrecoProduto: true,
      isPermiteNaoInformarLista: true,
      getCodListaPrecoPadraoPedido: 0,
      isCodListaPrecoPadraoPedido: false,
      isBuscaDescontoAcrescimoCondicaoPagamento: true,
      isAceitaDescontoEspecial: false,
      getQuantidadeTransacoesUtiliza: 0,
      getUtilizaTipoTransacao: 2,
      isUtilizaFuncionalidadePedidos: true,
      isConsideraOperacaoItensRepetidosPedido: true,
      isCalculaIpiFrete: false,
      getEmpresaEstado: '',
      getLimiteDiasSemSincronizar: 7,
      isAceitaObservacaoAtividadeCancelamento: true,
      isModoIntegracaoNfPeriodo: true,
      getRevisao: 0,
    },
  ],
  // An empty value is no absent row: it gives no number, which equals nothing and differs from everything.
  [
    { 'config.exibeQuantidadeEstoque': '', 'config.utilizaSaldoFlex': '', 'config.utilizaRegraTributariaICMS': 'x' },
    {
      getExibeQuantidadeEstoque: Number.NaN,
      isExibeQuantidadeEstoque: true,
      isExibeQuantidadeEstoqueProprio: false,
      getUtilizaSaldoFlex: '',
      isUtilizaSaldoFlex: true,
      isUtilizaRegraTributariaICMS: true,
    },
  ],
  [{ 'config.sistema.mobile.raioCheckin': undefined }, { getRaioCheckin: undefined }],
  // The integer counts with which a value begins.
  [
    { 'config.utilizaComposicao': '1 ', 'config.tipoTransacaoVenda': '1.0', 'config.tipoTransacaoTroca': '10' },
    { isUtilizaComposicao: true, getQuantidadeTransacoesUtiliza: 1, getUtilizaTipoTransacao: 2 },
  ],
  [
    { 'config.tipoTransacaoVenda': '1', 'config.tipoTransacaoFeira': '1', 'config.utilizaTipoTransacao': '2' },
    { getQuantidadeTransacoesUtiliza: 2, getUtilizaTipoTransacao: 1 },
  ],
  // Yes and no have their own numbers, or words, in several settings.
  [{ 'config.utilizaCombinacao': '1' }, { isUtilizaCombinacao: false }],
  [{ 'config.utilizaCombinacao': '3' }, { isUtilizaCombinacao: true }],
  [{ 'config.aceitaGrade': 'TRUE' }, { isAceitaGrade: false, getAceitaGrade: 'TRUE' }],
  [
    { 'config.aceitaGradeFechada': 'true', 'config.calculaIpiFrete': 'true' },
    { isAceitaGradeFechada: true, isCalculaIpiFrete: true },
  ],
  [{ 'config.aceitaDigitacaoVencimento': '1' }, { isAceitaDigitacaoVencimento: false }],
  [{ 'config.utilizaFaturamentoParcialPedidos': '2' }, { isUtilizaFaturamentoParcialPedidos: false }],
  [
    { 'config.bloqueiaQuantidadeMinimaVenda': '2', 'config.bloqueiaQuantidadeMultiplaVenda': '3' },
    {
      isBloqueiaQuantidadeMinimaProduto: true,
      isAlertaQuantidadeMinimaProduto: false,
      isBloqueiaQuantidadeMultiplaProduto: false,
      isAlertaQuantidadeMultiplaProduto: true,
    },
  ],
  [
    { 'config.aceitaDescontoEspecial': '2', 'config.aceitaDescontoEspecial2': '3' },
    { isAceitaDescontoEspecial: true, isAceitaDescontoEspecial2: false },
  ],
  [
    { 'config.percentualDescontoItem': '6' },
    { getPercentualDescontoItem: 6, isPercentualDescontoItemEspecialCliente: false },
  ],
  [
    { 'config.utilizaSaldoFlex': '4' },
    { getUtilizaSaldoFlex: '4', isUtilizaSaldoFlex: true, isUtilizaSaldoFlexBloqueio: true },
  ],
  [{ 'config.sistema.mobile.utilizaCheckin': '3' }, { getUtilizaCheckin: '3', isUtilizaCheckin: true }],
  [{ 'config.bloqueiaLimiteCredito': '2' }, { isAlertaLimiteCredito: true }],
  [{ 'config.descontoAcrescimoCondicaoPagamento': '7' }, { isBuscaDescontoAcrescimoCondicaoPagamento: true }],
  // Price lists.
  [
    { 'config.tipoListaPreco': '4', 'config.utilizaListaPreco': '5' },
    {
      isUtilizaListaPrecoCliente: false,
      isUtilizaListaPrecoClienteCarregaProdutosListaPadrao: true,
      isUtilizaListaPrecoClienteBuscaProdutos: { isUtilizaListaPrecoCliente: true, valor: 4 },
      isUtilizaListaPrecoSim: true,
      isUtilizaListaPrecoValorCif: true,
    },
  ],
  [{ 'config.percentualDescontoItem': '5' }, { isUtilizaListaPrecoCondicaoPagamento: true }],
  [
    { 'config.percentualDescontoItem': '5', 'config.utilizaListaPrecoCondicaoPagamento': '2' },
    { isUtilizaListaPrecoCondicaoPagamento: false },
  ],
  // Decimal values.
  [{ 'empresa.percentualIcms': '17,5' }, { getEmpresaPercentualIcms: 17.5 }],
  [
    { 'config.valorMinimoParcela': '150.5', 'config.validaValorParcelaMinima': '1.5' },
    { getValorMinimoParcela: 150.5, isValidaValorParcelaMinima: true },
  ],
  [{ 'config.valorMinimoPedido': '150,00' }, { getValorMinimoPedido: '150,00' }],
  // Pictures: the older key stands in for an absent or empty one only.
  [{ 'config.exibeImagemProduto': '1' }, { getExibeImagemProduto: 1 }],
  [{ 'config.exibeImagemProduto': '1', 'config.sistema.mobile.exibeImagemProduto': '' }, { getExibeImagemProduto: 1 }],
  [{ 'config.exibeImagemProduto': '1', 'config.sistema.mobile.exibeImagemProduto': '0' }, { getExibeImagemProduto: 0 }],
]

test.each(casos)('rows %j', async (linhas, esperado) => {
  for (const [chave, valor] of Object.entries(linhas)) await grava(chave as ChaveConfiguracao, valor)
  const nomes = Object.keys(esperado) as NomeConfiguracao[]
  expect(await Configuracoes.busca(...nomes)).toEqual(esperado)
  Configuracoes.clearConfiguracao()
  for (const nome of nomes) expect([nome, await Configuracoes[nome]()]).toEqual([nome, esperado[nome]])
})

test('serves a value from memory until the cache is cleared, but looks again for what was missing', async () => {
  await grava('config.utilizaComposicao', '1')
  expect([await Configuracoes.isUtilizaComposicao(), await Configuracoes.getRevisao()]).toEqual([true, 0])
  await grava('config.utilizaComposicao', '2')
  await grava('config.sistema.mobile.revisao', '42')
  expect([await Configuracoes.isUtilizaComposicao(), await Configuracoes.getRevisao()]).toEqual([true, 42])
  Configuracoes.clearConfiguracao()
  expect(await Configuracoes.isUtilizaComposicao()).toBe(false)
})

test('a read under way while the cache is cleared does not fill the new one', async () => {
  await grava('config.utilizaComposicao', '1')
  const antiga = Configuracoes.isUtilizaComposicao()
  Configuracoes.clearConfiguracao()
  expect(await antiga).toBe(true)
  await grava('config.utilizaComposicao', '2')
  expect(await Configuracoes.isUtilizaComposicao()).toBe(false)
})

test('sees what the lender of a connection wrote, and forgets it with the loan', async () => {
  const conexao = await BaseDados.criaConexaoTransacao()
  Configuracoes.setConexao(conexao)
  await BaseDados.gravar('Configuracoes', { chave: 'config.utilizaComposicao', valor: '1' }, conexao)
  expect(await Configuracoes.isUtilizaComposicao()).toBe(true)
  await BaseDados.rollback(conexao)
  Configuracoes.removeConexao()
  expect(await Configuracoes.isUtilizaComposicao()).toBe(false)
})

test('a failed read is a failure, not the default', async () => {
  await BaseDados.execute('DROP TABLE Configuracoes')
  await expect(Configuracoes.isUtilizaComposicao()).rejects.toBeDefined()
  await expect(Configuracoes.busca('getRevisao')).rejects.toBeDefined()
})
