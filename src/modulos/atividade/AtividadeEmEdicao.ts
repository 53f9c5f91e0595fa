/** A visit while it is being planned or changed: its fields, its customer, its checks and its save. */
import { ValidaException } from '@/base/utils/ValidaException'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { type Atividade, AtividadeStatus, AtividadeTipo } from '@/dados/model/atividades'
import type { Cliente, Representante } from '@/dados/model/clientes'

export interface AtividadeEmEdicao extends Partial<Atividade> {
  cliente: Partial<Cliente>
  /** The supervisor's choice; the visit itself keeps only that representative's `usuario`. */
  idRepresentante?: number
  representante?: Representante
  validar(): void
  gravar(): Promise<void>
  regravar(): Promise<void>
}

export function criaAtividade(dados: Partial<Atividade> = {}, cliente: Partial<Cliente> = {}): AtividadeEmEdicao {
  return {
    status: AtividadeStatus.PENDENTE,
    tipo: AtividadeTipo.VISITA,
    checkinRealizado: false,
    ...dados,
    cliente,

    validar() {
      if (!this.idCliente) throw new ValidaException('É necessário selecionar o cliente!')
      exigeClienteNoAparelho(this)
      if (!this.dataPrevistaInicial) throw new ValidaException('É necessário a data prevista inicial!')
      if (!this.dataPrevistaFinal) throw new ValidaException('É necessário a data prevista final!')
      if (this.dataPrevistaInicial > this.dataPrevistaFinal) {
        throw new ValidaException('A data prevista inicial deve ser anterior a data prevista final!')
      }
    },
    gravar() {
      return salva(this, 'gravar')
    },
    regravar() {
      return salva(this, 'regravar')
    },
  }
}

/** Only the customer's record holds the id by which the server knows him. */
export function exigeClienteNoAparelho({ cliente }: AtividadeEmEdicao): void {
  if (!cliente.idCliente) throw new ValidaException('O cliente desta atividade não está mais neste aparelho!')
}

async function salva(atividade: AtividadeEmEdicao, operacao: 'gravar' | 'regravar'): Promise<void> {
  atividade.validar()
  const modelo = ModelFactory.create('Atividade', { ...atividade, idCliente: atividade.cliente.idCliente })
  await emTransacao((conexao) => modelo[operacao](conexao))
}
