import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { iniciaEmpresa } from '@testes/ferramentas/empresa'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { Login } from '@/empresa/perfil/Login'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { Sincronizador } from './Sincronizador'

const chave = { idListaPrecoProduto: 1, idProduto: 1 }
let empresa: Awaited<ReturnType<typeof iniciaEmpresa>>
let dialogos: ReturnType<typeof respondeDialogos>

beforeEach(async () => {
  navegacao.registra({ 'home-menu-lateral.login-login': {}, 'home-menu-lateral.home-menu-botoes': { raiz: true } })
  empresa = await iniciaEmpresa()
  await empresa.entra({ tipoUsuario: 1 })
  dialogos = respondeDialogos()
  mudaPrecos('2026-03-10', [10, 10, 0], [50, 9, 8.5], [100, 8, 0])
  await Sincronizador.sincronizar()
})
afterEach(async () => {
  dialogos.desfaz()
  await empresa.fecha()
})

/** In the office. */
function mudaPrecos(ultimoDia: string, ...faixas: [faixa: number, preco: number, precoPromocional: number][]) {
  const { controle, empresa: casa } = empresa.servidor
  const linha = { ...casa.busca('ItemListaPrecoProduto', chave), dataValidadePromocao: `${ultimoDia}T00:00:00` }
  controle.grava({ entidade: 'ItemListaPrecoProduto', registro: linha })
  for (const [i, [faixa, preco, precoPromocional]] of faixas.entries()) {
    const registro = { ...chave, sequencia: i + 1, faixa, preco, precoPromocional }
    controle.grava({ entidade: 'FaixaListaPrecoProduto', registro })
  }
}

/** Of 10, 11, 50, 51 and 101 units. */
async function precosEm(instante: string) {
  const desfaz = trocaPorta(relogio, { agora: () => new Date(instante) })
  const itens = [10, 11, 50, 51, 101].map((quantidade) => ({ ...chave, quantidade }))
  return (await ListaPrecoPedido.buscaPrecos(itens).finally(desfaz)).map(({ preco }) => preco)
}

it('prices by the ranges and the promotion of the last whole download', async () => {
  expect(await precosEm('2026-03-10T23:59:59')).toEqual([10, 8.5, 8.5, 8, 0])
  expect(await precosEm('2026-03-11T00:00:00')).toEqual([10, 9, 9, 8, 0])

  mudaPrecos('2026-03-11', [11, 12, 0], [51, 11, 9.5], [200, 10, 0])
  empresa.servidor.controle.falha({ requisicao: 'GET pedido', efeito: 'recusa' })
  await Sincronizador.sincronizar().catch(() => {})
  expect(await precosEm('2026-03-11T00:00:00')).toEqual([10, 9, 9, 8, 0])

  // The download counts although its run fails afterwards.
  empresa.servidor.controle.falha({ requisicao: 'POST sincronizacao/fim', efeito: 'recusa' })
  await Sincronizador.sincronizar().catch(() => {})
  expect(await precosEm('2026-03-11T23:59:59')).toEqual([12, 12, 9.5, 9.5, 10])
  expect(await precosEm('2026-03-12T00:00:00')).toEqual([12, 12, 11, 11, 10])
})

it('takes no price along from one login to the next', async () => {
  await precosEm('2026-03-11T00:00:00')
  await BaseDados.execute('UPDATE FaixaListaPrecoProduto SET Preco = 1')
  await Login.login(Sessao.perfil as NonNullable<typeof Sessao.perfil>)
  expect(await precosEm('2026-03-11T00:00:00')).toEqual([1, 1, 1, 1, 0])
})
