import { expect, it } from 'vitest'
import { leTextoSimples } from './textoSimples'

it.each([
  ['Linha<br/>outra<BR>fim', ['Linha', { tag: 'br' }, 'outra', { tag: 'br' }, 'fim']],
  ['<img src=x onerror=alert(1)>', ['<img src=x onerror=alert(1)>']],
  ['a < b & c > d', ['a < b & c > d']],
  ['<b>x', [{ tag: 'b', alinhamento: undefined, filhos: ['x'] }]],
  ['x</b>y', ['x', 'y']],
  ['<p style="text-align: justify">a</p>', [{ tag: 'p', alinhamento: 'justify', filhos: ['a'] }]],
  ['<p onclick="x()" style="background:url(x)">a</p>', [{ tag: 'p', filhos: ['a'] }]],
  ['<strong class=x>a</strong> <body>', [{ tag: 'strong', filhos: ['a'] }, ' <body>']],
  ['<font size="2" color=#f00>a', [{ tag: 'font', cor: '#f00', filhos: ['a'] }]],
  ['<span style="background-color:red; color: blue">a', [{ tag: 'span', cor: 'blue', filhos: ['a'] }]],
  ['<i style="color: rgb(0, 0, 255);">a', [{ tag: 'i', cor: 'rgb(0, 0, 255)', filhos: ['a'] }]],
  ['a <b and c>', ['a <b and c>']],
  ['a&nbsp;&lt;br&gt;', ['a\u00a0<br>']],
])('shows simple markup, and all else as text: %s', (texto, nos) => {
  expect(leTextoSimples(texto)).toEqual(nos)
})
