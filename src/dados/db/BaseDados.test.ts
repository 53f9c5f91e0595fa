/*
 * Puts keys, filters, competing writers and a failed opening through `BaseDados`, then reads the
 * tables back to see what was kept. Every test starts from the same three rows, written without a
 * handle and so kept at once.
 */
import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, expect, it, vi } from 'vitest'
import { trocaPorta } from '@/plataforma/porta'
import { ErroSQL, sqlite } from '@/plataforma/sqlite'
import { BaseDados } from './BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from './BaseDadosFiltro'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'
import { ConexaoConfiguracaoMobile } from './ConexaoConfiguracaoMobile'
import { doServidor } from './Entidades'
import { emTransacao } from './emTransacao'

const ITEM = {
  nome: 'Item',
  colunas: [
    { nome: 'id_Item', tipo: 'INTEGER', pk: true },
    { nome: 'id_Pai', tipo: 'INTEGER' },
    { nome: 'Data_Ultima_Alteracao', tipo: 'DATE' },
  ],
  foreignKey: [{ colunas: ['id_Pai'], reference: { tabela: 'Item', colunas: ['id_Item'] } }],
}

beforeEach(async () => {
  await abreBanco([ITEM])
  // Gives the pairs 1→0, 2→1 and 3→2, so `idPai: 0` has one row to find: zero is a value, unlike
  // null or undefined.
  for (const idItem of [1, 2, 3]) await BaseDados.gravar(doServidor('Item'), { idItem, idPai: idItem - 1 })
})

it('deletes nothing for a key of which no property names a column', async () => {
  await expect(BaseDados.excluirAll(doServidor('Item'), { naoExiste: 5 })).rejects.toThrow('naoExiste')
  // A read passes over the unknown name and returns every row; a delete that did the same would
  // empty the table.
  expect(await BaseDados.buscar(doServidor('Item'), { naoExiste: 5 })).toHaveLength(3)
})

it.each([
  [undefined, [1, 2, 3]],
  [{}, [1, 2, 3]],
  [{ idItem: 2, naoExiste: 5 }, [2]],
  // What has no number yet must not find, or delete, what belongs to others.
  [{ idItem: undefined }, []],
  [{ idItem: null }, []],
  [{ idPai: 0 }, [1]],
  [
    BaseDadosFiltro.create().addFiltro('id_Item', FiltroCondicao.MAIOR, 1).setOrderBySql('id_Item DESC').setLimit(1),
    [3],
  ],
])('the key %o finds, and deletes, the rows %o', async (chave, esperados) => {
  const achados = await BaseDados.buscar(doServidor('Item'), chave)
  expect(achados.map(({ idItem }) => idItem)).toEqual(esperados)
  expect(await BaseDados.isPossuiRegistro(doServidor('Item'), chave)).toBe(esperados.length > 0)
  // A delete takes only the condition of a filter, not its order or limit, so the single row found
  // can't predict how many would go.
  if (chave instanceof Object && 'getSql' in chave) return
  await BaseDados.excluirAll(doServidor('Item'), chave)
  expect(await BaseDados.buscar(doServidor('Item'))).toHaveLength(3 - esperados.length)
})

it('stamps every write with its time, whatever the record holds', async () => {
  const registro = { idItem: 1, dataUltimaAlteracao: new Date(0) }
  await BaseDados.regravar(doServidor('Item'), registro)
  const gravado = await BaseDados.buscarPrimeiro(doServidor('Item'), { idItem: 1 })
  // The record's own date would leave a gap of decades. A missing row gives NaN, which fails too.
  expect(Date.now() - Number(gravado?.dataUltimaAlteracao)).toBeLessThan(10_000)
  // The new time goes into the row only; the caller's object keeps its date.
  expect(registro.dataUltimaAlteracao).toEqual(new Date(0))
})

it('a write that waits too long for another one fails, and spoils its transaction', async () => {
  const [primeira, segunda] = [await BaseDados.criaConexaoTransacao(), await BaseDados.criaConexaoTransacao()]
  // Awaited, so that the first transaction already holds the file's write lock when the other two
  // writers start.
  await BaseDados.excluir(doServidor('Item'), { idItem: 1 }, primeira)
  vi.useFakeTimers()
  const espera = [
    BaseDados.excluir(doServidor('Item'), { idItem: 2 }),
    BaseDados.excluir(doServidor('Item'), { idItem: 3 }, segunda),
  ]
  // Handlers are attached before the clock moves, or the rejections would count as unhandled.
  const desfechos = Promise.allSettled(espera)
  await vi.advanceTimersByTimeAsync(60_000)
  vi.useRealTimers()
  expect((await desfechos).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  await BaseDados.commit(primeira)
  // The wait failed as a statement of this transaction, so its commit repeats that error instead
  // of keeping anything.
  await expect(BaseDados.commit(segunda)).rejects.toThrow('Outra gravação ainda está em andamento')
  await Promise.all([BaseDados.close(primeira), BaseDados.close(segunda)])
  // Only row 1 is gone, by the first transaction; rows 2 and 3 outlast the deletes that gave up.
  expect(await BaseDados.buscar(doServidor('Item'))).toHaveLength(2)
})

it('a file that could not be opened is written once it can be', async () => {
  // A file name new to this test makes the next access open a file, which the replaced `abre` then
  // refuses.
  ConexaoConfiguracao.setNomeConexao('outra-aba.db')
  const grava = () => emTransacao((conexao) => BaseDados.execute('CREATE TABLE Nota (Texto)', [], conexao))
  const abreDeNovo = trocaPorta(sqlite, { abre: () => Promise.reject(new ErroSQL('em uso')) })
  await expect(grava()).rejects.toThrow('em uso')
  abreDeNovo()
  // Succeeds only if the failed opening wasn't remembered and left no table behind, as `CREATE
  // TABLE` refuses an existing one.
  await grava()
  expect(await BaseDados.execute('SELECT * FROM Nota')).toEqual([])
})

it('names a profile file after what was typed, without what a file name cannot hold', () => {
  const nome = (contexto: string, usuario: string) =>
    ConexaoConfiguracaoMobile.montaNomeConexaoPerfil({ contexto, usuario })
  expect(nome('loja', 'Ana Ção')).toBe('kn_loja_Ana Ção.db')
  // The percent sign is itself escaped, so a typed `%2A` and a typed `*` don't end up as the same
  // name.
  expect(nome('../x', 'a*%')).toBe('kn_..%2Fx_a%2A%25.db')
  expect(() => ConexaoConfiguracaoMobile.setConexaoPerfil(undefined)).toThrow('Perfil não definido')
})
