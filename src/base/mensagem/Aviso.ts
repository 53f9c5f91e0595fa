/** Short notice of a success: a toast on the phone, an alert elsewhere. */

import { criaObservavel } from '@/base/utils/Observavel'
import { aparelho } from '@/plataforma/aparelho'
import { Mensagem } from './Mensagem'

const texto = criaObservavel<string | undefined>(undefined)

export const Aviso = {
  async exibe(mensagem: string): Promise<void> {
    if (aparelho.noTelefone) texto.define(mensagem)
    else await Mensagem.alerta(mensagem)
  },
  acompanha: texto.acompanha,
}
