/** Visits, routes and telephone contacts around today. */
import type { Registro } from '../tipos'
import type { Calendario } from './calendario'
import type { Carteiras } from './clientes'
import { EXEMPLO } from './exemplos'
import { nomePessoa } from './nomes'
import { REPRESENTANTES, VENDEDORES } from './representantes'
import type { Sorteio } from './sorteio'

const PENDENTE = 1
const REALIZADO = 2
const NAO_REALIZADO = 3
const CANCELADO = 4

/**
 * REALIZADO has no entry because the remark of a visit that took place is drawn in visitas.
 */
const OBSERVACOES: Record<number, string | null> = {
  [PENDENTE]: null,
  [NAO_REALIZADO]: 'Comprador ausente.',
  [CANCELADO]: 'Cliente pediu para remarcar.',
}
const MOTIVOS = [
  'Apresentar a coleção nova',
  'Repor a grade de calçados',
  'Combinar a vitrine',
  'Rever o crédito',
  'Visita de rotina',
]
/**
 * The position is the weekday number of the calendar, 0 for Sunday, and goes into the routes as
 * diaSemana; the order must stay.
 */
const DIAS = ['domingo', 'segunda', 'terça', 'quarta', 'quinta', 'sexta', 'sábado']
const LIGACOES = [
  'Pediu retorno na próxima semana, depois do pagamento.',
  'Gostou da linha de agasalhos; quer preços para 200 peças.',
  'Reclamou do atraso na última entrega. Encaminhado à expedição.',
  'Sem interesse no momento: estoque alto.',
  'Confirmou o recebimento do catálogo.',
  'Prometeu pagar a duplicata até sexta-feira.',
]

/**
 * The three generators draw from the same sorteio one after another. Swapping them, or adding a
 * draw to one, changes what the later ones produce for the same seed.
 */
export function criaAgenda(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras) {
  return {
    Atividade: visitas(sorteio, calendario, carteiras),
    Rota: rotas(sorteio, calendario, carteiras),
    ContatoTelemarketingNovo: ligacoes(sorteio, calendario, carteiras),
  }
}

/**
 * Walks through 45 past and 20 coming days for each seller and draws customers from his portfolio;
 * a seller without one gets no visits.
 */
function visitas(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  const visitas: Registro[] = []
  for (const { id, usuario } of VENDEDORES) {
    for (let dia = -45; dia <= 20; dia++) {
      // Sundays are free unless the Sunday is today. Representative 1 gets one to four visits on
      // other days, his colleagues at most one.
      const folga = calendario.diaSemana(dia) === 0
      // There is always something to do today.
      const quantas = dia === 0 ? 3 : folga ? 0 : id === 1 ? sorteio.inteiro(1, 4) : sorteio.inteiro(0, 1)
      for (const cliente of sorteio.alguns(carteiras.get(id) ?? [], quantas)) {
        const hora = sorteio.inteiro(8, 16)
        // Four of the six entries are REALIZADO, so about two thirds of past visits took place.
        // The draw is made for coming days too, where the result goes unused.
        const passada = sorteio.um([REALIZADO, REALIZADO, REALIZADO, REALIZADO, NAO_REALIZADO, CANCELADO])
        // One that the representative forgot to register.
        const esquecida = dia === -2 && id === 1
        // Today and later stay pending, as do all visits of representative 1 from two days ago.
        const status = dia < 0 && !esquecida ? passada : PENDENTE
        const feita = status === REALIZADO
        // A check-in needs a visit that took place and a customer with coordinates, since his
        // position is copied as the place of the check-in.
        const noLocal = feita && cliente.latitude !== null && sorteio.chance(0.6)
        // Numbers run on across all sellers, from 7001, because the list is shared by the loops.
        const idAtividade = 7_001 + visitas.length
        visitas.push({
          idAtividade,
          idAtividadeBlv: idAtividade,
          idCliente: cliente.idCliente,
          tipo: 1,
          status,
          descricao: sorteio.chance(0.9) ? sorteio.um(MOTIVOS) : null,
          observacao: feita ? (sorteio.chance(0.4) ? 'Pedido combinado.' : null) : OBSERVACOES[status],
          dataPrevistaInicial: calendario.hora(dia, hora, 0),
          dataPrevistaFinal: calendario.hora(dia, hora + 1, 0),
          dataRealizadaInicial: feita ? calendario.hora(dia, hora, sorteio.inteiro(2, 25)) : null,
          dataRealizadaFinal: feita ? calendario.hora(dia, hora, sorteio.inteiro(35, 59)) : null,
          checkinRealizado: noLocal,
          latitudeCheckin: noLocal ? cliente.latitude : null,
          longitudeCheckin: noLocal ? cliente.longitude : null,
          usuario: usuario ?? null,
          // Some are ordered by the supervisor.
          usuarioCriador: id === 1 && sorteio.chance(0.15) ? 'rui' : (usuario ?? null),
        })
      }
    }
  }
  return visitas
}

