/** The customer register: lists, loads, saves and deletes customers, and sends a saved one at once when online. */
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import type { Cliente as RegistroCliente } from '@/dados/model/clientes'
import { ClienteProdutorRural, ClienteSituacao, ClienteTipoInscricao } from '@/dados/model/clientes'
import { guardaOculto } from '@/dados/model/ModeloDe'
import type { OpcaoCampo } from '@/empresa/configurador/layouts'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { ListaPrecoProduto } from '@/modulos/lista-preco/ListaPrecoProduto'
import { AlteracaoCliente } from './AlteracaoCliente'
import { ClienteExport } from './ClienteExport'
import { saidaClientes } from './saidaClientes'
import { validaCnjpCpf, validar, validarCnpjCpf, validarInscricaoEstadual, validarModel } from './validacoes'

const COM_PEDIDOS =
  'Não foi possível deletar o cliente selecionado pois já existem pedidos em seu nome! <br><br> Favor remover os pedidos desse cliente primero!'

/** A save never changes the record that it is given: after a failure the form still holds what was typed. */
export const Cliente = {
  /** The stored customer whole, with contacts, observation, credit limit and group; without an id, a new one. */
  async carregar(idCliente?: number): Promise<ClienteModel> {
    const cliente = ModelFactory.create('Cliente')
    cliente.tipoInscricao = ClienteTipoInscricao.JURIDICA.key
    cliente.produtorRural = ClienteProdutorRural.NAO.key
    if (idCliente) await cliente.carregar({ idCliente })
    return cliente
  },

  /** The active customers as the company's layout lists them, with all their columns. */
  busca(limite?: number) {
    return VisaoDinamica.buscar<RegistroCliente>('Cliente', Cliente.getFiltroAtivo().setLimit(limite), undefined, true)
  },

  getFiltroAtivo(): Filtro {
    const filtro = BaseDadosFiltro.create()
    if (!isPossuiColuna('Situacao')) return filtro
    return filtro
      .beginExpression()
      .addFiltro('Cliente.Situacao', FiltroCondicao.IS, null)
      .addOperacao(FiltroOperacao.OR)
      .addFiltro('Cliente.Situacao', FiltroCondicao.IGUAL, ClienteSituacao.ATIVO.key)
      .endExpression()
  },

  /** Without it nothing tells which customers wait to be sent: none may be created or changed. */
  isExisteColunaClienteSincronizado: () => isPossuiColuna('Cliente_Sincronizado'),

  /** The price lists that a customer may be given; none when they can't be read. */
  async buscaListaPreco(): Promise<OpcaoCampo[]> {
    try {
      const [disponiveis, liberadas] = await Promise.all([
        BaseDados.buscar('ListaPrecoProduto', await ListaPrecoProduto.montaFiltroListaDisponivel()),
        BaseDados.buscar('ListaPrecoCadastroClientes'),
      ])
      const ids = new Set(liberadas.map(({ idListaPrecoProduto }) => idListaPrecoProduto))
      return disponiveis
        .filter(({ idListaPrecoProduto }) => !ids.size || ids.has(idListaPrecoProduto))
        .map(({ idListaPrecoProduto, descricao = '' }) => ({ chave: idListaPrecoProduto, valor: descricao }))
    } catch (erro) {
      Log.error(erro)
      return []
    }
  },

  validarCnpjCpf,
  validarInscricaoEstadual,
  validaCnjpCpf,

  /** A new customer. Online he goes to the server first, and is stored only when it has taken him. Gives his id. */
  async gravar(cliente: ClienteModel, perfil: PerfilLogado): Promise<number> {
    const novo = copiaParaGravar(cliente)
    Object.assign(novo, { usuario: perfil.usuario, idBlv: 0, grupoCadastro: cliente.grupoCadastro })
    if (perfil.idRepresentante) novo.setIdRepresentante(perfil.idRepresentante)
    await validar(novo, perfil)
    if (Network.isOnline()) {
      // Refused by the phone only after the server has taken him, he could never be saved here.
      await novo.validar()
      novo.idBlv = (await ClienteExport.exporta(perfil, novo)).idCliente
      novo.clienteSincronizado = true
    }
    await emTransacao((conexao) => novo.gravar(conexao))
    return novo.idCliente as number
  },

  /**
   * A change is stored first, which `aoGuardar` is told. When its sending fails, so does this; the change then waits for
   * a synchronisation.
   */
  async regravar(cliente: ClienteModel, perfil: PerfilLogado, aoGuardar?: () => void): Promise<void> {
    const alterado = copiaParaGravar(cliente)
    if (Network.isOnline() && !alterado.idBlv) await validar(alterado, perfil)
    else validarModel(alterado)
    // What he refers to is the office's choice: only the office can replace a carrier that it has deleted.
    guardaOculto<ClienteModel>(alterado, { validaIntegridade: false })
    await emTransacao(async (conexao) => {
      await AlteracaoCliente.comeca(alterado.idCliente as number, conexao)
      await alterado.regravar(conexao)
    })
    aoGuardar?.()
    if (Network.isOnline()) await ClienteExport.gravaRetorno(alterado, await ClienteExport.exporta(perfil, alterado))
  },

  /** Only one that the server has never had: any other would be gone from the phone for good. */
  isExcluivel: ({ clienteSincronizado, idBlv }: Partial<RegistroCliente>): boolean =>
    Cliente.isExisteColunaClienteSincronizado() && !clienteSincronizado && !idBlv,

  /** Refuses, with a `ValidaException`, a customer that the server knows or that has orders. */
  deletar(idCliente: number): Promise<void> {
    return emTransacao(async (conexao) => {
      const cliente = ModelFactory.create('Cliente', undefined, conexao)
      await cliente.carregar({ idCliente }, conexao)
      if (!Cliente.isExcluivel(cliente)) throw new ValidaException('Não é possível deletar clientes sincronizados')
      if (await BaseDados.isPossuiRegistro('Pedido', { idCliente }, conexao)) throw new ValidaException(COM_PEDIDOS)
      await saidaClientes.exclui([idCliente], conexao)
    })
  },
}

/** A fresh model that waits to be sent, its contacts numbered from 1. */
function copiaParaGravar(cliente: ClienteModel): ClienteModel {
  const copia = ModelFactory.create('Cliente', cliente)
  copia.clienteSincronizado = false
  copia.observacao = { ...cliente.observacao }
  copia.limiteCredito = { ...cliente.limiteCredito }
  for (const contato of cliente.contatos) copia.addClienteContato({ ...contato, idCliente: cliente.idCliente })
  return copia
}

function isPossuiColuna(coluna: string): boolean {
  return BaseDadosEntidade.get('Cliente', BaseDados.getConexao()).isPossuiColuna(coluna)
}
