/*
 * Checks the logic behind the form fields without drawing a page: plain objects stand for
 * controls, and Vue's reactive state runs outside a component. Rules that only map an input to a
 * result are tables of rows. The typing test is one long sequence on a single value, where each
 * step starts from what the step before left, so its steps can't be reordered. Where a watcher has
 * to react first, the test waits for `nextTick`.
 */
import { describe, expect, it } from 'vitest'
import { computed, effectScope, nextTick, reactive, ref } from 'vue'
import { escreveNumero, leDigitado, limpaNumero, maiorNumero } from '@/base/filtros/numberDecimal'
import { situacaoPedido } from '@/componentes/indicadores/situacaoPedido'
import { avaliaExpressao } from '@/empresa/configurador/avaliaExpressao'
import { posicaoEstoque } from '@/modulos/estoque/posicaoEstoque'
import { type Escrita, useDigitacao } from './campos/useDigitacao'
import { useOpcoes } from './campos/useOpcoes'
import { observaAusentes } from './observaAusentes'
import { buscaErro, type CampoLido } from './validaFormulario'

describe('the first fault of a form', () => {
  const campo = (titulo: string, texto: string, limites: Partial<CampoLido> = {}): CampoLido => ({
    titulo,
    texto,
    tipo: 'text',
    required: false,
    fixo: false,
    ...limites,
  })
  const numero = { tipo: 'number', min: '0', max: '99999999.99' }

  // Each row is the message, then the fields in page order. A rule is tried on all fields before
  // the next rule, so the blank "Nome" is told before "Preço", which stands first and is above its
  // maximum. With two decimals 1.250 reads as NaN, which passes both limits, as comparisons with
  // NaN are false, and reaches the numeric rule.
  it.each<[string, ...CampoLido[]]>([
    ['Campo "Nome" não informado', campo('Preço', '100000000', numero), campo('Nome', ' ', { required: true })],
    ['Campo "Quantidade" não informado', campo('Quantidade', '', { required: true, fixo: true })],
    ['Campo "Preço" possui valor inferior ao mínimo 0', campo('Preço', '-1', numero)],
    ['Campo "Preço" possui valor superior ao máximo 99999999.99', campo('Preço', '100000000', numero)],
    ['Campo "CEP" possui tamanho inferior ao mínimo 8', campo('CEP', '9001', { minlength: '8' })],
    ['Campo "UN" possui tamanho superior ao máximo permitido 2', campo('UN', 'PAR', { maxlength: '2' })],
    ['Campo "E-mail" não é um E-mail válido', campo('E-mail', 'ana@', { tipo: 'email' })],
    ['Para o campo "Preço" somente é permitido valores numéricos', campo('Preço', '-', numero)],
    ['Para o campo "Frete" somente é permitido valores numéricos', campo('Frete', '1.250', { ...numero, casas: 2 })],
  ])('%s', (mensagem, ...campos) => {
    expect(buscaErro(campos)?.mensagem).toBe(mensagem)
  })

  it('is none when optional fields are empty, limits are just reached and only locked data is too long', () => {
    // A value equal to the maximum passes, an empty text skips the minimum length, and the e-mail
    // is trimmed before its check. The locked "UN" is only asked to be filled, so three characters
    // against two go untold.
    const certos = [
      campo('Preço', '99999999,99', numero),
      campo('Desconto', '', numero),
      campo('E-mail', 'ana@loja.com.br ', { tipo: 'email' }),
      campo('CEP', '', { minlength: '8' }),
      campo('UN', 'PAR', { maxlength: '2', fixo: true }),
    ]
    expect(buscaErro(certos)).toBeUndefined()
  })
})

