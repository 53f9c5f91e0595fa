/** Changes that the company's office makes while the representative's work waits on his phone. */

import type { Entidade, Registro } from '@servidor/empresa'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { linhasPorEntidade } from '@servidor/empresa/linhasPorEntidade'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { idLocal, iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { expect, it, onTestFinished } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Login } from '@/empresa/perfil/Login'
import { Cliente } from '@/modulos/cliente/Cliente'

type Servidor = Awaited<ReturnType<typeof iniciaVendas>>['servidor']

const ALTERADO = EXEMPLO.SEM_COMPRAS
const EMAIL = 'novo@loja.exemplo'

/** What the office does, by title. A run that breaks off is part of the change. */
const MUDANCAS: [string, (servidor: Servidor, novo: ClienteModel) => unknown][] = [
  [
    'keys get another column, and the download after it breaks off',
    async (servidor) => {
      const daEmpresa = ['FaixaListaPrecoProduto', 'Estoque']
      const doTelefone = ['Pedido', 'ItemPedido', 'Cliente', 'ClienteContato', 'ClienteRepresentante']
      mudaDicionario(servidor, (entidade) => {
        const filial = { nome: 'id_Filial', tipo: 'INT', pk: true, autoIncrement: false }
        const muda = [...daEmpresa, ...doTelefone].includes(entidade.nome)
        return muda ? { ...entidade, colunas: [filial, ...entidade.colunas] } : entidade
      })
      for (const nome of daEmpresa) for (const linha of servidor.empresa.linhas(nome)) linha.idFilial = 1
      servidor.controle.falha({ requisicao: 'GET Estoque', efeito: 'nada' })
      expect(await sincroniza()).toMatch(/^Falhou/)
      for (const nome of daEmpresa) {
        const linhas = await BaseDados.buscar(doServidor(nome), { idFilial: 0 })
        expect(linhas, nome).toHaveLength(servidor.empresa.linhas(nome).length)
      }
    },
  ],
  [
    'column names are written in capitals',
    (servidor) =>
      mudaDicionario(servidor, (entidade) => ({
        ...entidade,
        colunas: entidade.colunas.map((coluna) => ({ ...coluna, nome: coluna.nome.toUpperCase() })),
      })),
  ],
  [
    'a key loses a column',
    (servidor) =>
      mudaDicionario(servidor, (entidade) => ({
        ...entidade,
        colunas: entidade.colunas.filter(({ nome }) => entidade.nome !== 'Estoque' || nome !== 'id_Local_Estoque'),
      })),
  ],
  [
    'the representatives no longer name their supervisors',
    (servidor) =>
      mudaDicionario(servidor, (entidade) => ({
        ...entidade,
        colunas: entidade.colunas.filter(({ nome }) => nome !== 'id_Supervisor'),
      })),
  ],
  [
    'tables go while they wait to be downloaded anew',
    async (servidor) => {
      const retiradas = ['ProdutoAplicacao', 'ItemPedidoDravik']
      await BaseDados.execute(`UPDATE Entidade SET Status = ? WHERE Nome IN ('${retiradas.join("', '")}')`, [
        EntidadeStatus.MODIFICADO,
      ])
      mudaDicionario(servidor, (entidade) => (retiradas.includes(entidade.nome) ? [] : entidade))
      const [pedidoErp] = servidor.empresa.linhas('PedidoDravik', 1)
      servidor.controle.grava({ entidade: 'PedidoDravik', registro: { ...pedidoErp } })
    },
  ],
  [
    'the list of supervised representatives goes, and a customer goes to a colleague',
    async (servidor) => {
      mudaDicionario(servidor, (entidade) => (entidade.nome === 'RepresentantesSupervisionados' ? [] : entidade))
      const chave = { idCliente: EXEMPLO.SEM_LIMITE, idRepresentante: 1 }
      servidor.controle.exclui({ entidade: 'ClienteRepresentante', chave })
      // Some servers send the colleagues' links too.
      const doColega = { idCliente: await idLocal(EXEMPLO.SEM_LIMITE), idRepresentante: 2 }
      await BaseDados.gravar('ClienteRepresentante', doColega)
    },
  ],
  [
    'a known customer gets name and document of the new one, but not the kind of document',
    (servidor, novo) => passaCadastro(servidor, novo, { tipoInscricao: null }),
  ],
  [
    'a known customer gets name and document of the new one, and the links to representatives go',
    (servidor, novo) => {
      passaCadastro(servidor, novo)
      mudaDicionario(servidor, (entidade) => (entidade.nome === 'ClienteRepresentante' ? [] : entidade))
    },
  ],
  [
    'the changed customer gets another buyer, telephone and street',
    ({ controle, empresa }) => {
      const cliente = empresa.busca('Cliente', { idCliente: ALTERADO })
      const ClienteContato = [{ idCliente: ALTERADO, sequencia: 1, nome: 'Rita', ativo: true }]
      const registro = { ...cliente, logradouro: 'Rua do Escritório', telefone: 5133334444, ClienteContato }
      controle.grava({ entidade: 'Cliente', registro })
    },
  ],
]

