import type { Transacao } from '@/modulos/pedido/transacoes'

/** The colour that marks a transaction type, by its code. */
export const CORES_TRANSACAO: Record<number, string> = {
  1: 'var(--ion-color-success)',
  2: '#1667c0',
  3: 'var(--ion-color-danger)',
  4: 'var(--ion-color-warning)',
  5: '#444',
  6: '#7b4fd0',
} satisfies Record<Transacao['tipo'], string>
