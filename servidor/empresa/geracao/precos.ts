/** Price lists with quantity ranges and promotions. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import type { Cliente } from './clientes'
import { GRUPOS } from './mostruario'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'

export const LISTA = {
  PADRAO: 1,
  ATACADO: 2,
  REDE: 3,
  PONTA_DE_ESTOQUE: 4,
  COMODATO: 5,
  VENCIDA: 6,
  NORTE: 7,
  INATIVA: 8,
  ULTIMO_DIA: 9,
} as const

/** Above every quantity that is ever ordered. */
const SEM_LIMITE = 999_999

const FRETES = [
  'tipoFretePago',
  'tipoFreteApagar',
  'tipoFreteSemTipo',
  'tipoFreteRedespachoPago',
  'tipoFreteRedespachoApagar',
  'tipoFreteRedespachoSemTipo',
] as const

/** Sold in boxes of 12 and of 24 pairs: four dozens reach a range of its promotion that no box reaches alone. */
const PROMOCAO_EM_CAIXAS = 63

interface Lista {
  descricao: string
  /** Upper bound of each range and its price in relation to the product's own. */
  faixas: [ate: number, fator: number][]
  entra?(produto: Produto): boolean
  quantidadeMinima?: number
  semDesconto?: boolean
  /** Kinds of freight for which the list can't be used. */
  recusa?: (typeof FRETES)[number][]
  inativa?: boolean
  /** Distance of the last day from today. */
  validade?: number
}

const PADRAO: Lista = {
  descricao: 'Tabela Padrão',
  faixas: [
    [11, 1],
    [47, 0.96],
    [SEM_LIMITE, 0.92],
  ],
}

/** By their numbers, from 1. */
const LISTAS: Lista[] = [
  PADRAO,
  {
    descricao: 'Atacado',
    faixas: [
      [23, 0.95],
      [SEM_LIMITE, 0.88],
    ],
    quantidadeMinima: 6,
  },
  { descricao: 'Redes e magazines', faixas: [[SEM_LIMITE, 0.9]] },
  {
    descricao: 'Ponta de estoque',
    // Larger quantities cost what the product costs without a list.
    faixas: [[60, 0.7]],
    entra: ({ idProduto }) => idProduto % 8 === 3,
    semDesconto: true,
    recusa: ['tipoFretePago', 'tipoFreteRedespachoPago'],
  },
  { descricao: 'Comodato e amostras', faixas: [[SEM_LIMITE, 1]], entra: ({ idProduto }) => idProduto % 20 === 5 },
  {
    descricao: 'Tabela anterior',
    faixas: [[SEM_LIMITE, 0.97]],
    entra: ({ idProduto }) => idProduto % 20 === 7,
    validade: -20,
  },
  {
    descricao: 'Norte, com redespacho',
    faixas: [[SEM_LIMITE, 1.06]],
    entra: ({ idProduto }) => idProduto % 4 === 1,
    recusa: ['tipoFreteApagar', 'tipoFreteSemTipo', 'tipoFreteRedespachoApagar', 'tipoFreteRedespachoSemTipo'],
    validade: 90,
  },
  {
    descricao: 'Feira de inverno',
    faixas: [[SEM_LIMITE, 0.8]],
    entra: ({ idProduto }) => idProduto % 20 === 9,
    inativa: true,
  },
  {
    descricao: 'Oferta do dia',
    faixas: [[SEM_LIMITE, 0.93]],
    entra: ({ idProduto }) => idProduto % 20 === 17,
    validade: 0,
  },
]

/** What the standard list asks for a product, without its promotions. */
export function precoPadrao(produto: Produto, quantidade: number): number {
  const [, fator] = PADRAO.faixas.find(([ate]) => ate >= quantidade) ?? [0, 1]
  return parteDoPreco(produto, fator)
}

const parteDoPreco = ({ preco, casasDecimaisPreco }: Produto, fator: number) =>
  arredonda(preco * fator, casasDecimaisPreco)

/** The more of a group, the larger the discount that may be given on it. */
const MAIS_DESCONTO: [number, number][] = [
  [23, -5],
  [119, -10],
  [SEM_LIMITE, -15],
]

