/** What the company makes: its brands, lines, sizes, colours and the models of each product group. */
export const MARCAS = ['Serra Azul', 'Vento Sul', 'Pé de Serra', 'Flor de Maio', 'Trilha Alta', 'Miúdo']

/** The adjective that a line gives to a product's name. */
export const LINHAS = ['Masculin*', 'Feminin*', 'Infantil', 'Unissex'] as const
/**
 * Place in LINHAS counted from 1, so 3 is 'Infantil'. A new line needs a member here, an entry
 * there and its places in TAMANHOS.
 */
export type Linha = 1 | 2 | 3 | 4

/**
 * Pairs rather than objects: the labels `nome` and `cor` exist in the type alone, and the order
 * tells which is which.
 */
export const CORES: [nome: string, cor: string][] = [
  ['Azul-marinho', '#1f3a5f'],
  ['Preto', '#2b2b2e'],
  ['Branco', '#f4f3ee'],
  ['Vinho', '#7b2337'],
  ['Verde-musgo', '#5b6b3a'],
  ['Areia', '#cdb892'],
  ['Terracota', '#b5573a'],
  ['Azul-claro', '#8fb7d6'],
  ['Cinza-mescla', '#9a9ea3'],
  ['Rosa-chá', '#dba9a4'],
  ['Mostarda', '#cf9a2e'],
  ['Caramelo', '#a56a3a'],
]

/** Sizes by grid; "." is a place without size. */
export const GRADES: { nome: string; tamanhos: string[] }[] = [
  { nome: 'Adulto', tamanhos: ['PP', 'P', 'M', 'G', 'GG', '.', 'XGG'] },
  { nome: 'Numeração', tamanhos: ['34', '36', '38', '40', '42', '44', '46', '48', '50', '52'] },
  { nome: 'Calçado adulto', tamanhos: numeros(33, 45) },
  { nome: 'Calçado infantil', tamanhos: numeros(20, 33) },
  { nome: 'Infantil', tamanhos: ['2', '4', '6', '8', '10', '12', '14'] },
]

/** First and last place that a line uses of a grid. */
export const TAMANHOS: Record<number, Partial<Record<Linha, [number, number]>>> = {
  1: { 1: [2, 7], 2: [1, 5], 4: [1, 5] },
  2: { 1: [3, 10], 2: [1, 7], 4: [2, 8] },
  3: { 1: [6, 13], 2: [2, 8], 4: [2, 12] },
  4: { 3: [1, 14] },
  5: { 3: [1, 7] },
}

/**
 * Both ends are included: 33 to 45 gives 45 - 33 + 1 = 13 sizes, and places 6 to 13 of that grid
 * are 38 to 45. It has to stay a function declaration, since GRADES calls it further up while the
 * module loads; a `const` would not be ready yet.
 */
function numeros(primeiro: number, ultimo: number): string[] {
  return Array.from({ length: ultimo - primeiro + 1 }, (_, posicao) => String(primeiro + posicao))
}

/**
 * Written without accents, unlike the names of the groups. GRUPOS has one group for each of these,
 * and a misspelt figure there does not compile.
 */
export type Figura =
  | 'camiseta'
  | 'camisa'
  | 'calca'
  | 'bermuda'
  | 'vestido'
  | 'saia'
  | 'agasalho'
  | 'tenis'
  | 'sapato'
  | 'sandalia'
  | 'bota'
  | 'meia'
  | 'bolsa'
  | 'aviamento'

export interface Grupo {
  nome: string
  figura: Figura
  /** Ending of the adjectives that go with its name. */
  genero: 'a' | 'o'
  linhas: Linha[]
  /** Grid of adults and of children; none for products without sizes. */
  grade?: [adulto: number, infantil: number]
  /** Its sizes are sold by the piece only. */
  semCaixa?: true
  /**
   * Not matched to `modelos` by position: camisetas have three of these and eight models.
   */
  subgrupos: string[]
  /**
   * Complete names, already in the right gender, so unlike the details they carry no star.
   */
  modelos: string[]
  /** Price of the cheapest and the dearest model. */
  preco: [number, number]
  peso: number
  /**
   * Tariff code of eight digits, kept as text. It does not identify a group, as trousers and
   * bermudas share one.
   */
  ncm: string
  /** How many of a hundred products belong to it. */
  parte: number
  /**
   * Left out for clothes and bags. It also chooses the list of details, so giving a group a unit
   * changes the names that its products can get.
   */
  unidade?: 'PR' | 'DZ' | 'M'
  /**
   * Given for bags and trimmings alone; the other groups leave it out, which code that calculates
   * with it must allow for.
   */
  ipi?: number
  /** In percent of the product's own price, where no list gives another one. */
  ajuste?: number
  /**
   * Up to which quantity of the group how much may be given on the standard list: above 0 a surcharge, below it a
   * discount, at 0 neither.
   */
  limites?: [ate: number, percentual: number][]
}

