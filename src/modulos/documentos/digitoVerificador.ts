/** Check digit of CPF and CNPJ: modulus 11 over the weighted digits; 10 and 11 count as 0. */
export function digitoVerificador(digitos: string, pesos: readonly number[]): number {
  const soma = pesos.reduce((total, peso, posicao) => total + peso * Number(digitos[posicao]), 0)
  return soma % 11 < 2 ? 0 : 11 - (soma % 11)
}
