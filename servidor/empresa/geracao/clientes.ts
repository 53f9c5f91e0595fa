/** Customers with their contacts, credit and the representative who serves them. */
import type { Registro } from '../tipos'
import { arredonda } from './arredonda'
import type { Calendario } from './calendario'
import { CIDADES, type Cidade, ESTADOS } from './cidades'
import { CONDICOES_DE_CLIENTE } from './condicoes'
import { celular, cnpj, cpf, telefoneFixo } from './documentos'
import {
  criaExemplos,
  EXEMPLO,
  type Exemplo,
  exemploPrecosProprios,
  PRIMEIRO_CLIENTE,
  ULTIMO_EXEMPLO,
} from './exemplos'
import { endereco, nomeLoja, nomePessoa, SETORES, semAcentos } from './nomes'
import { LISTA, temPrecosProprios } from './precos'
import { SEM_LISTA, SO_LISTAS_ADICIONAIS, VENDEDORES } from './representantes'
import type { Sorteio } from './sorteio'

const PRIMEIRO_ERP = 5_001
/**
 * Customers for each seller after the first, whatever size is asked for.
 */
const DE_COLEGA = 15

/**
 * States not listed, such as BA or PE, fall into zone 3 where the customer is built.
 */
const ZONAS: Record<string, number> = {
  RS: 1,
  SC: 1,
  PR: 1,
  SP: 2,
  RJ: 2,
  MG: 2,
  ES: 2,
  DF: 4,
  GO: 4,
  MT: 4,
  MS: 4,
  AM: 5,
  PA: 5,
  RO: 5,
  RR: 5,
  AC: 5,
  AP: 5,
  TO: 5,
}

export interface Cliente extends Registro {
  idCliente: number
  idErp: number
  razaoSocial: string
  /**
   * Generation draws a position for every customer, but the type allows null, and the visits check
   * for it before they record a check-in.
   */
  latitude: number | null
  longitude: number | null
  idCondicaoPagamento: number | null
  idDescontoEspecial: number | null
  idDescontoEspecial2: number | null
  /**
   * Generated with a single row, whose debts start at 0.
   */
  ClienteLimiteCredito: Limite[]
}

/**
 * The two amounts are typed as plain numbers; the remaining columns are as loose as in any
 * Registro.
 */
type Limite = { valorDividaErp: number; valorPedidosPendente: number } & Registro

/** The customers of each representative, by his number. */
export type Carteiras = Map<number, Cliente[]>

/** As many customers for the first representative as asked for, and a few for each colleague. */
export function criaClientes(sorteio: Sorteio, calendario: Calendario, quantidade: number) {
  // Holds the customers of all portfolios in order of creation; its length gives the next customer
  // his number.
  const clientes: Cliente[] = []
  const carteiras: Carteiras = new Map()
  const vinculos: Registro[] = []
  // One set for the whole company, so that no document repeats between portfolios either.
  const documentos = new Set<number>()
  const exemplos = criaExemplos(calendario)

  // The order of VENDEDORES matters: the first one gets the requested quantity and the examples,
  // the others a fixed number of customers.
  for (const [posicao, { id, tipo, estados }] of VENDEDORES.entries()) {
    const cidades = CIDADES.filter(({ estado }) => estados.includes(estado))
    const carteira: Cliente[] = []
    carteiras.set(id, carteira)
    const total = posicao ? DE_COLEGA : quantidade
    for (let feito = 0; feito < total; feito++) {
      // Counts across portfolios: with 80 customers for the first seller, the next seller's first
      // customer has 80 here, and no number is given twice.
      const ordem = clientes.length
      const comAcordo = id === SEM_LISTA && temPrecosProprios(ordem)
      // Examples outside the first portfolio exist just for the representative SEM_LISTA, at the
      // positions that temPrecosProprios picks.
      const deColega = comAcordo ? exemploPrecosProprios(PRIMEIRO_CLIENTE + ordem) : undefined
      // Beyond the end of the examples this is undefined, and an ordinary customer is drawn.
      const exemplo = posicao ? deColega : exemplos[feito]
      // The demonstration's portfolio holds a few distant customers, for the rules of other states.
      const longe = !posicao && !exemplo && sorteio.chance(0.08)
      // A city is drawn even if the example names its own, which then takes precedence. An unknown
      // name in an example falls back to this one.
      const sorteada = longe ? sorteio.um(CIDADES) : sorteio.umDosPrimeiros(cidades)
      const cliente = criaCliente(sorteio, calendario, {
        ordem,
        cidade: CIDADES.find(({ nome }) => nome === exemplo?.cidade) ?? sorteada,
        exemplo,
        documentos,
      })
      clientes.push(cliente)
      carteira.push(cliente)
      vinculos.push({ idCliente: cliente.idCliente, idRepresentante: id, tipoRepresentante: tipo })
    }
  }
  // The second link may be added only if its customer exists. If the examples ran from 101 to 112,
  // say, 12 customers would be needed, and 12 > 112 - 101 holds while 11 does not. The customer
  // isn't put into the colleague's portfolio, so no visits or routes of the colleague come from
  // this link.
  if (quantidade > ULTIMO_EXEMPLO - PRIMEIRO_CLIENTE) {
    const colega = VENDEDORES[1].id
    vinculos.push({ idCliente: EXEMPLO.DE_DOIS_REPRESENTANTES, idRepresentante: colega, tipoRepresentante: 2 })
  }

  // The portfolios hold the same objects as the Cliente table, not copies. Every eighth customer,
  // at positions 7, 15, 23 and so on, gets an additional list under tipo '1'; the row with tipo
  // '2' names a representative instead.
  return {
    clientes,
    carteiras,
    tabelas: {
      Estado: Object.entries(ESTADOS).map(([idEstado, descricao]) => ({ idEstado, descricao })),
      Cidade: CIDADES.map(({ idCidade, nome, estado }) => ({ idCidade, descricao: nome, idestado: estado })),
      Cliente: clientes,
      ClienteRepresentante: vinculos,
      // They count for orders of representatives without lists of their own, and for every customer's product mix.
      ListasPrecoAdicionais: [
        { tipo: '2', idEntidade: SO_LISTAS_ADICIONAIS, idListaPreco: LISTA.REDE },
        ...clientes
          .filter((_, posicao) => posicao % 8 === 7)
          .map(({ idCliente }) => ({ tipo: '1', idEntidade: idCliente, idListaPreco: LISTA.ATACADO })),
      ],
    } satisfies Record<string, Registro[]>,
  }
}

