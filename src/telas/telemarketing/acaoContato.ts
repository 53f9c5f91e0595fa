import { navegacao } from '@/base/navegacao/navegacao'

/** Opens what was noted of a contact. */
export function acaoContato({ idContato }: { idContato: number }): void {
  navegacao.vai('home-menu-lateral.telemarketing-contato-detalhe', { idContato })
}
