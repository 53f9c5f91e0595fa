/** The whole app, with profiles and messages that a test makes up. */
import '@/main'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { AppCarregado } from '@/base/sessao/AppCarregado'
import { Perfil } from '@/empresa/perfil/Perfil'

async function gravaPerfis(nomes: string[]): Promise<void> {
  await AppCarregado.aguarda()
  for (const [indice, nome] of nomes.entries()) {
    await Perfil.gravar({ nome, usuario: `u${indice}`, senha: 'campo123', contexto: 'loja', idRepresentante: 1 })
  }
}

const moldura = { gravaPerfis, Loading, Mensagem }
export type PaginaMoldura = { moldura: typeof moldura }

Object.assign(globalThis, { moldura })
