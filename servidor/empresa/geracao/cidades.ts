/** States, and the cities in which the customers live: code, name, state, position, area code, first postal code. */
export interface Cidade {
  /**
   * The position in LINHAS counted from 1, so Porto Alegre is 1. A city inserted in the middle
   * renumbers all that follow; new ones belong at the end if numbers are to stay.
   */
  idCidade: number
  /**
   * Also used as a key: example customers find their city by this name, and the rules for Manaus
   * compare it, so spelling and accents matter.
   */
  nome: string
  /**
   * The two letters that are the key in ESTADOS; they also decide which representatives can have
   * customers here and the sales zone.
   */
  estado: string
  /**
   * Decimal degrees, negative south of the equator; Macapá and Boa Vista lie north of it.
   * Customers are scattered closely around this point.
   */
  latitude: number
  /**
   * Decimal degrees, negative because all the cities lie west of Greenwich.
   */
  longitude: number
  /**
   * Passed to the functions that make up the telephone numbers of customers and their contacts.
   */
  ddd: number
  /**
   * The first five digits as a number, which loses a leading zero: '01010' for São Paulo becomes
   * 1010. Whoever builds the full code multiplies by 1000 and pads to eight digits to get the zero
   * back.
   */
  cep: number
}

/**
 * Becomes the rows of Estado, with the letters as idEstado. Each state used in LINHAS needs an
 * entry here, or its cities would refer to a missing row.
 */
export const ESTADOS: Record<string, string> = {
  AC: 'Acre',
  AL: 'Alagoas',
  AP: 'Amapá',
  AM: 'Amazonas',
  BA: 'Bahia',
  CE: 'Ceará',
  DF: 'Distrito Federal',
  ES: 'Espírito Santo',
  GO: 'Goiás',
  MA: 'Maranhão',
  MT: 'Mato Grosso',
  MS: 'Mato Grosso do Sul',
  MG: 'Minas Gerais',
  PA: 'Pará',
  PB: 'Paraíba',
  PR: 'Paraná',
  PE: 'Pernambuco',
  PI: 'Piauí',
  RJ: 'Rio de Janeiro',
  RN: 'Rio Grande do Norte',
  RS: 'Rio Grande do Sul',
  RO: 'Rondônia',
  RR: 'Roraima',
  SC: 'Santa Catarina',
  SP: 'São Paulo',
  SE: 'Sergipe',
  TO: 'Tocantins',
}

/**
 * One city to a line, without a heading. The fields are told apart by position and commas, so a
 * name must not contain a comma.
 */
