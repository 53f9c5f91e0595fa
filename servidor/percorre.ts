/**
 * Walks a whole data synchronisation over HTTP without the app, and lists what an app would stumble over: answers of a
 * wrong shape, values that don't fit their columns, repeated keys, references to rows that never came.
 */
import type { Dicionario, Entidade, Registro } from './empresa'
import { propriedade } from './empresa/dicionario'
import { type Acesso, entra } from './visita'

export interface Percurso {
  problemas: string[]
  /** Rows by entity, nested ones included. */
  linhas: Map<string, Registro[]>
  dataUltimaSincronizacao: string
}

/** Entities whose records carry lists of child rows; every list is there, if only empty. */
const FILHAS: Record<string, string[]> = {
  Cliente: ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito'],
  GrupoProduto: ['SubgrupoProduto'],
  NotaFiscal: ['ItemNotaFiscal'],
  PedidoDravik: ['ItemPedidoDravik'],
  Rota: ['RotaItem'],
  ContatoTelemarketingNovo: ['ContatoTelemarketingObservacaoNovo'],
  Pedido: ['ItemPedido', 'PedidoDescontoAcrescimo', 'PedidoCondicaoPagamento'],
}

/** All that the app asks for, in its order; the second name is the table's where it differs. */
const CATALOGO = (
  'ConfiguradorMobileListagem ConfiguradorMobileFormulario Configuracoes Representante Usuario CondicaoPagamento ' +
  'CondicaoPagamentoAcrescimo LocalEstoque TipoEmbalagem Transportador Marca ZonaVenda Linha GrupoCadastro ' +
  'LocalCobranca Holding Produto ListaPrecoProduto ItemListaPrecoProduto FaixaListaPrecoProduto Cliente ' +
  'ClienteRepresentante TitulosAbertos NotaFiscal GrupoProduto Estoque PrecoVenda EspecieSaida Atividade ' +
  'ListaPrecoValorFixo Combinacao ItemCombinacao ListaPrecoRepresentante CondicaoListaPrecoProduto RelatorioMobile ' +
  'Grade GradeItem ApuracaoComissaoRepresentante Cidade Estado ViewPedidosDiretos Rota Destacador ' +
  'ViewInformacaoPedidoDravik Operador AcaoTelemarketing ContatoTelemarketingNovo GradeFechada GradeFechadaItem ' +
  'PosicaoPedido DescontoEspecial PedidoDravik ViewVinculacaoPedidoBlv ListasPrecoAdicionais ProdutoAplicacao ' +
  'ItemListaPrecoCliente FaixaListaPrecoCliente ListaPrecoCadastroClientes MarcaRepresentante BloqueioVendaGrade ' +
  'ConfiguradorGenericoValor ItemListaPrecoGrupoProduto:ItemListaPrecoProduto ' +
  'FaixaListaPrecoGrupoProduto:FaixaListaPrecoProduto'
)
  .split(' ')
  .map((item) => {
    const [entidade, nomeTabela = entidade] = item.split(':')
    return { entidade, nomeTabela, complexa: false }
  })

/** What a phone also asks for on behalf of the representatives whom its own one supervises. */
const DO_REPRESENTANTE =
  'Cliente ClienteRepresentante TitulosAbertos NotaFiscal PrecoVenda ContatoTelemarketingNovo PedidoDravik ' +
  'ViewVinculacaoPedidoBlv ListasPrecoAdicionais ItemListaPrecoCliente FaixaListaPrecoCliente MarcaRepresentante'

/** Members of a record that are no columns of its entity. */
const EXTRAS: Record<string, string[]> = {
  Pedido: ['dataCriacao'],
  ItemPedido: ['valor'],
}

const SEM_PAGINAS = ['ConfiguradorMobileListagem', 'ConfiguradorMobileFormulario', 'ContatoTelemarketingNovo']

/** Tables that the app fills itself, with the keys that it gives them. */
const FIXAS: Record<string, number> = {
  TipoFrete: 2,
  TipoTransacao: 6,
  TipoPedido: 4,
  SituacaoTributariaIcms: 8,
  SituacaoTributariaIpi: 2,
}

