import { expect, it } from 'vitest'
import { mesclaCliente, type Versao } from './mesclaCliente'

const versao = (contatos: string, dados: Partial<Versao> = {}): Versao => ({
  ...dados,
  contatos: contatos.split(', ').flatMap((contato, i) => {
    const [nome, telefone] = contato.split(' ')
    return nome ? [{ nome, telefone, sequencia: i + 1 }] : []
  }),
})

it.each([
  ['each side adds one', ['Rita 1'], 'Rita 1, Caio 2', 'Bia 3, Rita 1', 'Bia 3, Rita 1, Caio 2'],
  ['each side adds the same one', ['Rita 1'], 'Rita 1, Caio 2', 'Rita 1, CAIO 2', 'Rita 1, CAIO 2'],
  ['he deletes one, the office changes another', ['Rita 1, Caio 2'], 'Caio 2', 'Rita 1, Caio 5', 'Caio 5'],
  ['both change the same one', ['Rita 1'], 'Rita 2', 'Rita 3', 'Rita 2'],
  ['he deletes one whom the office changes', ['Rita 1'], '', 'Rita 3', ''],
  ['he changes one whom the office deletes', ['Rita 1'], 'Rita 2', '', 'Rita 2'],
  ['the form alone writes capitals', ['Rita 1'], 'RITA 1', 'Rita 3', 'Rita 3'],
  ['his change may have arrived, and he takes it back', ['Rita 1', 'Rita 2'], 'Rita 1', 'Rita 2', 'Rita 1'],
  ['one of his may have arrived, and the office changes him', ['', 'Caio 2'], 'Caio 2', 'Caio 5', 'Caio 2'],
])('contacts, where %s', (_titulo, versoes, doTelefone, daEmpresa, juntos) => {
  const { contatos, pendente } = mesclaCliente(
    versoes.map((texto) => versao(texto)),
    versao(doTelefone),
    versao(daEmpresa),
  )
  expect(contatos.map(({ nome, telefone }) => `${nome} ${telefone}`).join(', ')).toBe(juntos)
  expect(pendente).toBe(juntos !== daEmpresa)
})
