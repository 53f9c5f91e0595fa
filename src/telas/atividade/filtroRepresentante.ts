/** The supervisor's choice of whose visits the list or the calendar shows. */
import { shallowReactive } from 'vue'
import { Sessao } from '@/base/sessao/Sessao'
import type { Opcao } from '@/empresa/configurador/opcoes/VornComboBox'
import { Atividade } from '@/modulos/atividade/Atividade'

export function criaFiltroRepresentante() {
  const filtro = shallowReactive({
    isSupervisor: !!Sessao.perfil?.isSupervisor(),
    representantes: [] as Opcao[],
    /** As the filter panel keeps it. */
    filtroUsuario: { descricao: 'Todos' } as { representante?: unknown; descricao?: string },
    /** None for "Todos". */
    get idRepresentante() {
      return this.filtroUsuario.representante as number | undefined
    },
  })
  void Atividade.buscaRepresentantesUsuariosAtivos().then((opcoes) => {
    filtro.representantes = opcoes
  })
  return filtro
}
