/** One visit: created, changed while it is pending, or only read. */
import { computed, reactive, shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type Acao, navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { criaSaidaFormulario } from '@/componentes/criaSaidaFormulario'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Cliente } from '@/dados/model/clientes'
import type { Opcao } from '@/empresa/configurador/opcoes/VornComboBox'
import { Atividade } from '@/modulos/atividade/Atividade'
import { criaAtividade } from '@/modulos/atividade/AtividadeEmEdicao'
import { ImportadorAtividade } from '@/modulos/atividade/ImportadorAtividade'

const ordem = new Intl.Collator('pt-BR')

export function AtividadeController(action: Acao, idAtividade?: number) {
  const isSupervisor = !!Sessao.perfil?.isSupervisor()
  const atividade = reactive(criaAtividade())
  const estado = shallowReactive({
    /** A stored visit can't be typed into before it was read. */
    pronta: !idAtividade,
    representantes: [] as Opcao[],
    clientes: [] as Cliente[],
  })
  let fimSegueInicio = false
  /** Where there is nothing to choose from, the field still names the visit's customer. */
  const clientesrepresentante = computed(() => {
    const clientes = estado.clientes.length || !atividade.cliente.idCliente ? estado.clientes : [atividade.cliente]
    return clientes.map(opcaoCliente)
  })
  const saida = criaSaidaFormulario(() => {
    const { idRepresentante, idCliente, dataPrevistaInicial, dataPrevistaFinal, descricao } = atividade
    return { idRepresentante, idCliente, dataPrevistaInicial, dataPrevistaFinal, descricao }
  })

  async function carrega(): Promise<void> {
    try {
      if (idAtividade) Object.assign(atividade, await Atividade.carregar(idAtividade))
    } catch (erro) {
      await mostraFalha(erro)
      navegacao.volta()
      return
    }
    saida.marcaInalterado()
    estado.pronta = true
    if (isSupervisor) estado.representantes = await Atividade.buscaRepresentantesUsuariosAtivos()
    else if (action !== 'consultar') {
      estado.clientes = (await buscandoClientes(() => Atividade.buscaClientesEscolha()).catch(Log.error)) ?? []
    }
  }

  return {
    isSupervisor,
    atividade,
    estado,
    clientesrepresentante,
    carrega,
    voltar: saida.voltar,

    async recarregaClientesRepresentante() {
      const dele = await buscandoClientes(() => Atividade.getClientesRepresentante(atividade.idRepresentante))
      Object.assign(atividade, { representante: dele.representante, idCliente: undefined, cliente: {} })
      if (dele.usuario) atividade.usuario = dele.usuario.usuario
      // Without a user the visit would be nobody's.
      const clientes = dele.usuario ? dele.clientes : []
      estado.clientes = clientes.sort((a, b) => ordem.compare(a.razaoSocial ?? '', b.razaoSocial ?? ''))
    },

    /** The option holds enough to save the visit with; the server is sent the whole record. */
    async loadCliente() {
      const { idCliente } = atividade
      atividade.cliente = clientesrepresentante.value.find(({ chave }) => chave === idCliente)?.expressao ?? {}
      const cliente = await BaseDados.buscarPrimeiro('Cliente', { idCliente })
      if (cliente && idCliente === atividade.idCliente) atividade.cliente = cliente
    },

    /** An empty end follows the start until that field is left: 09:30 passes through 09:03 as it is typed. */
    onChangeDataPrevistaInicial() {
      fimSegueInicio ||= !atividade.dataPrevistaFinal
      if (fimSegueInicio) atividade.dataPrevistaFinal = atividade.dataPrevistaInicial
    },

    onBlurDataPrevistaInicial() {
      fimSegueInicio = false
    },

    async prosseguir() {
      try {
        atividade.validar()
      } catch (erro) {
        return mostraFalha(erro)
      }
      if (!(await Mensagem.confirmacao('Deseja salvar a atividade?'))) return
      const grava = action === 'incluir' ? ImportadorAtividade.gravaEntidade : ImportadorAtividade.regravaEntidade
      // A failure has been shown, and the form stays as it was typed.
      await grava(atividade).then(
        () => navegacao.volta(),
        () => {},
      )
    },
  }
}

function opcaoCliente(cliente: Partial<Cliente>) {
  return { chave: cliente.idCliente, valor: cliente.razaoSocial ?? '', expressao: cliente }
}

function buscandoClientes<T>(le: () => Promise<T>): Promise<T> {
  return Loading.durante('Buscando clientes....', le)
}
