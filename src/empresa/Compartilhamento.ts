/** Shares texts, files and links through the phone, and e-mails files. Outside a phone it does nothing. */
import { Screenshot } from '@/base/aparelho/Screenshot'
import { Falha } from '@/base/utils/Falha'
import { aparelho } from '@/plataforma/aparelho'
import { aplicativos } from '@/plataforma/aplicativos'
import { type Conteudo, compartilhar } from '@/plataforma/compartilhar'
import { email } from '@/plataforma/email'

const FALHA = 'Não foi possível executar o compartilhamento'
const SEM_EMAIL = 'O Dispositivo não está configurado para permitir o compartilhamento via e-mail'
const FALHA_EMAIL = 'Não foi possível executar o compartilhamento via e-mail'

export const Compartilhamento = {
  async Todos(texto?: string | null, assunto?: string, arquivo?: string | null, link?: string | null): Promise<void> {
    if (!aparelho.noTelefone) return
    const conteudo = { texto: texto ?? undefined, assunto, arquivo: arquivo ?? undefined, link: link ?? undefined }
    try {
      if (!(await compartilhaWhatsApp(conteudo))) await compartilhar.folha(conteudo)
    } catch (erro) {
      throw new Falha(FALHA, erro)
    }
  },

  /** Takes a screenshot and offers it at once. */
  async Tela(): Promise<void> {
    const foto = await Screenshot.captura()
    if (foto) await Compartilhamento.Todos(null, 'Screenshot', foto)
  },

  async Email(corpo: string | null | undefined, assunto: string, para: (string | null | undefined)[], arquivo: string) {
    if (!aparelho.noTelefone) return
    if (!(await email.disponivel().catch(() => false))) throw new Falha(SEM_EMAIL)
    const destinatarios = para.filter((endereco) => !!endereco) as string[]
    try {
      await email.escreve({ para: destinatarios, assunto, corpo: corpo ?? undefined, anexos: [arquivo] })
    } catch (erro) {
      throw new Falha(FALHA_EMAIL, erro)
    }
  },
}

/**
 * The sharing sheet of iOS hands WhatsApp only the text of a text with a picture. Where the company shows pictures of
 * its products, a picture goes there directly.
 */
async function compartilhaWhatsApp(conteudo: Conteudo): Promise<boolean> {
  if (aparelho.plataforma !== 'ios' || !conteudo.arquivo || conteudo.arquivo.includes('.pdf')) return false
  const respostas = await Promise.all([aplicativos.instalado('whatsapp://'), exibeImagemProduto()]).catch(() => [false])
  return respostas.every(Boolean) && compartilhar.whatsapp(conteudo)
}

/** The settings bring the database along: whoever only takes a screenshot needn't load them. */
async function exibeImagemProduto(): Promise<boolean> {
  const { Configuracoes } = await import('@/empresa/configuracoes/Configuracoes')
  return (await Configuracoes.getExibeImagemProduto()) === Configuracoes.constantes.EXIBE_IMAGEM_PRODUTO.SIM
}
