/** The catalogue: products with groups, brands, sizes, boxes, colours and stock. */
import type { Imagem, Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { ean } from './documentos'
import {
  CORES,
  detalhes,
  type Figura,
  GRADES,
  GRUPOS,
  type Grupo,
  LINHAS,
  type Linha,
  MARCAS,
  TAMANHOS,
} from './mostruario'
import { semAcentos } from './nomes'
import type { Sorteio } from './sorteio'

/**
 * Other columns of the row come in through Registro without a type of their own, which is why
 * quantidadeEstoque needs a cast where stock is summed. A field belongs here once typed code reads
 * it.
 */
export interface Produto extends Registro {
  idProduto: number
  /**
   * Already rounded to casasDecimaisPreco: three places for goods sold by the metre, two for the
   * rest.
   */
  preco: number
  casasDecimaisPreco: number
  percentualIpi: number
  pesoLiquido: number
  custoMercadoria: number
  quantidadeMultiplaVenda: number
  /**
   * Counts from 1 into GRADES; null when the group has no grid or the product comes after
   * COMPLETOS.
   */
  idGrade: number | null
  /**
   * A place in the grid, not a size: places count from 1, both ends are included, and both ends
   * are null together.
   */
  gradeInicial: number | null
  gradeFinal: number | null
}

/**
 * The list in produtos is the very array that tabelas.Produto holds, so a change to a product
 * shows in both.
 */
export interface Catalogo {
  produtos: Produto[]
  tabelas: Record<string, Registro[]>
  imagens: Imagem[]
  /** How to draw a picture, by its name. */
  figuras: Map<string, { figura: Figura; cor: string }>
}

/** Measurements need many products and prices; sizes, colours and pictures stop growing here. */
const COMPLETOS = 1_500

/** Nobody has worked out its cost yet. */
const PRODUTO_SEM_CUSTO = 7

/**
 * The position plus 1 becomes idTipoEmbalagem, so a new entry goes at the end. A group's unit has
 * to appear here as a sigla, or its products get type 0.
 */
const EMBALAGENS = [
  ['Unidade', 'UN'],
  ['Par', 'PR'],
  ['Dúzia', 'DZ'],
  ['Metro', 'M'],
]

export function criaCatalogo(sorteio: Sorteio, calendario: Calendario, quantidade: number): Catalogo {
  const produtos: Produto[] = []
  const combinacoes: Registro[] = []
  const aplicacoes: Registro[] = []
  const estoque: Registro[] = []
  const gradesFechadas: Registro[] = []
  const itensGradeFechada: Registro[] = []
  const bloqueios: Registro[] = []
  // Runs on over all products, so that a box number is unique in the whole catalogue and not just
  // within its product.
  let ultimaCaixa = 0
  const imagens: Imagem[] = []
  const figuras: Catalogo['figuras'] = new Map()
  // Read before it is raised: the first product of a group gets 0, and batiza turns this count
  // into a name.
  const feitos = new Map<Grupo, number>()
  // Each group's position is repeated as often as its parte says, so a group with 3 has three
  // entries to be drawn where a group with 1 has one.
  const partes = GRUPOS.flatMap((grupo, posicao) => Array<number>(grupo.parte).fill(posicao))

  for (let idProduto = 1; idProduto <= quantidade; idProduto++) {
    // The first products go round the groups, so that even a tiny company has some of each.
    const posicao = idProduto <= GRUPOS.length ? idProduto - 1 : sorteio.um(partes)
    const grupo = GRUPOS[posicao]
    const feito = feitos.get(grupo) ?? 0
    feitos.set(grupo, feito + 1)
    const completo = idProduto <= COMPLETOS
    const produto = criaProduto(sorteio, calendario, { idProduto, grupo, idGrupoProduto: posicao + 1, feito, completo })
    produtos.push(produto)

    // Combination 0 stands for the product as a whole, whatever its colours. The product's own
    // total is the sum of these rows, so both must be changed together.
    for (const [local, saldo] of saldos(sorteio, produto)) {
      estoque.push({ idProduto, idCombinacao: 0, idLocalEstoque: local, quantidade: saldo })
      produto.quantidadeEstoque = (produto.quantidadeEstoque as number) + saldo
    }
    // Stock comes before this line because every product needs it; pictures, colours, descriptions
    // of use and boxes are left to the first COMPLETOS products.
    if (!completo) continue

    const cores = sorteio.alguns(CORES, grupo.unidade === 'M' || sorteio.chance(0.4) ? 1 : sorteio.inteiro(2, 4))
    desenha('Produto', { idProduto }, cores[0][1])
    // A single colour makes no combination, only the product's picture. Three colours make three
    // combinations and four pictures, as the product's own picture repeats the first colour.
    if (cores.length > 1) {
      cores.forEach(([descricao, cor], indice) => {
        const idCombinacao = indice + 1
        // The first three colours are always active; only a fourth can be switched off.
        const ativo = idCombinacao < 4 || sorteio.chance(0.7)
        combinacoes.push({
          idProduto,
          idCombinacao,
          descricao,
          codigo: `C${String(idCombinacao).padStart(2, '0')}`,
          ativo,
        })
        desenha('Combinacao', { idProduto, idCombinacao }, cor)
      })
    }
    if (sorteio.chance(0.25)) aplicacoes.push({ idProduto, aplicacao: aplicacao(sorteio, grupo) })
    fechaGrades(produto, grupo)
    if (produto.gradeFinal && sorteio.chance(0.03)) {
      // Odd products have their last size blocked, even ones their first.
      bloqueios.push({ idProduto, ocorrencia: idProduto % 2 ? produto.gradeFinal : produto.gradeInicial })
    }

    // The name is built from the key, as in combinacao-12-3.png, and links the row in imagens to
    // its drawing in figuras. It must stay unique, or one drawing would replace another in the
    // map.
    function desenha(entidade: Imagem['entidade'], chave: Record<string, number>, cor: string) {
      const nome = `${entidade.toLowerCase()}-${Object.values(chave).join('-')}.png`
      imagens.push({ entidade, chave, sequencia: imagens.length + 1, nome })
      figuras.set(nome, { figura: grupo.figura, cor })
    }
  }

  /** The boxes in which the sizes of a product are packed. */
  function fechaGrades({ idProduto, idGrade, gradeInicial, gradeFinal }: Produto, { unidade, semCaixa }: Grupo) {
    if (!idGrade || !gradeInicial || !gradeFinal) return
    const lugares = Array.from({ length: gradeFinal - gradeInicial + 1 }, (_, indice) => gradeInicial + indice)
    // A dot in the grid marks a place without a size, and nothing may be packed there. Grids and
    // places count from 1, hence both subtractions.
    const tamanhos = lugares.filter((lugar) => GRADES[idGrade - 1].tamanhos[lugar - 1] !== '.')
    // Pairs whose number divides by 3 come in two boxes, so product 63 has one of 12 and one of
    // 24; the others have just the box of 12.
    for (const total of unidade === 'PR' && idProduto % 3 === 0 ? [12, 24] : [12]) {
      // The number is used up even when the group has no boxes, which leaves gaps in the table.
      const idGradeFechada = ++ultimaCaixa
      if (semCaixa) continue
      const nome = `Caixa ${total} ${unidade === 'PR' ? 'pares' : 'peças'}`
      gradesFechadas.push({ idGradeFechada, idProduto, idGrade, gradeFechada: nome })
      reparte(total, tamanhos.length).forEach((quantidade, indice) => {
        // Sizes that get nothing have no row, and sequencia is the place in the grid rather than
        // the position among the sizes packed.
        if (quantidade) itensGradeFechada.push({ idGradeFechada, sequencia: tamanhos[indice], quantidade })
      })
    }
  }

  return {
    produtos,
    imagens,
    figuras,
    tabelas: {
      GrupoProduto: GRUPOS.map(({ nome, subgrupos, ajuste }, posicao) => ({
        idGrupoProduto: posicao + 1,
        descricao: nome,
        percentualDescontoAcrescimo: ajuste ?? 0,
        SubgrupoProduto: subgrupos.map((descricao, indice) => ({
          idGrupoProduto: posicao + 1,
          idSubgrupoProduto: indice + 1,
          descricao,
        })),
      })),
      Linha: LINHAS.map((nome, i) => ({ idLinha: i + 1, descricao: nome.replace('*', 'a') })),
      Marca: MARCAS.map((descricao, posicao) => ({ idMarca: posicao + 1, descricao })),
      TipoEmbalagem: EMBALAGENS.map(([descricao, sigla], i) => ({ idTipoEmbalagem: i + 1, descricao, sigla })),
      Grade: GRADES.map(({ nome }, posicao) => ({ idGrade: posicao + 1, descricao: nome })),
      GradeItem: GRADES.flatMap(({ tamanhos }, posicao) =>
        tamanhos.map((codigo, indice) => ({ idgrade: posicao + 1, sequencia: indice + 1, codigo })),
      ),
      LocalEstoque: [
        { idLocalEstoque: 1, descricao: 'Expedição Novo Hamburgo' },
        { idLocalEstoque: 2, descricao: 'Depósito Joinville' },
      ],
      Produto: produtos,
      ProdutoAplicacao: aplicacoes,
      Combinacao: combinacoes,
      ItemCombinacao: composicoes(produtos),
      GradeFechada: gradesFechadas,
      GradeFechadaItem: itensGradeFechada,
      BloqueioVendaGrade: bloqueios,
      Estoque: estoque,
    },
  }
}

interface Receita {
  idProduto: number
  grupo: Grupo
  idGrupoProduto: number
  /** How many products the group already has. */
  feito: number
  /**
   * False leaves the product without a grid and therefore without sizes.
   */
  completo: boolean
}

function criaProduto(sorteio: Sorteio, calendario: Calendario, receita: Receita): Produto {
  const { idProduto, grupo, idGrupoProduto, feito, completo } = receita
  const { nome, modelo, linha } = batiza(grupo, feito)
  const [barato, caro] = grupo.preco
  // The group's price range is cut into equal steps, one for each model, and the draw picks a
  // point within the step. From 50 to 150 with five models, model 2 and a draw of 0.5 give 50 +
  // 100 * 2.5 / 5 = 100.
  const degrau = barato + ((caro - barato) * (modelo + sorteio.real())) / grupo.modelos.length
  // Goods by the metre keep three decimals. Others go to the nearest ten less 0.1, so 104 becomes
  // 99.9, and nothing costs less than 9.9.
  const preco =
    grupo.unidade === 'M' ? arredonda(degrau, 3) : arredonda(Math.max(Math.round(degrau / 10) * 10, 10) - 0.1)
  const porUnidade = grupo.unidade === 'DZ' ? 12 : 1
  const idGrade = grupo.grade && completo ? grupo.grade[linha === 3 ? 1 : 0] : null
  // TAMANHOS is looked up by the grid's number itself, then by line; without an entry both ends
  // stay null.
  const [gradeInicial, gradeFinal] = (idGrade && TAMANHOS[idGrade][linha]) || [null, null]
  const unidade = grupo.unidade ?? 'UN'
  // Stock starts at 0 and is filled in by criaCatalogo. The first product of each group is never
  // inactive, and only products without a grid can be bound to multiples of 6.
  return {
    idProduto,
    descricao: nome,
    referencia: `${semAcentos(grupo.nome).slice(0, 2).toUpperCase()}${1000 + idProduto}`,
    inativo: idProduto > GRUPOS.length && sorteio.chance(0.02),
    unidade,
    codigoEan: ean(idProduto),
    preco,
    casasDecimaisPreco: grupo.unidade === 'M' ? 3 : 2,
    casasDecimaisQuantidade: grupo.unidade === 'M' ? 2 : 0,
    quantidadePorUnidade: porUnidade,
    quantidadeMinimaVenda: sorteio.chance(0.08) ? 3 : 0,
    quantidadeMultiplaVenda: !idGrade && sorteio.chance(0.15) ? 6 : 0,
    quantidadeEstoque: 0,
    quantidadeReguladora: idProduto % 10 ? 24 : 0,
    custoMercadoria: arredonda((idProduto === PRODUTO_SEM_CUSTO ? 0 : preco) * (0.44 + sorteio.real() * 0.3)),
    descontoMaximo: sorteio.um([10, 15, 15, 20]),
    acrescimoMaximo: 30,
    pesoLiquido: grupo.peso,
    // Sold by length: the price grows with the measure that is typed.
    indiceCurso: grupo.unidade === 'M' && modelo === 0 ? 0.15 : 0,
    tipo: 1,
    classificacaoFiscal: grupo.ncm,
    ncmPa34: 2,
    percentualIcms: 17,
    percentualIpi: grupo.ipi ?? 0,
    tipoTributacaoIpi: grupo.ipi ? 1 : 2,
    idGrupoProduto,
    idSubgrupoProduto: (modelo % grupo.subgrupos.length) + 1,
    idMarca: linha === 3 ? MARCAS.length : sorteio.inteiro(1, MARCAS.length - 1),
    idLinha: linha,
    idTipoEmbalagem: EMBALAGENS.findIndex(([, sigla]) => sigla === unidade) + 1,
    idGrade,
    gradeInicial,
    gradeFinal,
    dataLancamento: calendario.dia(-sorteio.inteiro(5, 900)),
  }
}

/** Goes through every model, detail and line of a group before a name comes up again. */
function batiza(grupo: Grupo, feito: number): { nome: string; modelo: number; linha: Linha } {
  const { modelos, linhas, genero } = grupo
  const enfeites = detalhes(grupo)
  // Models change fastest and volta counts the finished rounds: with four models, the product with
  // feito 13 has model 1 in round 3.
  const modelo = feito % modelos.length
  const volta = Math.floor(feito / modelos.length)
  const linha = linhas[(volta + Math.floor(volta / enfeites.length)) % linhas.length]
  // Goes up by one after as many rounds as details times lines: with three details and two lines,
  // round 6 opens collection 2.
  const colecao = Math.floor(volta / (enfeites.length * linhas.length)) + 1
  const nome = [
    modelos[modelo],
    enfeites[(volta + modelo) % enfeites.length],
    linhas.length > 1 && LINHAS[linha - 1],
    colecao > 1 && `Coleção ${colecao}`,
  ]
  return { nome: nome.filter(Boolean).join(' ').replaceAll('*', genero), modelo, linha }
}

function saldos(sorteio: Sorteio, { idProduto }: Produto): [local: number, quantidade: number][] {
  // The second chance is drawn only when the first fails, so about 7% have nothing, 11% run low
  // and the rest are well stocked. A 0 here also empties the second place, so such a product is
  // out of stock everywhere.
  const primeiro = sorteio.chance(0.07) ? 0 : sorteio.chance(0.12) ? sorteio.inteiro(3, 20) : sorteio.inteiro(30, 900)
  return idProduto % 4
    ? [[1, primeiro]]
    : [
        [1, primeiro],
        [2, primeiro && sorteio.inteiro(0, 120)],
      ]
}

/** Most of a box goes to the middle sizes. */
function reparte(total: number, tamanhos: number): number[] {
  // Weights rise towards the middle: five sizes weigh 1, 2, 3, 2, 1, and a box of 12 is first
  // split into 1, 2, 4, 2, 1.
  const pesos = Array.from({ length: tamanhos }, (_, indice) => 1 + Math.min(indice, tamanhos - 1 - indice))
  const soma = pesos.reduce((a, b) => a + b, 0)
  const partes = pesos.map((peso) => Math.floor((total * peso) / soma))
  const meio = Math.floor(tamanhos / 2)
  // Rounding down leaves some over, and the middle takes it so that the box holds exactly its
  // total: the 4 above becomes 6.
  partes[meio] += total - partes.reduce((a, b) => a + b, 0)
  return partes
}

/** Kits name the products that they are made of. */
function composicoes(produtos: Produto[]): Registro[] {
  const avulsas = produtos.filter(({ descricao }) => /^Meia /.test(String(descricao)))
  // Each kit takes three neighbours, starting one further than the kit before and wrapping round:
  // of five, the fourth kit gets indexes 3, 4 and 0. The Set drops repeats when there are fewer
  // than three.
  return produtos
    .filter(({ descricao }) => /^Kit /.test(String(descricao)))
    .flatMap(({ idProduto }, posicao) =>
      [...new Set([0, 1, 2].map((parte) => avulsas[(posicao + parte) % avulsas.length]))].map((item) => ({
        idProduto,
        idCombinacao: 0,
        idItem: item.idProduto,
        quantidade: 1,
      })),
    )
}

function aplicacao(sorteio: Sorteio, { unidade, nome }: Grupo): string {
  if (unidade === 'M') return 'Para confecção e consertos. Corte a quente para não desfiar.'
  const uso = sorteio.um(['o dia a dia', 'o trabalho', 'viagens', 'passeios ao ar livre', 'a meia-estação'])
  const cuidado =
    unidade === 'PR'
      ? 'Limpe com pano úmido e seque à sombra.'
      : 'Lave do avesso, em água fria, e seque à sombra. Não use alvejante.'
  return `${nome} para ${uso}. ${cuidado}`
}
