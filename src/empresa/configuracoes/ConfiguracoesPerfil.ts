/** Preferences of this phone, shared by all its profiles; no server knows them. */
import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaObservavel } from '@/base/utils/Observavel'
import { preferencias } from '@/plataforma/preferencias'
import { Configuracoes } from './Configuracoes'

const PREFIXO = 'KND_config_'
const SIM = '1'
const NAO = '2'

const PADROES = {
  /** Changes of screen are animated. */
  utilizaTransicoes: SIM,
  /** Shown locked; nothing reads it yet. */
  habilitaConsolidacaoSiglas: NAO,
}
type NomePreferencia = keyof typeof PADROES

const pesquisaContemInicio = criaObservavel(false)

export const ConfiguracoesPerfil = {
  /** Takes over from the company's settings how the quick search compares words. Never fails. */
  async carregar(): Promise<void> {
    try {
      const isContemInicio =
        (await Configuracoes.isPossuiTabela()) && (await Configuracoes.isCondicaoPesquisaListagemContemInicio())
      pesquisaContemInicio.define(isContemInicio)
    } catch (erro) {
      Log.error(erro)
    }
  },

  /** For the start of the app: a changed preference takes effect at the next one. */
  async aplicaConfiguracoes(): Promise<void> {
    navegacao.usaTransicoes(ConfiguracoesPerfil.getConfiguracao('utilizaTransicoes') === SIM)
    await ConfiguracoesPerfil.carregar()
  },

  getConfiguracao(nome: NomePreferencia): string {
    return preferencias.busca(PREFIXO + nome) ?? PADROES[nome]
  },

  /**
   * Tells at once, and again after each reading, whether a word of the quick search must begin a word of the text
   * searched; otherwise it may stand anywhere. The result ends it.
   */
  acompanhaPesquisa(aoLer: (isContemInicio: boolean) => void): () => void {
    aoLer(pesquisaContemInicio.valor)
    return pesquisaContemInicio.acompanha(aoLer)
  },

  /** The preferences as the fields of a form. */
  create(): ConfiguracaoPerfil {
    return {
      campos: [
        campo('utilizaTransicoes', 'Utiliza transições entre janelas'),
        { ...campo('habilitaConsolidacaoSiglas', 'Habilita recursos experimentais'), disabled: true },
      ],

      carregar() {
        for (const campo of this.campos) campo.model = { [campo.name]: ConfiguracoesPerfil.getConfiguracao(campo.name) }
      },

      async gravar() {
        for (const { name, model } of this.campos) if (model?.[name]) preferencias.grava(PREFIXO + name, model[name])
        await ConfiguracoesPerfil.carregar()
      },
    }
  },
}

export interface CampoPreferencia {
  name: NomePreferencia
  titulo: string
  type: 'combo-browser'
  required: true
  disabled?: true
  valores: { chave: string; valor: string }[]
  /** Holds the value under the field's name. */
  model?: Partial<Record<NomePreferencia, string>>
}

export interface ConfiguracaoPerfil {
  campos: CampoPreferencia[]
  carregar(): void
  gravar(): Promise<void>
}

function campo(name: NomePreferencia, titulo: string): CampoPreferencia {
  const valores = [
    { chave: SIM, valor: 'Sim' },
    { chave: NAO, valor: 'Não' },
  ]
  return { name, titulo, type: 'combo-browser', required: true, valores }
}
