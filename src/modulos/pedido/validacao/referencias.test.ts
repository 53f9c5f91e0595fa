import { gravaPedido, iniciaVendas } from '@testes/ferramentas/pedidos'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { textoDaFalha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { DadosDe, NomeEntidade } from '@/dados/db/Entidades'
import { Exportacao } from '@/sincronizacao/exportacao/Exportacao'
import { Pedido } from '../Pedido'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
})
beforeEach(() => empresa.servidor.controle.esqueceRequisicoes())
afterAll(() => empresa.fecha())

/** An order that refers to a row of each table. */
async function vende(): Promise<number> {
  const id = await gravaPedido([{ idProduto: 2 }, { idProduto: 1, idCombinacao: 1 }, { idProduto: 13, quantidade: 30 }])
  const [caixa] = await BaseDados.buscar('GradeFechada')
  await BaseDados.execute(
    'UPDATE Pedido SET id_Local_Cobranca = 1, id_Especie_Saida = 1, id_Transportador_Redespacho = 2, ' +
      'id_Desconto_Especial2 = 2, Percentual_Desconto_Especial2 = 2.5, id_Vendedor_Interno = 2 WHERE id_Pedido = ?',
    [id],
  )
  await BaseDados.execute('UPDATE ItemPedido SET id_Grade_Fechada = ? WHERE id_Pedido = ? AND Sequencia = 3', [
    caixa?.idGradeFechada ?? 0,
    id,
  ])
  return id
}

/** As the office does it; until the test has ended. */
async function exclui<N extends NomeEntidade>(entidade: N, chave?: DadosDe<N>): Promise<void> {
  const linhas = await BaseDados.buscar(entidade)
  onTestFinished(async () => void (await defineTabela(entidade, linhas)))
  await BaseDados.excluirAll(entidade, chave)
}

async function envia(): Promise<string | undefined> {
  const { inconsistencias } = await Exportacao.executaExportacaoPedidos(Sessao.perfil as PerfilLogado)
  return inconsistencias[0]?.replace(/<br\/>.*/, '')
}
const salva = async (idPedido: number) =>
  (await Pedido.carregar(idPedido)).regravar().then(
    () => undefined,
    (erro) => textoDaFalha(erro),
  )

it.each([
  [
    'Transportador',
    { idTransportador: 1 },
    'O transportador do pedido não existe mais!<br>Selecione outro em "ADICIONAIS".',
  ],
  [
    'Transportador',
    { idTransportador: 2 },
    'O redespacho do pedido não existe mais!<br>Selecione outro em "ADICIONAIS".',
  ],
  [
    'DescontoEspecial',
    {},
    'O desconto especial 2 (2,5%) não existe mais!<br>Abra "ADICIONAIS" e confirme para retirá-lo do pedido.',
  ],
  [
    'ListaPrecoProduto',
    {},
    'A lista de preço do pedido não existe mais!<br>Abra "ADICIONAIS", selecione outra e confirme.',
  ],
  [
    'Representante',
    { idRepresentante: 1 },
    'O seu cadastro de representante não existe mais!<br>Peça à empresa que o refaça e sincronize.',
  ],
  ['Produto', { idProduto: 2 }, 'O produto do item 1 - Código 2 não existe mais!<br>Exclua o item do pedido.'],
  [
    'Combinacao',
    { idProduto: 1 },
    'A combinação do item 2 - Camiseta Gola Redonda Lisa Masculina não existe mais!<br>Exclua o item e inclua outra combinação.',
  ],
  [
    'GradeFechada',
    {},
    'A grade fechada do item 3 - Bolsa Tiracolo Lisa Masculina não existe mais!<br>Exclua o item e inclua o produto novamente.',
  ],
] satisfies [NomeEntidade, object, string][])(
  'an order whose %s %j was deleted is refused with what to do, when it is sent and when it is saved',
  async (entidade, chave, recusa) => {
    const id = await vende()
    // Without lists of his own the representative may use any.
    if (entidade === 'ListaPrecoProduto') await exclui('ListaPrecoRepresentante')
    await exclui(entidade, chave)
    expect([await envia(), await salva(id)]).toEqual([recusa, recusa])
    await Pedido.excluir(id)
  },
)

describe('a deleted collection place or outbound type', () => {
  const IDS = { idLocalCobranca: 1, idEspecieSaida: 1 }
  beforeEach(async () => {
    await exclui('LocalCobranca')
    await exclui('EspecieSaida', { idEspecieSaida: 1 })
  })
  const enviado = () => {
    const [pedido] = empresa.servidor.controle.requisicoes().filter(({ requisicao }) => requisicao === 'POST pedido')
    return pedido?.corpo
  }

  it('holds back neither a waiting order nor a new one, which go without it', async () => {
    const id = await vende()
    expect(await envia()).toBeUndefined()
    expect(enviado()).toMatchObject({ idPedido: id, idTransportador: 1 })
    for (const campo of Object.keys(IDS)) expect(enviado()).not.toHaveProperty(campo)
    const novo = await gravaPedido([{ idProduto: 2 }])
    expect(await BaseDados.buscarPrimeiro('Pedido', { idPedido: novo })).toMatchObject({ idEspecieSaida: undefined })
    await Pedido.excluir(novo)
  })

  it('stays where the dictionary declares no key for it', async () => {
    const id = await vende()
    const { dado = '' } = (await BaseDados.buscarPrimeiro('Entidade', { nome: 'Pedido' })) ?? {}
    const define = (mudanca = {}) => BaseDadosEntidade.add({ ...JSON.parse(dado), ...mudanca }, BaseDados.getConexao())
    onTestFinished(() => define())
    define({ foreignKey: [] })
    expect([await salva(id), await envia()]).toEqual([undefined, undefined])
    expect(enviado()).toMatchObject(IDS)
  })

  it('is asked for anew where the company requires an outbound type', async () => {
    await configura({ 'config.aceitaEspecieSaida': 5 })
    const id = await vende().catch(textoDaFalha)
    expect(id).toBe('É necessário selecionar a espécie de saída!')
  })
})
