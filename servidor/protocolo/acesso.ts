/** Login, user data, the device of a login and the released versions. */
import type { Casa } from './casa'
import { CODIGO, Recusa } from './recusa'
import type { Rotas } from './rotas'
import { CABECALHO_TOKEN, leBase64, leFormulario } from './sessoes'

/** Login and logout: all that a stranger may call. */
export function acessoLivre(rotas: Rotas, { empresa, servico }: Casa, caminhoCookie: string) {
  rotas.post('/auth/login', async (c) => {
    if (c.req.query('contexto') !== empresa.contexto) {
      throw new Recusa(401, CODIGO.ACESSO, 'Contexto não encontrado!')
    }
    c.header(CABECALHO_TOKEN, await servico.entra(c, caminhoCookie))
    return c.json({})
  })

  rotas.post('/auth/logout', (c) => {
    servico.sai(c, caminhoCookie)
    return c.json({})
  })
}

export function rotasAcesso(rotas: Rotas, casa: Casa) {
  rotas.post('/auth/alterarsenha', async (c) => {
    const senha = leBase64((await leFormulario(c)).senhaNova ?? '')
    if (!senha) throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Informe a nova senha!')
    const usuario = c.get('usuario')
    usuario.senha = senha
    casa.senhaVencida.delete(usuario.usuario)
    return c.json({})
  })

  // The Base64 of a user name may hold slashes.
  rotas.get('/usuario/:usuario{.+}', (c) => {
    const usuario = c.get('usuario')
    if (leBase64(c.req.param('usuario')) !== usuario.usuario) {
      throw new Recusa(403, CODIGO.ACESSO, 'Usuário diferente do que fez o login!')
    }
    return c.json({
      idRepresentante: usuario.idRepresentante,
      tipo: usuario.tipo,
      alterarSenhaProximoLogin: casa.senhaVencida.has(usuario.usuario),
    })
  })

  rotas.get('/dispositivo/hash', (c) => c.json({ hash: casa.dispositivos.get(c.get('usuario').usuario) ?? '' }))

  rotas.post('/dispositivo/hash', async (c) => {
    const { hash, dispositivo } = await leFormulario(c)
    if (!hash || !/^(\S{14,16}|\S{32})$/.test(hash) || !dispositivo) {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Dispositivo inválido!')
    }
    casa.dispositivos.set(c.get('usuario').usuario, hash)
    return c.json({})
  })

  rotas.post('/dispositivo/ambiente', async (c) => {
    const { informacao = '' } = await leFormulario(c)
    try {
      JSON.parse(informacao)
    } catch {
      throw new Recusa(400, CODIGO.DADOS_INVALIDOS, 'Informações do dispositivo inválidas!')
    }
    return c.json({})
  })

  rotas.post('/dispositivo/atualizacao', async (c) => {
    await leFormulario(c)
    return c.json({})
  })

  rotas.get('/liberado/versao', (c) => c.json({ versao: casa.versao }))
  rotas.get('/liberado/versaoMinima', (c) => c.json({ versaoMinima: casa.versaoMinima }))
}
