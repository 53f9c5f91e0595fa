import { afterEach, expect, it } from 'vitest'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'
import { type Ficha, ficha } from '@/plataforma/ficha'
import { trocaPorta } from '@/plataforma/porta'
import { Dispositivo } from './Dispositivo'

const desfaz: (() => void)[] = []
afterEach(() => {
  for (const volta of desfaz.splice(0).reverse()) volta()
})

function telefone(plataforma: 'android' | 'ios', fatos: Partial<Ficha>, bytesLivres: number | Error = 1.5 * 1024 ** 3) {
  const espacoLivre = async () => {
    if (bytesLivres instanceof Error) throw bytesLivres
    return bytesLivres
  }
  desfaz.push(
    trocaPorta(aparelho, { noTelefone: true, plataforma }),
    trocaPorta(ficha, fatos),
    trocaPorta(arquivos, { espacoLivre, raiz: () => 'file:///dados/' }),
  )
}

const fatos = (modelo: string) => ({
  modelo,
  versaoSistema: '16',
  identificador: '9774d56d682e549c',
  versaoPonte: '8.6.2',
})

it('tells an Android phone by what its facilities say', async () => {
  telefone('android', {
    aparelho: async () => fatos('Moto G'),
    versaoAplicativo: async () => '2.5.3',
    chip: async () => ({ operadora: 'Claro', pais: 'br' }),
    navegador: () => 'Mozilla/5.0 (Linux) Chrome/120.0.1 Mobile Safari/537.36',
  })
  await Dispositivo.carregaDados()
  expect(JSON.parse(JSON.stringify(Dispositivo.buscaDados()))).toEqual({
    versao: '2.5.3',
    espacolivre: '1.50',
    modelo: 'Moto G',
    plataforma: 'Android',
    versaoPlataforma: '16',
    UUID: '9774d56d682e549c',
    cordova: '8.6.2',
    alturaTela: 0,
    larguraTela: 0,
    numeroTelefone: '99999999',
    operadora: 'Claro',
    pais: 'BR',
    tipo: 'Celular',
    browser: '120.0.1',
    pathApp: 'file:///dados/',
  })
})

it('names Apple models and binds a login to the digest of their id', async () => {
  telefone('ios', { aparelho: async () => fatos('iPad4,5'), versaoAplicativo: async () => '2.5.3' })
  await Dispositivo.carregaDados()
  expect(Dispositivo.buscaDados()).toMatchObject({
    modelo: 'iPad mini 2nd Gen (WiFi+Cellular)',
    UUID: 'cf95dc53f383f9a836fd749f3ef439cd',
    tipo: 'Tablet',
  })
})

it('starts without the facts that the phone refuses, and then has no id to compare', async () => {
  const recusa = async () => {
    throw new Error('recusado')
  }
  telefone('android', { aparelho: recusa, versaoAplicativo: recusa, chip: recusa }, new Error('recusado'))
  await Dispositivo.carregaDados()
  expect(Dispositivo.buscaDados()).toMatchObject({ versao: '', espacolivre: 0, UUID: '', pais: 'BR' })
})
