/** Names of people, shops and streets. */
import type { Sorteio } from './sorteio'

// Double names with family names that are common: nobody well known is called so.
const MULHERES = [
  'Maria Aparecida',
  'Ana Lurdes',
  'Juliana Regina',
  'Patrícia Helena',
  'Adriana Inês',
  'Fernanda Cristina',
  'Marlene Terezinha',
  'Rosângela Maria',
  'Luciana Beatriz',
  'Cristiane Elisa',
  'Vera Lúcia',
  'Simone Aparecida',
  'Tatiane Rosa',
  'Eliane Marta',
  'Beatriz Helena',
  'Camila Inês',
  'Neusa Regina',
  'Ivete Maria',
  'Larissa Helena',
  'Sônia Mara',
]
const HOMENS = [
  'José Valdir',
  'Antônio Valmor',
  'João Adair',
  'Marcelo José',
  'Luiz Valmor',
  'Paulo Adair',
  'Ricardo Luís',
  'Gilberto Valter',
  'Valdir José',
  'Rodrigo César',
  'Adilson Luís',
  'Leandro Alex',
  'Sérgio Adão',
  'Evandro Luís',
  'Claudemir José',
  'Rafael Augusto',
  'Osvaldo João',
  'Everton Luís',
]
/**
 * Particles are in small letters on purpose of the pattern in `nomeLoja`, which strips 'da' and
 * 'dos' but leaves 'Dalla Costa' whole. People keep the particle, shops lose it.
 */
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
/**
 * These may follow a trade from RAMOS, as in 'Modas Nuvem Listrada', so an entry should not begin
 * with a trade itself.
 */
const FANTASIAS = [
  'Botão de Lua',
  'Passarinho de Pano',
  'Três Carretéis',
  'Nuvem Listrada',
  'Pitanga Madura',
  'Vento Manso',
  'Laço de Chita',
  'Pé de Algodão',
  'Dona Tesoura',
  'Sete Agulhas',
  'Sapo de Botas',
  'Varal Colorido',
  'Domingo de Sol',
  'Cadarço Feliz',
  'Jabuticaba',
  'Gola de Renda',
  'Chinelo de Palha',
  'Alfinete Dourado',
  'Retalho Bonito',
  'Janela Amarela',
  'Vestido de Ipê',
  'Novelo Azul',
  'Remendo Chique',
  'Dedal de Ouro',
  'Bainha Feita',
  'Chapéu de Domingo',
  'Linha Torta',
  'Ponto de Cruz',
  'Meia Volta',
  'Cabide Falante',
  'Manga Comprida',
  'Boneca de Feltro',
  'Tricô da Vovó',
  'Sapato Apertado',
  'Bolso Furado',
  'Fita Métrica',
  'Cerzideira',
  'Lã e Neblina',
  'Barra Dobrada',
  'Sola Nova',
]
/**
 * Two entries are compared as text in `nomeLoja`: 'Calçados' settles the goods and 'Comercial' is
 * left out of the name over the door. Rename them there too.
 */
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
/**
 * The repeated 'Centro' is a weight: 3 places of 15, or one address in five when places are drawn
 * evenly.
 */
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

/**
 * `as const` keeps the exact words in the type, so that code can demand one of these five rather
 * than any text.
 */
export const SETORES = ['Compras', 'Financeiro', 'Gerência', 'Recebimento', 'Vendas'] as const

export const nomePessoa = (sorteio: Sorteio) =>
  `${sorteio.um(sorteio.chance(0.55) ? MULHERES : HOMENS)} ${sorteio.um(SOBRENOMES)}`

/** A shop's registered name and the one over its door: of two families or fanciful, as no shop is likely to be called. */
export function nomeLoja(sorteio: Sorteio): { razaoSocial: string; fantasia: string } {
  const ramo = sorteio.um(RAMOS)
  // Takes off a leading particle in small letters, so that 'da Silva' and 'dos Santos' join as
  // 'Silva & Santos'.
  const [primeira, segunda] = sorteio.alguns(SOBRENOMES, 2).map((nome) => nome.replace(/^(d\w+) /, ''))
  const familias = `${primeira} & ${segunda}`
  // Where chance decides against a fanciful name, the families serve as the name over the door
  // too, so both names then agree.
  const nome = sorteio.chance(0.7) ? sorteio.um(FANTASIAS) : familias
  const mercadoria = ramo === 'Calçados' ? 'Calçados' : sorteio.um(['Vestuário', 'Confecções', 'Roupas'])
  // 'Ltda' stands twice to come up twice as often as each of the others.
  const tipo = sorteio.um(['Ltda', 'Ltda', 'Ltda ME', 'Eireli', 'S.A.'])
  // Two of the three choices use the families. With an even draw a fanciful name gets into the
  // registered one in about 0.7 / 3, or 23 of 100 shops; in the rest the two names may have
  // nothing in common.
  const comeco = sorteio.um([`${familias} Comércio`, `${familias} Comércio`, `${nome} Comércio`])
  // With the families Weber and Rocha, the trade 'Modas' and the name 'Novelo Azul' this can give
  // 'Weber & Rocha Comércio de Roupas Ltda' and 'Modas Novelo Azul'; with 'Comercial' the second
  // is just 'Novelo Azul'.
  return {
    razaoSocial: `${comeco} de ${mercadoria} ${tipo}`,
    fantasia: ramo === 'Comercial' ? nome : `${ramo} ${nome}`,
  }
}

/**
 * The parts are drawn in the order written. The list of complements is drawn from when its chance
 * comes up, otherwise the field is null, so the number of draws differs between addresses. The
 * house number is text, like the other parts.
 */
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
