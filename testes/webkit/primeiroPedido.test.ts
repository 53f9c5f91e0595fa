import { mkdir, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { expect, it, onTestFinished } from 'vitest'
import { caminhoFoto } from '../jornadas/fotos'
import { criaDedo, DIALOGO, TELA } from './dedo'
import { abreIphone } from './iphone'
import type { Navegador } from './navegador'

/** A bag in one size and one colour. */
const BOLSA = 13
/** Enough for the least instalment of the customer's payment term. */
const QUANTIDADE = 5
// Without routes: whom the customer list offers would depend on the day of the week.
const EMPRESA = {
  clientes: 20,
  produtos: BOLSA,
  configuracoes: { 'config.sistema.mobile.utilizaVendasRotaDiaria': '2' },
}

it('an iPhone takes a first order and sends it, by buttons that can be hit and show their icons', async ({ task }) => {
  const { navegador, empresa, erros } = await abreIphone(EMPRESA, (encerra) =>
    onTestFinished(async () => void (await encerra())),
  )
  onTestFinished(async () => {
    if (task.result?.state === 'fail')
      console.log(`Picture of the failure: ${await fotografa(navegador, 'falha webkit')}`)
  })
  const { le, toca, aperta, responde, preenche } = criaDedo(navegador)
  const cliente = String(empresa.busca('Cliente', { idCliente: EXEMPLO.SEM_PROBLEMAS })?.razaoSocial)
  const antigos = empresa.linhas('Pedido').length

  await aperta('Criar Perfil')
  const perfil = { Nome: 'ana', Usuário: 'ana', Senha: 'campo123', Contexto: 'lojamodelo' }
  for (const [campo, valor] of Object.entries(perfil)) await preenche(campo, valor)
  await aperta('Confirmar')
  await responde('Sim', 'Deseja salvar o perfil?')
  await responde('Sim', 'ainda não realizou a sincronização inicial')
  await responde('OK', 'Sincronização realizada com sucesso!')

  await aperta('Pedidos')
  await aperta('Adicionar')
  await aperta('Venda')
  await toca(`${TELA} .vorn-list-linha h2`, cliente)
  await aperta('ITENS')
  await aperta('Navegação rápida')
  const bolsa = `${TELA} [data-produto="${BOLSA}"][aria-busy=false]`
  for (let quantidade = 1; quantidade <= QUANTIDADE; quantidade++) {
    await toca(`${bolsa} button`, 'Aumentar')
    await le(`${bolsa} .quantidade`, String(quantidade))
  }
  await le(`${TELA} .barra-totais`, '1 item selecionado')
  await aperta('Confirmar')
  await le(`${TELA} .barra-totais`, '1 item comprado')
  await aperta('Confirmar')
  await le(`${TELA} .capa-total strong`, 'R$')
  await aperta('Salvar pedido')
  await responde('Sim', 'Deseja salvar o pedido?')
  await responde('Cancelar', 'Atividade')
  await le(`${TELA} .cartao-pedido`, cliente)
  await aperta('Voltar')

  await expect.poll(() => navegador.executa(sobraDoLogo), { message: 'The logo outgrows its box' }).toBe(0)
  await aperta('Sincronizar')
  await aperta('SINCRONIZAR DADOS')
  await responde('OK', 'Sincronização realizada com sucesso!')
  expect(empresa.linhas('Pedido').slice(antigos)).toMatchObject([
    { ItemPedido: [{ idProduto: BOLSA, quantidade: QUANTIDADE }] },
  ])
  await aperta('Voltar')
  await aperta('Pedidos')
  await aperta('TODOS OS PEDIDOS')
  await le(`${TELA} .cartao-pedido`, 'Sincronizado')
  await aperta('Voltar')

  // The day picker has the narrowest buttons.
  await aperta('Atividades')
  await aperta('Listagem Atividades')
  await aperta('Adicionar')
  await aperta('Múltiplas')
  await toca(`${DIALOGO} button`, 'Próximo mês')
  expect(await navegador.executa(diasQuebrados)).toEqual([])
  expect(await erros()).toEqual([])
})

/** By how many pixels the home screen's logo is higher than its box. */
function sobraDoLogo() {
  const logo = document.querySelector<HTMLImageElement>('.tela:not([inert]) .logo img')
  if (!logo?.naturalHeight) return 'no logo'
  return Math.max(0, logo.offsetHeight - (logo.parentElement as HTMLElement).offsetHeight)
}

/** The days of the day picker that take more than one line. */
function diasQuebrados() {
  const linhas = (dia: Element) => {
    const texto = document.createRange()
    texto.selectNodeContents(dia)
    return new Set([...texto.getClientRects()].map(({ top }) => top)).size
  }
  const dias = [...document.querySelectorAll('.vorn-calendario .dias button')]
  return dias.length ? dias.filter((dia) => linhas(dia) > 1).map(({ textContent }) => textContent) : 'no days'
}

async function fotografa(navegador: Navegador, nome: string): Promise<string> {
  const caminho = caminhoFoto(nome)
  await mkdir(dirname(caminho), { recursive: true })
  await writeFile(caminho, await navegador.foto())
  return caminho
}
