/** What the search bar does: turns typing, scanning and choices into a search value, after a pause. */
import { nextTick, onScopeDispose, reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { ConfiguracaoPesquisaProduto, type OpcoesPesquisa } from '@/empresa/configurador/ConfiguracaoPesquisaProduto'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import type { Pesquisa } from '@/empresa/configurador/NavegacaoRapida'
import { VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'
import { VisaoDinamicaSQL } from '@/empresa/configurador/VisaoDinamicaSQL'
import { aparelho } from '@/plataforma/aparelho'
import { leitor } from '@/plataforma/leitor'
import { teclado } from '@/plataforma/teclado'
import { VornListFiltroConfiguracao } from './VornListFiltroConfiguracao'

/** The text alone, or with the columns to search. */
export type ValorPesquisa = string | Pesquisa

export interface CampoPesquisa {
  nome: string
  /** `Produto.Descricao` */
  campos: string[]
  itemSelecionado: boolean
}

interface Anfitriao {
  /** Search chosen columns of the database instead of the rows already read. */
  campoPesquisa?: boolean
  muda(valor: ValorPesquisa): void
  filtrar(valor: ValorPesquisa): void
  foco(): void
}

const TODOS = 'Todos'
const PAUSA = 500

export function VornListFiltroController({ campoPesquisa, muda, filtrar, foco }: Anfitriao) {
  const entidade = navegacao.entidade
  const chaveConfiguracao = `ConfiguracaoPesquisa-${Sessao.perfil?.contexto ?? ''}`
  let digitacao: ReturnType<typeof setTimeout> | undefined
  let focado: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => {
    clearTimeout(digitacao)
    clearTimeout(focado)
  }, true)

  const estado = reactive({
    inputModel: '',
    exibeCampoPesquisa: false,
    campos: campoPesquisa ? carregaCampos(entidade) : [],
    configuracao: ConfiguracaoPesquisaProduto.getConfiguracaoPesquisa(chaveConfiguracao),
  })

  function getModelValue(): ValorPesquisa {
    if (!campoPesquisa) return estado.inputModel
    // The choice kept may name an expression that the company has taken out of the layout.
    const escolhido = estado.campos.find(({ itemSelecionado }) => itemSelecionado) ?? estado.campos[0]
    return {
      filtro: estado.inputModel,
      campos: [...(escolhido?.campos ?? [])],
      configuracao: { ...estado.configuracao },
    }
  }

  function changeValue() {
    clearTimeout(digitacao)
    digitacao = setTimeout(() => aplica(getModelValue()), PAUSA)
  }

  /** The screen searches once it has the new value. */
  async function aplica(valor: ValorPesquisa) {
    clearTimeout(digitacao)
    muda(valor)
    await nextTick()
    filtrar(valor)
  }

  return {
    estado,

    digita(texto: string) {
      estado.inputModel = texto
      changeValue()
    },

    /** The screen has set its value itself. */
    recebe(valor?: ValorPesquisa | null) {
      if (!valor) return
      const texto = textoDe(valor)
      if (texto === estado.inputModel) return
      estado.inputModel = texto
      filtrar(valor)
    },

    /** Repeats an earlier search with its own columns and settings. */
    repete(valor: ValorPesquisa) {
      estado.inputModel = textoDe(valor)
      return aplica(valor)
    },

    onFocus() {
      clearTimeout(focado)
      focado = setTimeout(foco, PAUSA)
    },

    enter() {
      if (aparelho.noTelefone) teclado.fecha()
      changeValue()
    },

    limpaPesquisa() {
      estado.inputModel = ''
      changeValue()
    },

    /** Empties the field alone: the list stays as it is, also after what was typed last. */
    apagaPesquisa() {
      clearTimeout(digitacao)
      estado.inputModel = ''
    },

    async lerCodigoBarra() {
      try {
        const codigo = await leitor.le()
        if (codigo === undefined) return
        estado.inputModel = codigo
        changeValue()
      } catch (erro) {
        const texto = erro instanceof Error ? erro.message : String(erro)
        await Mensagem.alerta(`Não foi possível ler o código de barras (Erro: ${texto})`)
      }
    },

    abreCampoPesquisa() {
      estado.exibeCampoPesquisa = !estado.exibeCampoPesquisa
    },

    selecionaCampo(escolhido: CampoPesquisa) {
      for (const campo of estado.campos) campo.itemSelecionado = campo === escolhido
      VornListFiltroConfiguracao.put(entidade, { ...escolhido })
      estado.exibeCampoPesquisa = false
      changeValue()
    },

    selecionaPesquisaPalavra(modo: OpcoesPesquisa['pesquisaPalavra']) {
      ConfiguracaoPesquisaProduto.saveConfiguracaoPesquisa(chaveConfiguracao, 'pesquisaPalavra', modo)
      estado.configuracao = ConfiguracaoPesquisaProduto.getConfiguracaoPesquisa(chaveConfiguracao)
      estado.exibeCampoPesquisa = false
      changeValue()
    },
  }
}

export function textoDe(valor: ValorPesquisa): string {
  return String(typeof valor === 'object' ? valor.filtro : valor)
}

/** One entry for each expression of the screen's rows, and before them one for all. */
function carregaCampos(entidade: string): CampoPesquisa[] {
  const campos: CampoPesquisa[] = []
  try {
    const expressoes = ConfiguradorGrid.get(entidade).getExpressoes()
    const dados = VisaoDinamicaDados.monta(entidade)
    const { nome: escolhido } = VornListFiltroConfiguracao.get(entidade)
    const todos: CampoPesquisa = { nome: TODOS, campos: [], itemSelecionado: !escolhido || escolhido === TODOS }
    campos.push(todos)
    for (const { nome, campos: nomes } of expressoes) {
      const colunas = nomes.map((campo) => {
        const info = VisaoDinamicaDados.getCampoInfo(dados, campo)
        if (!info?.coluna) throw new Error(`Campo desconhecido na pesquisa de ${entidade}: ${campo}`)
        return VisaoDinamicaSQL.getColumnName(info.tabela, info.coluna)
      })
      campos.push({ nome, campos: colunas, itemSelecionado: nome === escolhido })
      todos.campos.push(...colunas)
    }
  } catch (erro) {
    Log.error(erro)
  }
  return campos
}
