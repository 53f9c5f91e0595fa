import { expect, it } from 'vitest'
import { leTextoSimples } from './textoSimples'

it.each([
  ['Linha<br/>outra<BR>fim', ['Linha', { tag: 'br' }, 'outra', { tag: 'br' }, 'fim']],
  ['<img src=x onerror=alert(1)>', ['<img src=x onerror=alert(1)>']],
  ['a < b & c > d', ['a < b & c > d']],
  ['<b>x', [{ tag: 'b', alinhamento: undefined, filhos: ['x'] }]],
  ['x</b>y', ['x', 'y']],
  ['<p style="text-align: justify">a</p>', [{ tag: 'p', alinhamento: 'justify', filhos: ['a'] }]],
  ['<p style="background:url(x)">a</p>', ['<p style="background:url(x)">a']],
  ['<p onclick="x()">a', ['<p onclick="x()">a']],
  ['a&nbsp;&lt;br&gt;', ['a\u00a0<br>']],
])('shows only breaks, bold and paragraphs as markup: %s', (texto, nos) => {
  expect(leTextoSimples(texto)).toEqual(nos)
})