/** Weekly, every other week, and one that hasn't begun: which of them count differs from day to day. */
const ROTAS = [
  { nome: 'Rota', periodicidade: 1, inicio: () => -200 },
  // An even or an odd number of weeks ago: it counts this week or next week.
  { nome: 'Interior', periodicidade: 2, inicio: (diaSemana: number) => (diaSemana % 2 ? -140 : -147) },
  { nome: 'Litoral', periodicidade: 1, inicio: () => 30 },
]

/** Routes for each day of the week; the first customer is on all of them. */
function rotas(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  // Representative 1 gets all three kinds of route for every weekday, the others just the weekly
  // one.
  return VENDEDORES.flatMap(({ id }) =>
    DIAS.flatMap((dia, diaSemana) =>
      (id === 1 ? ROTAS : ROTAS.slice(0, 1)).map(({ nome, periodicidade, inicio }, indice) => {
        // Representative, kind and weekday each have their own digits: representative 1,
        // 'Interior' (1) on Wednesday (3) gives 100 + 10 + 3 = 113. This stays unique while there
        // are at most ten kinds.
        const idRota = id * 100 + indice * 10 + diaSemana
        const [primeiro, ...outros] = carteiras.get(id) ?? []
        // For representative 1 the kinds take up to 18, 12 and 6 further customers. An empty
        // portfolio leaves `primeiro` undefined; the filter drops it, and the route has no items.
        const clientes = [primeiro, ...sorteio.alguns(outros, id === 1 ? 18 - indice * 6 : 3)].filter(Boolean)
        return {
          idRota,
          descricao: `${nome} de ${dia}`,
          idRepresentante: id,
          diaSemana,
          periodicidade,
          dataInicioRota: calendario.dia(inicio(diaSemana)),
          RotaItem: clientes.map(({ idCliente }, indice) => ({ idRota, sequencia: indice + 1, idCliente })),
        }
      }),
    ),
  )
}

/**
 * Up to three contacts for each of the first 400 customers in every portfolio, which bounds the
 * table however large the company is.
 */
function ligacoes(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  const contatos: Registro[] = []
  for (const cliente of REPRESENTANTES.flatMap(({ id }) => (carteiras.get(id) ?? []).slice(0, 400))) {
    // More than a phone keeps of one customer.
    const quantas = cliente.idCliente === EXEMPLO.SEM_PROBLEMAS ? 14 : sorteio.inteiro(0, 3)
    for (let feita = quantas; feita > 0; feita--) {
      // The observation nested in the contact repeats this number to refer to it.
      const idContato = 60_001 + contatos.length
      // The return call falls 15 days after the contact, so it may be past or still to come: a
      // contact 20 days ago gives 5 days ago, one 5 days ago gives 10 days ahead.
      const dia = -sorteio.inteiro(0, 90)
      contatos.push({
        idContato,
        idCliente: cliente.idCliente,
        dataHora: calendario.hora(dia, sorteio.inteiro(8, 17), sorteio.inteiro(0, 59)),
        idAcao: sorteio.inteiro(1, 5),
        idOperador: sorteio.inteiro(1, 3),
        nomeContato: nomePessoa(sorteio),
        dataRetorno: sorteio.chance(0.3) ? calendario.dia(dia + 15) : null,
        ContatoTelemarketingObservacaoNovo: sorteio.chance(0.8)
          ? [{ idContato, observacao: sorteio.um(LIGACOES) }]
          : [],
      })
    }
  }
  return contatos
}
