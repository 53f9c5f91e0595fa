/** What the database must do wherever it runs: under Node, through the phone's plugin and, on real files, in a browser. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import { doServidor } from '@/dados/db/Entidades'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { abreBanco } from '../ferramentas/banco'

/**
 * Each case begins by opening its own tables, through `abreBanco` or `comTransacao`, and returns a
 * result to be compared with `espera`.
 */
interface Caso {
  roda(): Promise<unknown>
  /** Plain data, so that it can leave the browser. */
  espera: unknown
}

/**
 * The primary key matters most here: a repeated `id_Peca` is how the cases make a write fail.
 */
const PECA = {
  nome: 'Peca',
  colunas: [
    { nome: 'id_Peca', tipo: 'INTEGER', pk: true },
    { nome: 'Descricao', tipo: 'VARCHAR(60)' },
    { nome: 'Valor', tipo: 'DECIMAL(15,4)' },
    { nome: 'Ativo', tipo: 'TINYINT' },
    { nome: 'Data_Validade', tipo: 'DATE' },
  ],
}
/**
 * The table whose key the database can number itself.
 */
const RECADO = {
  nome: 'Recado',
  colunas: [
    { nome: 'id_Recado', tipo: 'INTEGER', pk: true, autoIncrement: true },
    { nome: 'Texto', tipo: 'VARCHAR(20)' },
  ],
}

