/** The way back from a form: at once while it is unchanged, else only after a question. */
import { Mensagem, paragrafos } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { edicao } from '@/base/utils/edicao'
import { umaPorVez } from '@/base/utils/umaPorVez'

const AVISO = 'Os dados informados ainda não foram salvos. Ao acionar o voltar estes dados serão perdidos!'

/** `valores` gives what the user can change. What they are at this call counts as unchanged. */
export function criaSaidaFormulario(valores: () => unknown) {
  let inalterados = retrato(valores())

  return {
    /** For when the values have been read or stored: leaving would lose nothing now. */
    marcaInalterado(): void {
      inalterados = retrato(valores())
    },

    /** For both back buttons. */
    voltar: umaPorVez(async () => {
      edicao.conclui()
      const isAlterado = retrato(valores()) !== inalterados
      if (isAlterado && !(await Mensagem.confirmacao(paragrafos(AVISO, 'Deseja realmente voltar?')))) return
      navegacao.volta()
    }),
  }
}

/** A field that was typed into and emptied again is as one never touched. */
function retrato(valores: unknown): string {
  return JSON.stringify(valores, (_, valor) => (valor === '' || valor === null ? undefined : valor))
}
