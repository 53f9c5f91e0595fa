/** The list of the active customers, from which one is opened, created, changed or deleted. */
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { ValidaException } from '@/base/utils/ValidaException'
import { criaLista } from '@/componentes/lista/Lista'
import { useLeitura } from '@/componentes/useLeitura'
import type { Cliente as RegistroCliente } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Cliente } from '@/modulos/cliente/Cliente'
import type { Marcadores } from '@/modulos/cliente/ClienteMarcador'
import { criaMarcadores, PRIMEIRAS } from '../marcadores/criaMarcadores'

export type LinhaListagem = RegistroCliente & Marcadores

const FORMULARIO = 'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario'

export function ClienteListagemController() {
  const comColuna = Cliente.isExisteColunaClienteSincronizado()
  const marcadores = criaMarcadores()
  const lista = criaLista<LinhaListagem>({
    primeiras: PRIMEIRAS,
    async busca(limite) {
      const clientes = await Cliente.busca(limite)
      // Asked for when the rows are drawn, these would wait behind the read of the whole list.
      await marcadores.carrega(clientes.slice(0, PRIMEIRAS))
      return clientes
    },
  })

  return {
    lista,
    marcadores,
    permiteManutencaoClientes: useLeitura(Configuracoes.isPermiteManutencaoClientes().then((sim) => sim && comColuna)),

    /** One that waits to be sent opens in the form, whatever the company's setting. */
    acaoCliente({ idCliente, clienteSincronizado }: LinhaListagem): void {
      if (clienteSincronizado === false && !Sessao.perfil?.isSupervisor()) {
        navegacao.vai(FORMULARIO, { action: 'alterar', idCliente })
      } else {
        navegacao.vai('home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe', {
          action: 'consultar',
          idCliente,
        })
      }
    },

    novoCliente(): void {
      if (!recusaSupervisor()) navegacao.vai(FORMULARIO, { action: 'incluir' })
    },

    alteraCliente({ idCliente }: LinhaListagem): void {
      if (!recusaSupervisor()) navegacao.vai(FORMULARIO, { action: 'alterar', idCliente })
    },

    async removeCliente({ idCliente }: LinhaListagem): Promise<void> {
      if (recusaSupervisor() || !(await Mensagem.confirmacao('Deseja excluir o cliente?'))) return
      try {
        await Cliente.deletar(idCliente)
      } catch (erro) {
        if (erro instanceof ValidaException) return Mensagem.alerta(erro.mensagem)
        Log.error(erro)
        return Mensagem.alerta('Não foi possível deletar o cliente selecionado!')
      }
      await lista.carrega().catch(() => {})
    },
  }
}

/** True for a supervisor, who has then been told that he may only look. */
function recusaSupervisor(): boolean {
  if (!Sessao.perfil?.isSupervisor()) return false
  void Mensagem.alerta('Não é possível acessar a manutenção de clientes com usuário supervisor!')
  return true
}