/** With `desde` (`YYYYMMDDHHmmss`, the end of an earlier run) only what changed since then comes. */
export async function percorre(acesso: Acesso, desde?: string): Promise<Percurso> {
  const problemas: string[] = []
  const linhas = new Map<string, Registro[]>()
  const confere = (certo: unknown, problema: string) => {
    if (!certo) problemas.push(problema)
  }

  const { dados, json, envia, enviaFormulario, ...visita } = await entra(acesso)
  confere(dados.idRepresentante > 0 && [1, 2].includes(dados.tipo), `usuario: ${JSON.stringify(dados)}`)
  confere(dados.alterarSenhaProximoLogin === false, 'usuario: pede nova senha')
  const { hash } = await json(`dispositivo/hash?${visita.consulta()}`)
  confere(typeof hash === 'string' && [0, 14, 15, 16, 32].includes(hash.length), `dispositivo/hash: ${hash}`)
  const dicionario: Dicionario = await json(`dicionario/estrutura?${visita.consulta()}`)
  problemas.push(...dicionario.entidades.flatMap(problemasDaEntidade))

  const consulta = visita.consulta(desde)
  const nomes: string[] = await envia(`entidades/sincronizar?${consulta}`, CATALOGO)
  const ordem = CATALOGO.map(({ entidade }) => entidade).filter((entidade) => nomes.includes(entidade))
  confere(ordem.join() === nomes.join(), 'entidades/sincronizar: fora da ordem do catálogo')
  await enviaFormulario('dispositivo/ambiente', { informacao: '{"versao":"1.0.0"}' })
  // A phone without orders asks for its own after everything else.
  for (const nome of [...nomes, 'Pedido', 'ItemPedidoGrade', 'ItemPedidoDesconto']) {
    for (const registro of await baixa(nome)) guarda(nome, registro)
    confere(Array.isArray(await json(`${nome}/excluidos?${consulta}`)), `${nome}/excluidos: sem lista`)
  }
  for (const posicao of await json(`pedido?${consulta}`)) {
    confere(posicao.idPedido && Array.isArray(posicao.ItemPedido), `pedido: ${JSON.stringify(posicao)}`)
  }

  problemas.push(...linhasForaDoDicionario(dicionario, linhas))
  for (const { idRepresentante, idSupervisor, situacao } of linhas.get('Representante') ?? []) {
    if (dados.tipo !== 1 || idSupervisor !== dados.idRepresentante || situacao !== 'A') continue
    consulta.set('idRepresentante', String(idRepresentante))
    for (const nome of DO_REPRESENTANTE.split(' ')) for (const registro of await baixa(nome)) guarda(nome, registro)
  }
  // Rows that didn't change stay on the phone, so only a full run can tell of missing ones.
  if (!desde) problemas.push(...referenciasSemLinha(dicionario, linhas))

  const { dataUltimaSincronizacao } = await envia('sincronizacao/fim', {})
  confere(DATA.test(dataUltimaSincronizacao), `sincronizacao/fim: ${dataUltimaSincronizacao}`)
  await visita.pede('auth/logout', { method: 'POST' })
  return { problemas, linhas, dataUltimaSincronizacao }

  async function baixa(nome: string): Promise<Registro[]> {
    const registros: Registro[] = []
    let caminho = nome
    while (caminho) {
      const parametros = new URLSearchParams(consulta)
      if (!SEM_PAGINAS.includes(caminho)) parametros.set('pageSize', '500')
      const resposta = await json(`${caminho}${caminho.includes('?') ? '&' : '?'}${parametros}`)
      const pagina = resposta.data ?? resposta
      confere(Array.isArray(pagina), `${caminho}: sem lista`)
      confere(!resposta.data || pagina.length <= 500, `${caminho}: página longa demais`)
      registros.push(...pagina)
      caminho = resposta.links?.next ?? ''
    }
    return registros
  }

  function guarda(nome: string, registro: Registro) {
    const guardadas = linhas.get(nome)
    if (guardadas) guardadas.push(registro)
    else linhas.set(nome, [registro])
    for (const filha of FILHAS[nome] ?? []) {
      const registros = registro[filha]
      if (Array.isArray(registros)) for (const registroFilha of registros) guarda(filha, registroFilha)
      else problemas.push(`${nome}: registro sem a lista ${filha}`)
    }
  }
}

const DATA = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/