it.each(MUDANCAS)('%s: all that waited arrives once, and nothing that the office did is undone', async (_, muda) => {
  const { servidor, fecha } = await iniciaVendas({ produtos: 20 })
  onTestFinished(fecha)
  const { empresa } = servidor
  const { novo, observacoes } = await trabalha()
  const antes = linhas(servidor)
  await muda(servidor, novo)
  const mudadas = linhas(servidor)

  const mensagens: string[] = []
  while (mensagens.length < 4 && mensagens.slice(-2).join() !== `${SUCESSO},${SUCESSO}`) {
    mensagens.push(await sincroniza())
  }
  expect(mensagens.filter((mensagem) => mensagem.startsWith('Falhou'))).toEqual([])
  expect(mensagens.slice(-2)).toEqual([SUCESSO, SUCESSO])

  expect(empresa.linhas('Cliente').filter(({ razaoSocial }) => razaoSocial === novo.razaoSocial)).toHaveLength(1)
  expect(empresa.linhas('Cliente').filter(({ email }) => email === EMAIL)).toMatchObject([{ idCliente: ALTERADO }])
  const { SINCRONIZADO } = PedidoPosicao
  for (const observacao of observacoes) {
    expect(empresa.linhas('Pedido').filter((pedido) => pedido.observacao === observacao)).toHaveLength(1)
    expect(await BaseDados.buscar('Pedido', { observacao })).toMatchObject([{ posicao: SINCRONIZADO }])
  }
  const novas = textos(linhas(servidor), mudadas)
  expect(textos(mudadas, linhas(servidor)).filter((linha) => !novas.includes(linha))).toEqual([])
  expect(textos(antes, mudadas).filter((linha) => novas.includes(linha))).toEqual([])
})

it('a table that the company gives up stays away when the app is opened anew, and returns as the company has it', async () => {
  const { servidor, fecha } = await iniciaVendas({ produtos: 20, dataNoFim: true })
  onTestFinished(fecha)
  const { controle, empresa } = servidor
  const retiradas = ['DescontoEspecial', 'ItemNotaFiscal']
  mudaDicionario(servidor, (entidade) => (retiradas.includes(entidade.nome) ? [] : entidade))
  await sincroniza()
  await Login.login(Sessao.perfil as PerfilLogado)
  expect(retiradas.filter((nome) => BaseDadosEntidade.isPossuiEntidade(nome, BaseDados.getConexao()))).toEqual([])

  const [mudado, excluido] = empresa.linhas('DescontoEspecial') as [Registro, Registro]
  controle.grava({ entidade: 'DescontoEspecial', registro: { ...mudado, percentualDesconto: 1.5 } })
  controle.exclui({ entidade: 'DescontoEspecial', chave: excluido })
  const nota = { ...empresa.linhas('NotaFiscal', 1)[0], numero: 99_999 }
  controle.grava({ entidade: 'NotaFiscal', registro: nota })
  await sincroniza()
  controle.semFalhas()
  expect(await sincroniza()).toBe(SUCESSO)
  expect(await BaseDados.buscar('DescontoEspecial')).toMatchObject(empresa.linhas('DescontoEspecial'))
  expect(await BaseDados.buscar('ItemNotaFiscal', { numero: nota.numero })).not.toEqual([])
})