export const casos: Record<string, Caso> = {
  'a rollback takes back 3000 queued rows, but not the row written outside the transaction': {
    async roda() {
      const conexao = await comTransacao()
      // Nothing is awaited here, so the writes are still queued when the count follows. A read
      // through the same handle must see all 3000.
      const gravacoes = pecas(3000).map((peca) => BaseDados.gravarOuRegravar(doServidor('Peca'), peca, conexao))
      const dentro = await quantas(conexao)
      await Promise.all(gravacoes)
      // Uses the same handle but stays outside its transaction: counted as row 3001, and the only
      // one left after the rollback.
      await BaseDados.gravarOuRegravarSemTransacao(doServidor('Peca'), { idPeca: 9000 }, conexao)
      const antes = await quantas(conexao)
      await BaseDados.rollback(conexao)
      await BaseDados.close(conexao)
      return [dentro, antes, await chaves()]
    },
    espera: [3000, 3001, [9000]],
  },

  'the handle goes on in a new transaction after a commit, and after a rollback that drops what is queued': {
    async roda() {
      const conexao = await comTransacao()
      // Not awaited on purpose: the commit has to store what is still queued.
      void BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      await BaseDados.commit(conexao)
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 2 }, conexao)
      // `desfecho` handles the rejection from the start, so the rollback can refuse the queued
      // write without an unhandled error. Row 2, already written, goes with it.
      const naFila = desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca: 3 }, conexao))
      await BaseDados.rollback(conexao)
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 4 }, conexao)
      await BaseDados.commit(conexao)
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 5 }, conexao)
      // Row 5 has no commit of its own and is kept by the closing. After a rollback with no later
      // commit, closing drops the rows instead, as a case below expects.
      await BaseDados.close(conexao)
      return [await naFila, await chaves()]
    },
    espera: ['A gravação foi desfeita.', [1, 4, 5]],
  },

  'after a failed write nothing of the transaction can be kept, and others may write again': {
    async roda() {
      const conexao = await comTransacao()
      // The second 2 repeats a key, and all four writes fail with that error, also 1, which had
      // nothing wrong.
      const desfechos = await Promise.all(
        [1, 2, 2, 4].map((idPeca) => desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca }, conexao))),
      )
      // A later write and the commit give the first error again, so a caller can't take the
      // transaction for stored.
      const depois = [
        await desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca: 5 }, conexao)),
        await desfecho(BaseDados.commit(conexao)),
      ]
      await BaseDados.close(conexao)
      // Written without the handle, once the failed transaction is closed; it is the only row
      // left.
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 6 })
      return [desfechos, depois, await chaves()]
    },
    espera: [
      Array(4).fill('UNIQUE constraint failed: Peca.id_Peca'),
      ['UNIQUE constraint failed: Peca.id_Peca', 'UNIQUE constraint failed: Peca.id_Peca'],
      [6],
    ],
  },

  'a failure at the 6th of 2500 queued writes rejects them all, and the next save works': {
    async roda() {
      const conexao = await comTransacao()
      // Index 5 repeats the key 1 of index 0. The set then folds 2500 outcomes into one text,
      // which proves that they are all equal.
      const gravacoes = pecas(2500).map((peca, i) =>
        desfecho(BaseDados.gravar(doServidor('Peca'), i === 5 ? { idPeca: 1 } : peca, conexao)),
      )
      const desfechos = new Set(await Promise.all(gravacoes))
      await BaseDados.close(conexao)
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 7 })
      return [[...desfechos], await chaves()]
    },
    espera: [['UNIQUE constraint failed: Peca.id_Peca'], [7]],
  },

  'an update and a deletion tell whether they met a row': {
    async roda() {
      await abreBanco([PECA])
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 })
      const achou = []
      // The methods are called apart from `BaseDados`, so they may not rely on `this`. The update
      // comes first because the deletion removes row 1; each tries the absent 2 before it.
      for (const operacao of [BaseDados.regravar, BaseDados.excluir]) {
        for (const idPeca of [2, 1]) achou.push(await operacao(doServidor('Peca'), { idPeca }))
      }
      return achou
    },
    espera: [false, true, false, true],
  },

  'what a failed operation still writes after its rollback is not kept, and holds no one up': {
    async roda() {
      const conexao = await comTransacao()
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      await BaseDados.rollback(conexao)
      // Stands for an operation that goes on after its rollback. The row is accepted, but closing
      // without a commit drops it.
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 2 }, conexao)
      await BaseDados.close(conexao)
      // The handle is closed by now, so the write is refused with a text of its own, and row 4
      // doesn't have to wait.
      const depois = await desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca: 3 }, conexao))
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 4 })
      return [depois, await chaves()]
    },
    espera: ['A conexão foi encerrada antes da gravação.', [4]],
  },

  'a full disk ends the transaction, and the commit says so': {
    async roda() {
      const conexao = await comTransacao()
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      // SQLite won't let the file grow past this number of pages, or past its present size if that
      // is already larger. The 200 texts of 500 characters are there to hit that limit.
      await BaseDados.execute('PRAGMA max_page_count = 5', [], conexao)
      // The keys move up to 2 to 201, because 1 is taken; otherwise the failure would be a
      // repeated key, not a full disk.
      const grandes = pecas(200).map((peca) => ({ ...peca, idPeca: peca.idPeca + 1, descricao: 'x'.repeat(500) }))
      const gravacoes = grandes.map((peca) => desfecho(BaseDados.gravar(doServidor('Peca'), peca, conexao)))
      // The writes are still queued, so the commit is the one that must report the failure.
      const fim = await desfecho(BaseDados.commit(conexao))
      await Promise.all(gravacoes)
      await BaseDados.rollback(conexao)
      // The limit is raised again before the last write, which would otherwise fail too.
      await BaseDados.execute('PRAGMA max_page_count = 1000000')
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 7 })
      return [fim, await chaves()]
    },
    espera: ['database or disk is full', [7]],
  },

  'a transaction that SQLite itself has ended is over, also for those who wait': {
    async roda() {
      const conexao = await comTransacao()
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      // A write without the handle waits for the transaction. Awaiting it here would never end,
      // since the transaction is still open.
      const outra = BaseDados.gravar(doServidor('Peca'), { idPeca: 2 })
      // On a repeated key, OR ROLLBACK makes SQLite undo the whole transaction, without a call to
      // `rollback`.
      const repetida = 'INSERT OR ROLLBACK INTO Peca (id_Peca) VALUES (1)'
      // The entries run in order. The first three give one and the same error and the rollback
      // gives 'ok', hence 2 different texts.
      const desfechos = [
        await desfecho(BaseDados.execute(repetida, [], conexao)),
        await desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca: 3 }, conexao)),
        await desfecho(BaseDados.commit(conexao)),
        await desfecho(BaseDados.rollback(conexao)),
      ]
      await outra
      return [new Set(desfechos).size, desfechos[3], await chaves()]
    },
    espera: [2, 'ok', [2]],
  },

  'a batch without transaction is stored whole or not at all': {
    async roda() {
      await abreBanco([PECA])
      const conexao = BaseDados.getConexao()
      // Started together on the plain connection, the three writes form one batch. The repeated 2
      // rejects row 1 as well, and the table stays empty.
      const desfechos = [1, 2, 2].map((idPeca) => desfecho(BaseDados.gravar(doServidor('Peca'), { idPeca }, conexao)))
      const todos = new Set(await Promise.all(desfechos))
      const depois = await chaves()
      await Promise.all([3, 4].map((idPeca) => BaseDados.gravar(doServidor('Peca'), { idPeca }, conexao)))
      return [[...todos], depois, await chaves()]
    },
    espera: [['UNIQUE constraint failed: Peca.id_Peca'], [], [3, 4]],
  },

  'while a transaction writes, others read at once and write after it': {
    async roda() {
      const conexao = await comTransacao()
      const ordem: string[] = []
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      // Left waiting; its name joins the list when the row is stored, which must be after the
      // commit.
      const outra = BaseDados.gravar(doServidor('Peca'), { idPeca: 2 }).then(() => ordem.push('outra gravação'))
      // Awaited while the transaction is open: if reads waited for it, this line would never
      // finish.
      await BaseDados.buscar(doServidor('Peca')).then(() => ordem.push('leitura'))
      await BaseDados.commit(conexao).then(() => ordem.push('transação'))
      await outra
      await BaseDados.close(conexao)
      return [ordem, await chaves()]
    },
    espera: [
      ['leitura', 'transação', 'outra gravação'],
      [1, 2],
    ],
  },

  'a row written among many is the row written alone': {
    async roda() {
      const conexao = await comTransacao()
      // Values that could change when many rows travel together: quotes, a line break, a
      // backslash, an emoji, a fraction without an exact form, a number in exponent notation, null
      // and absent fields.
      const linhas = [
        { descricao: 'Ação "1"\n\\ 😀', valor: 0.1 + 0.2, ativo: true, dataValidade: new Date(1) },
        { descricao: '012', valor: 12, ativo: false },
        { descricao: null, valor: 1e21 },
        { descricao: 12 },
      ]
      // The four rows wait in the queue until the commit, under the keys 0 to 3.
      linhas.forEach((linha, i) => {
        void BaseDados.gravar(doServidor('Peca'), { ...linha, idPeca: i }, conexao)
      })
      await BaseDados.commit(conexao)
      await BaseDados.close(conexao)
      // The same rows again, one by one, under 100 to 103.
      for (const [i, linha] of linhas.entries())
        await BaseDados.gravar(doServidor('Peca'), { ...linha, idPeca: 100 + i })
      // Sorted by key, the first four rows are those of the burst and the rest those written
      // alone. The type shows that 12 is kept as an integer and 1e21 as a real.
      const gravadas = await BaseDados.execute(
        'SELECT Descricao, Valor, typeof(Valor) AS tipo, Ativo, Data_Validade FROM Peca ORDER BY id_Peca',
      )
      return [gravadas.slice(0, 4), JSON.stringify(gravadas.slice(0, 4)) === JSON.stringify(gravadas.slice(4))]
    },
    espera: [
      [
        {
          Descricao: 'Ação "1"\n\\ 😀',
          Valor: 0.1 + 0.2,
          tipo: 'real',
          Ativo: 1,
          Data_Validade: '1970-01-01T00:00:00.001Z',
        },
        { Descricao: '012', Valor: 12, tipo: 'integer', Ativo: 0, Data_Validade: null },
        { Descricao: null, Valor: 1e21, tipo: 'real', Ativo: null, Data_Validade: null },
        { Descricao: '12', Valor: null, tipo: 'null', Ativo: null, Data_Validade: null },
      ],
      true,
    ],
  },

  'a column may be named after its table': {
    async roda() {
      await abreBanco([PECA])
      // The dot stands inside a text and inside an alias, and both must come through unchanged.
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1, descricao: 'a.b' })
      return BaseDados.execute(`SELECT id_Peca AS "Peca.id_Peca" FROM Peca WHERE Descricao = 'a.b'`)
    },
    espera: [{ 'Peca.id_Peca': 1 }],
  },

  'writes of one burst end as if they had run one by one': {
    async roda() {
      const conexao = await comTransacao()
      const { gravar, gravarOuRegravar, excluir, excluirAll } = BaseDados
      // Piece 1 goes from 'a' to 'b', is deleted and returns as 'c'; piece 2 ends as 'b'. The
      // first message is deleted and the second stays. Regrouping by table or operation must keep
      // this order: the last write before the deletion would meet a repeated key.
      await Promise.all([
        gravarOuRegravar(doServidor('Peca'), { idPeca: 1, descricao: 'a' }, conexao),
        gravarOuRegravar(doServidor('Recado'), { idRecado: 1, texto: 'a' }, conexao),
        gravarOuRegravar(doServidor('Peca'), { idPeca: 1, descricao: 'b' }, conexao),
        gravar(doServidor('Peca'), { idPeca: 2, descricao: 'a' }, conexao),
        gravarOuRegravar(doServidor('Peca'), { idPeca: 2, descricao: 'b' }, conexao),
        excluirAll(doServidor('Recado'), {}, conexao),
        gravarOuRegravar(doServidor('Recado'), { idRecado: 2, texto: 'b' }, conexao),
        excluir(doServidor('Peca'), { idPeca: 1 }, conexao),
        gravar(doServidor('Peca'), { idPeca: 1, descricao: 'c' }, conexao),
      ])
      await BaseDados.close(conexao)
      return BaseDados.execute('SELECT Descricao AS t FROM Peca UNION ALL SELECT Texto FROM Recado ORDER BY 1')
    },
    espera: [{ t: 'b' }, { t: 'b' }, { t: 'c' }],
  },

  'a record without a number receives the one that the database gives': {
    async roda() {
      const conexao = await comTransacao()
      // A key of 0 counts as no number and gets 2. The given 10 is kept, and the next one
      // continues from it with 11.
      const recados = [{ texto: 'a' }, { idRecado: 0, texto: 'b' }, { idRecado: 10, texto: 'c' }, { texto: 'd' }]
      await Promise.all(
        recados.map((recado) => ModelFactory.create(doServidor('Recado'), recado).gravarOuRegravar(conexao)),
      )
      // The model itself receives its number, here 12, so the caller can use it after `gravar`.
      const modelo = ModelFactory.create(doServidor('Recado'), { texto: 'e' })
      await modelo.gravar(conexao)
      await BaseDados.close(conexao)
      return [modelo.idRecado, await BaseDados.buscar(doServidor('Recado'))]
    },
    espera: [
      12,
      [
        { idRecado: 1, texto: 'a' },
        { idRecado: 2, texto: 'b' },
        { idRecado: 10, texto: 'c' },
        { idRecado: 11, texto: 'd' },
        { idRecado: 12, texto: 'e' },
      ],
    ],
  },

  'a transaction stays on its file when another becomes current, and a deleted file is gone': {
    async roda() {
      const conexao = await comTransacao()
      // Makes a second database the current one while the transaction is open on the first.
      const outro = await abreBanco([PECA])
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 1 }, conexao)
      await BaseDados.gravar(doServidor('Peca'), { idPeca: 2 })
      await BaseDados.commit(conexao)
      await BaseDados.close(conexao)
      // With the handle the first file is read, even after the closing; without it, the current
      // one.
      const lidos = [await chaves(conexao), await chaves()]
      await BaseDados.deleteDB()
      // Points to the deleted name again, so the read meets an empty database. The entity names of
      // that connection are still known.
      ConexaoConfiguracao.setNomeConexao(outro.name)
      return [...lidos, await desfecho(BaseDados.buscar(doServidor('Peca'))), BaseDadosEntidade.getEntidadeNomes(outro)]
    },
    espera: [[1], [2], 'no such table: Peca', ['Peca']],
  },
}

