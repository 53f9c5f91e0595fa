import { DICIONARIO } from '@servidor/empresa/dicionario'
import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { abreBanco } from '@testes/ferramentas/banco'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { CONFIG } from '@/config'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import { arquivos } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'
import { ErroSQL, sqlite } from '@/plataforma/sqlite'
import { ControleVersaoMobile } from './ControleVersaoMobile'

const ERP = [
  'TitulosAbertos',
  'NotaFiscal',
  'PedidoDravik',
  'ItemNotaFiscal',
  'ItemPedidoDravik',
  'PrecoVenda',
  'ViewPedidosDiretos',
  'ViewInformacaoPedidoDravik',
  'ViewVinculacaoPedidoBlv',
]
const FIXAS = ['TipoFrete', 'TipoTransacao', 'TipoPedido', 'SituacaoTributariaIcms', 'SituacaoTributariaIpi']
const dicionario = entidades(...FIXAS, ...ERP, 'Pedido', 'ClienteRepresentante', 'RelatorioMobile')

/** Statements that the database still runs; after them only what undoes a transaction, as when the phone dies. */
let restam = Number.POSITIVE_INFINITY
let desfaz: (() => void)[] = []

beforeEach(() => {
  const { abre } = sqlite
  const devolve = trocaPorta(sqlite, {
    async abre(nome) {
      const arquivo = await abre(nome)
      return {
        ...arquivo,
        async lote(comandos) {
          const resultados = []
          for (const comando of comandos) {
            if (comando.sql !== 'ROLLBACK' && --restam < 0) return [...resultados, new ErroSQL('interrompido')]
            resultados.push(...(await arquivo.lote([comando])))
            if (resultados.at(-1) instanceof ErroSQL) break
          }
          return resultados
        },
      }
    },
  })
  desfaz = [devolve, respondeDialogos(...Array(1000).fill('Sim')).desfaz]
  CONFIG.senhaDemonstracao = '123456'
})
afterEach(() => {
  for (const devolve of desfaz) devolve()
  CONFIG.senhaDemonstracao = ''
})

it.each([
  ['a new profile database', () => abreBanco([], 'interrompida.db'), dicionario],
  ['a profile database at revision 12', perfilRevisao12, dicionario],
  ['a profile database whose keys have changed since', chavesAnteriores, dicionario],
  ['a new generic database', () => abreBanco([], ConexaoGenerica), undefined],
  ['a generic database at revision 2', genericaRevisao2, undefined],
])(
  'a run stopped after any of its statements and run again ends like one that was not: %s',
  async (_, prepara, novo) => {
    await prepara()
    await ControleVersaoMobile.executa(novo)
    const esperado = await conteudo()

    let paradas = 0
    const interrompe = async () => {
      await prepara()
      restam = paradas
      const parou = await ControleVersaoMobile.executa(novo).then(
        () => false,
        () => true,
      )
      restam = Number.POSITIVE_INFINITY
      return parou
    }
    for (; await interrompe(); paradas++) {
      await ControleVersaoMobile.executa(novo)
      expect(await conteudo(), `stopped after ${paradas}`).toEqual(esperado)
    }
    expect(paradas).toBeGreaterThan(10)
  },
)

async function perfilRevisao12() {
  await abreBanco([], 'interrompida.db')
  await ControleVersaoMobile.executa({
    entidades: dicionario.entidades
      .filter(({ nome }) => nome !== 'RelatorioMobile')
      .map((entidade) => ({ ...entidade, colunas: entidade.colunas?.filter(({ nome }) => nome !== 'id_Cliente') })),
  })
  await executaTodos(
    'INSERT INTO Pedido (id_Pedido, id_Vendedor) VALUES (1, 7)',
    "INSERT INTO NotaFiscal (Serie, Numero) VALUES ('1', 5)",
    'DELETE FROM TipoTransacao WHERE id_Tipo_Transacao > 4',
    'DELETE FROM SituacaoTributariaIcms WHERE id_Situacao_Tributaria_Icms > 5',
    'CREATE TABLE ProdutoImagem (id_Produto INT)',
    "INSERT INTO Imagem VALUES ('Produto', '10', 'FOTO.JPG', 'PRODUTO_10_FOTO.JPG')",
    // A run of an older version was stopped between two names of the same table.
    'CREATE TABLE Imagemtmp AS SELECT Entidade, 11 AS Chave, Nome, Nome_Mobile FROM Imagem',
    "UPDATE Configuracoes SET Valor = '12'",
  )
}

