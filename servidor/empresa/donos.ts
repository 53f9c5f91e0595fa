/** Whose row it is: phones receive the rows of their own representative only. */
import type { Donos } from './acervo'
import type { Empresa, Registro, Usuario } from './tipos'

/**
 * The two readings that the lookups below need: every row of an entity, and one row by its key.
 */
type Leitura = Pick<Empresa, 'linhas' | 'busca'>

const doRepresentante: Donos = ({ idRepresentante }) => [idRepresentante as number]

/**
 * Each entry turns a row into the numbers of the representatives who own it; an empty list means
 * nobody does. The store comes as a function and is asked anew at each lookup, so the answers
 * follow later changes.
 */
export function criaDonos(acervo: () => Leitura, usuarios: readonly Usuario[]): Record<string, Donos> {
  const vinculos = indexado('ClienteRepresentante', 'idCliente', ({ idRepresentante }) => idRepresentante as number)
  const porErp = indexado('Cliente', 'idErp', ({ idCliente }) => idCliente)

  /** Finds rows by another column than their key; read anew after a change. */
  function indexado<T>(entidade: string, coluna: string, valor: (registro: Registro) => T): (chave: unknown) => T[] {
    // The index is rebuilt when the store hands out another array, compared by identity. Rows
    // changed inside the same array would leave the old index in use.
    let lidas: readonly Registro[] | undefined
    let indice = new Map<unknown, T[]>()
    return (chave) => {
      const linhas = acervo().linhas(entidade)
      if (linhas !== lidas) {
        lidas = linhas
        indice = new Map()
        for (const linha of linhas) {
          // Several rows may share a value: a customer linked to two representatives yields both
          // numbers, in row order.
          const outros = indice.get(linha[coluna])
          if (outros) outros.push(valor(linha))
          else indice.set(linha[coluna], [valor(linha)])
        }
      }
      // The key must match in type too, as a Map does not equate 7 with '7'.
      return indice.get(chave) ?? []
    }
  }

  const doCliente: Donos = ({ idCliente }) => vinculos(idCliente)
  // Rows below an order carry no representative of their own, so his number comes from the order.
  // If the order is gone, they belong to nobody.
  const doPedido = (idPedido: Registro[string]) => {
    const pedido = acervo().busca('Pedido', { idPedido })
    return pedido ? doRepresentante(pedido) : []
  }

  return {
    Cliente: doCliente,
    TitulosAbertos: doCliente,
    NotaFiscal: doCliente,
    PedidoDravik: doCliente,
    ViewPedidosDiretos: doCliente,
    ContatoTelemarketingNovo: doCliente,
    ItemListaPrecoCliente: doCliente,
    FaixaListaPrecoCliente: doCliente,
    // Two steps: the row's idErp gives the customers, and each customer gives his representatives.
    PrecoVenda: ({ idErp }) => porErp(idErp).flatMap(vinculos),
    // Under tipo '1' idEntidade is a customer, otherwise it is already the representative's
    // number. The comparison is with text, so a numeric 1 would count as a representative.
    ListasPrecoAdicionais: ({ tipo, idEntidade }) => (tipo === '1' ? vinculos(idEntidade) : [idEntidade as number]),
    ClienteRepresentante: doRepresentante,
    MarcaRepresentante: doRepresentante,
    ControleFlex: doRepresentante,
    Rota: doRepresentante,
    ApuracaoComissaoRepresentante: doRepresentante,
    RelatorioMobile: doRepresentante,
    Pedido: doRepresentante,
    ItemPedidoGrade: ({ idPedido }) => doPedido(idPedido),
    ItemPedidoDesconto: ({ idPedido }) => doPedido(idPedido),
    ViewInformacaoPedidoDravik: ({ idPedido }) => doPedido(idPedido),
    ViewVinculacaoPedidoBlv: ({ pedidoBlv }) => doPedido(pedidoBlv),
    Atividade: ({ usuario }) =>
      usuarios.filter((outro) => outro.usuario === usuario).map(({ idRepresentante }) => idRepresentante),
  }
}
