import { navegacao, type Opcoes, type Parametros } from '@/base/navegacao/navegacao'

/** The app's navigation for states that a test makes up: their names aren't checked. */
export const navegacaoLivre = navegacao as unknown as Omit<typeof navegacao, 'vai' | 'registra'> & {
  vai(nome: string, parametros?: Parametros, opcoes?: Opcoes): void
  registra(tabela: Record<string, object>): void
}
