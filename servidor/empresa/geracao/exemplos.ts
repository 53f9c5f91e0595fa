/** The first customers of the demonstration representative: each shows one thing, all the others are drawn by lot. */
import type { Registro } from '../tipos'
import type { Calendario } from './calendario'
import { LISTA } from './precos'

/** Numbers of the server and of the back office differ from each other and from any number on a phone. */
export const PRIMEIRO_CLIENTE = 10_001

export const EXEMPLO = {
  /** Good for trying things out: buys often, has an order of every kind and long talks on the telephone. */
  SEM_PROBLEMAS: PRIMEIRO_CLIENTE,
  /** Stands for sales over the counter of the factory shop. */
  CONSUMIDOR_FINAL: 10_002,
  BLOQUEADO: 10_003,
  INATIVO: 10_004,
  ACIMA_DO_LIMITE: 10_005,
  /** Nobody has set him a credit limit. */
  SEM_LIMITE: 10_006,
  EM_ATRASO: 10_007,
  SEM_COMPRAS: 10_008,
  ZONA_FRANCA: 10_009,
  SUFRAMA_VENCIDA: 10_010,
  LISTA_PROPRIA: 10_011,
  /** His own price list has ended: there is no price for him until he gets another one. */
  LISTA_VENCIDA: 10_012,
  DESCONTOS_ESPECIAIS: 10_013,
  /** Due dates are typed for each of his orders. */
  VENCIMENTOS_INFORMADOS: 10_014,
  /** Brings nothing to the head of an order. */
  SEM_PADROES: 10_015,
  PRODUTOR_RURAL: 10_016,
  SEM_IMPOSTOS: 10_017,
  /** Neither position nor telephone nor contacts. */
  SEM_DADOS: 10_018,
  /** A colleague of the representative serves him too. */
  DE_DOIS_REPRESENTANTES: 10_019,
} as const

export const ULTIMO_EXEMPLO = EXEMPLO.DE_DOIS_REPRESENTANTES

export interface Exemplo {
  cidade?: string
  /** A person, not a company. */
  pessoa?: boolean
  /** What is told of him in place of what chance would say. */
  dados: Registro
}

/** What they have in common. */
const COMUM = {
  situacao: 1,
  bloqueado: false,
  produtorRural: false,
  idGrupoCadastro: 1,
  idHolding: null,
  idListaPreco: null,
  idCondicaoPagamento: 3,
  idLocalCobranca: null,
  idTransportador: 1,
  tipoFrete: 2,
  idDescontoEspecial: null,
  idDescontoEspecial2: null,
}

const limite = (idCliente: number, limiteCredito: number, valorDivida = 0) => ({
  ClienteLimiteCredito: [{ idCliente, limiteCredito, valorDividaErp: 0, valorPedidosPendente: 0, valorDivida }],
})

/** Known by his name, since his number follows those of the first representative's customers. */
export const COM_PRECOS_PROPRIOS = 'Magazine Bom Acordo Ltda'

/** Has agreed prices and a standard list for the rest; his representative is bound to no list. */
export const exemploPrecosProprios = (idCliente: number): Exemplo => ({
  dados: {
    ...COMUM,
    ...limite(idCliente, 80_000),
    razaoSocial: COM_PRECOS_PROPRIOS,
    fantasia: 'Bom Acordo',
    idListaPreco: LISTA.PADRAO,
  },
})

export function criaExemplos(calendario: Calendario): Exemplo[] {
  const casos: Record<keyof typeof EXEMPLO, Partial<Exemplo>> = {
    SEM_PROBLEMAS: {},
    CONSUMIDOR_FINAL: {
      pessoa: true,
      dados: {
        razaoSocial: 'Consumidor Final',
        fantasia: 'Loja da Fábrica',
        email: 'loja@serraazul.exemplo',
        idGrupoCadastro: 4,
      },
    },
    BLOQUEADO: { dados: { bloqueado: true } },
    INATIVO: { dados: { situacao: 2 } },
    ACIMA_DO_LIMITE: { dados: limite(EXEMPLO.ACIMA_DO_LIMITE, 1000, 850) },
    SEM_LIMITE: { dados: { ClienteLimiteCredito: [] } },
    EM_ATRASO: {},
    SEM_COMPRAS: { dados: { dataCadastro: calendario.dia(-6) } },
    // Paid freight all the way: the price list for the North takes no other.
    ZONA_FRANCA: {
      cidade: 'Manaus',
      dados: { dataValidadeSuframa: calendario.dia(200), tipoFrete: 1, tipoFreteRedespacho: 1 },
    },
    SUFRAMA_VENCIDA: { cidade: 'Manaus', dados: { dataValidadeSuframa: calendario.dia(-20) } },
    LISTA_PROPRIA: { dados: { idGrupoCadastro: 2, idListaPreco: LISTA.ATACADO, tipoFrete: 1 } },
    LISTA_VENCIDA: { dados: { idListaPreco: LISTA.VENCIDA } },
    DESCONTOS_ESPECIAIS: { dados: { idDescontoEspecial: 2, idDescontoEspecial2: 3 } },
    VENCIMENTOS_INFORMADOS: { dados: { idCondicaoPagamento: 999 } },
    SEM_PADROES: {
      dados: {
        idCondicaoPagamento: null,
        idTransportador: null,
        tipoFrete: null,
        idEspecieSaida: null,
        tipoPedido: null,
      },
    },
    PRODUTOR_RURAL: { pessoa: true, dados: { produtorRural: true } },
    SEM_IMPOSTOS: { cidade: 'Cuiabá', dados: { ipiSuspenso: 1, clienteDispensaIcmsSt: 1 } },
    SEM_DADOS: {
      dados: { latitude: null, longitude: null, telefone: null, email: null, fantasia: null, ClienteContato: [] },
    },
    DE_DOIS_REPRESENTANTES: {},
  }
  return Object.entries(EXEMPLO).map(([nome, idCliente]) => {
    const { dados, ...exemplo } = casos[nome as keyof typeof EXEMPLO]
    return { ...exemplo, dados: { ...COMUM, ...limite(idCliente, 80_000), ...dados } }
  })
}
