/** The product mix of a customer: a PDF of the products of his price lists, made by the company's server. */
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { ofereceAcoesPdf } from '@/componentes/ofereceAcoesPdf'
import { CONFIG } from '@/config'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import type { ListaPrecoProduto } from '@/dados/model/precos'
import { PdfServidor } from '@/empresa/PdfServidor'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import SelecaoMix from './SelecaoMix.vue'

const SEM_LISTA =
  'Para a geração do mix de produtos é necessário que seja disponibilizado pelo menos uma lista de preço para o cliente!'

export async function geraMixProdutos(cliente: ClienteModel): Promise<void> {
  const perfil = Sessao.perfil as PerfilLogado
  // A failed read is logged and becomes no value, so the next line ends the work without a message
  // to the user.
  const listas = await ListaPrecoPedido.carregaListaPrecoValidasMix(perfil.idRepresentante, cliente).catch(Log.error)
  if (!listas) return
  // Both groups must hold a list, or the alert is shown instead. The PDF is then made from those
  // in pedido; the additional ones count for this check alone.
  if (listas.adicionais.length && listas.pedido.length) await MixProdutos.gera(perfil, listas.pedido, cliente)
  else await Mensagem.alerta(`<p style="text-align: justify">${SEM_LISTA}</p>`)
}

const MixProdutos = {
  /** Of several lists the user chooses. */
  async gera(perfil: PerfilLogado, listas: readonly ListaPrecoProduto[], { email }: { email?: string }): Promise<void> {
    // A single list needs no question and goes straight on.
    const escolhidas = listas.length === 1 ? listas : await selecao(listas)
    if (!escolhidas) return
    // The parameter is repeated for every chosen list: ids 3 and 7 give
    // bean.listasPrecoProduto=3&bean.listasPrecoProduto=7.
    const consulta = escolhidas.map(({ idListaPrecoProduto }) => `bean.listasPrecoProduto=${idListaPrecoProduto}`)
    await ofereceAcoesPdf({
      espera: 'Gerando Mix de Produtos...',
      // Handed over as a function, so the download starts when ofereceAcoesPdf calls it and not
      // while its options are put together.
      busca: () => PdfServidor.download(perfil, `${CONFIG.webServiceVersao}/mixprodutos?${consulta.join('&')}`, 'mix'),
      assunto: 'Mix de Produtos',
      destinatarios: [email],
    })
  },
}

/** No value when the user went back. */
function selecao(listas: readonly ListaPrecoProduto[]) {
  // The type of the answer rests on the cast below, so it must be kept in step with what
  // SelecaoMix hands back.
  const escolha = dialogos.abre({ componente: SelecaoMix, propriedades: { listas }, forma: 'tela' })
  return escolha as Promise<ListaPrecoProduto[] | undefined>
}