/** A star stands for the ending that goes with the group's name. */
const ROUPA = [
  'Lis*',
  'Listras Finas',
  'Estampa Floral',
  'com Bolso',
  'em Algodão Orgânico',
  'Estampa Serra',
  'com Bordado',
  'Essencial',
  'Xadrez',
  'Estonad*',
]
/**
 * The star is filled from `genero`: 'Clássic*' becomes 'Clássica' for a sandália and 'Clássico'
 * for a tênis. Entries without a star fit both genders.
 */
const CALCADO = [
  'em Couro',
  'em Lona',
  'com Solado Leve',
  'Confort',
  'com Recortes',
  'em Camurça',
  'com Palmilha Gel',
  'Urban*',
  'com Costura Aparente',
  'Clássic*',
]

/**
 * Several entries repeat those of ROUPA on purpose of meaning the same there; the lists are
 * separate arrays, so a change in one does not reach the other.
 */
const MEIA = [
  'Lis*',
  'Listras Finas',
  'de Losangos',
  'com Reforço',
  'em Algodão Orgânico',
  'Estampa Serra',
  'Antiderrapante',
  'Essencial',
  'Xadrez',
  'Felpud*',
]

/**
 * Text such as '3 mm', made from the bare numbers. There is no star in it, since a width has no
 * gender.
 */
const LARGURAS = [3, 5, 8, 10, 12, 15, 20, 25, 30, 40].map((milimetros) => `${milimetros} mm`)

/** By the unit in which a group is sold. */
const DETALHES = { PR: CALCADO, DZ: MEIA, M: LARGURAS }
/**
 * No unit means ROUPA, which therefore serves bags as well as clothes. A new unit in Grupo needs
 * its list in DETALHES, or this no longer compiles. The shared array itself is returned, so
 * callers must not sort or change it.
 */
export const detalhes = ({ unidade }: Grupo) => (unidade ? DETALHES[unidade] : ROUPA)

/**
 * The values of `parte` add up to 100 (16 + 7 + 12 + 7 + 6 + 4 + 9 + 11 + 7 + 7 + 5 + 4 + 4 + 1);
 * whoever raises one has to lower another. Steps in `limites` run from small to large quantities:
 * trimmings get nothing up to 99 metres and a discount of 5 percent from 100 on, while bags may
 * bear a surcharge of 10 whatever the quantity, up to 999,999.
 */
