import { abreBanco } from '@testes/ferramentas/banco'
import { expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { doServidor } from '@/dados/db/Entidades'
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
