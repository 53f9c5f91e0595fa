/** The PDF files of orders and product mixes that the phone keeps. */
import { aparelho } from '@/plataforma/aparelho'
import { Arquivo } from './Arquivo'
import { Diretorio } from './Diretorio'

export const Pdf = {
  /** Removes the older ones at once. */
  setQuantidadeHistorico(quantidade: number): void {
    if (!aparelho.noTelefone) return
    void Arquivo.apagaAntigos(Diretorio.buscaDiretorioPdf(), quantidade, (nome) => nome.includes('pdf'))
  },
}
