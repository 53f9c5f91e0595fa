/** The kinds of field that a layout may name: the control that draws each one, and what it takes of the definition. */
import type { Component } from 'vue'
import type { EventosCampo } from '@/componentes/useAlteracoes'
import type { Opcao } from '@/empresa/configurador/opcoes/VornComboBox'
import { VornFieldName } from '../VornFieldName'
import VornComboBox from './VornComboBox.vue'
import VornComboBrowser from './VornComboBrowser.vue'
import VornInputCepElement from './VornInputCepElement.vue'
import VornInputDocumentoElement from './VornInputDocumentoElement.vue'
import VornInputElement from './VornInputElement.vue'
import VornInputNumeroElement from './VornInputNumeroElement.vue'
import VornInputTelefoneElement from './VornInputTelefoneElement.vue'
import VornTextarea from './VornTextarea.vue'

export interface PropriedadesCampo extends EventosCampo {
  model?: object
  name?: string
  type?: string
  titulo?: string
  required?: boolean
  disabled?: boolean
  uppercase?: boolean
  maxlength?: number
  /** A count, or the path of the record's property that holds it. */
  decimal?: number | string
  /** Limits of a number: 0 and what `maxlength` has room for, unless given. */
  min?: number
  max?: number
  formula?: string
  valores?: readonly Opcao[]
  margem?: unknown
  acao?: () => unknown
}

interface TipoCampo {
  controle: Component
  recebe: readonly (keyof PropriedadesCampo)[]
  /** It is a whole field, with its label; the others are inputs, which `VornInput` labels and binds to the record. */
  inteiro?: true
}

const TIPOS = new Map<unknown, TipoCampo>([
  ['combo-box', { controle: VornComboBox, recebe: ['model', 'formula', 'valores'], inteiro: true }],
  ['combo-browser', { controle: VornComboBrowser, recebe: ['model', 'formula', 'valores'], inteiro: true }],
  ['textarea', { controle: VornTextarea, recebe: ['model', 'maxlength'], inteiro: true }],
  ['number', { controle: VornInputNumeroElement, recebe: ['maxlength', 'decimal', 'min', 'max', 'acao'] }],
  ['tel', { controle: VornInputTelefoneElement, recebe: [] }],
  ['cep', { controle: VornInputCepElement, recebe: [] }],
])
const PADRAO: TipoCampo = { controle: VornInputElement, recebe: ['type', 'uppercase', 'maxlength'] }
const DOCUMENTO: TipoCampo = { controle: VornInputDocumentoElement, recebe: ['model', 'maxlength', 'acao'] }

/** Layouts call them numbers, to get the number keys. */
const DOCUMENTOS = ['cnpjCpf', 'inscEstadual']
const COMUNS = ['name', 'titulo', 'required', 'disabled', 'onChange', 'onBlur'] as const

export function buscaControle(campo: PropriedadesCampo) {
  const documento = campo.type === 'number' && DOCUMENTOS.includes(VornFieldName.getModel(campo.name).nome)
  const { controle, recebe, inteiro } = documento ? DOCUMENTO : (TIPOS.get(campo.type) ?? PADRAO)
  const propriedades = Object.fromEntries([...COMUNS, ...recebe].map((nome) => [nome, campo[nome]]))
  return { controle, propriedades, inteiro }
}
