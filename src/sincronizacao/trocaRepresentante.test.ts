import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { gravaClienteNovo, SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { gravaPedido, idLocal, iniciaVendas } from '@testes/ferramentas/pedidos'
import { afterEach, expect, it } from 'vitest'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { Perfil } from '@/empresa/perfil/Perfil'
import { Cliente } from '@/modulos/cliente/Cliente'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
afterEach(() => empresa.fecha())

const perfil = () => Sessao.perfil as PerfilLogado
/** By the server's ids, in ascending order. */
const noTelefone = async () => (await BaseDados.buscar('Cliente')).map(({ idBlv }) => idBlv).sort()
const naEmpresa = (...representantes: number[]) =>
  representantes.flatMap((id) => empresa.servidor.empresa.linhas('Cliente', id)).map(({ idCliente }) => idCliente)

it.each([
  [{ usuario: 'ana', idRepresentante: 1 }, { idRepresentante: 2, tipo: 1 }, [2]],
  [{ usuario: 'fabio', idRepresentante: 5 }, { idRepresentante: 6, tipo: 1 }, [6]],
  [{ usuario: 'ana', idRepresentante: 1 }, { idRepresentante: 10, tipo: 2 }, [1, 2, 3, 4]],
  [{ usuario: 'rui', idRepresentante: 10, tipoUsuario: 2 }, { idRepresentante: 5, tipo: 1 }, [5, 6, 7]],
] as const)(
  'a login that passes on, from %o to %o, brings the customers of %o in place of the old ones',
  async (antes, novo, equipe) => {
    const { usuario, idRepresentante } = antes
    empresa = await iniciaVendas({ clientes: 10, produtos: 20 }, antes)
    const { controle } = empresa.servidor
    const comum = naEmpresa(idRepresentante)[0] as number
    const idCliente = await idLocal(comum)
    const vinculo = { idCliente: comum, idRepresentante: equipe[0] }
    controle.grava({ entidade: 'ClienteRepresentante', registro: vinculo })

    perfil().dataUltimaSincronizacaoImagem = '2031-04-05T12:00:00'
    controle.passaLogin({ usuario, ...novo })
    expect(await sincroniza()).toBe(SUCESSO)
    expect(perfil().dataUltimaSincronizacaoImagem).toBeUndefined()
    expect(await idLocal(comum)).toBe(idCliente)
    expect(await noTelefone()).toEqual([...new Set(naEmpresa(...equipe))].sort())
    expect(await Perfil.buscaRegistros({ usuario })).toMatchObject([{ idRepresentante: novo.idRepresentante }])
  },
)

it('what waits when the login passes on still goes, also after a run that broke off', async () => {
  empresa = await iniciaVendas({ produtos: 20 })
  const { controle, empresa: casa } = empresa.servidor
  const novo = await gravaClienteNovo()
  const idPedido = await semConexao(() => gravaPedido([{ idProduto: 2 }]))
  const alterado = await Cliente.carregar(await idLocal(EXEMPLO.BLOQUEADO))
  alterado.email = 'novo@loja.exemplo'
  await semConexao(() => Cliente.regravar(alterado, perfil()))

  controle.passaLogin({ usuario: 'ana', idRepresentante: 4, tipo: 1 })
  controle.falha({ requisicao: 'GET NotaFiscal', efeito: 'recusa', status: 500 })
  expect(await sincroniza()).toMatch(/^Falhou/)
  expect(await sincroniza()).toBe(SUCESSO)

  const { idPedidoBlv } = (await BaseDados.buscarPrimeiro('Pedido', { idPedido })) ?? {}
  expect(casa.busca('Pedido', { idPedido: idPedidoBlv as number })).toMatchObject({ idCliente: EXEMPLO.SEM_PROBLEMAS })
  expect(casa.linhas('Cliente').filter(({ razaoSocial }) => razaoSocial === novo.razaoSocial)).toHaveLength(1)
  expect(casa.busca('Cliente', { idCliente: EXEMPLO.BLOQUEADO })).toMatchObject({ email: 'novo@loja.exemplo' })
  expect(await noTelefone()).toEqual([...new Set([...naEmpresa(4), EXEMPLO.SEM_PROBLEMAS])].sort())
  expect(await sincroniza()).toBe(SUCESSO)
  expect(await noTelefone()).toEqual(naEmpresa(4).sort())
})

it.each([
  ['is a text', { idRepresentante: '1', tipo: '1' }],
  ['is missing', {}],
])('asks for the changes alone where the representative in the login check %s', async (_, corpo) => {
  empresa = await iniciaVendas({ clientes: 10, produtos: 20 })
  const { controle } = empresa.servidor
  controle.falha({ requisicao: `GET usuario/${btoa('ana')}`, efeito: 'responde', corpo })
  controle.esqueceRequisicoes()
  expect(await sincroniza()).toBe(SUCESSO)
  expect(controle.requisicoes().map(({ requisicao }) => requisicao)).not.toContain('GET Cliente')
  expect(perfil().idRepresentante).toBe(1)
})

it.each([
  ['keeps the old customers', 'a mark for whom they came', 'id_Representante_Knd', [2, 5, 6, 7]],
  ['keeps the old customers', 'links to representatives', 'ClienteRepresentante', [2, 5, 6, 7]],
  ['lets the old customers go', 'items of invoices', 'ItemNotaFiscal', [2]],
])('a login that passes on %s on a phone that has never had %s', async (_, __, retirado, equipe) => {
  empresa = await iniciaVendas({ clientes: 10, produtos: 20 })
  const { controle, empresa: casa } = empresa.servidor
  const entidades = casa.dicionario.entidades
    .filter(({ nome }) => nome !== retirado)
    .map(({ colunas, ...entidade }) => ({ ...entidade, colunas: colunas.filter(({ nome }) => nome !== retirado) }))
  controle.falha({ requisicao: 'GET dicionario/estrutura', efeito: 'responde', corpo: { entidades }, vezes: 2 })
  await empresa.entra({ usuario: 'fabio', idRepresentante: 5 })
  expect(await sincroniza()).toBe(SUCESSO)
  controle.passaLogin({ usuario: 'fabio', idRepresentante: 2, tipo: 1 })
  expect(await sincroniza()).toBe(SUCESSO)
  expect(await noTelefone()).toEqual([...new Set(naEmpresa(...equipe))].sort())
})
