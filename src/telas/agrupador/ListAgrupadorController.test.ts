import { abreBanco } from '@testes/ferramentas/banco'
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { beforeEach, expect, it } from 'vitest'
import { reactive } from 'vue'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import { doServidor } from '@/dados/db/Entidades'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { ListAgrupadorController, type ParametrosAgrupador, type PedidoAgrupador } from './ListAgrupadorController'

const NIVEIS = ['Grupo', 'Marca', 'Linha']
const coluna = (nome: string, pk = false) => ({ nome, tipo: 'INTEGER', pk })
const nivel = (tabela: string) => ({
  nome: tabela,
  colunas: [coluna(`id_${tabela}`, true), { nome: 'Descricao', tipo: 'VARCHAR(60)' }],
})

beforeEach(async () => {
  await abreBanco([
    ...NIVEIS.map(nivel),
    {
      nome: 'Produto',
      colunas: [coluna('id_Produto', true), coluna('Inativo'), ...NIVEIS.map((tabela) => coluna(`id_${tabela}`))],
      foreignKey: NIVEIS.map((tabela) => ({
        colunas: [`id_${tabela}`],
        reference: { tabela, colunas: [`id_${tabela}`] },
      })),
    },
  ])
  for (const tabela of NIVEIS) {
    for (const id of [1, 2])
      await BaseDados.gravar(doServidor(tabela), { [`id${tabela}`]: id, descricao: `${tabela} ${id}` })
  }
  // Products of the second group bear no brand.
  await BaseDados.gravar(doServidor('Produto'), { idProduto: 1, inativo: 0, idGrupo: 1, idMarca: 1, idLinha: 1 })
  await BaseDados.gravar(doServidor('Produto'), { idProduto: 2, inativo: 0, idGrupo: 2, idLinha: 1 })
  await BaseDados.gravar(doServidor('Produto'), { idProduto: 3, inativo: 0, idGrupo: 2, idLinha: 2 })

  ConfiguradorGrid.add('Produto', {
    tabela: 'Produto',
    agrupadores: NIVEIS.map((tabela) => ({ tabela, nome: `${tabela}s`, colunas: [`id${tabela}`] })),
    expressoes: [
      { nome: 'Código', expressao: 'idProduto', campos: ['idProduto'] },
      ...NIVEIS.map((agrupador) => {
        const campo = `${agrupador.toLowerCase()}.descricao`
        return { nome: agrupador, expressao: campo, campos: [campo], agrupador }
      }),
    ],
  })
  navegacao.registra({ grupos: { entidade: 'Produto' }, produtos: {} })
  navegacao.vai('grupos', { stateDestino: 'produtos' }, { novaHistoria: true })
})

/** The screen as it is once it has been shown. */
async function abreTela(): Promise<ReturnType<typeof ListAgrupadorController>> {
  const tela = ListAgrupadorController(navegacao.atual?.parametros as unknown as ParametrosAgrupador)
  await tela.loadDados()
  await tela.posiciona()
  return tela
}

it('leads over the levels that have groups to the products of the groups chosen', async () => {
  const grupos = await abreTela()
  expect(grupos.estado.titulo).toBe('Grupos')
  await grupos.nextAgrupador(grupos.lista.visiveis[1])

  const linhas = await abreTela()
  expect(linhas.estado.titulo).toBe('Linhas')
  expect(linhas.lista.visiveis).toHaveLength(2)
  await linhas.nextAgrupador(linhas.lista.visiveis[1])

  expect(navegacao.atual).toMatchObject({ estado: 'produtos', parametros: { chave: 'Grupo-2-Linha-2' } })
  const filtro = navegacao.atual?.parametros.filtro as Filtro
  expect(await VisaoDinamica.buscar('Produto', filtro)).toEqual([{ idProduto: 3 }])

  navegacao.volta()
  expect((await abreTela()).lista.visiveis).toHaveLength(2)
})

it('follows the last of two taps, and none once the screen was left', async () => {
  const { nextAgrupador, lista } = await abreTela()
  const [primeiro, segundo] = lista.visiveis
  await Promise.all([nextAgrupador(primeiro), nextAgrupador(segundo)])
  expect(navegacao.historia.telas.map(({ parametros }) => parametros.chave)).toEqual([undefined, 'Grupo-2'])

  navegacao.volta()
  const escolha = nextAgrupador(primeiro)
  navegacao.vai('produtos')
  await escolha
  expect(navegacao.atual?.parametros.chave).toBeUndefined()
})

it('starts the next visit of an order at the group chosen last', async () => {
  const { SIM, NAO } = Configuracoes.constantes.POSICIONA_AGRUPADOR_SELECIONADO
  const pedido: PedidoAgrupador = {
    indiceAgrupadorSelecionado: null,
    configuracoes: { posicionaAgrupadorSelecionado: SIM },
  }
  navegacao.vai('grupos', { stateDestino: 'produtos', parametro: pedido }, { novaHistoria: true })
  const tela = await abreTela()
  expect(tela.estado.focoAgrupador).toBeUndefined()
  tela.lista.inverteOrdem(0)
  await tela.nextAgrupador(reactive(tela.lista.visiveis[0]))
  navegacao.volta()
  expect((await abreTela()).estado.focoAgrupador).toMatchObject({ grupo: { idGrupo: 2 } })

  pedido.configuracoes = { posicionaAgrupadorSelecionado: NAO }
  expect((await abreTela()).estado.focoAgrupador).toBeUndefined()
})
