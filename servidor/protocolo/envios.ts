/** Uploads: customers, orders and visits become rows of the company, under numbers of its own. */
import type { Context } from 'hono'
import { type Casa, CLIENTE_EXISTE, clienteComDocumento, novoNumero } from './casa'
import type { Erp } from './erp'
import { CODIGO, Recusa } from './recusa'
import { type LeRegistro, lista, type Recebido } from './registro'
import { leCorpo, type Rotas } from './rotas'

/**
 * The handlers share `primeirosEnvios`, which lives in memory for as long as these routes do, and
 * write through `empresa`. Orders take a longer way: `gravaPedido` hands them to `erp.recebe`,
 * which stores them with their number and position. Checks come before the first write, since a
 * `Recusa` thrown later would leave the rows written so far.
 */
export function rotasEnvios(rotas: Rotas, casa: Casa, le: LeRegistro, erp: Erp) {
  const { empresa } = casa
  /** First sendings by user, the phone's own order number and its date. */
  const primeirosEnvios = new Set<string>()

  rotas.post('/cliente', async (c) => {
    const cliente = await leCorpo(c)
    // Only a customer without an id is checked for its document; the route below, which also
    // receives new versions of stored customers, does without this.
    if (clienteComDocumento(casa, cliente.cnpjCpf)) throw new Recusa(400, CODIGO.CLIENTE_JA_CADASTRADO, CLIENTE_EXISTE)
    return c.json({ idCliente: gravaCliente(novoNumero(casa, 'Cliente'), cliente) })
  })

  // An id that is unknown here comes from before the server's restart; the customer is taken in under it.
  rotas.post('/cliente/:id{\\d+}', async (c) => {
    const id = Number(c.req.param('id'))
    // `new Date(0)` is the start of 1970, so no deletion is too old to be asked for. Without this
    // check a phone that still holds a deleted customer would bring it back under its old id.
    const excluidos = empresa.excluidas('Cliente', c.get('usuario').idRepresentante, new Date(0))
    if (excluidos.some(({ idCliente }) => Number(idCliente) === id)) {
      throw new Recusa(404, CODIGO.NAO_ENCONTRADO, `Cliente ${id} não encontrado!`)
    }
    return c.json({ idCliente: gravaCliente(id, await leCorpo(c)) })
  })

  function gravaCliente(idCliente: number, cliente: Recebido): number {
    // Falsy values count as missing, so an empty text is refused like an absent field. The first
    // gap in this order names the message.
    for (const campo of ['cnpjCpf', 'razaoSocial', 'estado', 'cidade', 'logradouro', 'cep']) {
      if (!cliente[campo]) throw new Recusa(400, CODIGO.DADOS_INVALIDOS, `Cliente sem ${campo}!`)
    }
    const quando = new Date()
    // Read before the write below, because the stored row supplies what the phone may not set or
    // did not send. It is undefined for a new customer.
    const guardado = empresa.busca('Cliente', { idCliente })
    // A list that doesn't come leaves the stored one.
    const filhos = (entidade: string, registros: unknown) =>
      registros ? lista(registros).map((registro) => le(entidade, { ...registro, idCliente })) : guardado?.[entidade]
    // Fields set to undefined are skipped by `le`, so the phone's values for them never reach the
    // row. A first version of customer 7 gets `idErp` 1000007, and later versions keep the stored
    // one. An empty contact list is truthy and clears the stored contacts, while a missing or null
    // one keeps them.
    empresa.grava(
      'Cliente',
      {
        ...le('Cliente', { ...cliente, idCliente, idBlv: undefined, clienteSincronizado: undefined }),
        // The back office counts its customers by itself.
        idErp: guardado?.idErp ?? idCliente + 1_000_000,
        ClienteContato: filhos('ClienteContato', cliente.clienteContato) ?? [],
        ClienteObservacao: filhos('ClienteObservacao', cliente.clienteObservacao) ?? [],
        // The credit limit is the company's affair.
        ClienteLimiteCredito: guardado?.ClienteLimiteCredito ?? [],
      },
      quando,
    )
    // Links are only added: a representative who is absent from the list keeps his. One that is
    // already stored is not written again with a new date.
    for (const { idRepresentante } of lista(cliente.clienteRepresentante)) {
      const vinculo = le('ClienteRepresentante', { idCliente, idRepresentante })
      if (!empresa.busca('ClienteRepresentante', vinculo)) empresa.grava('ClienteRepresentante', vinculo, quando)
    }
    return idCliente
  }

  rotas.post('/pedido', async (c) => {
    const usuario = c.get('usuario')
    const pedido = await leCorpo(c)
    const itens = lista(pedido.itens)
    validaPedido(pedido, itens)

    // User `ana` sending order 12 gives a key such as `ana,12,` followed by the date, so the same
    // number with another date counts as another order.
    const envio = [usuario.usuario, pedido.idPedido, pedido.dataInclusao].join()
    // An order that carries `idPedidoBlv` is a new version of a known one and may come as often as
    // it likes.
    if (!pedido.idPedidoBlv && primeirosEnvios.has(envio)) {
      throw new Recusa(400, CODIGO.PEDIDO_JA_RECEBIDO, 'Pedido já sincronizado!')
    }
    // A missing `idPedidoBlv` becomes NaN, which is falsy like 0, and a new number is drawn.
    const idPedido = Number(pedido.idPedidoBlv) || novoNumero(casa, 'Pedido')
    gravaPedido(idPedido, { ...pedido, idRepresentante: pedido.idRepresentante || usuario.idRepresentante }, itens)
    // Noted only after the order is stored, so that a sending that failed can be repeated. Nothing
    // is awaited between the check above and this line, so two equal sendings cannot both pass.
    primeirosEnvios.add(envio)
    return c.json({ idPedido })
  })

  // Every check runs, but only the first problem in the list is reported. The order matters: a
  // missing customer id becomes NaN and is reported as not synchronised, ahead of the message that
  // would name customer NaN.
  function validaPedido(pedido: Recebido, itens: Recebido[]) {
    const idCliente = Number(pedido.idCliente)
    const problemas = [
      !idCliente && 'O cliente do pedido ainda não foi sincronizado!',
      !empresa.busca('Cliente', { idCliente }) && `Cliente ${idCliente} não encontrado!`,
      !itens.length && 'Pedido sem itens!',
      !pedido.dataEntrega && 'Pedido sem data de entrega!',
      typeof pedido.valorTotal !== 'number' && 'Pedido sem valor total!',
      ...itens.flatMap(({ sequencia, idProduto, valor }) => [
        !empresa.busca('Produto', { idProduto: Number(idProduto) }) && `Produto ${idProduto} não encontrado!`,
        typeof valor !== 'number' && `Item ${sequencia} sem valor!`,
      ]),
    ]
    const primeiro = problemas.find(Boolean)
    if (primeiro) throw new Recusa(400, CODIGO.DADOS_INVALIDOS, primeiro)
  }

  function gravaPedido(idPedido: number, pedido: Recebido, itens: Recebido[]) {
    // Blank entries fill the lists of the phone up to six.
    const filhos = (entidade: string, registros: unknown, valor: string) =>
      lista(registros)
        .filter((registro) => registro[valor])
        .map((registro) => le(entidade, { ...registro, idPedido }))

    // `le` drops objects and lists, so the children are added one by one below. The position is
    // left out because `erp` sets it.
    const capa = le('Pedido', { ...pedido, idPedido, idPedidoBlv: undefined, posicao: undefined })
    erp.recebe({
      ...capa,
      dataCriacao: capa.dataInclusao,
      ItemPedido: itens.map((item) => ({
        ...le('ItemPedido', { ...item, idPedido }),
        possuiDadosTributacao: Boolean(item.possuiDadosTributacao),
        valor: item.valor as number,
      })),
      PedidoDescontoAcrescimo: filhos('PedidoDescontoAcrescimo', pedido.listaDescontoAcrescimo, 'percentual'),
      PedidoCondicaoPagamento: filhos('PedidoCondicaoPagamento', pedido.listaCondicaoPagamento, 'valor'),
    })
    // Takes the items as sent, since those stored with the order have lost their nested lists in
    // `le`.
    substituiFilhos('ItemPedidoGrade', idPedido, itens, 'itensGrade')
    substituiFilhos('ItemPedidoDesconto', idPedido, itens, 'itensDesconto')
  }

  /** Grid and discount rows are entities of their own: those of an earlier version go. */
  function substituiFilhos(entidade: string, idPedido: number, itens: Recebido[], campo: string) {
    const quando = new Date()
    // The old rows go before the new ones are written; afterwards this filter would catch the new
    // ones too, as they bear the same `idPedido`.
    for (const anterior of empresa.linhas(entidade).filter((linha) => linha.idPedido === idPedido)) {
      empresa.exclui(entidade, anterior, quando)
    }
    for (const { sequencia, idProduto, [campo]: filhos } of itens) {
      for (const filho of lista(filhos)) {
        // The item's keys stand after the spread and win over whatever the child itself carries.
        empresa.grava(entidade, le(entidade, { ...filho, idPedido, sequencia, idProduto }), quando)
      }
    }
  }

  rotas.post('/atividade', async (c) => {
    const atividade = await leCorpo(c)
    return c.json({ idAtividade: gravaAtividade(c, novoNumero(casa, 'Atividade'), atividade) })
  })

  rotas.post('/atividade/:id{\\d+}', async (c) => {
    const idAtividade = Number(c.req.param('id'))
    // An id that is not found passes the check below and is stored under that same id.
    const guardada = empresa.busca('Atividade', { idAtividade })
    // Only a planned visit can change; done, not done and cancelled are final.
    if (guardada && guardada.status !== 1) {
      throw new Recusa(400, CODIGO.ATIVIDADE_JA_PROCESSADA, 'Atividade já processada!')
    }
    return c.json({ idAtividade: gravaAtividade(c, idAtividade, await leCorpo(c)) })
  })

  function gravaAtividade(c: Context, idAtividade: number, atividade: Recebido): number {
    const idCliente = Number(atividade.idCliente)
    if (!empresa.busca('Cliente', { idCliente })) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Cliente da atividade não encontrado!')
    }
    const { usuario } = c.get('usuario')
    // The id stands after the spread, so the one from the route or the new number wins over the
    // body's.
    const recebida: Recebido = { usuario, ...atividade, idAtividade, idAtividadeBlv: undefined }
    for (const [campo, valor] of Object.entries(recebida)) {
      // Dates of visits carry the phone's wall clock under a false Z.
      if (campo.startsWith('data') && typeof valor === 'string') recebida[campo] = valor.replace(/Z$/, '')
    }
    empresa.grava('Atividade', le('Atividade', recebida), new Date())
    return idAtividade
  }

  rotas.post('/log_inconsistencia_mobile', async (c) => {
    // Read only to refuse a body that is not a JSON object; the report itself is not kept.
    await leCorpo(c)
    return c.json({})
  })
}