function problemasDaEntidade({ nome, colunas, foreignKey }: Entidade): string[] {
  const problemas = colunas
    .filter(({ nome, tipo }) => !/^\w+$/.test(nome) || !/^[A-Z]+(\(\d+(,\d+)?\))?$/.test(tipo))
    .map((coluna) => `${nome}: coluna ${coluna.nome} ${coluna.tipo}`)
  if (!colunas.some(({ pk }) => pk)) problemas.push(`${nome}: sem chave`)
  if (colunas.some(({ autoIncrement, tipo }) => autoIncrement && tipo !== 'INTEGER')) {
    problemas.push(`${nome}: chave automática que não é INTEGER`)
  }
  if (!(nome in FIXAS) && !colunas.some((coluna) => coluna.nome === 'id_Representante_Knd')) {
    problemas.push(`${nome}: sem id_Representante_Knd`)
  }
  for (const chave of foreignKey) {
    for (const coluna of chave.colunas) {
      if (!colunas.some(({ nome }) => nome === coluna)) problemas.push(`${nome}: chave estrangeira de ${coluna}`)
    }
  }
  return problemas
}

/** Values that don't fit their columns, and keys that come twice. */
export function linhasForaDoDicionario({ entidades }: Dicionario, linhas: Map<string, Registro[]>): string[] {
  return entidades.flatMap((entidade) => problemasDasLinhas(entidade, linhas.get(entidade.nome) ?? []))
}

/** Each kind of problem once, with its first example. */
function problemasDasLinhas({ nome, colunas }: Entidade, registros: Registro[]): string[] {
  const problemas = new Map<string, string>()
  const anota = (campo: string, valor: unknown) => {
    if (!problemas.has(campo)) problemas.set(campo, `${nome}.${campo}: ${JSON.stringify(valor)}`)
  }
  const tipos = new Map(colunas.map((coluna) => [propriedade(coluna.nome), coluna.tipo]))
  const chave = colunas.filter(({ pk }) => pk).map((coluna) => propriedade(coluna.nome))
  const vistas = new Set<string>()
  for (const registro of registros) {
    const valores = chave.map((campo) => registro[campo])
    if (valores.some((valor) => valor === undefined || valor === null)) anota('(chave)', valores)
    if (vistas.has(valores.join('|'))) anota('(chave repetida)', valores)
    vistas.add(valores.join('|'))
    for (const [campo, valor] of Object.entries(registro)) {
      if (FILHAS[nome]?.includes(campo) || EXTRAS[nome]?.includes(campo)) continue
      const tipo = tipos.get(campo)
      if (!tipo || !cabe(valor, tipo)) anota(campo, valor)
    }
  }
  return [...problemas.values()]
}

function cabe(valor: unknown, tipo: string): boolean {
  if (valor === null || valor === undefined) return true
  const [, base, tamanho] = /^([A-Z]+)(?:\((\d+))?/.exec(tipo) ?? []
  switch (base) {
    case 'VARCHAR':
      return typeof valor === 'string' && valor.length <= Number(tamanho)
    case 'DATE':
      return typeof valor === 'string' && DATA.test(valor) && valor.endsWith('T00:00:00')
    case 'DATETIME':
      return typeof valor === 'string' && DATA.test(valor)
    case 'TINYINT':
      return typeof valor === 'boolean' || valor === 0 || valor === 1
    case 'DECIMAL':
      return typeof valor === 'number' && Number.isFinite(valor)
    default:
      return Number.isSafeInteger(valor)
  }
}

export function referenciasSemLinha({ entidades }: Dicionario, linhas: Map<string, Registro[]>): string[] {
  const problemas: string[] = []
  for (const { nome, foreignKey } of entidades) {
    for (const { colunas, reference } of foreignKey) {
      const existentes = new Set(
        reference.tabela in FIXAS
          ? Array.from({ length: FIXAS[reference.tabela] }, (_, i) => String(i + 1))
          : linhas.get(reference.tabela)?.map((linha) => valoresDe(linha, reference.colunas).join('|')),
      )
      const soltas = (linhas.get(nome) ?? []).filter((linha) => {
        const valores = valoresDe(linha, colunas)
        // The app stores 0 in such a column as no value.
        return valores.every(Boolean) && !existentes.has(valores.join('|'))
      })
      if (soltas.length) {
        const exemplo = valoresDe(soltas[0], colunas).join('|')
        problemas.push(`${nome}.${colunas} → ${reference.tabela}: ${soltas.length} sem registro, como ${exemplo}`)
      }
    }
  }
  return problemas
}

const valoresDe = (linha: Registro, colunas: string[]) => colunas.map((coluna) => linha[propriedade(coluna)])
