/** The demonstration company: a maker of clothes and shoes with its customers, products, prices and history. */
import type { Empresa, Imagem, OpcoesEmpresa, Registro, Usuario } from './tipos'

export type * from './tipos'

export function criaEmpresa(opcoes: OpcoesEmpresa = {}): Empresa {
  const hoje = opcoes.hoje ?? new Date()
  const tabelas = new Map<string, Registro[]>([
    ['Estado', [{ idEstado: 'SC', descricao: 'Santa Catarina' }]],
    ['Marca', [{ idMarca: 1, descricao: 'Serra Azul' }]],
  ])
  const usuarios: Usuario[] = [
    { usuario: 'ana', senha: 'campo123', nome: 'Ana Beatriz Moraes', tipo: 1, idRepresentante: 1, supervisionados: [] },
    { usuario: 'rui', senha: 'campo123', nome: 'Rui Tavares', tipo: 2, idRepresentante: 10, supervisionados: [1] },
  ]
  const imagens: Imagem[] = []
  return {
    contexto: 'lojamodelo',
    nome: 'Serra Azul Confecções e Calçados',
    hoje,
    dicionario: { entidades: [] },
    usuarios,
    linhas: (entidade) => tabelas.get(entidade) ?? [],
    alteradas: () => [],
    excluidas: () => [],
    grava(entidade, registro) {
      tabelas.set(entidade, [...(tabelas.get(entidade) ?? []), registro])
    },
    exclui() {},
    busca: () => undefined,
    proximoId: (entidade) => (tabelas.get(entidade)?.length ?? 0) + 1,
    imagens,
    arquivoImagem: () => undefined,
    logo: () => new Uint8Array(),
  }
}
