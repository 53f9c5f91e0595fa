/** A slow line between the app and the demonstration company, on a clock of its own: its minutes pass in no time. */
import { type Http, http, type RespostaHttp, semResposta } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'

export interface Linha {
  /** In each direction, shared by all connections. */
  kbitPorSegundo: number
  /** There and back, in milliseconds. */
  latencia: number
  /** How many the client opens to one host. Further requests wait for one, and their time limit runs meanwhile. */
  conexoes: number
}

/** Bytes of the headers of a request or an answer, with those of TLS and TCP. */
const CABECALHOS = 600
/** A new connection: the round trips of TCP and TLS, and the bytes of the greeting and of the certificates. */
const ABERTURA = { voltas: 2, subida: 600, descida: 4500 }

/** Does `trabalho` over the line. Yields its milliseconds there, and those of the request that took longest. */
export async function naLinhaLenta(linha: Linha, trabalho: () => Promise<unknown>) {
  const { envia } = http
  let agora = 0
  let maiorEspera = 0
  const eventos: { hora: number; acontece: () => void }[] = []
  const ate = (hora: number) => new Promise<void>((acontece) => eventos.push({ hora, acontece }))
  /** The clock stands still while the real server works. */
  const noServidor = new Set<Promise<unknown>>()

  const livre = { subida: 0, descida: 0 }
  async function transmite(sentido: keyof typeof livre, bytes: number): Promise<void> {
    livre[sentido] = Math.max(livre[sentido], agora) + (bytes * 8) / linha.kbitPorSegundo
    await ate(livre[sentido] + linha.latencia / 2)
  }

  let abertas = 0
  let ociosas = 0
  const semConexao: (() => void)[] = []
  async function conecta(): Promise<void> {
    if (ociosas) ociosas--
    else if (abertas === linha.conexoes) await new Promise<void>((segue) => semConexao.push(segue))
    else {
      abertas++
      await ate(agora + ABERTURA.voltas * linha.latencia)
      await transmite('subida', ABERTURA.subida)
      await transmite('descida', ABERTURA.descida)
    }
  }

  const troca: Http['envia'] = async (requisicao) => {
    await conecta()
    await transmite('subida', tamanho(requisicao.json))
    const real = envia(requisicao).finally(() => noServidor.delete(real))
    noServidor.add(real)
    const resposta: RespostaHttp = await real
    await transmite('descida', tamanho(resposta.data))
    const proxima = semConexao.shift()
    if (proxima) proxima()
    else ociosas++
    return resposta
  }

  const devolve = trocaPorta(http, {
    async envia(requisicao) {
      const inicio = agora
      const resposta = await Promise.race([troca(requisicao), ate(inicio + requisicao.tempoLimite).then(semResposta)])
      maiorEspera = Math.max(maiorEspera, agora - inicio)
      return resposta
    },
  })
  let tempo: number | undefined
  const fim = trabalho()
  void Promise.allSettled([fim]).then(() => {
    tempo = agora
  })
  while (tempo === undefined) {
    await new Promise(setImmediate)
    if (noServidor.size || tempo !== undefined) continue
    const evento = eventos.sort((a, b) => a.hora - b.hora).shift()
    agora = evento?.hora ?? agora
    evento?.acontece()
  }
  devolve()
  await fim
  return { tempo, maiorEspera }
}

const tamanho = (corpo: unknown) => CABECALHOS + Buffer.byteLength(JSON.stringify(corpo ?? ''))
