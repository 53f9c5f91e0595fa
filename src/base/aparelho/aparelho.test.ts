import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { abreBanco } from '@testes/ferramentas/banco'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { configura } from '@testes/ferramentas/tabelas'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { Compartilhamento } from '@/empresa/Compartilhamento'
import { type Aparelho, aparelho } from '@/plataforma/aparelho'
import { aplicativos } from '@/plataforma/aplicativos'
import { arquivos } from '@/plataforma/arquivos'
import { compartilhar } from '@/plataforma/compartilhar'
import { email, type MensagemEmail } from '@/plataforma/email'
import { pagina } from '@/plataforma/pagina'
import { trocaPorta } from '@/plataforma/porta'
import { posicao } from '@/plataforma/posicao'
import { relogio } from '@/plataforma/relogio'
import { Diagnostico } from './Diagnostico'
import { Mapa } from './Mapa'
import { Screenshot } from './Screenshot'
import { SuporteRemoto } from './SuporteRemoto'

const desfaz: (() => void)[] = []
const noTelefone = (plataforma: Aparelho['plataforma']) =>
  desfaz.push(trocaPorta(aparelho, { noTelefone: plataforma !== 'navegador', plataforma }))

let feito: string[]
beforeEach(() => {
  feito = []
  const faz = (nome: string) => async (valor: { arquivo?: string } | string) => {
    feito.push(`${nome} ${typeof valor === 'string' ? valor : valor.arquivo}`)
  }
  desfaz.push(
    trocaPorta(compartilhar, { folha: faz('folha') }),
    trocaPorta(aplicativos, { abre: faz('abre'), abrePagina: faz('pagina') }),
  )
})
afterEach(() => {
  for (const volta of desfaz.splice(0).reverse()) volta()
})

test.each<[Aparelho['plataforma'], string, Partial<Record<'semWhatsApp' | 'semImagens' | 'recusa', true>>, string[]]>([
  ['ios', 'foto.jpg', {}, ['whatsapp foto.jpg']],
  ['ios', 'foto.jpg', { semWhatsApp: true }, ['folha foto.jpg']],
  ['ios', 'foto.jpg', { semImagens: true }, ['folha foto.jpg']],
  ['ios', 'foto.jpg', { recusa: true }, ['whatsapp foto.jpg', 'folha foto.jpg']],
  ['ios', 'mix.pdf', {}, ['folha mix.pdf']],
  ['android', 'foto.jpg', {}, ['folha foto.jpg']],
  ['navegador', 'foto.jpg', {}, []],
])('shares on %s %s with %o', async (plataforma, arquivo, { semWhatsApp, semImagens, recusa }, esperado) => {
  await abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault())
  await configura({ 'config.sistema.mobile.exibeImagemProduto': semImagens ? 2 : 1 })
  noTelefone(plataforma)
  const whatsapp = async () => {
    feito.push(`whatsapp ${arquivo}`)
    return !recusa
  }
  desfaz.push(trocaPorta(aplicativos, { instalado: async () => !semWhatsApp }), trocaPorta(compartilhar, { whatsapp }))
  await Compartilhamento.Todos('Veja', 'Produto', arquivo)
  expect(feito).toEqual(esperado)
})

test('writes e-mails only where the phone can, to those who have an address', async () => {
  noTelefone('android')
  const enviados: MensagemEmail[] = []
  const desfazEmail = trocaPorta(email, {
    disponivel: async () => true,
    async escreve(mensagem) {
      enviados.push(mensagem)
    },
  })
  await Compartilhamento.Email(null, 'Mix de Produtos', ['', 'a@b.com', null], 'mix.pdf')
  expect(enviados).toEqual([{ para: ['a@b.com'], assunto: 'Mix de Produtos', anexos: ['mix.pdf'] }])
  desfazEmail()
  await expect(Compartilhamento.Email(null, 'Mix', [], 'mix.pdf')).rejects.toMatchObject({
    mensagem: 'O Dispositivo não está configurado para permitir o compartilhamento via e-mail',
  })
})

test('keeps a picture of the screen beside the log and shares it from there', async () => {
  noTelefone('android')
  const disco = await usaArquivosReais()
  Diretorio.defineContexto('acme')
  desfaz.push(
    trocaPorta(relogio, { agora: () => new Date('2024-03-05T14:15:16') }),
    trocaPorta(pagina, {
      async fotografa() {
        const foto = `${arquivos.raiz()}tmp1.jpg`
        await arquivos.escreve(foto, 'foto')
        return foto
      },
    }),
  )
  await Compartilhamento.Tela()
  expect(await disco.lista()).toEqual(['acme'])
  expect((await Screenshot.getScreenshot()).map(({ name }) => name)).toEqual(['Screenshot_20240305141516.jpg'])
  expect(feito).toEqual([`folha file://${disco.pasta}/acme/log/Screenshot_20240305141516.jpg`])
  await disco.desfaz()
})

test('offers the support app where it is missing', async () => {
  noTelefone('android')
  const loja = 'pagina https://play.google.com/store/apps/details?id=com.teamviewer.quicksupport.market'
  const dialogos = respondeDialogos('Não', 'Sim')
  await SuporteRemoto.executaAppSuporte()
  expect(feito).toEqual([])
  await SuporteRemoto.executaAppSuporte()
  expect(feito).toEqual([loja])
  desfaz.push(trocaPorta(aplicativos, { instalado: async () => true }), dialogos.desfaz)
  await SuporteRemoto.executaAppSuporte()
  expect(feito).toEqual([loja, 'abre com.teamviewer.quicksupport.market'])
})

test('says how to switch the GPS on before work that needs it', async () => {
  desfaz.push(trocaPorta(posicao, { ligada: async () => false }))
  const dialogos = respondeDialogos('OK')
  desfaz.push(dialogos.desfaz)
  noTelefone('ios')
  expect(await Diagnostico.isGpsLocationEnabled()).toBe(true)
  noTelefone('android')
  expect(await Diagnostico.isGpsLocationEnabled()).toBe(false)
  expect(dialogos.textos()).toEqual([expect.stringContaining('Detectamos que o seu GPS não está acessível!')])
})

test('measures distances in kilometres, and none to an unknown place', () => {
  expect(Mapa.calculaDistanciaKm(-23, -46, -23.3, -45.6)).toBeCloseTo(55.6597, 4)
  expect(Mapa.calculaDistanciaKm(-23, -46, 0, -45.6)).toBe(0)
})
