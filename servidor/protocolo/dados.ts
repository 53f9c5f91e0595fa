/** Downloads: the dictionary, the list of changed entities, their rows page by page and their deletions. */
import type { Registro } from '../empresa'
import { CHAVES_EMBUTIDAS } from '../empresa/acervo'
import type { Casa } from './casa'
import { dataTexto } from './datas'
import type { Erp } from './erp'
import { CODIGO, Recusa } from './recusa'
import { leConsulta, type Rotas } from './rotas'

/** Only phones without any order ask for these; they get all of their own back, whatever date they name. */
const SEMPRE_INTEIRAS = ['Pedido', 'ItemPedidoGrade', 'ItemPedidoDesconto']

export function rotasDados(rotas: Rotas, casa: Casa, erp: Erp) {
  const { empresa } = casa
  const conhecidas = new Set([
    ...Object.keys(CHAVES_EMBUTIDAS),
    ...empresa.dicionario.entidades.map(({ nome }) => nome),
  ])
  /** Rows of downloads under way, so that a change between two pages neither drops nor doubles a row. */
  const emAndamento = new Map<string, readonly Registro[]>()

  function linhas(entidade: string, idRepresentante: number, desde?: Date): readonly Registro[] {
    return desde && !SEMPRE_INTEIRAS.includes(entidade)
      ? empresa.alteradas(entidade, idRepresentante, desde)
      : empresa.linhas(entidade, idRepresentante)
  }

  rotas.get('/dicionario/estrutura', (c) => c.json(empresa.dicionario))

  rotas.post('/entidades/sincronizar', async (c) => {
    const { idRepresentante, desde } = leConsulta(c, casa)
    const oferecidas: unknown = await c.req.json().catch(() => undefined)
    if (!Array.isArray(oferecidas) || oferecidas.some((item) => typeof item?.entidade !== 'string')) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Lista de entidades inválida!')
    }
    casa.inicioDados.set(c.get('usuario').usuario, new Date())
    return c.json(
      oferecidas
        .map(({ entidade }) => entidade as string)
        .filter((entidade) => conhecidas.has(entidade))
        .filter(
          (entidade) =>
            !desde ||
            linhas(entidade, idRepresentante, desde).length > 0 ||
            empresa.excluidas(entidade, idRepresentante, desde).length > 0,
        ),
    )
  })

  rotas.post('/sincronizacao/fim', async (c) => {
    const inicio = casa.inicioDados.get(c.get('usuario').usuario) ?? new Date()
    erp.avanca(inicio)
    return c.json({ dataUltimaSincronizacao: dataTexto(casa.dataNoFim ? await proximoSegundo() : inicio) })
  })

  // In lower case: not the orders themselves but how far the back office is with them.
  rotas.get('/pedido', (c) => {
    const { idRepresentante, desde } = leConsulta(c, casa)
    const pedidos = desde
      ? empresa.alteradas('Pedido', idRepresentante, desde)
      : empresa.linhas('Pedido', idRepresentante)
    return c.json(
      pedidos.map(({ idPedido, idPosicaoPedido, idPosicaoBloqueio, ItemPedido }) => ({
        idPedido,
        idPosicaoPedido,
        idPosicaoBloqueio,
        ItemPedido: (ItemPedido as Registro[]).map((item) => ({
          sequencia: item.sequencia,
          idPosicaoPedido: item.idPosicaoPedido,
          idPosicaoBloqueio: item.idPosicaoBloqueio,
        })),
      })),
    )
  })

  rotas.get('/:entidade/excluidos', (c) => {
    const entidade = conhecida(c.req.param('entidade'))
    const { idRepresentante, desde } = leConsulta(c, casa)
    return c.json(desde ? empresa.excluidas(entidade, idRepresentante, desde) : [])
  })

  rotas.get('/:entidade', (c) => {
    const entidade = conhecida(c.req.param('entidade'))
    const { idRepresentante, desde } = leConsulta(c, casa)
    const tamanho = Number(c.req.query('pageSize') ?? 0)
    if (!tamanho) return c.json(linhas(entidade, idRepresentante, desde))

    const inicio = Number(c.req.query('cursor') ?? 0)
    const chave = `${entidade} ${idRepresentante} ${desde?.getTime()}`
    const todas = (inicio && emAndamento.get(chave)) || linhas(entidade, idRepresentante, desde)
    const fim = inicio + tamanho
    if (fim >= todas.length) emAndamento.delete(chave)
    else emAndamento.set(chave, todas)
    return c.json({
      data: todas.slice(inicio, fim),
      links: fim < todas.length ? { next: `${entidade}?cursor=${fim}` } : {},
    })
  })

  function conhecida(entidade: string): string {
    if (conhecidas.has(entidade)) return entidade
    throw new Recusa(404, CODIGO.NAO_ENCONTRADO, `Entidade ${entidade} não encontrada!`)
  }
}

/** Waits for it. Dates travel in whole seconds: an earlier one would bring the changes of this second once more. */
async function proximoSegundo(): Promise<Date> {
  const quando = (Math.floor(Date.now() / 1000) + 1) * 1000
  while (Date.now() < quando) await new Promise((resolve) => setTimeout(resolve, quando - Date.now()))
  return new Date(quando)
}
