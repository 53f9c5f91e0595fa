import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_FEIRA } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

/** Outbound types: the one that an order starts with, and their records. */
export const EspecieSaida = {
  /** A trade fair's own default, else the EDI default for any order, else the company's; 0 for none. */
  async getEspeciePadrao(pedido?: { tipoTransacao?: number }): Promise<number> {
    const lidas = await Configuracoes.busca(
      'getEspecieSaidaPadrao',
      'getEspecieSaidaPadraoEDI',
      'getEspecieSaidaPadraoFeira',
    )
    const daFeira = pedido?.tipoTransacao === TIPO_TRANSACAO_FEIRA && lidas.getEspecieSaidaPadraoFeira
    return daFeira || lidas.getEspecieSaidaPadraoEDI || lidas.getEspecieSaidaPadrao || 0
  },

  busca(idEspecieSaida: number) {
    return BaseDados.buscarPrimeiro('EspecieSaida', { idEspecieSaida })
  },
}