describe('a number field', () => {
  // The declared decimals decide what a single point means: 1.000 is 1 with three decimals and
  // 1000 with none, while 1.250 with two is refused as NaN.
  it.each([
    ['1.5', 2, 1.5],
    ['1.250', 2, Number.NaN],
    ['-12.500', 1, Number.NaN],
    ['1.25', 2, 1.25],
    ['1.2500', 2, 1.25],
    ['1,250', 2, 1.25],
    ['1.000', 3, 1],
    ['1.000', 0, 1000],
    ['1.250.000', undefined, 1_250_000],
    ['0.500', undefined, 0.5],
    ['1.0000', 0, 1],
    ['R$ 1.234,56', 2, 1234.56],
    ['-2-', 0, -2],
    [',5', 2, 0.5],
    ['abc', 2, undefined],
    ['-', 2, Number.NaN],
    ['1,5,', 2, Number.NaN],
    ['1,250.00', 2, Number.NaN],
    ['1.2.3', 0, Number.NaN],
  ])('reads "%s" with %s decimals as %s', (digitado, casas, valor) => {
    // `toBe` compares as `Object.is` does, so an expected NaN matches NaN.
    expect(leDigitado(limpaNumero(digitado), casas)).toBe(valor)
  })

  it('holds as many digits as the layout says', () => {
    // The decimals are part of the digit count: ten digits with two decimals leave eight before
    // the point, and two with three leave none.
    expect([maiorNumero(10, 2), maiorNumero(10, undefined), maiorNumero(10, 0), maiorNumero(2, 3)]).toEqual([
      '99999999.99',
      '9999999999',
      '9999999999',
      '.999',
    ])
    expect(maiorNumero(undefined, 2)).toBeUndefined()
  })

  it('writes back only what the user typed, and rounds only that', async () => {
    const preco = ref<number | undefined>(12.3456)
    const escrita: Escrita<number> = {
      mostra: (valor) => escreveNumero(valor, 2),
      limpa: limpaNumero,
      // Above 99 is refused. Empty and unreadable texts turn into NaN here, fail the comparison
      // and give undefined too.
      le: (texto) => (Number(leDigitado(texto, 2)) <= 99 ? leDigitado(texto, 2) : undefined),
      conclui: (texto) => escreveNumero(leDigitado(texto, 2), 2),
      apagaAoEntrar: (valor) => valor === 0,
    }
    // The scope owns the watcher and the computed text, as no component is there to end them.
    const escopo = effectScope()
    const campo = escopo.run(() => useDigitacao(preco, escrita)) as ReturnType<typeof useDigitacao<number>>
    const digita = (value: string) =>
      campo.digita({ target: { value, selectionStart: value.length, setSelectionRange() {} } } as unknown as Event)

    campo.entra()
    // The field already shows 12,35, so this input is dropped before anything is written.
    digita('12,35')
    expect([campo.sai(), campo.texto.value, preco.value]).toEqual([false, '12,35', 12.3456])

    // A slip that is taken back.
    digita('12,357')
    // Nothing shorter than the first text was typed, so it is still remembered, and its exact
    // 12.3456 comes back.
    digita('12,35')
    expect([campo.sai(), preco.value]).toEqual([false, 12.3456])

    // The same text, but typed.
    digita('12,3')
    // 12,3 was shorter than the first text, which dropped the remembered value: 12,35 now counts
    // as typed.
    digita('12,35')
    expect([campo.sai(), preco.value]).toEqual([true, 12.35])

    digita('1.5561')
    // While typing, all decimals are written; only leaving the field rounds the text, and the
    // value is read again from that.
    expect([campo.texto.value, preco.value]).toEqual(['1.5561', 1.5561])
    expect([campo.sai(), campo.texto.value, preco.value]).toEqual([true, '1,56', 1.56])

    // Out of its limits: the record has its former value, and the text stays to be corrected.
    for (const texto of ['1', '10', '100']) digita(texto)
    expect(campo.sai()).toBe(false)
    // Lets the watcher run: it must take the restored 1.56 for the field's own write and leave the
    // refused text alone.
    await nextTick()
    expect([campo.texto.value, preco.value]).toEqual(['100,00', 1.56])

    // A write from elsewhere, unlike the field's own, discards the refused text.
    preco.value = 0
    await nextTick()
    expect(campo.texto.value).toBe('0,00')
    campo.entra()
    // Entering empties only the text; the record keeps its 0, which shows again if nothing is
    // typed.
    expect([campo.texto.value, preco.value]).toEqual(['', 0])
    campo.sai()
    expect([campo.texto.value, preco.value]).toEqual(['0,00', 0])

    // The form's alert leads back to a refused text: the 0 behind it is no reason to wipe it.
    digita('100')
    campo.sai()
    await nextTick()
    campo.entra()
    expect([campo.texto.value, preco.value]).toEqual(['100,00', 0])
    escopo.stop()
  })
})

it.each(['produto.peso', 'produto.peso * 1', 'peso * 1'])(
  'the formula %s learns of a property that comes later',
  (formula) => {
    const item = reactive({ produto: {} })
    const valor = computed(() => avaliaExpressao(formula, observaAusentes(item)))
    // This read also fills the computed's cache, which would stay falsy if the absent property
    // were not tracked.
    expect(valor.value).toBeFalsy()
    Object.assign(formula.includes('.') ? item.produto : item, { peso: 3 })
    expect(valor.value).toBe(3)
  },
)

it('a combo field follows options that are replaced in place', () => {
  const valores = reactive([{ chave: 1, valor: 'Ivoti' }])
  const { escolhida } = useOpcoes({ valores, expressao: 'Cidade' }, () => 1)
  expect(escolhida.value?.valor).toBe('Ivoti')
  // The array stays the same object, so only the tracking of its entries can tell the computed of
  // the change.
  valores.splice(0, 1, { chave: 1, valor: 'Canela' })
  expect(escolhida.value?.valor).toBe('Canela')
})

describe('the status badge', () => {
  const faturamento = (idPosicaoPedido: number) => ({ posicaoFaturamento: { idPosicaoPedido, descricao: 'F' } })
  const bloqueado = { posicaoBloqueio: { idPosicaoPedido: 41, descricao: 'B' } }

  // With positions in use, block 41 wins over billing 31, but billing 39 wins over block 43. With
  // the flag false the block is ignored.
  it.each([
    [{ posicao: 3, ...bloqueado }, true, 'setas azul Aguardando Reenvio'],
    [{ posicao: 1 }, true, 'alerta amarelo Pendente'],
    [{ posicao: 1, marcadoSincronizacao: true }, true, 'certo azul Aguardando'],
    [{ posicao: 2, ...bloqueado }, false, 'certo verde Sincronizado'],
    [{ posicao: 2, posicaoFaturamento: {}, posicaoBloqueio: {} }, true, 'certo azul Sincronizado'],
    [{ posicao: 2, ...faturamento(31), ...bloqueado }, true, 'cadeado amarelo B'],
    [{ ...faturamento(39), posicaoBloqueio: { idPosicaoPedido: 43, descricao: 'Liberado' } }, true, 'cruz vermelho F'],
    [faturamento(34), true, 'certo azul F'],
  ])('%j', (pedido, utilizaPosicoes, situacao) => {
    expect(situacaoPedido(pedido, utilizaPosicoes).join(' ')).toBe(situacao)
  })
})

// Against 10, both 4 and -4 give 3 and an equal 10 gives 2. With a quantity of 0, even -3 gives 2.
it.each([
  [0, 0, 1],
  [-3, 0, 2],
  [0, 10, 1],
  [4, 10, 3],
  [-4, 10, 3],
  [10, 10, 2],
])('a stock of %i against a regulating quantity of %i is position %i', (total, reguladora, posicao) => {
  expect(posicaoEstoque(total, reguladora)).toBe(posicao)
})