it('a new phone does without the tables that the company has given up', async () => {
  const { servidor, entra, fecha } = await iniciaVendas({ produtos: 20 })
  onTestFinished(fecha)
  const retiradas = [
    ...['ItemNotaFiscal', 'ContatoTelemarketingObservacaoNovo', 'ViewVinculacaoPedidoBlv'],
    ...['RepresentantesSupervisionados', 'ClienteRepresentante'],
  ]
  mudaDicionario(servidor, (entidade) => (retiradas.includes(entidade.nome) ? [] : entidade))
  await entra()
  expect(await sincroniza()).toBe(SUCESSO)
  await gravaClienteNovo()
  expect(await sincroniza()).toBe(SUCESSO)
})

/** A new customer, a changed one, and an order of the new and of a known one, all without a connection. */
async function trabalha() {
  const novo = await gravaClienteNovo()
  const observacoes = ['Da estrada', 'Do novo']
  await semConexao(async () => {
    const alterado = Object.assign(await Cliente.carregar(await idLocal(ALTERADO)), { email: EMAIL })
    await Cliente.regravar(alterado, Sessao.perfil as PerfilLogado)
    for (const [i, observacao] of observacoes.entries()) {
      const pedido = await novoPedido([{ idProduto: 2 }], { idCliente: i ? novo.idCliente : undefined })
      await Object.assign(pedido, { observacao }).gravar()
    }
  })
  return { novo, observacoes }
}

function passaCadastro({ controle, empresa }: Servidor, { razaoSocial, cnpjCpf }: ClienteModel, dados?: Registro) {
  const conhecido = empresa.busca('Cliente', { idCliente: EXEMPLO.SEM_LIMITE })
  const registro = { ...conhecido, razaoSocial, cnpjCpf: Number(cnpjCpf), ...dados }
  controle.grava({ entidade: 'Cliente', registro })
}

/** The company makes a new record for every change of a row. */
const linhas = ({ empresa }: Servidor) => [...linhasPorEntidade(empresa).values()].flat()

/** The records that aren't among `outros`, without what an upload rewrites: empty fields, marks, and his new e-mail. */
function textos(registros: Registro[], outros: Registro[]): string[] {
  const iguais = new Set(outros)
  return registros
    .filter((registro) => !iguais.has(registro))
    .map(({ idRepresentanteKnd, dataUltimaAlteracao, ...registro }) => {
      if (registro.razaoSocial && registro.idCliente === ALTERADO) registro.email = EMAIL
      const campos = Object.entries(registro).filter(([, valor]) => valor !== null && typeof valor !== 'object')
      return JSON.stringify(campos.sort())
    })
}

/** From now on the phones get this dictionary, and nothing of what it lacks. */
function mudaDicionario({ controle, empresa }: Servidor, muda: (entidade: Entidade) => Entidade | []): void {
  const entidades = empresa.dicionario.entidades.flatMap(muda)
  controle.falha({ requisicao: 'GET dicionario/estrutura', efeito: 'responde', corpo: { entidades }, vezes: 99 })
  for (const { nome } of empresa.dicionario.entidades) {
    if (entidades.some((entidade) => entidade.nome === nome)) continue
    for (const requisicao of [`GET ${nome}`, `GET ${nome}/excluidos`]) {
      controle.falha({ requisicao, efeito: 'recusa', status: 404, vezes: 99 })
    }
  }
}

it('contacts that return to the dictionary are as the office has them, or a change of theirs would undo its work', async () => {
  const { servidor, fecha } = await iniciaVendas({ produtos: 20, dataNoFim: true })
  onTestFinished(fecha)
  const { controle, empresa } = servidor
  const [linha] = empresa.linhas('Cliente', 1) as [Registro]
  const numero = await idLocal(linha.idCliente as number)
  mudaDicionario(servidor, (entidade) => (entidade.nome === 'ClienteContato' ? [] : entidade))
  await sincroniza()
  const ClienteContato = [{ sequencia: 1, nome: 'Bia' }]
  controle.grava({ entidade: 'Cliente', registro: { ...linha, ClienteContato } })
  await sincroniza()
  controle.semFalhas()
  expect(await sincroniza()).toBe(SUCESSO)
  // By the number that his orders know.
  expect((await Cliente.carregar(numero)).contatos).toMatchObject(ClienteContato)
})
