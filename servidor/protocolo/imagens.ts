/** Pictures of products and combinations: which ones changed, which ones went, and the closing call of their run. */
import type { Hono } from 'hono'
import type { Imagem } from '../empresa'
import type { Casa } from './casa'
import { dataTexto } from './datas'
import { CODIGO, Recusa } from './recusa'
import { leConsulta, type Rotas } from './rotas'

export type Galeria = ReturnType<typeof criaGaleria>

/**
 * Holds the current pictures and a log of the deleted ones in memory. Each picture starts with the
 * company's opening as its change date, so a query from `inicio` finds them all.
 */
export function criaGaleria({ empresa, inicio }: Casa) {
  let imagens = empresa.imagens.map((imagem) => ({ ...imagem, alterada: inicio }))
  const excluidas: (Imagem & { quando: Date })[] = []
  return {
    // `apos` is exclusive: a phone that got as far as sequence 40 goes on from 41.
    alteradas: (entidade: string, desde: Date, apos: number) =>
      imagens.filter((i) => i.entidade === entidade && i.sequencia > apos && i.alterada >= desde),
    excluidas: (desde: Date) => excluidas.filter(({ quando }) => quando >= desde),
    /** Sends a picture again, as after the company replaced it. */
    troca(nome: string) {
      const imagem = imagens.find((imagem) => imagem.nome === nome)
      if (!imagem) throw new Recusa(404, CODIGO.NAO_ENCONTRADO, `Imagem ${nome} não encontrada!`)
      // The picture moves to the end: with sequences 1, 2 and 3, replacing 2 gives it 4. A phone
      // that already passed 2 would otherwise skip it.
      const sequencia = Math.max(...imagens.map(({ sequencia }) => sequencia)) + 1
      imagens = [...imagens.filter((outra) => outra !== imagem), { ...imagem, sequencia, alterada: new Date() }]
    },
    exclui(nome: string) {
      // Logged before the filter below removes them; the other way round there would be nothing
      // left to log.
      excluidas.push(...imagens.filter((i) => i.nome === nome).map((i) => ({ ...i, quando: new Date() })))
      imagens = imagens.filter((imagem) => imagem.nome !== nome)
    },
  }
}

export function rotasImagens(rotas: Rotas, casa: Casa, galeria: Galeria) {
  const { empresa } = casa

  rotas.get('/imagem', (c) => {
    const { desde = casa.inicio } = leConsulta(c, casa)
    const tabela = c.req.query('tabela') ?? ''
    // A run's start is noted when products are asked for, and the closing call returns it. A
    // picture changed during the run is then newer than that date and comes with the next one.
    if (tabela === 'Produto') casa.inicioImagens.set(c.get('usuario').usuario, new Date())
    const apos = Number(c.req.query('sequenciaUltimaTentativaSincronizacaoImagem') ?? 0)
    // Must match the path under which `arquivosImagens` serves the files.
    const endereco = `${new URL(c.req.url).origin}/${empresa.contexto}/imagens/`
    return c.json(
      galeria.alteradas(tabela, desde, apos).map(({ nome, chave, sequencia }) => ({
        url: endereco + nome,
        chave,
        sequenciaTabela: sequencia,
      })),
    )
  })

  // `nomeMobile` differs from phone to phone, so it takes no part in the match.
  rotas.get('/imagem/excluidos', (c) => {
    // Without a date the phone is loading everything anew and has nothing to remove, so the list
    // is empty. A key with the values 12 and 3 goes out as `12_3`.
    const { desde } = leConsulta(c, casa)
    return c.json(
      (desde ? galeria.excluidas(desde) : []).map(({ entidade, chave, nome }) => ({
        entidade: entidade.toUpperCase(),
        chave: Object.values(chave).join('_'),
        nome,
      })),
    )
  })

  rotas.post('/sincronizacaoimagens/fim', (c) => {
    // A user without a noted start gets the present moment.
    const inicio = casa.inicioImagens.get(c.get('usuario').usuario) ?? new Date()
    return c.json({ dataUltimaSincronizacaoImagens: dataTexto(inicio) })
  })
}

/** The picture files themselves, at the addresses that the lists above name. */
export function arquivosImagens(paginas: Hono, { empresa }: Casa) {
  paginas.get('/imagens/:nome', (c) => {
    const arquivo = empresa.arquivoImagem(c.req.param('nome'))
    return arquivo ? png(arquivo) : c.notFound()
  })
  paginas.get('/configuracoes/logotipo/url', () => png(empresa.logo()))
}

function png(arquivo: Uint8Array): Response {
  // Clients may reuse a picture for an hour, 3600 seconds.
  return new Response(arquivo.slice(), { headers: { 'content-type': 'image/png', 'cache-control': 'max-age=3600' } })
}