/**
 * The tables come first, because the handle belongs to the database that is current when it is
 * created.
 */
async function comTransacao(): Promise<Conexao> {
  await abreBanco([PECA, RECADO])
  return BaseDados.criaConexaoTransacao()
}

/**
 * Keys run from 1 to `quantidade`, which a case must keep in mind when it adds rows of its own.
 */
function pecas(quantidade: number): { idPeca: number; descricao: string }[] {
  return Array.from({ length: quantidade }, (_, i) => ({ idPeca: i + 1, descricao: `Peça ${i + 1}` }))
}

/**
 * Reads through the handle, so it also counts what isn't committed yet.
 */
async function quantas(conexao: Conexao): Promise<number> {
  return (await BaseDados.buscar(doServidor('Peca'), undefined, conexao)).length
}

/**
 * Without `conexao` it reads outside any transaction, and so shows what was really stored.
 */
async function chaves(conexao?: Conexao): Promise<number[]> {
  return (await BaseDados.buscar(doServidor('Peca'), {}, conexao)).map(({ idPeca }) => idPeca as number)
}

/** "ok", or the text of the failure. */
function desfecho(operacao: Promise<unknown>): Promise<string> {
  // Both branches resolve, so a queued write that fails later is already handled. The pattern cuts
  // what a driver puts before the SQLite text: 'x: no such table: Peca' becomes 'no such table:
  // Peca'. Other messages pass unchanged.
  return operacao.then(
    () => 'ok',
    (erro: { message: string }) => erro.message.replace(/^.*(: )?(UNIQUE|no such|database or)/, '$2'),
  )
}
