import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { SEM_INTERNET } from '@/base/utils/Falha'
import { AcaoRegistro } from '@/dados/model/atividades'
import { trocaPorta } from '@/plataforma/porta'
import { type Coordenada, posicao } from '@/plataforma/posicao'
import { rede } from '@/plataforma/rede'
import { criaAtividade } from './AtividadeEmEdicao'
import { executaCheckin } from './checkin'
import { criaRegistro, type RegistroVisita, type RegrasRegistro, validaDadosGravacao } from './registro'

const { NAO_REALIZADO, REALIZADO, CANCELADO } = AcaoRegistro
const as = (hora: number) => new Date(2025, 2, 10, hora)
const LOJA = { latitude: -30, longitude: -51 }
const origem = criaAtividade({ dataPrevistaInicial: as(9), dataPrevistaFinal: as(10) }, LOJA)
const REGRAS: RegrasRegistro = {
  checkin: 'obrigatorio',
  validaRaioCheckin: true,
  raioCheckin: 5,
  observacao: { [REALIZADO]: 'opcional', [NAO_REALIZADO]: 'opcional', [CANCELADO]: 'obrigatorio' },
}

it.each<[AcaoRegistro, Partial<RegistroVisita>, string?]>([
  [REALIZADO, {}, 'é necessário fazer o checkin'],
  [REALIZADO, { checkinRealizado: true }],
  [REALIZADO, { checkinRealizado: true, dataRealizadaFinal: undefined }, 'Informe a data realizada final!'],
  [REALIZADO, { checkinRealizado: true, dataRealizadaFinal: as(8) }, 'A data final não pode ser inferior'],
  [NAO_REALIZADO, {}, 'Não é possível remarcar'],
  [NAO_REALIZADO, { dataPrevistaInicial: as(9), dataPrevistaFinal: as(11) }, 'Não é possível remarcar'],
  [NAO_REALIZADO, { dataPrevistaInicial: as(10) }, 'A data final não pode ser inferior'],
  [NAO_REALIZADO, { dataPrevistaInicial: undefined }, 'Informe a data prevista inicial!'],
  [NAO_REALIZADO, { dataPrevistaInicial: as(10), dataPrevistaFinal: as(10) }],
  [CANCELADO, { observacao: ' ' }, 'Informe o motivo'],
  [CANCELADO, { observacao: 'Fechou' }],
])('outcome %i with %o is refused with: %s', (acao, digitado, texto = undefined) => {
  const valida = () => validaDadosGravacao({ ...criaRegistro(origem, acao, as(15)), ...digitado }, origem, REGRAS)
  if (texto) expect(valida).toThrow(texto)
  else expect(valida).not.toThrow()
})

let dialogos: ReturnType<typeof respondeDialogos>
let desfaz: (() => void)[]
let leituras: (Coordenada | undefined)[]
const aKm = (km: number) => ({ ...LOJA, latitude: LOJA.latitude + km / 111.3 })

beforeEach(() => {
  dialogos = respondeDialogos()
  const atual = async () => leituras.shift() ?? Promise.reject(new Error('Timeout'))
  desfaz = [dialogos.desfaz, trocaPorta(posicao, { atual }), trocaPorta(rede, { conectada: () => true })]
})
afterEach(() => {
  for (const porta of desfaz.reverse()) porta()
})

it.each<[string, number, Partial<RegrasRegistro>, object, boolean]>([
  ['just inside the last kilometre', 5.9, {}, LOJA, true],
  ['beyond the radius', 6.01, {}, LOJA, false],
  ['where the radius is not checked', 80, { validaRaioCheckin: false }, LOJA, true],
  ['where the radius is no number', 80, { raioCheckin: Number.NaN }, LOJA, true],
  ['at a customer without position', 80, {}, {}, true],
])('a check-in %s', async (_, km, regras, cliente, aceito) => {
  const registro: RegistroVisita = { acaoRegistrada: REALIZADO, cliente }
  leituras = [aKm(km)]
  await executaCheckin(registro, { ...REGRAS, ...regras })
  expect(registro.latitudeCheckin).toBe(aceito ? aKm(km).latitude : undefined)
  expect(dialogos.textos().join()).toMatch(aceito ? /^$/ : /cliente \(6 km\) é superior a máxima permitida \(5 km\)!/)
})

it('two taps ask for one position, and later tries that fail leave it', async () => {
  const registro = criaRegistro(origem, REALIZADO, as(15))
  leituras = [aKm(1), aKm(50), undefined]
  await Promise.all([executaCheckin(registro, REGRAS), executaCheckin(registro, REGRAS)])
  expect(leituras).toHaveLength(2)
  await executaCheckin(registro, REGRAS)
  await executaCheckin(registro, REGRAS)
  expect(registro).toMatchObject({ checkinRealizado: true, latitudeCheckin: aKm(1).latitude, desabilitaCheckin: false })
  expect([leituras, Loading.visivel]).toEqual([[], false])
})

it('offline, a check-in counts without a position unless the radius is checked', async () => {
  desfaz.push(trocaPorta(rede, { conectada: () => false }))
  const registro = criaRegistro(origem, REALIZADO, as(15))
  await executaCheckin(registro, REGRAS)
  expect([registro.checkinRealizado, dialogos.textos()]).toEqual([false, [SEM_INTERNET]])
  await executaCheckin(registro, { ...REGRAS, validaRaioCheckin: false })
  expect([registro.checkinRealizado, registro.latitudeCheckin]).toEqual([true, undefined])
})