const LINHAS = `
Porto Alegre,RS,-30.033,-51.200,51,90010
Novo Hamburgo,RS,-29.683,-51.133,51,93310
São Leopoldo,RS,-29.760,-51.147,51,93010
Canoas,RS,-29.918,-51.178,51,92010
Gravataí,RS,-29.944,-50.992,51,94010
Caxias do Sul,RS,-29.168,-51.179,54,95010
Bento Gonçalves,RS,-29.171,-51.519,54,95700
Gramado,RS,-29.379,-50.874,54,95670
Passo Fundo,RS,-28.262,-52.409,54,99010
Erechim,RS,-27.634,-52.274,54,99700
Santa Maria,RS,-29.684,-53.807,55,97010
Ijuí,RS,-28.388,-53.915,55,98700
Lajeado,RS,-29.467,-51.961,51,95900
Santa Cruz do Sul,RS,-29.718,-52.429,51,96810
Pelotas,RS,-31.760,-52.345,53,96010
Uruguaiana,RS,-29.761,-57.085,55,97500
Bagé,RS,-31.331,-54.107,53,96400
Torres,RS,-29.337,-49.742,51,95560
Florianópolis,SC,-27.592,-48.552,48,88010
Joinville,SC,-26.304,-48.848,47,89201
Blumenau,SC,-26.919,-49.066,47,89010
Brusque,SC,-27.098,-48.917,47,88350
Jaraguá do Sul,SC,-26.486,-49.067,47,89251
Rio do Sul,SC,-27.214,-49.643,47,89160
Criciúma,SC,-28.677,-49.370,48,88801
Tubarão,SC,-28.474,-49.007,48,88701
Lages,SC,-27.816,-50.326,49,88501
Chapecó,SC,-27.100,-52.615,49,89801
Concórdia,SC,-27.234,-52.028,49,89700
Curitiba,PR,-25.430,-49.271,41,80010
Ponta Grossa,PR,-25.095,-50.162,42,84010
Londrina,PR,-23.310,-51.163,43,86010
Maringá,PR,-23.421,-51.933,44,87013
Cascavel,PR,-24.956,-53.455,45,85801
Toledo,PR,-24.725,-53.743,45,85900
Guarapuava,PR,-25.390,-51.462,42,85010
Foz do Iguaçu,PR,-25.540,-54.582,45,85851
São Paulo,SP,-23.550,-46.634,11,01010
Campinas,SP,-22.906,-47.061,19,13010
Sorocaba,SP,-23.501,-47.458,15,18010
Ribeirão Preto,SP,-21.178,-47.810,16,14010
Franca,SP,-20.539,-47.401,16,14400
São José do Rio Preto,SP,-20.812,-49.376,17,15010
Bauru,SP,-22.315,-49.061,14,17010
Jaú,SP,-22.296,-48.558,14,17201
Rio de Janeiro,RJ,-22.906,-43.190,21,20010
Nova Friburgo,RJ,-22.282,-42.531,22,28610
Petrópolis,RJ,-22.511,-43.178,24,25610
Belo Horizonte,MG,-19.920,-43.938,31,30110
Juiz de Fora,MG,-21.762,-43.350,32,36010
Uberlândia,MG,-18.919,-48.277,34,38400
Nova Serrana,MG,-19.876,-44.985,37,35520
Montes Claros,MG,-16.735,-43.862,38,39400
Vitória,ES,-20.315,-40.325,27,29010
Colatina,ES,-19.539,-40.631,27,29700
Salvador,BA,-12.960,-38.480,71,40010
Feira de Santana,BA,-12.267,-38.966,75,44001
Vitória da Conquista,BA,-14.861,-40.839,77,45000
Recife,PE,-8.054,-34.900,81,50010
Caruaru,PE,-8.283,-35.972,81,55002
Fortaleza,CE,-3.745,-38.535,85,60010
Juazeiro do Norte,CE,-7.213,-39.315,88,63010
Natal,RN,-5.795,-35.215,84,59010
João Pessoa,PB,-7.120,-34.870,83,58010
Maceió,AL,-9.655,-35.735,82,57020
Aracaju,SE,-10.920,-37.065,79,49010
Teresina,PI,-5.090,-42.804,86,64000
São Luís,MA,-2.535,-44.285,98,65010
Belém,PA,-1.455,-48.485,91,66010
Macapá,AP,0.034,-51.066,96,68900
Manaus,AM,-3.110,-60.015,92,69010
Boa Vista,RR,2.820,-60.674,95,69301
Porto Velho,RO,-8.761,-63.895,69,76801
Rio Branco,AC,-9.975,-67.810,68,69900
Cuiabá,MT,-15.600,-56.095,65,78005
Campo Grande,MS,-20.443,-54.646,67,79002
Goiânia,GO,-16.679,-49.255,62,74010
Anápolis,GO,-16.327,-48.953,62,75020
Brasília,DF,-15.794,-47.883,61,70040
Palmas,TO,-10.184,-48.334,63,77001
`

/**
 * The text begins and ends with a line break. Without the trim, two blank lines would become
 * nameless cities, and the first would shift every number by one.
 */
export const CIDADES: Cidade[] = LINHAS.trim()
  .split('\n')
  .map((linha, posicao) => {
    // The parts are still text here; the numeric ones are converted below, while name and state
    // are kept as they are.
    const [nome, estado, latitude, longitude, ddd, cep] = linha.split(',')
    return {
      idCidade: posicao + 1,
      nome,
      estado,
      latitude: Number(latitude),
      longitude: Number(longitude),
      ddd: Number(ddd),
      cep: Number(cep),
    }
  })
