/** Visits, routes and telephone contacts around today. */
import type { Registro } from '../tipos'
import type { Calendario } from './calendario'
import type { Cliente } from './clientes'
import { nomePessoa } from './nomes'
import { REPRESENTANTES, VENDEDORES } from './representantes'
import type { Sorteio } from './sorteio'

const PENDENTE = 1
const REALIZADO = 2
const NAO_REALIZADO = 3
const CANCELADO = 4

const MOTIVOS = [
  'Apresentar a coleção nova',
  'Repor a grade de calçados',
  'Combinar a vitrine',
  'Rever o crédito',
  'Visita de rotina',
]
const DIAS = ['domingo', 'segunda', 'terça', 'quarta', 'quinta', 'sexta', 'sábado']
const LIGACOES = [
  'Pediu retorno na próxima semana, depois do pagamento.',
  'Gostou da linha de agasalhos; quer preços para 200 peças.',
  'Reclamou do atraso na última entrega. Encaminhado à expedição.',
  'Sem interesse no momento: estoque alto.',
  'Confirmou o recebimento do catálogo.',
  'Prometeu pagar a duplicata até sexta-feira.',
]

/** The customers of each representative, by his number. */
export type Carteiras = Map<number, Cliente[]>

export function criaAgenda(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras) {
  return {
    Atividade: visitas(sorteio, calendario, carteiras),
    Rota: rotas(sorteio, calendario, carteiras),
    ContatoTelemarketingNovo: ligacoes(sorteio, calendario, carteiras),
  }
}

function visitas(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  const visitas: Registro[] = []
  for (const { id, usuario } of VENDEDORES) {
    for (let dia = -45; dia <= 20; dia++) {
      const folga = calendario.diaSemana(dia) === 0
      // There is always something to do today.
      const quantas = dia === 0 ? 3 : folga ? 0 : id === 1 ? sorteio.inteiro(1, 4) : sorteio.inteiro(0, 1)
      for (const cliente of sorteio.alguns(carteiras.get(id) ?? [], quantas)) {
        const hora = sorteio.inteiro(8, 16)
        const status =
          dia < 0 ? sorteio.um([REALIZADO, REALIZADO, REALIZADO, REALIZADO, NAO_REALIZADO, CANCELADO]) : PENDENTE
        const feita = status === REALIZADO
        const noLocal = feita && sorteio.chance(0.6)
        const idAtividade = 7_001 + visitas.length
        visitas.push({
          idAtividade,
          idAtividadeBlv: idAtividade,
          idCliente: cliente.idCliente,
          tipo: 1,
          status,
          descricao: sorteio.um(MOTIVOS),
          observacao:
            status === NAO_REALIZADO ? 'Comprador ausente.' : feita && sorteio.chance(0.4) ? 'Pedido combinado.' : null,
          dataPrevistaInicial: calendario.hora(dia, hora, 0),
          dataPrevistaFinal: calendario.hora(dia, hora + 1, 0),
          dataRealizadaInicial: feita ? calendario.hora(dia, hora, sorteio.inteiro(2, 25)) : null,
          dataRealizadaFinal: feita ? calendario.hora(dia, hora, sorteio.inteiro(35, 59)) : null,
          checkinRealizado: noLocal,
          latitudeCheckin: noLocal ? cliente.latitude : null,
          longitudeCheckin: noLocal ? cliente.longitude : null,
          usuario: usuario ?? null,
          usuarioCriador: usuario ?? null,
        })
      }
    }
  }
  return visitas
}

/** One route for each day of the week, every week; the first customer is on all of them. */
function rotas(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  return VENDEDORES.flatMap(({ id }) =>
    DIAS.map((nome, diaSemana) => {
      const idRota = id * 10 + diaSemana
      const [primeiro, ...outros] = carteiras.get(id) ?? []
      const clientes = [primeiro, ...sorteio.alguns(outros, id === 1 ? 18 : 3)].filter(Boolean)
      return {
        idRota,
        descricao: `Rota de ${nome}`,
        idRepresentante: id,
        diaSemana,
        periodicidade: 1,
        dataInicioRota: calendario.dia(-200),
        RotaItem: clientes.map(({ idCliente }, indice) => ({ idRota, sequencia: indice + 1, idCliente })),
      }
    }),
  )
}

function ligacoes(sorteio: Sorteio, calendario: Calendario, carteiras: Carteiras): Registro[] {
  const contatos: Registro[] = []
  for (const cliente of REPRESENTANTES.flatMap(({ id }) => (carteiras.get(id) ?? []).slice(0, 400))) {
    for (let feita = sorteio.inteiro(0, 3); feita > 0; feita--) {
      const idContato = 60_001 + contatos.length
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
