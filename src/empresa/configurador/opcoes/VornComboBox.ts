import type { OpcaoCampo } from '@/empresa/configurador/layouts'

/** An entry of a list to choose from; the one without a key stands for no choice. */
export interface Opcao extends OpcaoCampo {
  /** Record from which a list layout draws the entry. */
  expressao?: object
}

export const VornComboBox = {
  /** The list with the default entry first, unless it has an entry without key already. The list given stays as it is. */
  carregaOpcoesDefault(opcoes: readonly Opcao[], legenda?: string): readonly Opcao[] {
    if (opcoes.some(({ chave }) => chave === undefined)) return opcoes
    return [{ valor: legenda || 'Selecione uma opção' }, ...opcoes]
  },
}
