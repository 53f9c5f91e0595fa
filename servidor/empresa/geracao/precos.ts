/** Price lists with quantity ranges and promotions. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import type { Cliente } from './clientes'
import { GRUPOS } from './mostruario'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'

export const LISTA = { PADRAO: 1, ATACADO: 2, REDE: 3, PONTA_DE_ESTOQUE: 4, COMODATO: 5, VENCIDA: 6 } as const

/** Above every quantity that is ever ordered. */
const SEM_LIMITE = 999_999

interface Lista {
  descricao: string
  /** Upper bound of each range and its price in relation to the product's own. */
  faixas: [ate: number, fator: number][]
  entra?(produto: Produto): boolean
  quantidadeMinima?: number
}

const LISTAS: Lista[] = [
  {
    descricao: 'Tabela Padrão',
    faixas: [
      [11, 1],
      [47, 0.96],
      [SEM_LIMITE, 0.92],
    ],
  },
  {
    descricao: 'Atacado',
    faixas: [
      [23, 0.95],
      [SEM_LIMITE, 0.88],
    ],
    quantidadeMinima: 6,
  },
  { descricao: 'Redes e magazines', faixas: [[SEM_LIMITE, 0.9]] },
  { descricao: 'Ponta de estoque', faixas: [[SEM_LIMITE, 0.7]], entra: ({ idProduto }) => idProduto % 8 === 3 },
  { descricao: 'Comodato e amostras', faixas: [[SEM_LIMITE, 1]], entra: ({ idProduto }) => idProduto % 20 === 5 },
  { descricao: 'Tabela anterior', faixas: [[SEM_LIMITE, 0.97]], entra: ({ idProduto }) => idProduto % 20 === 7 },
]

/** Prices until there are at least `minimo` of them, items and ranges counted together. */
export function criaPrecos(sorteio: Sorteio, calendario: Calendario, produtos: Produto[], minimo: number) {
  const itens: Registro[] = []
  const faixas: Registro[] = []
  const listas: Registro[] = []

  for (const [posicao, lista] of LISTAS.entries()) {
    const idListaPrecoProduto = posicao + 1
    abre(idListaPrecoProduto, lista.descricao)
    for (const produto of produtos) {
      if (!lista.entra || lista.entra(produto)) poeNaLista(idListaPrecoProduto, lista, produto)
    }
  }
  while (itens.length + faixas.length < minimo) {
    const idListaPrecoProduto = listas.length + 1
    const regional: Lista = {
      descricao: `Regional ${idListaPrecoProduto - LISTAS.length}`,
      faixas: [[SEM_LIMITE, 1.03]],
    }
    abre(idListaPrecoProduto, regional.descricao)
    for (const produto of produtos) {
      if (itens.length + faixas.length >= minimo) break
      poeNaLista(idListaPrecoProduto, regional, produto)
    }
  }

  function abre(idListaPrecoProduto: number, descricao: string) {
    const retira = idListaPrecoProduto === LISTA.PONTA_DE_ESTOQUE
    listas.push({
      idListaPrecoProduto,
      descricao,
      ativo: 1,
      dataValidade: idListaPrecoProduto === LISTA.VENCIDA ? calendario.dia(-20) : null,
      // Clearance goods are sold without freight.
      tipoFretePago: !retira,
      tipoFreteApagar: true,
      tipoFreteSemTipo: true,
      tipoFreteRedespachoPago: !retira,
      tipoFreteRedespachoApagar: true,
      tipoFreteRedespachoSemTipo: true,
    })
  }

  function poeNaLista(idListaPrecoProduto: number, lista: Lista, { idProduto, preco }: Produto) {
    const emPromocao = idListaPrecoProduto === LISTA.PADRAO && idProduto % 12 === 4
    itens.push({
      idListaPrecoProduto,
      idProduto,
      ativo: 1,
      dataValidade: null,
      preco: arredonda(preco * lista.faixas[0][1]),
      aceitaDesconto: idListaPrecoProduto === LISTA.PONTA_DE_ESTOQUE ? 2 : 1,
      percentualDescontoMaximo: 12,
      percentualAcrescimoMaximo: 25,
      precoSugeridoVenda: arredonda(preco * 1.9),
      // Some promotions have just ended.
      dataValidadePromocao: emPromocao ? calendario.dia(idProduto % 36 === 4 ? -3 : sorteio.inteiro(5, 40)) : null,
      quantidadeMinimaPedido: lista.quantidadeMinima ?? 0,
    })
    lista.faixas.forEach(([faixa, fator], indice) => {
      faixas.push({
        idListaPrecoProduto,
        idProduto,
        sequencia: indice + 1,
        faixa,
        preco: arredonda(preco * fator),
        precoPromocional: emPromocao ? arredonda(preco * fator * 0.85) : 0,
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
    // The more of a group, the larger the discount that may be given on it.
    FaixaListaPrecoGrupoProduto: GRUPOS.flatMap((_, posicao) =>
      [
        [23, -5],
        [119, -10],
        [SEM_LIMITE, -15],
      ].map(([faixa, percentualAcrescimoDesconto], indice) => ({
        idListaPreco: LISTA.PADRAO,
        idGrupoProduto: posicao + 1,
        sequencia: indice + 1,
        faixa,
        percentualAcrescimoDesconto,
      })),
    ),
  } satisfies Record<string, Registro[]>
}

/** Prices that single customers have agreed. */
export function precosDeClientes(sorteio: Sorteio, clientes: Cliente[], produtos: Produto[]) {
  const itens: Registro[] = []
  const faixas: Registro[] = []
  for (const { idCliente } of clientes.filter((_, posicao) => posicao % 15 === 0).slice(0, 100)) {
    for (const { idProduto, preco } of sorteio.alguns(produtos.slice(0, 300), 12)) {
      const chave = { idCliente, idProduto, idCombinacao: 0 }
      itens.push({ ...chave, dataValidade: null })
      faixas.push({ ...chave, sequencia: 1, faixa: SEM_LIMITE, preco: arredonda(preco * 0.85) })
    }
  }
  return { ItemListaPrecoCliente: itens, FaixaListaPrecoCliente: faixas }
}