/** Prices until there are at least `minimo` of them, items and ranges counted together. */
export function criaPrecos(sorteio: Sorteio, calendario: Calendario, produtos: Produto[], minimo: number) {
  const itens: Registro[] = []
  const faixas: Registro[] = []
  const listas: Registro[] = []

  for (const [posicao, lista] of LISTAS.entries()) {
    const idListaPrecoProduto = posicao + 1
    abre(idListaPrecoProduto, lista)
    for (const produto of produtos) {
      if (!lista.entra || lista.entra(produto)) poeNaLista(idListaPrecoProduto, lista, produto)
    }
  }
  while (itens.length + faixas.length < minimo) {
    const idListaPrecoProduto = listas.length + 1
    const descricao = `Regional ${idListaPrecoProduto - LISTAS.length}`
    const regional: Lista = { descricao, faixas: [[SEM_LIMITE, 1.03]] }
    abre(idListaPrecoProduto, regional)
    for (const produto of produtos) {
      if (itens.length + faixas.length >= minimo) break
      poeNaLista(idListaPrecoProduto, regional, produto)
    }
  }

  function abre(idListaPrecoProduto: number, { descricao, inativa, validade, recusa = [] }: Lista) {
    listas.push({
      idListaPrecoProduto,
      descricao,
      ativo: inativa ? 0 : 1,
      dataValidade: validade === undefined ? null : calendario.dia(validade),
      ...Object.fromEntries(FRETES.map((frete) => [frete, !recusa.includes(frete)])),
    })
  }

  /** In days from today: some promotions have just ended. */
  function distanciaFimPromocao(idProduto: number): number | undefined {
    if (idProduto === PROMOCAO_EM_CAIXAS) return 20
    if (idProduto % 12 !== 4) return undefined
    return idProduto % 36 === 4 ? -3 : sorteio.inteiro(5, 40)
  }

  function poeNaLista(idListaPrecoProduto: number, lista: Lista, produto: Produto) {
    const { idProduto } = produto
    const fimPromocao = lista === PADRAO ? distanciaFimPromocao(idProduto) : undefined
    // Here and there a product has left the wholesale list, or is about to.
    const saida = idListaPrecoProduto === LISTA.ATACADO ? idProduto % 40 : 0
    itens.push({
      idListaPrecoProduto,
      idProduto,
      ativo: saida === 10 ? 0 : 1,
      dataValidade: saida === 20 ? calendario.dia(-5) : saida === 30 ? calendario.dia(45) : null,
      preco: parteDoPreco(produto, lista.faixas[0][1]),
      aceitaDesconto: lista.semDesconto ? 2 : 1,
      percentualDescontoMaximo: idProduto % 10 ? 12 : 5,
      percentualAcrescimoMaximo: 25,
      precoSugeridoVenda: parteDoPreco(produto, 1.9),
      dataValidadePromocao: fimPromocao ? calendario.dia(fimPromocao) : null,
      quantidadeMinimaPedido: lista.quantidadeMinima ?? 0,
    })
    lista.faixas.forEach(([faixa, fator], indice) => {
      faixas.push({
        idListaPrecoProduto,
        idProduto,
        sequencia: indice + 1,
        faixa,
        preco: parteDoPreco(produto, fator),
        precoPromocional: fimPromocao ? parteDoPreco(produto, fator * 0.85) : 0,
      })
    })
  }

  return {
    ListaPrecoProduto: listas,
    ItemListaPrecoProduto: itens,
    FaixaListaPrecoProduto: faixas,
    ListaPrecoValorFixo: [{ idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }],
    ListaPrecoCadastroClientes: [{ idListaPrecoProduto: LISTA.PADRAO }, { idListaPrecoProduto: LISTA.ATACADO }],
    ItemListaPrecoGrupoProduto: GRUPOS.map((_, posicao) => ({
      idListaPreco: LISTA.PADRAO,
      idGrupoProduto: posicao + 1,
      ativo: 1,
    })),
    FaixaListaPrecoGrupoProduto: GRUPOS.flatMap(({ limites = MAIS_DESCONTO }, posicao) =>
      limites.map(([faixa, percentualAcrescimoDesconto], indice) => ({
        idListaPreco: LISTA.PADRAO,
        idGrupoProduto: posicao + 1,
        sequencia: indice + 1,
        faixa,
        percentualAcrescimoDesconto,
      })),
    ),
  } satisfies Record<string, Registro[]>
}

/** By his place among all customers, from 0. */
export const temPrecosProprios = (ordem: number) => ordem % 15 === 0

/** Prices that single customers have agreed. */
export function precosDeClientes(sorteio: Sorteio, calendario: Calendario, clientes: Cliente[], produtos: Produto[]) {
  const itens: Registro[] = []
  const faixas: Registro[] = []
  for (const { idCliente } of clientes.filter((_, ordem) => temPrecosProprios(ordem)).slice(0, 100)) {
    for (const [posicao, produto] of sorteio.alguns(produtos.slice(0, 300), 12).entries()) {
      const chave = { idCliente, idProduto: produto.idProduto, idCombinacao: 0 }
      // The first of his agreements has ended, the second one will.
      const fim = [-10, 30][posicao]
      itens.push({ ...chave, dataValidade: fim ? calendario.dia(fim) : null })
      faixas.push({ ...chave, sequencia: 1, faixa: SEM_LIMITE, preco: parteDoPreco(produto, 0.85) })
    }
  }
  return { ItemListaPrecoCliente: itens, FaixaListaPrecoCliente: faixas }
}
