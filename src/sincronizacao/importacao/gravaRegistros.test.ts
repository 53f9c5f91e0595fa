import { abreBanco } from '@testes/ferramentas/banco'
import { expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { doServidor } from '@/dados/db/Entidades'
import { excluiRegistros } from './excluiRegistros'
import { gravaRegistros } from './gravaRegistros'

const chave = (nome: string) => ({ nome, tipo: 'INT', pk: true })

it("child records replace those of their parent, whatever else the company's server counts into its key", async () => {
  const conexao = await abreBanco([
    { nome: 'Nota', colunas: [chave('Filial'), chave('Serie'), chave('Numero')] },
    { nome: 'ItemNota', colunas: [chave('Serie'), chave('Numero'), chave('Sequencia')] },
  ])
  const grava = (numero: number, ...sequencias: number[]) =>
    gravaRegistros(
      'Nota',
      { entidadesFilhas: ['ItemNota'], chaveFilhas: ['serie', 'numero'] },
      [{ filial: 3, serie: 1, numero, ItemNota: sequencias.map((sequencia) => ({ sequencia })) }],
      conexao,
    )
  await grava(7, 1, 2)
  await grava(8, 1)
  await grava(7, 2)
  expect(await BaseDados.buscar(doServidor('ItemNota'))).toEqual([
    { serie: 1, numero: 8, sequencia: 1 },
    { serie: 1, numero: 7, sequencia: 2 },
  ])
})

it('a row that lacks a part of its key is stored, and found again when the company deletes it', async () => {
  const dia = { nome: 'Dia', tipo: 'DATE', pk: true }
  const colunas = [chave('id_Produto'), chave('id_Combinacao'), dia, { nome: 'Preco', tipo: 'INT' }]
  const conexao = await abreBanco([{ nome: 'Faixa', colunas }])
  const linhas = () => BaseDados.buscar(doServidor('Faixa'))
  await gravaRegistros(
    'Faixa',
    {},
    [
      { idProduto: 3, idCombinacao: null, preco: 5 },
      { idProduto: 4, preco: 6 },
    ],
    conexao,
  )
  await gravaRegistros('Faixa', {}, [{ idProduto: 3, preco: 7 }], conexao)
  expect(await linhas()).toEqual([
    { idProduto: 4, idCombinacao: 0, dia: new Date(0), preco: 6 },
    { idProduto: 3, idCombinacao: 0, dia: new Date(0), preco: 7 },
  ])
  await excluiRegistros('Faixa', {}, [{ idProduto: 3, idCombinacao: null, dia: null }], conexao)
  expect(await linhas()).toHaveLength(1)
  await expect(gravaRegistros('Faixa', {}, [{ preco: 8 }], conexao)).rejects.toThrow('NOT NULL')
})