async function chavesAnteriores() {
  await abreBanco([], 'interrompida.db')
  const semParcela = DICIONARIO.entidades.map((entidade) => ({
    ...entidade,
    colunas: entidade.colunas.filter(({ nome }) => nome !== 'Parcela' && nome !== 'Item_Pedido_Blv'),
  }))
  await ControleVersaoMobile.executa({
    entidades: semParcela.filter(({ nome }) => dicionario.entidades.some((outra) => outra.nome === nome)),
  })
  await executaTodos(
    "INSERT INTO TitulosAbertos (id_Cliente, Numero, Desdobramento, Sigla, Valor) VALUES (1, '7', '1', 'DUP', 9)",
    'INSERT INTO ViewVinculacaoPedidoBlv (Pedido_Blv, Pedido_Dravik) VALUES (1, 5)',
  )
}

async function genericaRevisao2() {
  await abreBanco([], ConexaoGenerica)
  await executaTodos(
    'CREATE TABLE Configuracoes (Chave VARCHAR(60) NOT NULL, Valor VARCHAR(600), PRIMARY KEY (Chave))',
    "INSERT INTO Configuracoes VALUES ('config.sistema.mobile.revisao', '2')",
    'CREATE TABLE Entidade (Nome VARCHAR(100) NOT NULL, Versao VARCHAR(2) NOT NULL, Dado VARCHAR(60000), PRIMARY KEY (Nome, Versao))',
    'CREATE TABLE Perfil (id_Perfil INTEGER PRIMARY KEY AUTOINCREMENT NOT NULL, Nome VARCHAR(50), Senha VARCHAR(30))',
    "INSERT INTO Perfil VALUES (1, 'Ana', 'campo123')",
  )
}

