import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { ConfiguradorCarregadorDefault } from './ConfiguradorCarregadorDefault'
import { ConfiguradorFormulario } from './ConfiguradorFormulario'
import { ConfiguradorGrid } from './ConfiguradorGrid'

/** A layout as its table keeps it. */
interface LayoutGuardado {
  nome: string
  /** The layout as JSON, as the server sent it. */
  dado: string
}

let ultimaCarga = 0

/** Fills the layout registries from the current database. */
export const ConfiguradorCarregador = {
  /**
   * Both tables are read before the registries change, in one step: no screen meets half of the layouts. A table that
   * can't be read is logged and leaves the built-in ones. Of overlapping loads only the last one counts.
   */
  async carrega(): Promise<void> {
    const carga = ++ultimaCarga
    const [listagens, formularios] = await Promise.all([
      busca('ConfiguradorMobileListagem'),
      busca('ConfiguradorMobileFormulario'),
    ])
    if (carga !== ultimaCarga) return

    ConfiguradorGrid.clear()
    const perfil = ConfiguradorCarregadorDefault.perfilGrid()
    ConfiguradorGrid.add(perfil.nome, perfil)
    registra(listagens, ConfiguradorGrid.add)

    ConfiguradorFormulario.clear()
    const padroes = [ConfiguradorCarregadorDefault.perfilFormulario(), ...ConfiguradorCarregadorDefault.formulario()]
    for (const padrao of padroes) ConfiguradorFormulario.add(padrao.nome, padrao)
    registra(formularios, ConfiguradorFormulario.add)
  },
}

async function busca(tabela: 'ConfiguradorMobileListagem' | 'ConfiguradorMobileFormulario'): Promise<LayoutGuardado[]> {
  // Before its first synchronisation a profile has no layouts of its own.
  if (!BaseDadosEntidade.isPossuiEntidade(tabela, BaseDados.getConexao())) return []
  try {
    return (await BaseDados.buscar(tabela)) as unknown as LayoutGuardado[]
  } catch (erro) {
    Log.error(erro)
    return []
  }
}

/** The first layout that can't be read ends the pass over its table. */
function registra<T>(guardados: LayoutGuardado[], adiciona: (nome: string, layout: T) => void): void {
  for (const { nome, dado } of guardados) {
    try {
      adiciona(nome, dado && JSON.parse(dado, semNulos))
    } catch (erro) {
      Log.error(new Error(`Layout ${nome}: ${(erro as Error).message}`))
      return
    }
  }
}

/** What a layout leaves out may be written as null: a field whose name is null would stop its whole form. */
function semNulos(_: string, valor: unknown): unknown {
  // A null that goes leaves a hole in its list, which `filter` passes over.
  return Array.isArray(valor) ? valor.filter(() => true) : (valor ?? undefined)
}
