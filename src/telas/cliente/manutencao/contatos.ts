/** The contacts of the customer under maintenance: their list, and one of them. All of it happens in memory. */
import { reactive, toRaw, watch } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { edicao } from '@/base/utils/edicao'
import { criaSaidaFormulario } from '@/componentes/criaSaidaFormulario'
import { criaLista } from '@/componentes/lista/Lista'
import { type ClienteContato, ClienteContatoCargo, ClienteTipoInscricao } from '@/dados/model/clientes'
import type { AlteracaoCampo } from '@/empresa/configurador/camposFormulario'
import type { ClienteEmManutencao } from './ClienteController'

export type Contato = Partial<ClienteContato>

export function ClienteManutencaoListagemContatosController({ action, cliente }: ClienteEmManutencao) {
  const lista = criaLista<Contato>({ entidade: '' })
  watch(
    () => cliente.value && [...cliente.value.contatos],
    (contatos) => {
      lista.linhas = contatos
    },
    { immediate: true },
  )

  return {
    lista,
    consulta: action === 'consultar',

    /** Without a contact, a new one. */
    abreContato(contato?: Contato): void {
      navegacao.vai('home-menu-lateral.cliente-manutencao.cliente-manutencao-contato', { contato })
    },

    async excluiContato(contato: Contato): Promise<void> {
      const dono = cliente.value
      if (!dono || !(await Mensagem.confirmacao('Deseja excluir o contato?'))) return
      dono.contatos = dono.contatos.filter((outro) => toRaw(outro) !== toRaw(contato))
    },
  }
}

/** A contact of the list is edited in place; a new one joins the list only when it is confirmed. */
export function ClienteManutencaoContatoController({ action, cliente }: ClienteEmManutencao, existente?: Contato) {
  const contato = reactive<Contato>(existente ?? {})
  const { nome } = contato
  const campos: AlteracaoCampo[] = []

  if (action !== 'consultar') {
    const primeiro = !cliente.value?.contatos.length
    campos.push({ name: 'cargo', disabled: primeiro })
    if (primeiro) {
      const juridica = cliente.value?.tipoInscricao === ClienteTipoInscricao.JURIDICA.key
      contato.cargo = juridica ? ClienteContatoCargo.ENCARREGADO_COMERCIAL_FINANCEIRO : ClienteContatoCargo.PAI_MAE
    }
  }

  const saida = criaSaidaFormulario(() => (existente ? undefined : contato))

  return {
    contato,
    campos,

    /** What was typed into a contact of the list stays, but a contact without a name would be nobody. */
    voltar(): Promise<void> {
      edicao.conclui()
      if (existente) contato.nome ||= nome
      return saida.voltar()
    },

    prosseguir(): void {
      if (!cliente.value?.contatos.includes(contato)) cliente.value?.addClienteContato(contato)
      navegacao.vai('home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos', {}, { volta: true })
    },
  }
}
