/** The form in which a customer is created or changed, and its save. */
import { watch } from 'vue'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { ValidaException } from '@/base/utils/ValidaException'
import { criaSaidaFormulario } from '@/componentes/criaSaidaFormulario'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { Cliente } from '@/modulos/cliente/Cliente'
import type { ClienteEmManutencao } from './ClienteController'
import { carregaCampos } from './carregaCampos'

export function ClienteManutencaoFormularioController(manutencao: ClienteEmManutencao) {
  const alteracao = manutencao.action === 'alterar'
  // The values compared on leaving come from a getter, so a comparison reads the customer as he
  // stands at that moment. While he is still being read it gives no value.
  const saida = criaSaidaFormulario(() => manutencao.cliente.value && valoresDigitados(manutencao.cliente.value))
  // Marks the customer as unchanged the moment he arrives. With flush 'sync' this happens within
  // the assignment itself, before any input could slip into the state that later counts as
  // untouched.
  watch(manutencao.cliente, saida.marcaInalterado, { flush: 'sync' })

  // Throws where the customer can't be saved, which leaves it to prosseguir to show the text and
  // stay on the form. The setting about contacts is asked for only when he has none.
  async function salva(): Promise<void> {
    const cliente = manutencao.cliente.value
    if (!cliente) throw new Falha('Não foi possível carregar o cliente selecionado!')
    if (!cliente.contatos.length && (await Configuracoes.isObrigaClienteContato())) {
      throw new ValidaException('É necessário incluir ao menos um contato para o cliente')
    }
    const perfil = Sessao.perfil as PerfilLogado
    // The mark goes along as a callback, so that a change that is stored but then refused by the
    // server no longer counts as unsaved when the user goes back.
    await (alteracao ? Cliente.regravar(cliente, perfil, saida.marcaInalterado) : Cliente.gravar(cliente, perfil))
  }

  return {
    titulo: alteracao ? 'Alteração' : 'Inclusão',
    ...carregaCampos(manutencao),
    voltar: saida.voltar,

    /** One save at a time: a second tap would post the customer twice. */
    prosseguir: umaPorVez(async () => {
      try {
        if (!(await Mensagem.confirmacao('Deseja salvar o cliente?'))) return
        await Loading.durante('Salvando cliente....', salva)
        await Mensagem.informacao(alteracao ? 'Cliente alterado com sucesso!' : 'Cliente gravado com sucesso!')
        // Reached only after the save and its message: a failure jumps to the catch and leaves the
        // user on the form with what he typed.
        navegacao.vai('home-menu-lateral.cliente-listagem', {}, { volta: true })
      } catch (erro) {
        await mostraFalha(erro, 'Não foi possível salvar o cliente!')
      }
    }),
  }
}

/** Without what the form writes by itself: the exemption, the group's record, the leading zero of a postal code. */
function valoresDigitados({ inscEstadual, cep, grupoCadastro: _, ...demais }: ClienteModel) {
  return {
    ...demais,
    inscEstadual: inscEstadual === 'ISENTO' ? undefined : inscEstadual,
    cep: String(cep ?? '').replace(/^0+|\D/g, ''),
  }
}
