import { Sessao } from '@/base/sessao/Sessao'
import { emReais } from '@/componentes/consulta/blocos'
import { criaLista } from '@/componentes/lista/Lista'
import { ControleFlexBaseDados } from '@/modulos/controle-flex/ControleFlexBaseDados'

/** The flexible balance that the server sent, what the orders on the phone add to it, and the two together. */
export function RelatorioSaldoFlexivelController() {
  const lista = criaLista({
    async busca() {
      const saldo = await ControleFlexBaseDados.carregaSaldoFlex(Sessao.perfil?.idRepresentante)
      const { saldoBlv = 0, saldoDravik = 0, saldoMobile = 0 } = saldo
      const valores = emReais({
        'Saldo Inicial': saldoBlv + saldoDravik,
        'Pedidos Pendentes': saldoMobile,
        'Saldo Atual': saldoMobile + saldoBlv + saldoDravik,
      })
      return [{ titulo: 'Saldo Flexível', valores }]
    },
  })
  return { lista }
}
