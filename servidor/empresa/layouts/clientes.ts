import { type Formulario, type Listagem, linha } from './formato'

const CIDADE = linha('Cidade', "cidade + '/' + estado", 'cidade', 'estado')
const ENDERECO = linha('Endereço', 'getObject() | endereco', 'logradouro', 'numero', 'complemento', 'bairro')

/** One list evaluates the rows and the other draws them, so both need the same lines. */
const PARA_VISITA = [linha('Razão social', 'razaoSocial'), CIDADE, ENDERECO]

export const LISTAGENS_CLIENTES: Listagem[] = [
  {
    nome: 'Cliente',
    tabela: 'Cliente',
    expressoes: [
      linha('Razão social', 'razaoSocial'),
      linha('Fantasia', 'fantasia'),
      linha('CNPJ/CPF', 'getObject() | cnpjCpf', 'cnpjCpf', 'tipoInscricao'),
      CIDADE,
    ],
  },
  {
    nome: 'ClienteBrowser',
    tabela: 'Cliente',
    expressoes: [
      linha('Razão social', 'razaoSocial'),
      linha('Fantasia', 'fantasia'),
      CIDADE,
      linha('Condição de pagamento', 'condicaoPagamento.descricao'),
    ],
  },
  { nome: 'AtividadeClienteBrowser', tabela: 'Cliente', expressoes: PARA_VISITA },
  { nome: 'AtividadeClienteBrowserSelecao', tabela: 'Cliente', expressoes: PARA_VISITA },
  {
    nome: 'ContatoTelemarketing',
    tabela: 'ContatoTelemarketingNovo',
    expressoes: [
      linha('Data', 'dataHora | dataHora', 'dataHora'),
      linha('Ação', 'acaoTelemarketing.descricao'),
      linha('Falou com', "'Falou com ' + nomeContato", 'nomeContato'),
      linha('Operador', "'Operador: ' + operador.descricao", 'operador.descricao'),
    ],
  },
  {
    nome: 'ContatoTelemarketingPeriodo',
    tabela: 'ContatoTelemarketingNovo',
    expressoes: [
      linha('Cliente', 'cliente.razaoSocial'),
      linha('Data', 'dataHora | dataHora', 'dataHora'),
      linha('Ação', 'acaoTelemarketing.descricao'),
      linha('Falou com', "'Falou com ' + nomeContato", 'nomeContato'),
    ],
  },
]

export const FORMULARIOS_CLIENTES: Formulario[] = [
  {
    nome: 'ClienteManutencao',
    campos: [
      { name: 'tipoInscricao', type: 'combo-browser', titulo: 'Tipo de inscrição', required: true },
      { name: 'cnpjCpf', type: 'number', titulo: 'CNPJ/CPF', maxlength: 14, required: true },
      { name: 'inscEstadual', type: 'text', titulo: 'Inscrição estadual', maxlength: 20 },
      { name: 'razaoSocial', type: 'text', titulo: 'Razão social', maxlength: 60, required: true },
      { name: 'fantasia', type: 'text', titulo: 'Fantasia', maxlength: 60 },
      { name: 'telefone', type: 'tel', titulo: 'Telefone', maxlength: 14, required: true },
      { name: 'email', type: 'email', titulo: 'E-mail', maxlength: 80 },
      { name: 'cep', type: 'cep', titulo: 'CEP', maxlength: 8, required: true },
      { name: 'logradouro', type: 'text', titulo: 'Logradouro', maxlength: 60, required: true },
      { name: 'numero', type: 'text', titulo: 'Número', maxlength: 10 },
      { name: 'complemento', type: 'text', titulo: 'Complemento', maxlength: 40 },
      { name: 'bairro', type: 'text', titulo: 'Bairro', maxlength: 40 },
      {
        name: 'estado',
        type: 'combo-browser',
        titulo: 'Estado',
        required: true,
        formula: 'idEstado as descricao for Estado',
      },
      { name: 'cidade', type: 'combo-browser', titulo: 'Cidade', required: true },
      {
        name: 'idGrupoCadastro',
        type: 'combo-browser',
        titulo: 'Grupo de cadastro',
        required: true,
        formula: 'idGrupoCadastro as descricao for GrupoCadastro',
      },
      { name: 'idListaPreco', type: 'combo-browser', titulo: 'Lista de preço' },
      {
        name: 'idCondicaoPagamento',
        type: 'combo-browser',
        titulo: 'Condição de pagamento',
        formula: 'idCondicaoPagamento as descricao for CondicaoPagamento status Ativo',
      },
      { name: 'idZonaVenda', type: 'combo-browser', titulo: 'Zona de venda' },
      { name: 'produtorRural', type: 'combo-browser', titulo: 'Produtor rural' },
    ],
  },
  {
    nome: 'ClienteContato',
    campos: [
      { name: 'nome', type: 'text', titulo: 'Nome', maxlength: 60, required: true },
      { name: 'cargo', type: 'text', titulo: 'Cargo', maxlength: 60, uppercase: true },
      { name: 'telefone', type: 'tel', titulo: 'Telefone', maxlength: 14 },
      { name: 'email', type: 'email', titulo: 'E-mail', maxlength: 80 },
      { name: 'dataNascimento', type: 'date', titulo: 'Aniversário' },
    ],
  },
]