export const GRUPOS: Grupo[] = [
  {
    nome: 'Camisetas',
    figura: 'camiseta',
    genero: 'a',
    linhas: [1, 2, 3, 4],
    grade: [1, 5],
    subgrupos: ['Manga curta', 'Manga longa', 'Regata'],
    modelos: [
      'Camiseta Gola Redonda',
      'Camiseta Gola V',
      'Camiseta Manga Longa',
      'Regata Cavada',
      'Camiseta Raglan',
      'Camiseta Polo',
      'Camiseta Básica',
      'Camiseta Oversized',
    ],
    preco: [29.9, 89.9],
    peso: 0.18,
    ncm: '61091000',
    parte: 16,
  },
  {
    nome: 'Camisas',
    figura: 'camisa',
    genero: 'a',
    linhas: [1, 2],
    grade: [1, 5],
    subgrupos: ['Social', 'Esporte'],
    modelos: [
      'Camisa Social Slim',
      'Camisa de Linho',
      'Camisa Jeans',
      'Camisa de Flanela',
      'Camisa Manga Curta',
      'Camisa Oxford',
    ],
    preco: [79.9, 189.9],
    peso: 0.28,
    ncm: '62052000',
    parte: 7,
  },
  {
    nome: 'Calças',
    figura: 'calca',
    genero: 'a',
    linhas: [1, 2, 3],
    grade: [2, 5],
    subgrupos: ['Jeans', 'Sarja', 'Moletom'],
    modelos: [
      'Calça Jeans Reta',
      'Calça Jeans Skinny',
      'Calça Sarja Chino',
      'Calça Cargo',
      'Calça Pantalona',
      'Calça Jogger',
      'Calça de Moletom',
    ],
    preco: [89.9, 219.9],
    peso: 0.55,
    ncm: '62034200',
    parte: 12,
  },
  {
    nome: 'Bermudas e shorts',
    figura: 'bermuda',
    genero: 'a',
    linhas: [1, 2, 3],
    grade: [2, 5],
    subgrupos: ['Bermuda', 'Short'],
    modelos: ['Bermuda Jeans', 'Bermuda Sarja', 'Bermuda de Praia', 'Bermuda Cargo', 'Bermuda de Moletom'],
    preco: [49.9, 129.9],
    peso: 0.32,
    ncm: '62034200',
    parte: 7,
  },
  {
    nome: 'Vestidos',
    figura: 'vestido',
    genero: 'o',
    linhas: [2, 3],
    grade: [1, 5],
    semCaixa: true,
    subgrupos: ['Curto', 'Midi', 'Longo'],
    modelos: [
      'Vestido Midi',
      'Vestido Longo',
      'Vestido Envelope',
      'Vestido Camisão',
      'Vestido Evasê',
      'Vestido de Malha',
    ],
    preco: [89.9, 249.9],
    peso: 0.35,
    ncm: '62044200',
    parte: 6,
  },
  {
    nome: 'Saias',
    figura: 'saia',
    genero: 'a',
    linhas: [2, 3],
    grade: [1, 5],
    subgrupos: ['Curta', 'Midi'],
    modelos: ['Saia Midi Plissada', 'Saia Jeans', 'Saia Evasê', 'Saia Lápis'],
    preco: [59.9, 149.9],
    peso: 0.27,
    ncm: '62045200',
    parte: 4,
  },
  {
    nome: 'Agasalhos',
    figura: 'agasalho',
    genero: 'o',
    linhas: [1, 2, 3, 4],
    grade: [1, 5],
    subgrupos: ['Moletom', 'Jaqueta', 'Tricô'],
    modelos: ['Moletom com Capuz', 'Moletom Careca', 'Casaco de Tricô', 'Corta-vento', 'Casaco Puffer', 'Cardigã'],
    preco: [109.9, 349.9],
    peso: 0.7,
    ncm: '61102000',
    parte: 9,
  },
  {
    nome: 'Tênis',
    figura: 'tenis',
    genero: 'o',
    linhas: [1, 2, 3, 4],
    grade: [3, 4],
    subgrupos: ['Casual', 'Caminhada'],
    modelos: [
      'Tênis Casual',
      'Tênis de Caminhada',
      'Tênis Slip-on',
      'Tênis Cano Alto',
      'Tênis Corrida Leve',
      'Tênis Retrô',
    ],
    preco: [99.9, 329.9],
    peso: 0.75,
    ncm: '64041100',
    parte: 11,
    unidade: 'PR',
  },
  {
    nome: 'Sapatos',
    figura: 'sapato',
    genero: 'o',
    linhas: [1, 2],
    grade: [3, 4],
    subgrupos: ['Social', 'Mocassim'],
    modelos: ['Sapato Social', 'Mocassim', 'Sapato Oxford', 'Sapato Derby', 'Sapato Náutico'],
    preco: [129.9, 379.9],
    peso: 0.85,
    ncm: '64039990',
    parte: 7,
    unidade: 'PR',
  },
  {
    nome: 'Sandálias',
    figura: 'sandalia',
    genero: 'a',
    linhas: [1, 2, 3],
    grade: [3, 4],
    subgrupos: ['Rasteira', 'Papete'],
    modelos: ['Sandália Rasteira', 'Papete', 'Sandália Trançada', 'Sandália Slide', 'Sandália Tiras Cruzadas'],
    preco: [39.9, 179.9],
    peso: 0.45,
    ncm: '64029990',
    parte: 7,
    unidade: 'PR',
  },
  {
    nome: 'Botas',
    figura: 'bota',
    genero: 'a',
    linhas: [1, 2, 3],
    grade: [3, 4],
    subgrupos: ['Urbana', 'Campo'],
    modelos: ['Bota Coturno', 'Bota Chelsea', 'Botina Campeira', 'Bota Cano Médio', 'Bota de Trilha'],
    preco: [159.9, 459.9],
    peso: 1.2,
    ncm: '64039190',
    parte: 5,
    unidade: 'PR',
  },
  {
    nome: 'Meias',
    figura: 'meia',
    genero: 'a',
    linhas: [1, 2, 3, 4],
    subgrupos: ['Cano curto', 'Cano longo', 'Kits'],
    modelos: ['Meia Cano Curto', 'Meia Cano Longo', 'Meia Sapatilha', 'Kit de Meia', 'Meia Térmica'],
    preco: [59.9, 149.9],
    peso: 0.6,
    ncm: '61159500',
    parte: 4,
    unidade: 'DZ',
  },
  {
    nome: 'Bolsas e cintos',
    figura: 'bolsa',
    genero: 'a',
    linhas: [1, 2, 4],
    subgrupos: ['Bolsa', 'Mochila'],
    modelos: ['Bolsa Tiracolo', 'Mochila Urbana', 'Bolsa Sacola', 'Carteira', 'Pochete'],
    preco: [49.9, 299.9],
    peso: 0.5,
    ncm: '42022220',
    parte: 4,
    ipi: 10,
    ajuste: 5,
    limites: [[999_999, 10]],
  },
  {
    nome: 'Aviamentos',
    figura: 'aviamento',
    genero: 'o',
    linhas: [4],
    subgrupos: ['Zíper', 'Elástico'],
    modelos: ['Zíper sob Medida', 'Elástico Chato', 'Cadarço Redondo', 'Viés de Algodão'],
    preco: [1.29, 9.9],
    peso: 0.02,
    ncm: '96071900',
    parte: 1,
    unidade: 'M',
    ipi: 5,
    limites: [
      [99, 0],
      [999_999, -5],
    ],
  },
]
