import { aparelho } from '../aparelho'
import { aplicativos } from '../aplicativos'
import { arquivos } from '../arquivos'
import { compartilhar } from '../compartilhar'
import { email } from '../email'
import { ficha } from '../ficha'
import { http } from '../http'
import { leitor } from '../leitor'
import { pagina } from '../pagina'
import { trocaPorta } from '../porta'
import { posicao } from '../posicao'
import { preferencias } from '../preferencias'
import { rede } from '../rede'
import { segredo } from '../segredo'
import { sistema } from '../sistema'
import { sqlite } from '../sqlite'
import { teclado } from '../teclado'
import { aplicativosTelefone } from './aplicativos'
import { arquivosTelefone } from './arquivos'
import { compartilharTelefone } from './compartilhar'
import { emailTelefone } from './email'
import { fichaTelefone } from './ficha'
import { httpTelefone } from './http'
import { leitorTelefone } from './leitor'
import { paginaTelefone } from './pagina'
import { posicaoTelefone } from './posicao'
import { preferenciasTelefone } from './preferencias'
import { redeTelefone } from './rede'
import { segredoTelefone } from './segredo'
import { sistemaTelefone } from './sistema'
import { sqliteTelefone } from './sqlite'
import { tecladoTelefone } from './teclado'

/**
 * Puts the plugins' versions into the doors. Only a phone loads this file. A door whose plugin refuses keeps its browser
 * version, so that the app starts all the same; the failures are given back.
 */
export async function instalaTelefone(plataforma: 'android' | 'ios'): Promise<unknown[]> {
  trocaPorta(aparelho, { noTelefone: true, plataforma })
  trocaPorta(aplicativos, aplicativosTelefone)
  trocaPorta(compartilhar, compartilharTelefone)
  trocaPorta(email, emailTelefone)
  trocaPorta(ficha, fichaTelefone)
  trocaPorta(http, httpTelefone)
  trocaPorta(leitor, leitorTelefone)
  trocaPorta(pagina, paginaTelefone)
  trocaPorta(posicao, posicaoTelefone)
  trocaPorta(segredo, segredoTelefone)
  trocaPorta(sistema, sistemaTelefone)
  trocaPorta(sqlite, sqliteTelefone(plataforma))
  trocaPorta(teclado, tecladoTelefone(plataforma))
  const esperas = await Promise.allSettled([
    arquivosTelefone(plataforma).then((versao) => trocaPorta(arquivos, versao)),
    preferenciasTelefone().then((versao) => trocaPorta(preferencias, versao)),
    redeTelefone().then((versao) => trocaPorta(rede, versao)),
  ])
  return esperas.flatMap((espera) => (espera.status === 'rejected' ? [espera.reason] : []))
}
