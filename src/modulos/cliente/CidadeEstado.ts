import { BaseDados } from '@/dados/db/BaseDados'
import type { OpcaoCampo } from '@/empresa/configurador/layouts'

/** The cities of a state. A customer holds his city's name, so the name is the key too. */
export const CidadeEstado = {
  async buscaCidade(estado: string): Promise<OpcaoCampo[]> {
    const cidades = await BaseDados.buscar('Cidade', { idestado: estado })
    return cidades.map(({ descricao = '' }) => ({ chave: descricao, valor: descricao }))
  },
}