describe('a table whose key has changed', () => {
  const coluna = (nome: string, pk = false) => ({ nome, tipo: 'INT', pk })
  const PRODUTO = coluna('id_Produto', true)
  const LOCAL = coluna('id_Local', true)
  const SALDO = coluna('Saldo')

  /** The phone has stored the new dictionary, but its table still is the old one. */
  async function abreParado(nome: string, antes: object[], depois: object[]) {
    const com = (colunas: object[]) => ({
      entidades: [{ nome, colunas } as DefinicaoEntidade, ...entidades(...FIXAS, 'NotaFiscal').entidades],
    })
    await abreBanco([], 'chaves.db')
    await ControleVersaoMobile.executa(com(antes))
    await executaTodos(`INSERT INTO ${nome} (id_Produto, id_Local, Saldo) VALUES (1, 1, 10), (1, 2, 20), (2, 1, 30)`)
    const dado = JSON.stringify(com(depois).entidades[0])
    await BaseDados.regravar('Entidade', { nome, versao: 'v2', status: EntidadeStatus.PROCESSADO, dado })
    return () => ControleVersaoMobile.executa(com(depois))
  }
  const linhas = (nome: string) => BaseDados.execute(`SELECT * FROM ${nome}`)
  const chave = async (nome: string) =>
    (await BaseDados.execute(`SELECT name FROM pragma_table_info('${nome}') WHERE pk ORDER BY name`)).map(
      ({ name }) => name,
    )
  const status = async (nome: string) =>
    (await BaseDados.execute('SELECT Status FROM Entidade WHERE Nome = ?', [nome]))[0]?.Status

  it.each<[string, object[], string[], object[]]>([
    [
      'two new columns',
      [coluna('id_Filial', true), PRODUTO, SALDO, LOCAL, coluna('id_Lote', true)],
      ['id_Filial', 'id_Local', 'id_Lote', 'id_Produto'],
      [10, 20, 30].map((Saldo) => ({ id_Filial: 0, id_Lote: 0, Saldo })),
    ],
    [
      'a column that was a plain one',
      [PRODUTO, LOCAL, coluna('SALDO', true)],
      ['SALDO', 'id_Local', 'id_Produto'],
      [{ SALDO: 10 }, { SALDO: 20 }, { SALDO: 30 }],
    ],
    ['one column less', [PRODUTO, SALDO], ['id_Produto'], [{ Saldo: 20 }, { id_Produto: 2, Saldo: 30 }]],
  ])('gets it with its rows, and is downloaded anew: %s', async (_, depois, nova, esperadas) => {
    const executa = await abreParado('Estoque', [PRODUTO, LOCAL, SALDO], depois)
    await expect(falhaNaInstrucao(1, executa, /^INSERT OR REPLACE INTO Estoque/)).rejects.toThrow('disk is full')
    expect(await linhas('Estoque')).toHaveLength(3)

    await executa()
    expect([await chave('Estoque'), await status('Estoque')]).toEqual([nova, EntidadeStatus.EXECUTA_TOTAL])
    expect(await linhas('Estoque')).toMatchObject(esperadas)
  })

  it('stays as it is where only the order or the letter case of the key differs', async () => {
    const executa = await abreParado('Estoque', [PRODUTO, LOCAL, SALDO], [coluna('ID_LOCAL', true), SALDO, PRODUTO])
    await executa()
    expect(await status('Estoque')).toBe(EntidadeStatus.PROCESSADO)
  })

  it('also has the entity downloaded anew within whose rows its own come', async () => {
    const executa = await abreParado('ItemNotaFiscal', [PRODUTO, LOCAL, SALDO], [PRODUTO, SALDO])
    await executa()
    expect(await status('NotaFiscal')).toBe(EntidadeStatus.EXECUTA_TOTAL)
  })

  it("keeps the old one where the representative's own work lies, which the app still finds by it", async () => {
    const depois = [coluna('id_Filial', true), PRODUTO, SALDO]
    const executa = await abreParado('ItemPedido', [PRODUTO, LOCAL, SALDO], depois)
    await executa()
    await executa()
    expect(await chave('ItemPedido')).toEqual(['id_Local', 'id_Produto'])
    const mudado = { idProduto: 1, idLocal: 2, saldo: 21 }
    expect(await BaseDados.regravar(doServidor('ItemPedido'), mudado)).toBe(true)
    await BaseDados.gravar(doServidor('ItemPedido'), { idProduto: 3, idLocal: 1, saldo: 40 })
    expect((await linhas('ItemPedido')).map(({ Saldo }) => Saldo)).toEqual([10, 21, 30, 40])
  })

  it.each([
    ['a longer key is no longer a numbered one', true, [coluna('id_Filial', true)], false],
    ['the dictionary numbers them only now', false, [], true],
  ])('still numbers new orders where %s', async (_, antes, mais, depois) => {
    const numero = (autoIncrement: boolean) => ({ nome: 'id_Pedido', tipo: 'INTEGER', pk: true, autoIncrement })
    const com = (...colunas: object[]) => ({
      entidades: [{ nome: 'Pedido', colunas } as DefinicaoEntidade, ...entidades(...FIXAS).entidades],
    })
    await abreBanco([], `chaves${antes}.db`)
    await ControleVersaoMobile.executa(com(numero(antes)))
    await ControleVersaoMobile.executa(com(...mais, numero(depois)))
    const pedido = { idPedido: undefined }
    await BaseDados.gravar(doServidor('Pedido'), pedido)
    expect(pedido.idPedido).toBe(1)
  })
})

it('asks before it empties the ERP tables, and a refusal changes no row', async () => {
  await perfilRevisao12()
  const notas = () => BaseDados.execute('SELECT Numero FROM NotaFiscal')
  const dialogos = respondeDialogos('Não', 'Sim')

  await expect(ControleVersaoMobile.executa(dicionario)).rejects.toMatchObject({
    mensagem: 'Controle de versão foi interrompido pelo usuário!',
  })
  expect([await notas(), await revisao()]).toEqual([[{ Numero: 5 }], '12'])

  // The server's dictionary lacks the last of the nine: those rebuilt before it keep their rows.
  const semUltima = { entidades: dicionario.entidades.filter(({ nome }) => nome !== ERP.at(-1)) }
  await expect(ControleVersaoMobile.executa(semUltima)).rejects.toThrow(ERP.at(-1))
  expect([await notas(), await revisao()]).toEqual([[{ Numero: 5 }], '12'])
  dialogos.desfaz()

  await ControleVersaoMobile.executa(dicionario)
  expect([await notas(), await revisao()]).toEqual([[], '42'])
  const paraBaixar = await BaseDados.execute('SELECT Nome FROM Entidade WHERE Status = 3 ORDER BY Nome')
  expect(paraBaixar.map(({ Nome }) => Nome)).toEqual([...ERP, 'RelatorioMobile'].sort())
  expect(dialogos.abertos).toHaveLength(2)
})

