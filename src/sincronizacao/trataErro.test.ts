import { expect, it } from 'vitest'
import { FalhaServidor } from '@/empresa/integracao/respostas'
import { arquivos } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'
import { ErroSQL } from '@/plataforma/sqlite'
import { trataErro } from './trataErro'

const TITULO = 'Não foi possível executar sincronização!<br/><br/>Erro: '
const MB = 1024 ** 2

it.each([
  ['an unreachable server', new FalhaServidor('Fora do ar!', 503), 'Fora do ar!'],
  [
    'a refusal that a proxy may have made',
    new FalhaServidor('Proibido!', 403, 'Forbidden'),
    'Proibido!<br/><br/>Erro: HTTP 403 - Forbidden<br/><br/>Verifique sua rede, pois pode haver algum bloqueio de proxy, firewall, ou sinal fraco.',
  ],
  ["the server's own refusal, once", new FalhaServidor('Usuário inativo!', 400), 'Usuário inativo!'],
  ['a refused row', new ErroSQL('UNIQUE constraint failed', 19), `${TITULO}UNIQUE constraint failed`],
  ['a full disk', new ErroSQL('disk I/O error', 778), `${TITULO}"<br/><br/> Verifique o espaço disponível em disco."`],
  ['a bare text', 'Registro inválido', `${TITULO}"Registro inválido"`],
  ['a fault of the app', new TypeError('x is undefined'), `${TITULO}x is undefined`],
])('tells of %s', async (_, erro, mensagem) => {
  const devolve = trocaPorta(arquivos, { espacoLivre: async () => 430 * MB })
  expect(await trataErro(erro)).toMatchObject({ mensagem })
  devolve()
})
