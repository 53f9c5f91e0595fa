/** The options of a combo field: the host's own, or those that its expression reads from the database. */
import { computed, toRaw } from 'vue'
import type { EventosCampo } from '@/componentes/useAlteracoes'
import { useLeitura } from '@/componentes/useLeitura'
import { type Opcao, VornComboBox } from '@/empresa/configurador/opcoes/VornComboBox'
import { VornComboBoxProcessador } from '@/empresa/configurador/opcoes/VornComboBoxProcessador'

export interface PropriedadesCombo extends EventosCampo {
  model?: object
  name?: string
  titulo?: string
  valores?: readonly Opcao[]
  /** Combo expression from which the options are read. */
  formula?: string
  required?: boolean
  disabled?: boolean
}

/** With `expressao` the options are drawn from their records: all of them are the host's. */
type CampoOpcoes = PropriedadesCombo & { expressao?: string }

/** `legenda`: text of the entry that stands for no choice. */
export function useOpcoes(campo: CampoOpcoes, valor: () => unknown, legenda?: string) {
  // Read once: a field that is locked or released later keeps its list.
  const lidas = campo.formula ? useLeitura(VornComboBoxProcessador.carrega(campo.formula, campo.disabled)) : undefined

  /** Undefined while nobody knows them. */
  const opcoes = computed(() => {
    // Of thousands of entries the list is watched as a whole, not each one. A copy, or a change in place would pass unseen.
    void campo.valores?.values()
    const lista = toRaw(campo.valores)?.slice() ?? lidas?.value
    return campo.expressao ? lista : lista && VornComboBox.carregaOpcoesDefault(lista, legenda)
  })

  /** The entry of the value, or else the one that stands for no choice. */
  const escolhida = computed(() => {
    const chave = valor()
    return opcoes.value?.find((opcao) => opcao.chave === chave) ?? opcoes.value?.find((opcao) => !opcao.chave)
  })

  return { opcoes, escolhida }
}