it.each<[string, Partial<DefinicaoEntidade>]>([
  ['table', { nome: 'Nova (x INT); DROP TABLE Pedido; --' }],
  ['column', { colunas: [{ nome: 'x INT, y', tipo: 'INT' }] }],
  ['type', { colunas: [{ nome: 'x', tipo: 'INT DEFAULT (SELECT 1)' }] }],
  ['constraint', { colunas: [{ nome: 'x', tipo: 'INT UNIQUE' }] }],
  ['check', { colunas: [{ nome: 'x', tipo: 'CHECK(0)' }] }],
  ['reference', { foreignKey: [{ colunas: ['x'], reference: { tabela: 'Pedido', colunas: ['1=1 OR x'] } }] }],
])("refuses a dictionary whose %s isn't a plain one, and names the entity", async (_, defeito) => {
  await abreBanco([], 'interrompida.db')
  await ControleVersaoMobile.executa(dicionario)
  const antes = await conteudo()
  const ruim = { nome: 'Nova', colunas: [{ nome: 'x', tipo: 'INT' }], ...defeito }
  const execucao = ControleVersaoMobile.executa({ entidades: [...dicionario.entidades, ruim] })
  await expect(execucao).rejects.toMatchObject({ mensagem: `Dicionário de dados inválido! Entidade: ${ruim.nome}` })
  expect(await conteudo()).toEqual(antes)
})

it('a new generic database has the demonstration profile, and no file shows a password', async () => {
  await abreBanco([], ConexaoGenerica)
  await ControleVersaoMobile.executa()
  await executaTodos("INSERT INTO Perfil (Nome, Senha) VALUES ('De uma versão antiga', 'campo123')")
  await ControleVersaoMobile.executa()

  const perfis = await BaseDados.buscar('Perfil')
  expect(perfis).toMatchObject([
    { idPerfil: 1, tipo: 2, tipoUsuario: 1, status: 1, webServiceServidor: 1, senha: '123456' },
    { idPerfil: 2, senha: 'campo123' },
  ])
  const gravadas = (await BaseDados.execute('SELECT Senha FROM Perfil')).map(({ Senha }) => String(Senha))
  expect(gravadas.join()).not.toMatch(/123456|campo123/)
  expect(new Set(gravadas)).toHaveLength(2)
})

it('an image and its row get the same new name', async () => {
  const disco = await usaArquivosReais()
  const nomes = ['PRODUTO_1_A.JPG', 'PRODUTO_2_B.JPEG', 'X.B.PNG', 'SEMEXTENSAO', 'igual.jpg']
  await perfilRevisao12()
  const diretorio = await Diretorio.buscaDiretorioImagem('loja')
  Diretorio.defineContexto('loja')
  for (const nome of nomes) {
    await arquivos.escreve(diretorio + nome, nome)
    await BaseDados.gravar('Imagem', { entidade: 'Produto', chave: nome, nome, nomeMobile: nome })
  }
  await ControleVersaoMobile.executa(dicionario)
  const linhas = await BaseDados.buscar('Imagem', undefined)
  const esperados = ['PRODUTO_1_A.jpg', 'PRODUTO_2_B.jpeg', 'X.b.png', 'igual.jpg', 'semextensao']
  expect((await disco.lista('loja/img')).sort()).toEqual(esperados)
  expect(linhas.map(({ nomeMobile }) => nomeMobile)).toEqual(expect.arrayContaining(esperados))
  await disco.desfaz()
})

function entidades(...nomes: string[]): { entidades: DefinicaoEntidade[] } {
  return { entidades: DICIONARIO.entidades.filter(({ nome }) => nomes.includes(nome)) }
}

async function executaTodos(...comandos: string[]): Promise<void> {
  for (const comando of comandos) await BaseDados.execute(comando)
}

async function revisao(): Promise<unknown> {
  return (await BaseDados.execute('SELECT Valor FROM Configuracoes'))[0]?.Valor
}

/** Tables, indexes and rows, without what tells the time or differs at each encryption. */
async function conteudo(): Promise<Record<string, unknown[]>> {
  const esquema = await BaseDados.execute('SELECT name, type, sql FROM sqlite_master ORDER BY name')
  const dados: Record<string, unknown[]> = { esquema }
  for (const { name } of esquema.filter(({ type }) => type === 'table')) {
    const linhas = await BaseDados.execute(`SELECT * FROM ${name}`)
    dados[String(name)] = linhas.map(({ Data_Ultima_Alteracao, Data_Inclusao, Senha, ...linha }) => linha)
  }
  return dados
}
