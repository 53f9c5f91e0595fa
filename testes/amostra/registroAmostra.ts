/** A form with a field of every kind, and a record for it. */
import { ConfiguradorFormulario } from '@/empresa/configurador/ConfiguradorFormulario'

/**
 * The record below starts with key 2, '30/60 dias'.
 */
const PRAZOS = [
  { chave: 1, valor: 'À vista' },
  { chave: 2, valor: '30/60 dias' },
  { chave: 999, valor: 'Digitada' },
]

/**
 * Key and text are the same, so the record holds the city's name itself. The field `cidade` below
 * has no `valores` of its own.
 */
export const CIDADES = Array.from({ length: 5_570 }, (_, i) => ({ chave: `Cidade ${i}`, valor: `Cidade ${i}` }))

// Runs when the module is imported. A `name` with a dot reaches into a nested object, and
// `decimal` takes either a number or the path of one: the record below gives 0 places for the
// quantity. The fields with a calculation follow the others: 3 * 12.3456 is 37.0368 before `money`
// formats it.
ConfiguradorFormulario.add('Amostra', {
  campos: [
    { name: 'razaoSocial', type: 'text', titulo: 'Razão social', maxlength: 60, required: true, uppercase: true },
    { name: 'contato', type: 'text', titulo: 'Contato', maxlength: 30, required: true },
    { name: 'cnpjCpf', type: 'number', titulo: 'CNPJ/CPF', maxlength: 14 },
    { name: 'inscEstadual', type: 'number', titulo: 'Inscrição estadual', maxlength: 14 },
    { name: 'email', type: 'email', titulo: 'E-mail', maxlength: 80 },
    { name: 'telefone', type: 'tel', titulo: 'Telefone' },
    { name: 'endereco.cep', type: 'cep', titulo: 'CEP', required: true },
    { name: 'cidade', type: 'combo-browser', titulo: 'Cidade', required: true },
    { name: 'idCondicaoPagamento', type: 'combo-browser', titulo: 'Condição de pagamento', valores: PRAZOS },
    {
      name: 'idTransportador',
      type: 'combo-box',
      titulo: 'Transportador',
      formula: 'idTransportador as descricao for Transportador',
    },
    { name: 'dataEntrega', type: 'date', titulo: 'Data de entrega', maxlength: 8 },
    {
      name: 'quantidade',
      type: 'number',
      titulo: 'Quantidade',
      maxlength: 10,
      decimal: 'produto.casasDecimaisQuantidade',
    },
    { name: 'preco', type: 'number', titulo: 'Preço', maxlength: 10, decimal: 2 },
    { name: 'valorTotalLiquido', titulo: 'Valor total', formula: 'quantidade * preco | money' },
    { name: 'valorUnitarioLiquido', titulo: 'Valor unitário líquido', formula: 'preco | money' },
    { name: 'observacao', type: 'textarea', titulo: 'Observação', maxlength: 200 },
  ],
})

/**
 * A function, so that each form receives its own nested objects and no edit leaks into the next.
 * `contato` and `cidade` are required but start empty. The postal code is a number and so lacks
 * its leading zero, and month 11 is December.
 */
export const criaRegistro = () => ({
  razaoSocial: 'Comércio de Calçados e Confecções Três Irmãos da Serra Ltda',
  contato: undefined,
  email: undefined,
  telefone: 51999991234,
  endereco: { cep: 1310100 },
  cidade: undefined,
  idCondicaoPagamento: 2,
  listaCondicaoPagamento: [{ valor: 28 }, {}, {}, {}, {}, {}] as { valor?: number }[],
  idTransportador: undefined as number | undefined,
  dataEntrega: new Date(2026, 11, 28),
  quantidade: 3,
  preco: 12.3456,
  produto: { casasDecimaisQuantidade: 0 },
  mudancas: 0,
  observacao: 'Entregar pela manhã.',
})