interface Receita {
  ordem: number
  cidade: Cidade
  exemplo?: Exemplo
  /**
   * Shared by all calls and extended by each customer's document.
   */
  documentos: Set<number>
}

/**
 * Draws a complete customer and then lays the example's data over it. The draws follow the order
 * of the lines, so moving one changes the customers that a seed gives.
 */
function criaCliente(sorteio: Sorteio, calendario: Calendario, receita: Receita): Cliente {
  const { ordem, cidade, exemplo, documentos } = receita
  const idCliente = PRIMEIRO_CLIENTE + ordem
  // An example settles whether the customer is a person; otherwise about one in eight is.
  // Documents, trade name, group and several codes below follow from it.
  const pessoa = exemplo ? Boolean(exemplo.pessoa) : sorteio.chance(0.12)
  const dono = nomePessoa(sorteio)
  const loja = nomeLoja(sorteio)
  // A person trades under his first name: 'Ana Souza' becomes 'Ana Modas'.
  const fantasia = pessoa ? `${dono.split(' ')[0]} Modas` : loja.fantasia
  // Group 4 is for persons; of the others two thirds land in group 1. Group 3 is the one that also
  // gets an idHolding.
  const grupo = pessoa ? 4 : sorteio.um([1, 1, 1, 1, 2, 3])
  // The first contact is the owner, who alone gets an e-mail address; up to two more have names
  // and departments of their own.
  const contatos = Array.from({ length: sorteio.inteiro(1, 3) }, (_, indice) => ({
    idCliente,
    sequencia: indice + 1,
    ativo: true,
    nome: indice ? nomePessoa(sorteio) : dono,
    cargo: indice ? sorteio.um(SETORES).toUpperCase() : pessoa ? 'PAI/MÃE' : 'ENCARREGADO COMERCIAL/FINANCEIRO',
    telefone: telefone(sorteio, cidade),
    email: indice ? null : `${semAcentos(dono).slice(0, 24)}@correio.exemplo`,
    dataNascimento: sorteio.chance(0.4) ? calendario.dia(-sorteio.inteiro(9_000, 24_000)) : null,
  }))
  // Switches ipiSuspenso to 1 and fills in the suframa number with its expiry, from 40 days ago to
  // 300 days ahead, so that both expired and current ones occur.
  const daZonaFranca = cidade.nome === 'Manaus'
  // The postal code is the city's five digits and three drawn ones: 1010 and 45 give 1010045,
  // padded to '01010045'. The position moves at most about 0.012 degrees from the city's. The
  // example's data comes last and replaces whole fields, so a credit list given there must be
  // complete.
  return {
    idCliente,
    idErp: PRIMEIRO_ERP + ordem,
    situacao: sorteio.chance(0.03) ? 2 : 1,
    bloqueado: sorteio.chance(0.04),
    tipoInscricao: pessoa ? 'F' : 'J',
    cnpjCpf: documento(sorteio, pessoa, documentos),
    inscEstadual: pessoa ? 'ISENTO' : `${sorteio.inteiro(100, 999)}/${sorteio.inteiro(1_000_000, 9_999_999)}`,
    razaoSocial: pessoa ? dono : loja.razaoSocial,
    fantasia,
    descricao: `${fantasia}, ${cidade.nome}`,
    email: `contato@${semAcentos(fantasia).slice(0, 24)}.exemplo`,
    telefone: telefone(sorteio, cidade),
    cep: String(cidade.cep * 1000 + sorteio.inteiro(0, 899)).padStart(8, '0'),
    ...endereco(sorteio),
    cidade: cidade.nome,
    estado: cidade.estado,
    latitude: arredonda(cidade.latitude + (sorteio.real() - 0.5) * 0.024, 6),
    longitude: arredonda(cidade.longitude + (sorteio.real() - 0.5) * 0.024, 6),
    produtorRural: pessoa && sorteio.chance(0.2),
    contribuinteEstadual: !pessoa,
    enquadramentoSimples: !pessoa && sorteio.chance(0.6) ? 1 : 2,
    ipiSuspenso: daZonaFranca ? 1 : 2,
    tributacaoIpi: 1,
    clienteDispensaIcmsSt: 2,
    enquadraLei701496Bahia: cidade.estado === 'BA' ? 1 : 2,
    percentualCargaTributariaMediaIcmsMt: cidade.estado === 'MT' ? 7.5 : 0,
    suframa: daZonaFranca ? String(sorteio.inteiro(200_000_000, 209_999_999)) : null,
    dataValidadeSuframa: daZonaFranca ? calendario.dia(sorteio.inteiro(-40, 300)) : null,
    idGrupoCadastro: grupo,
    idZonaVenda: ZONAS[cidade.estado] ?? 3,
    idHolding: grupo === 3 ? sorteio.inteiro(1, 2) : null,
    // Without a list of his own a customer buys from any list of his representative.
    idListaPreco: sorteio.chance(0.6) ? null : sorteio.um([LISTA.PADRAO, LISTA.PADRAO, LISTA.ATACADO]),
    idCondicaoPagamento: sorteio.chance(0.1) ? null : sorteio.um(CONDICOES_DE_CLIENTE).id,
    idLocalCobranca: sorteio.chance(0.2) ? 2 : null,
    idTransportador: sorteio.chance(0.15) ? null : sorteio.inteiro(1, 6),
    tipoFrete: sorteio.inteiro(1, 2),
    idTransportadorRedespacho: longeDaFabrica(cidade) ? 5 : null,
    tipoFreteRedespacho: longeDaFabrica(cidade) ? 2 : null,
    idEspecieSaida: pessoa ? 2 : 1,
    tipoPedido: pessoa ? 1 : 3,
    idDescontoEspecial: sorteio.chance(0.15) ? sorteio.inteiro(1, 2) : null,
    idDescontoEspecial2: sorteio.chance(0.05) ? 3 : null,
    dataCadastro: calendario.dia(-sorteio.inteiro(30, 4000)),
    ClienteContato: contatos,
    ClienteObservacao: observacoes(sorteio, idCliente),
    ClienteLimiteCredito: [
      {
        idCliente,
        limiteCredito: sorteio.um([3, 5, 8, 10, 15, 20, 40]) * 1000,
        valorDividaErp: 0,
        valorPedidosPendente: 0,
        valorDivida: sorteio.chance(0.1) ? sorteio.inteiro(3, 18) * 100 : 0,
      },
    ],
    ...exemplo?.dados,
  }
}

