/*
 * Checks that the demonstration company means to the app what its scenarios intend. The first test
 * builds a company for each scenario, opens its data as the app would have it, and puts yes-or-no
 * questions to the app's own `Configuracoes`, so the raw numbers are judged by the code that reads
 * them. The second stays with the generated rows and looks for the customer who shows agreed
 * prices beside a price list.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { expect, it } from 'vitest'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { NomeCenario } from './cenarios'
import { COM_PRECOS_PROPRIOS } from './geracao/exemplos'
import { LISTA } from './geracao/precos'
import { SEM_LISTA } from './geracao/representantes'
import { criaEmpresa } from './index'

/**
 * Only names in `Configuracoes` that begin with `is`, so a misspelt question already fails the
 * type check.
 */
type Pergunta = Extract<keyof typeof Configuracoes, `is${string}`>

// Yes and no are numbered differently from setting to setting, and a misspelt key would pass unseen.
it.each<[NomeCenario, sim: Pergunta[], nao: Pergunta[]]>([
  [
    'caixas',
    [
      'isAceitaGradeFechada',
      'isExibeHistoricoBrowserProduto',
      'isUtilizaListaPrecoCondicaoPagamento',
      'isBloqueiaSelecaoProdutosSemEstoque',
      'isBloqueiaQuantidadeMinimaProduto',
      'isBloqueiaQuantidadeMultiplaProduto',
      'isItensRepetidosPedidoBloqueia',
      'isUtilizaSaldoFlexBloqueio',
      'isAceitaBotaoCalculo',
      'isCondicaoPagamentoPermiteAVista',
    ],
    [],
  ],
  [
    'misto',
    ['isUtilizaMixProdutos', 'isUtilizaListaPromocionalValorFixo', 'isAceitaDataEntregaItem'],
    ['isTipoTransacaoUnicaPedido', 'isAceitaGrade', 'isCalculaTributacao'],
  ],
  [
    'precosCliente',
    ['isUtilizaListaPrecoClienteCarregaProdutosForaLista', 'isUtilizaModoScanner', 'isAceitaGrade'],
    [],
  ],
  [
    'minimo',
    ['isUtilizaListaPrecoClienteCarregaProdutosListaPadrao', 'isUtilizaListaPrecoSim'],
    ['isUtilizaSaldoFlex'],
  ],
])('the phone reads the set %s as it is meant', async (cenario, sim, nao) => {
  // Only settings are asked about, so one customer and one product are enough.
  await abreDadosEmpresa(criaEmpresa({ cenario, clientes: 1, produtos: 1 }))
  // A yes may be any truthy answer, but a no must be exactly false: undefined would not pass. The
  // question's name is given to `expect` so that a failure tells which one it was.
  for (const pergunta of sim) expect(await Configuracoes[pergunta](), pergunta).toBeTruthy()
  for (const pergunta of nao) expect(await Configuracoes[pergunta](), pergunta).toBe(false)
})

// Run with a small and a larger company, since the example must be there whatever number of
// customers is asked for.
it.each([5, 300])('with %i customers, one without a bound representative has own prices and a list', (clientes) => {
  const empresa = criaEmpresa({ clientes, produtos: 20 })
  // Takes the first agreed price that this representative receives; if there is none, the
  // destructuring throws and the test fails.
  const [{ idCliente }] = empresa.linhas('FaixaListaPrecoCliente', SEM_LISTA)
  expect(empresa.busca('Cliente', { idCliente })).toMatchObject({
    razaoSocial: COM_PRECOS_PROPRIOS,
    idListaPreco: LISTA.PADRAO,
  })
})
