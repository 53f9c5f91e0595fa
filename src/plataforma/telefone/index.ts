import { aparelho } from '../aparelho'
import { trocaPorta } from '../porta'
import { preferencias } from '../preferencias'
import { rede } from '../rede'
import { preferenciasTelefone } from './preferencias'
import { redeTelefone } from './rede'

/** Puts the plugins' versions into the doors. Only a phone loads this file. */
export async function instalaTelefone(plataforma: 'android' | 'ios'): Promise<void> {
  trocaPorta(aparelho, { noTelefone: true, plataforma })
  const [versaoRede, versaoPreferencias] = await Promise.all([redeTelefone(), preferenciasTelefone()])
  trocaPorta(rede, versaoRede)
  trocaPorta(preferencias, versaoPreferencias)
}