/**
 * Draws again until the number is new and records it before returning. Both kinds of document
 * share the set.
 */
function documento(sorteio: Sorteio, pessoa: boolean, usados: Set<number>): number {
  const numero = pessoa ? cpf(sorteio) : cnpj(sorteio)
  if (usados.has(numero)) return documento(sorteio, pessoa, usados)
  usados.add(numero)
  return numero
}

const telefone = (sorteio: Sorteio, { ddd }: Cidade) =>
  sorteio.chance(0.5) ? celular(ddd, sorteio.inteiro(0, 9_999_999)) : telefoneFixo(ddd, sorteio.inteiro(0, 999_999))

/**
 * True north of 15 degrees south: Salvador at -12.960 counts, Brasília at -15.794 doesn't. Such
 * customers get a second carrier.
 */
const longeDaFabrica = ({ latitude }: Cidade) => latitude > -15

/**
 * About three in ten customers have one remark; the rest get an empty list rather than null, so
 * the nested table is always present.
 */
function observacoes(sorteio: Sorteio, idCliente: number): Registro[] {
  if (!sorteio.chance(0.3)) return []
  const observacao = sorteio.um([
    'Recebe mercadoria só pela manhã.',
    'Confirmar pedido por telefone antes de faturar.',
    'Prefere visita às terças-feiras.',
    'Etiquetar as caixas com o número da ordem de compra.',
    'Fecha para balanço na última semana do mês.',
    'Pede sempre a grade completa.',
  ])
  return [{ idCliente, observacao }]
}
