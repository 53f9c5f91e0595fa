import type { Registro } from '@servidor/empresa'
import { abreBanco } from '@testes/ferramentas/banco'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { beforeEach, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { doServidor } from '@/dados/db/Entidades'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import { adicionaValidade } from '@/modulos/lista-preco/ListaPrecoProduto'
import { Sincronizador } from '@/sincronizacao/Sincronizador'
import { recebeRegistros } from './recebeRegistros'

beforeEach(() => {
  navegacao.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  return respondeDialogos().desfaz
})

it.each([
  ['INT', ' 12 ', 12],
  ['INT', '', null],
  ['DECIMAL(15,4)', '12,5', 12.5],
  ['DECIMAL(15,4)', '1.250,00', 1250],
  ['DECIMAL(15,4)', '1.250', 1.25],
  ['DATETIME', ' ', null],
  ['DOUBLE PRECISION', '1.0E-4', 0.0001],
  ['TINYINT', 'TRUE', 1],
  ['BIGINT', '12345678E00012', '12345678E00012'],
  ['VARCHAR(8)', '012', '012'],
  ['VARCHAR(1)', 1, '1'],
])('in a column of type %s, %j arrives as %j', async (tipo, valor, recebido) => {
  const conexao = await abreBanco([{ nome: 'Peca', colunas: [{ nome: 'Valor', tipo }] }])
  expect(recebeRegistros('Peca', [{ valor }], conexao)).toEqual([{ valor: recebido }])
})

it('a server id that no column has converted finds its customer as a text too', async () => {
  const colunas = [
    { nome: 'id_Cliente', tipo: 'INTEGER', pk: true },
    { nome: 'id_Blv', tipo: 'INT' },
  ]
  const conexao = await abreBanco([{ nome: 'Cliente', colunas }])
  await BaseDados.gravar('Cliente', { idCliente: 7, idBlv: 10001 })
  expect([...(await CodigoClienteBlv.buscar(['10001', '10002'], conexao))]).toEqual([['10001', 7]])
})

/** The phone's rows after the first run and after one with changes, and what the run in between downloads. */
async function sincroniza(usuario: string, idRepresentante: number, desarrumada: boolean, hoje: Date) {
  const empresa = await iniciaEmpresa({ clientes: 20, produtos: 40, hoje, desarrumada })
  const { controle, empresa: casa } = empresa.servidor
  try {
    await empresa.entra({ usuario, idRepresentante })
    await Sincronizador.sincronizar()
    const primeira = await tabelas()
    controle.esqueceRequisicoes()
    await Sincronizador.sincronizar()
    const inteiras = controle
      .requisicoes()
      .filter(({ requisicao, consulta }) => /^GET [A-Z]/.test(requisicao) && !consulta.dataUltimaAlteracao)
      .map(({ requisicao }) => requisicao)

    const [mudado, perdido] = casa.linhas('Cliente', idRepresentante) as [Registro, Registro]
    controle.grava({ entidade: 'Cliente', registro: { ...mudado, bloqueado: true } })
    controle.exclui({ entidade: 'Cliente', chave: perdido })
    for (const pedido of casa.linhas('Pedido', idRepresentante).slice(0, 1)) {
      controle.grava({ entidade: 'Pedido', registro: { ...pedido, idPosicaoPedido: 33 } })
    }
    const gisele = casa.busca('Representante', { idRepresentante: 6 })
    controle.grava({ entidade: 'Representante', registro: { ...gisele, idSupervisor: 10 } })
    await Sincronizador.sincronizar()
    return { primeira, inteiras, ultima: await tabelas() }
  } finally {
    await empresa.fecha()
  }
}

/** Without what the untidy company leaves out or writes in its own way, and without the times of the writes. */
async function tabelas(): Promise<Record<string, unknown>> {
  const nomes = BaseDadosEntidade.getEntidadeNomes(BaseDados.getConexao())
  const lidas: Record<string, unknown> = {}
  for (const nome of nomes.filter((outro) => !['Entidade', 'TitulosAbertos'].includes(outro))) {
    lidas[nome] = (await BaseDados.buscar(doServidor(nome))).map(({ dataUltimaAlteracao, dado, ...linha }) => ({
      ...linha,
      ...(nome === 'ItemPedido' && { idPosicaoBloqueio: undefined }),
      ...(nome === 'ListaPrecoProduto' && { dataValidade: undefined }),
    }))
  }
  const validas = await BaseDados.buscar('ListaPrecoProduto', adicionaValidade(BaseDadosFiltro.create()))
  return { ...lidas, validas: validas.map(({ idListaPrecoProduto }) => idListaPrecoProduto) }
}

it.each([
  ['ana', 1],
  ['fabio', 5],
])("an untidy company fills %s's phone as the tidy one does, and no later run loads it anew", async (usuario, id) => {
  const hoje = new Date()
  const arrumada = await sincroniza(usuario, id, false, hoje)
  expect(await sincroniza(usuario, id, true, hoje)).toEqual(arrumada)
  // The statistics and the flexible balance always come whole.
  expect(arrumada.inteiras).toEqual(['GET RelatorioMobile', 'GET ControleFlex'])
})
