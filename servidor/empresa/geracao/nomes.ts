/** Names of people, shops and streets. */
import type { Sorteio } from './sorteio'

const MULHERES = [
  'Maria Aparecida',
  'Ana Paula',
  'Juliana',
  'Patrícia',
  'Adriana',
  'Fernanda',
  'Marlene',
  'Rosângela',
  'Luciana',
  'Cristiane',
  'Vera Lúcia',
  'Simone',
  'Tatiane',
  'Eliane',
  'Beatriz',
  'Camila',
  'Neusa',
  'Ivete',
  'Larissa',
  'Sônia',
]
const HOMENS = [
  'José Carlos',
  'Antônio',
  'João Batista',
  'Marcelo',
  'Luiz Fernando',
  'Paulo Roberto',
  'Ricardo',
  'Gilberto',
  'Valdir',
  'Rodrigo',
  'Adilson',
  'Leandro',
  'Sérgio',
  'Evandro',
  'Claudemir',
  'Rafael',
  'Osvaldo',
  'Everton',
]
const SOBRENOMES = [
  'da Silva',
  'dos Santos',
  'Oliveira',
  'Souza',
  'Pereira',
  'Ferreira',
  'Schneider',
  'Rodrigues',
  'Müller',
  'Almeida',
  'Costa',
  'Becker',
  'Ribeiro',
  'Martins',
  'Zanella',
  'Carvalho',
  'Weber',
  'Gomes',
  'Bortolini',
  'Barbosa',
  'Rocha',
  'Dalla Costa',
  'Nunes',
  'Machado',
  'Kuhn',
  'Moreira',
  'Cardoso',
  'Tomazzoni',
  'Teixeira',
  'Correia',
  'Fontana',
  'Cavalcanti',
  'Hoffmann',
  'Azevedo',
  'Farias',
  'Marchetti',
  'Monteiro',
  'Batista',
  'Krüger',
  'Andrade',
  'Pacheco',
  'Vieira',
  'Lorenzi',
  'Medeiros',
  'Freitas',
  'Bianchi',
  'Siqueira',
  'Peixoto',
  'Antunes',
  'Sartori',
]
const FANTASIAS = [
  'Estação da Moda',
  'Ponto Certo',
  'Bem Vestir',
  'Nova Geração',
  'Passo Firme',
  'Casa do Povo',
  'Vitória Régia',
  'Lua Nova',
  'Avenida',
  'Bela Vista',
  'Primavera',
  'Ipê Amarelo',
  'Três Irmãos',
  'Dona Flor',
  'Via Centro',
  'Imperial',
  'Sol e Mar',
  'Pé Quente',
  'Magia do Estilo',
  'Girassol',
  'Casa Branca',
  'Arco-Íris',
  'Flor de Lis',
  'Aliança',
  'Universo Jovem',
  'Pampa',
  'Bom Preço',
  'Jacarandá',
  'Cantinho Feliz',
  'Novo Tempo',
  'Sabiá',
  'Esquina da Praça',
  'Manacá',
  'Rainha',
  'Gaivota',
  'Fios e Tramas',
  'Sapatinho de Cristal',
  'Trem Bom',
  'Beira-Rio',
  'Araucária',
]
const RAMOS = ['Modas', 'Calçados', 'Confecções', 'Magazine', 'Boutique', 'Lojas', 'Armarinhos', 'Comercial']
const RUAS = [
  'Rua Sete de Setembro',
  'Rua XV de Novembro',
  'Avenida Brasil',
  'Rua Marechal Deodoro',
  'Avenida Getúlio Vargas',
  'Rua Tiradentes',
  'Rua Duque de Caxias',
  'Rua General Osório',
  'Rua Barão do Rio Branco',
  'Avenida Independência',
  'Rua Dom Pedro II',
  'Rua Santos Dumont',
  'Rua José Bonifácio',
  'Rua Rui Barbosa',
  'Avenida Presidente Vargas',
  'Rua Júlio de Castilhos',
  'Rua Marechal Floriano',
  'Rua Bento Gonçalves',
  'Rua Castro Alves',
  'Rua das Palmeiras',
  'Rua Quintino Bocaiúva',
  'Avenida Sete de Setembro',
  'Rua Coronel Oliveira',
  'Rua Dom Bosco',
  'Rua das Flores',
]
const BAIRROS = [
  'Centro',
  'Centro',
  'Centro',
  'São José',
  'Vila Nova',
  'Jardim América',
  'Boa Vista',
  'Santa Rita',
  'São Francisco',
  'Industrial',
  'Bela Vista',
  'Santo Antônio',
  'Cidade Alta',
  'Nossa Senhora de Fátima',
  'Petrópolis',
]

export const SETORES = ['Compras', 'Financeiro', 'Gerência', 'Recebimento', 'Vendas'] as const

export const nomePessoa = (sorteio: Sorteio) =>
  `${sorteio.um(sorteio.chance(0.55) ? MULHERES : HOMENS)} ${sorteio.um(SOBRENOMES)}`

/** A shop's registered name and the one over its door. */
export function nomeLoja(sorteio: Sorteio): { razaoSocial: string; fantasia: string } {
  const ramo = sorteio.um(RAMOS)
  const primeiro = sorteio.um(SOBRENOMES)
  const familia = primeiro.replace(/^(d\w+) /, '')
  const segundo = sorteio.um(SOBRENOMES).replace(/^(d\w+) /, '')
  // As many doors bear the family's name as a fancy one.
  const nome = sorteio.chance(0.5) ? sorteio.um(FANTASIAS) : familia
  const fantasia = ramo === 'Comercial' ? nome : `${ramo} ${nome}`
  const tipo = sorteio.um(['Ltda', 'Ltda', 'Ltda ME', 'Eireli', 'S.A.'])
  const razaoSocial = sorteio.um([
    `${familia} & ${segundo} Comércio de ${ramo === 'Calçados' ? 'Calçados' : 'Vestuário'} ${tipo}`,
    `${familia} ${ramo === 'Comercial' ? 'Comércio de Roupas' : ramo} ${tipo}`,
    `${nome} Comércio de ${ramo === 'Calçados' ? 'Calçados' : 'Confecções'} ${tipo}`,
    `Comercial ${familia} ${tipo}`,
    `Irmãos ${familia} ${tipo}`,
  ])
  return { razaoSocial, fantasia }
}

export const endereco = (sorteio: Sorteio) => ({
  logradouro: sorteio.um(RUAS),
  numero: String(sorteio.inteiro(12, 2980)),
  complemento: sorteio.chance(0.25) ? sorteio.um(['Loja 1', 'Loja 2', 'Sala 3', 'Térreo', 'Loja 14', 'Fundos']) : null,
  bairro: sorteio.um(BAIRROS),
})

/** A name as it stands in an e-mail address: small plain letters. */
export const semAcentos = (texto: string) =>
  texto
    .normalize('NFD')
    .replace(/[^a-zA-Z]/g, '')
    .toLowerCase()
