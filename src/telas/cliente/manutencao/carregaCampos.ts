/** What the customer form adds to the company's layout: options, locks, and what follows when a field is changed. */
import { computed, shallowRef, watch } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { useLeitura } from '@/componentes/useLeitura'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { ClienteProdutorRural, ClienteTipoInscricao, camposAlteraveis } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { type AlteracaoCampo, copiaCampos } from '@/empresa/configurador/camposFormulario'
import type { OpcaoCampo } from '@/empresa/configurador/layouts'
import { CidadeEstado } from '@/modulos/cliente/CidadeEstado'
import { Cliente } from '@/modulos/cliente/Cliente'
import { ClienteGrupoCadastro } from '@/modulos/cliente/ClienteGrupoCadastro'
import { consultaDadosCliente } from '@/modulos/cliente/consultaDadosCliente'
import { ZonaVenda } from '@/modulos/cliente/ZonaVenda'
import type { ClienteEmManutencao } from './ClienteController'

const TIPOS_INSCRICAO = opcoesDe(ClienteTipoInscricao)
const PRODUTOR_RURAL = opcoesDe(ClienteProdutorRural)

export function carregaCampos({ action, cliente: lido }: ClienteEmManutencao) {
  const alteracao = action === 'alterar'
  const perfil = Sessao.perfil as PerfilLogado
  const listasPreco = useLeitura(Cliente.buscaListaPreco())
  const zonas = useLeitura(ZonaVenda.buscaZonaVenda())
  const cidades = shallowRef<OpcaoCampo[]>([])
  /** By these a change is told from picking the same value again. */
  const vistos: Pick<ClienteModel, 'tipoInscricao' | 'idGrupoCadastro' | 'estado'> = {}

  watch(
    lido,
    (cliente) => {
      if (!cliente) return
      const { tipoInscricao, idGrupoCadastro, estado } = cliente
      Object.assign(vistos, { tipoInscricao, idGrupoCadastro, estado })
      carregaCidades(cliente).catch(Log.error)
      if (!alteracao) iniciaInscricaoEstadual(cliente).catch(Log.error)
    },
    { immediate: true, flush: 'sync' },
  )

  /** A field's handler that reacts when the user has given it another value. */
  function aoMudar(campo: keyof typeof vistos, reage: (cliente: ClienteModel, anterior: unknown) => Promise<void>) {
    return async () => {
      const [cliente, anterior] = [lido.value, vistos[campo]]
      if (!cliente || cliente[campo] === anterior) return
      Object.assign(vistos, { [campo]: cliente[campo] })
      await reage(cliente, anterior).catch(Log.error)
    }
  }

  /** A field's handler that checks it when it is left. The answer may come when another value or screen is there. */
  function aoSair(campo: 'cnpjCpf' | 'inscEstadual', valida: (cliente: ClienteModel) => unknown) {
    return async () => {
      const cliente = lido.value
      const isEmFrente = navegacao.vigiaTela()
      const valor = cliente?.[campo]
      if (!valor || alteracao) return
      try {
        await valida(cliente)
      } catch (erro) {
        if (cliente[campo] === valor && isEmFrente()) await mostraFalha(erro)
      }
    }
  }

  async function carregaCidades(cliente: ClienteModel): Promise<void> {
    const { estado } = cliente
    const lidas = estado && (await CidadeEstado.buscaCidade(estado))
    if (lidas && estado === cliente.estado) cidades.value = lidas
  }

  function trocaEstado(cliente: ClienteModel, anterior: unknown): Promise<void> {
    // An emptied state is no way round it: the city still belongs to the one before.
    if (!cliente.estado) Object.assign(vistos, { estado: anterior })
    else if (anterior) cliente.cidade = undefined
    return carregaCidades(cliente)
  }

  /** Fills the form from the public data of the document. Leaving the field tells why a document is refused. */
  async function executaCnpjCpf(): Promise<void> {
    const cliente = lido.value
    if (!cliente || !Network.isOnline()) return
    try {
      if (!(await Configuracoes.isUtilizaReceitaWS())) return
      // Under the overlay: a slow answer would overwrite what was typed meanwhile.
      const dados = await Loading.durante('Buscando dados do cliente....', () => consultaDadosCliente(cliente, perfil))
      Object.assign(cliente, dados)
      vistos.estado = cliente.estado
      await carregaCidades(cliente).catch(Log.error)
    } catch (erro) {
      await mostraFalha(erro)
    }
  }

  const cnpjCpfOnBlur = aoSair('cnpjCpf', (cliente) => Cliente.validarCnpjCpf(cliente, perfil))
  const fixos: AlteracaoCampo[] = [
    { name: 'tipoInscricao', valores: TIPOS_INSCRICAO, onChange: aoMudar('tipoInscricao', iniciaInscricaoEstadual) },
    {
      name: 'cnpjCpf',
      acao: executaCnpjCpf,
      // Not returned, or the save button would wait for a slow server without a sign of life.
      onBlur: () => void cnpjCpfOnBlur(),
    },
    { name: 'inscEstadual', onBlur: aoSair('inscEstadual', Cliente.validarInscricaoEstadual) },
    { name: 'estado', onChange: aoMudar('estado', trocaEstado) },
    { name: 'idGrupoCadastro', onChange: aoMudar('idGrupoCadastro', trocaGrupo) },
    { name: 'produtorRural', valores: PRODUTOR_RURAL },
    ...(alteracao ? camposBloqueados() : []),
  ]

  return {
    campos: computed<AlteracaoCampo[]>(() => [
      { name: 'cidade', valores: comCidade(cidades.value, lido.value?.cidade) },
      { name: 'idListaPreco', valores: listasPreco.value ?? [] },
      { name: 'idZonaVenda', valores: zonas.value ?? [] },
      ...fixos,
    ]),
  }
}

/** The office and the public register spell cities their own way: the field must not look empty while it holds one. */
function comCidade(cidades: OpcaoCampo[], cidade?: string): OpcaoCampo[] {
  return !cidade || cidades.some(({ chave }) => chave === cidade)
    ? cidades
    : [{ chave: cidade, valor: cidade }, ...cidades]
}

async function iniciaInscricaoEstadual(cliente: ClienteModel): Promise<void> {
  cliente.inscEstadual = undefined
  const isento = await Configuracoes.isInicializaInscricaoEstadual()
  if (isento && cliente.tipoInscricao === ClienteTipoInscricao.JURIDICA.key) cliente.inscEstadual ??= 'ISENTO'
}

async function trocaGrupo(cliente: ClienteModel): Promise<void> {
  const { idGrupoCadastro } = cliente
  const grupo = await ClienteGrupoCadastro.busca(idGrupoCadastro)
  if (idGrupoCadastro !== cliente.idGrupoCadastro) return
  cliente.grupoCadastro = grupo
  cliente.idListaPreco = grupo.idListaPadrao
}

/** All of the layout but what may be changed in a stored customer: what he can't fill isn't asked of him either. */
function camposBloqueados(): AlteracaoCampo[] {
  const alteraveis: readonly string[] = camposAlteraveis
  try {
    return copiaCampos('ClienteManutencao').flatMap(({ name }) =>
      name && !alteraveis.includes(name) ? [{ name, disabled: true, required: false }] : [],
    )
  } catch {
    // Without the layout there is no form, which logs it.
    return []
  }
}

function opcoesDe(enumeracao: Record<string, { key: unknown; descricao: string }>): OpcaoCampo[] {
  return Object.values(enumeracao).map(({ key, descricao }) => ({ chave: key, valor: descricao }))
}
