/**
 * Shows the form controls alone, on a small database of their own: `/testes/amostra/formulario.html` while developing.
 * With `#consultar` the form can only be read, with `#telefone` its fields take the keys as on a phone.
 */

import { linhasConfiguracoes } from '@servidor/empresa/configuracoes'
import { createApp } from 'vue'
import App from '@/app/App.vue'
import { estados } from '@/app/estados'
import { iniciaIonic } from '@/componentes/ionic/inicia'
import { BaseDados } from '@/dados/db/BaseDados'
import { aparelho } from '@/plataforma/aparelho'
import { abreBanco } from '../ferramentas/banco'
import { navegacaoLivre as navegacao } from '../ferramentas/navegacao'
import '@/app/estilo.css'

// Adds the two screens to the application's own table, in place. This must come before `registra`,
// which receives that same object.
Object.assign(estados, {
  amostra: { entidade: 'Amostra', pagina: () => import('./AmostraFormulario.vue') },
  outra: { pagina: () => import('@/componentes/VornTela.vue') },
})
navegacao.registra(estados)

// The tables have to exist before the writes below. Columns are named as in `id_Transportador`,
// while records use the matching `idTransportador`.
await abreBanco(
  [
    {
      nome: 'Transportador',
      colunas: [
        { nome: 'id_Transportador', tipo: 'INTEGER', pk: true },
        { nome: 'Descricao', tipo: 'VARCHAR(60)' },
      ],
    },
    {
      nome: 'Produto',
      colunas: [
        { nome: 'id_Produto', tipo: 'INTEGER', pk: true },
        { nome: 'Quantidade_Reguladora', tipo: 'DECIMAL(15,3)' },
        { nome: 'Casas_Decimais_Quantidade', tipo: 'INTEGER' },
      ],
    },
    {
      nome: 'Estoque',
      colunas: [
        { nome: 'id_Produto', tipo: 'INTEGER', pk: true },
        { nome: 'Quantidade', tipo: 'DECIMAL(15,3)' },
      ],
    },
    {
      nome: 'Configuracoes',
      colunas: [
        { nome: 'Chave', tipo: 'VARCHAR(80)', pk: true },
        { nome: 'Valor', tipo: 'VARCHAR(200)' },
      ],
    },
  ],
  'amostra.db',
)
// The index starts at 0, so the carriers receive the ids 1 to 3.
for (const [indice, descricao] of ['Rodoviário Sul', 'Expresso Serra', 'aérea Norte'].entries()) {
  await BaseDados.gravar('Transportador', { idTransportador: indice + 1, descricao })
}
await BaseDados.gravar('Produto', { idProduto: 1, quantidadeReguladora: 20, casasDecimaisQuantidade: 3 })
await BaseDados.gravar('Estoque', { idProduto: 1, quantidade: 12.5 })
/**
 * The settings are turned into rows of the `Configuracoes` table and stored before the form opens.
 */
const configuracoes = linhasConfiguracoes({
  'config.exibeQuantidadeEstoque': 2,
  'config.sistema.mobile.utilizaPosicoesPedido': 1,
  'config.aceitaDigitacaoVencimento': 'true',
})
for (const linha of configuracoes) await BaseDados.gravar('Configuracoes', linha)

// Set before the navigation and the mounting, so that the fields find it when they are created.
// The hash is compared whole, so `#telefone` and `#consultar` can't be combined.
aparelho.noTelefone = location.hash === '#telefone'
// Without `#consultar` no `action` is passed and the form can be edited.
navegacao.vai('amostra', location.hash === '#consultar' ? { action: 'consultar' } : {})
iniciaIonic()
createApp(App).mount('#app')
