import { aguardaTodos } from '@/base/utils/aguardaTodos'
import type { ContextoModelo } from '@/dados/db/AbstractModel'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import type { DadosDe, NomeEntidade } from '@/dados/db/Entidades'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { Cliente, ClienteContato, ClienteLimiteCredito, ClienteObservacao, GrupoCadastro } from './clientes'
import { ClienteProdutorRural } from './clientes'
import { criaFilho, emOrdem, excluiFilhos, exigeCampos, guardaOculto, ModeloDe } from './ModeloDe'

const FILHOS = ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito'] as const

/**
 * A customer with its contacts, observation and credit limit. After a save the stored ones are exactly those that the
 * object holds (inactive contacts, which no load brings in, are gone): save it on a transaction handle.
 */
export class ClienteModel extends ModeloDe<Cliente>() {
  grupoCadastro: Partial<GrupoCadastro> = {}
  contatos: Partial<ClienteContato>[] = []
  observacao: Partial<ClienteObservacao> = {}
  limiteCredito: Partial<ClienteLimiteCredito> = {}
  /** Contacts that a load brings in don't move it. */
  declare private sequenciaContato: number
  declare private novosRepresentantes: number[]

  constructor(contexto: ContextoModelo) {
    super(contexto)
    guardaOculto<object>(this, { sequenciaContato: 1, novosRepresentantes: [] })
  }

  /** Numbers the contact and makes it active: the record given is changed. */
  addClienteContato(contato: Partial<ClienteContato>): void {
    contato.sequencia = this.sequenciaContato++
    contato.ativo = true
    this.contatos.push(contato)
  }

  /** The saves link the customer to this representative as well; they never remove a link. */
  setIdRepresentante(idRepresentante: number): void {
    this.novosRepresentantes.push(idRepresentante)
  }

  /** From the screens' form of the flag to that of the row and the server. */
  castProdutorRuralFormatoWebService(): void {
    this.produtorRural = this.produtorRural === ClienteProdutorRural.SIM.key || this.produtorRural === true
  }

  override aoValidar(): void {
    exigeCampos<ClienteModel>(this, {
      cnpjCpf: 'CNPJ/CPF',
      razaoSocial: 'razaoSocial',
      estado: 'estado',
      cidade: 'cidade',
      logradouro: 'logradouro',
      cep: 'cep',
    })
  }

  override async antesGravar(conexao?: Conexao): Promise<void> {
    this.castProdutorRuralFormatoWebService()
    await this.antesExcluir(conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    const filhos = FILHOS.filter((entidade) => isDefinida(entidade, conexao))
    return excluiFilhos(filhos, { idCliente: this.idCliente }, conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    const { idCliente } = this
    const representantes = isDefinida('ClienteRepresentante', conexao) ? this.novosRepresentantes : []
    const filhos: [NomeEntidade, object][] = this.contatos.map((contato) => ['ClienteContato', contato])
    if (this.observacao.observacao) filhos.push(['ClienteObservacao', this.observacao])
    if (this.limiteCredito.idCliente) filhos.push(['ClienteLimiteCredito', this.limiteCredito])
    await aguardaTodos([
      ...filhos
        .filter(([entidade]) => isDefinida(entidade, conexao))
        .map(([entidade, dados]) => criaFilho(entidade, dados, { idCliente }, conexao).gravarOuRegravar(conexao)),
      // Unchecked: who saves him serves him, also when the phone doesn't have that representative's own row.
      ...representantes.map((idRepresentante) =>
        BaseDados.gravarOuRegravar('ClienteRepresentante', { idCliente, idRepresentante }, conexao),
      ),
    ])
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    const { idCliente, idGrupoCadastro } = this
    this.produtorRural = (this.produtorRural ? ClienteProdutorRural.SIM : ClienteProdutorRural.NAO).key
    const [[grupo], contatos, [observacao], [limite]] = await Promise.all([
      buscaDefinidos('GrupoCadastro', { idGrupoCadastro }, conexao),
      buscaDefinidos('ClienteContato', { idCliente, ativo: true }, conexao),
      buscaDefinidos('ClienteObservacao', { idCliente }, conexao),
      buscaDefinidos('ClienteLimiteCredito', { idCliente }, conexao),
    ])
    this.grupoCadastro = ModelFactory.create('GrupoCadastro', grupo, conexao)
    this.contatos = emOrdem(contatos, 'sequencia')
    if (observacao) this.observacao = observacao
    if (limite?.idCliente) this.limiteCredito = limite
  }
}

/** What the company's dictionary lacks must not keep a customer from being sold to or sent. */
function isDefinida(entidade: NomeEntidade, conexao = BaseDados.getConexao()): boolean {
  return BaseDadosEntidade.isPossuiEntidade(entidade, conexao)
}

async function buscaDefinidos<N extends NomeEntidade>(entidade: N, chave: DadosDe<N>, conexao?: Conexao) {
  return isDefinida(entidade, conexao) ? BaseDados.buscar(entidade, chave, conexao) : []
}
