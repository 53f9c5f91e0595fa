/** The facts about the phone and the installed app, gathered at start-up into one record that everyone reads. */
import { md5 } from 'js-md5'
import { Log } from '@/base/log/Log'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'
import { ficha } from '@/plataforma/ficha'
import { sistema } from '@/plataforma/sistema'
import { modeloDispositivoIOS } from './modelosIOS'

/** The order of the fields is that of the report to the server. */
export interface DadosDispositivo {
  versao: string
  /** Gigabytes with two decimals; the number 0 when the phone doesn't tell. */
  espacolivre: string | 0
  modelo: string
  plataforma: string
  versaoPlataforma: string
  /** Binds a login to this phone; empty until the phone has given it. */
  UUID: string
  cordova: string
  alturaTela: number
  larguraTela: number
  numeroTelefone: string
  operadora: string
  pais: string
  tipo: 'Celular' | 'Tablet' | 'Navegador'
  browser: string
  pathApp: string
  isTipoTablet(): boolean
  isEmulador(): boolean
}

const ANDROID = 'Android'
const IOS = 'iOS'
const GIGABYTE = 1024 ** 3
/** A desktop browser whose window has so many pixels on its shorter side stands for a tablet. */
const LADO_TABLET = 600

/** What a desktop browser reports. */
const dados: DadosDispositivo = {
  versao: '0.0.1',
  espacolivre: '4.64',
  modelo: 'x86',
  plataforma: ANDROID,
  versaoPlataforma: '5.0.2',
  UUID: 'navegador0000000',
  cordova: '4.1.1',
  alturaTela: 0,
  larguraTela: 0,
  numeroTelefone: '4899999999',
  operadora: 'Vivo',
  pais: 'BR',
  tipo: 'Navegador',
  browser: '12.41.296.5',
  pathApp: 'file:///storage/emulated/0/',
  isTipoTablet: () =>
    dados.tipo === 'Navegador' ? Math.min(dados.alturaTela, dados.larguraTela) >= LADO_TABLET : dados.tipo === 'Tablet',
  isEmulador: () => aparelho.noTelefone && dados.modelo.includes('x86'),
}
let carga: Promise<void> | undefined

export const Dispositivo = {
  ANDROID,
  IOS,

  /** Never fails: a fact that can't be read keeps its substitute. */
  carregaDados(): Promise<void> {
    carga = carrega()
    return carga
  },

  buscaDados(): DadosDispositivo {
    return dados
  },

  /** The device's id once the phone has given it; empty when it gives none. */
  async buscaHash(): Promise<string> {
    await (carga ?? Dispositivo.carregaDados())
    return dados.UUID
  },

  /** Free storage in gigabytes, with two decimals. */
  async espacoEmDisco(): Promise<string> {
    return ((await arquivos.espacoLivre()) / GIGABYTE).toFixed(2)
  },
}

async function carrega(): Promise<void> {
  const { altura, largura } = sistema.tamanhoTela()
  Object.assign(dados, { alturaTela: altura, larguraTela: largura })
  if (!aparelho.noTelefone) return

  const ios = aparelho.plataforma === 'ios'
  const navegador = ficha.navegador()
  Object.assign(dados, {
    versao: '',
    espacolivre: 0,
    plataforma: ios ? IOS : ANDROID,
    UUID: '',
    numeroTelefone: '99999999',
    tipo: ios || navegador.includes('Mobile') ? 'Celular' : 'Tablet',
    browser: ios ? '1.1.16' : (/Chrome\/(\S*)/.exec(navegador)?.[1] ?? ''),
    pathApp: arquivos.raiz(),
  })
  // The SIM card may take its time: nobody waits for it.
  void le(ficha.chip, ({ numeroTelefone, operadora, pais }) => {
    dados.numeroTelefone = numeroTelefone || dados.numeroTelefone
    dados.operadora = operadora || dados.operadora
    dados.pais = pais?.toUpperCase() || dados.pais
  })
  await Promise.all([
    le(ficha.aparelho, ({ modelo, versaoSistema, identificador, versaoPonte }) => {
      dados.modelo = ios ? modeloDispositivoIOS(modelo) : modelo
      dados.versaoPlataforma = versaoSistema
      dados.UUID = ios && identificador ? md5(identificador) : identificador
      dados.cordova = versaoPonte
      if (ios && modelo.startsWith('iPad')) dados.tipo = 'Tablet'
    }),
    le(ficha.versaoAplicativo, (versao) => {
      dados.versao = versao
    }),
    le(Dispositivo.espacoEmDisco, (espaco) => {
      dados.espacolivre = espaco
    }),
  ])
}

async function le<T>(pergunta: () => Promise<T>, guarda: (valor: T) => void): Promise<void> {
  try {
    guarda(await pergunta())
  } catch (erro) {
    Log.error(erro)
  }
}
