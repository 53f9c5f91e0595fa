/** The demonstration company: a maker of clothes and shoes with its customers, products, prices and history. */
import { criaAcervo } from './acervo'
import { buscaCenario } from './cenarios'
import { linhasConfiguracoes } from './configuracoes'
import { DICIONARIO } from './dicionario'
import { criaDonos } from './donos'
import { criaAgenda } from './geracao/agenda'
import { criaCalendario } from './geracao/calendario'
import { criaClientes } from './geracao/clientes'
import { CONDICOES_COMERCIAIS } from './geracao/condicoes'
import { criaHistorico } from './geracao/historico'
import { criaPrecos, precosDeClientes } from './geracao/precos'
import { criaCatalogo } from './geracao/produtos'
import { EQUIPE, USUARIOS } from './geracao/representantes'
import { criaSorteio } from './geracao/sorteio'
import { desenhaFigura } from './imagens/figuras'
import { desenhaLogo } from './imagens/logo'
import { formularios, LISTAGENS } from './layouts'
import type { Empresa, OpcoesEmpresa, Registro } from './tipos'

export type * from './tipos'

export function criaEmpresa<C extends string>(opcoes: OpcoesEmpresa<C> = {}): Empresa {
  const { semente = 1974, hoje = new Date(), clientes: quantosClientes = 300, produtos = 1200, precos = 0 } = opcoes
  const cenario = buscaCenario(opcoes.cenario)
  const configuracoes = { ...cenario.configuracoes, ...opcoes.configuracoes }
  const calendario = criaCalendario(hoje)
  const sorteio = (assunto: string) => criaSorteio(semente, assunto)

  const catalogo = criaCatalogo(sorteio('produtos'), calendario, produtos)
  const { clientes, carteiras, tabelas: cadastros } = criaClientes(sorteio('clientes'), calendario, quantosClientes)
  const historico = criaHistorico(sorteio('historico'), calendario, {
    clientes,
    carteiras,
    produtos: catalogo.produtos,
    coloridos: new Set(catalogo.tabelas.Combinacao.map(({ idProduto }) => idProduto as number)),
  })

  const tabelas: Record<string, Registro[]> = {
    ...EQUIPE,
    ...CONDICOES_COMERCIAIS,
    ...cadastros,
    ...catalogo.tabelas,
    ...criaPrecos(sorteio('precos'), calendario, catalogo.produtos, precos),
    ...precosDeClientes(sorteio('precos de clientes'), calendario, clientes, catalogo.produtos),
    ...historico,
    ...criaAgenda(sorteio('agenda'), calendario, carteiras),
    Configuracoes: linhasConfiguracoes(configuracoes),
    ConfiguradorMobileListagem: LISTAGENS,
    ConfiguradorMobileFormulario: cenario.semFormularios ? [] : formularios(configuracoes),
  }
  const acervo = criaAcervo(
    DICIONARIO,
    tabelas,
    criaDonos(() => acervo, USUARIOS),
    (idRepresentante) => {
      const usuario = USUARIOS.find((outro) => outro.idRepresentante === idRepresentante)
      return usuario?.tipo === 2 ? [idRepresentante, ...usuario.supervisionados] : [idRepresentante]
    },
  )

  return {
    contexto: opcoes.contexto ?? 'lojamodelo',
    nome: 'Serra Azul Confecções e Calçados',
    dicionario: DICIONARIO,
    usuarios: USUARIOS,
    ...acervo,
    imagens: catalogo.imagens,
    arquivoImagem(nome) {
      const figura = catalogo.figuras.get(nome)
      return figura && desenhaFigura(figura)
    },
    logo: desenhaLogo,
  }
}
