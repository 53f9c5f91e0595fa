import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import type { ControleFlex } from '@/dados/model/clientes'

/** A representative's row of the flexible balance. Only the download makes one; `saldoMobile` is the phone's share. */
export const ControleFlexBaseDados = {
  /** Without a row every field is absent. */
  async carregaSaldoFlex(idRepresentante: number | undefined, conexao?: Conexao): Promise<Partial<ControleFlex>> {
    return (await BaseDados.buscarPrimeiro('ControleFlex', { idRepresentante }, conexao)) ?? {}
  },

  /** `linha` is what `carregaSaldoFlex` gave; without a row nothing is written. */
  async gravaSaldoFlexivel(saldoMobile: number, linha: Partial<ControleFlex>, conexao?: Conexao): Promise<void> {
    if (linha.idRepresentante) await BaseDados.regravar('ControleFlex', { ...linha, saldoMobile }, conexao)
  },
}
