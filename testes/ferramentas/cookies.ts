/** Gives Node's `fetch` the cookies that a browser or phone keeps; the result takes them away again. */
export function guardaCookies(): () => void {
  const original = globalThis.fetch
  const pote = new Map<string, { valor: string; host: string; caminho: string }>()

  globalThis.fetch = async (entrada, opcoes = {}) => {
    if (opcoes.credentials !== 'include') return original(entrada, opcoes)
    const { host, pathname } = new URL(String(entrada))
    const cabecalhos = new Headers(opcoes.headers)
    const levados = [...pote].filter(([, cookie]) => cookie.host === host && pathname.startsWith(cookie.caminho))
    if (levados.length) cabecalhos.set('cookie', levados.map(([, cookie]) => cookie.valor).join('; '))

    const resposta = await original(entrada, { ...opcoes, headers: cabecalhos })
    for (const linha of resposta.headers.getSetCookie()) {
      const valor = linha.split(';')[0] as string
      const caminho = /;\s*path=([^;]*)/i.exec(linha)?.[1] ?? '/'
      const chave = `${host}${caminho} ${valor.split('=')[0]}`
      if (/;\s*max-age=0\b/i.test(linha)) pote.delete(chave)
      else pote.set(chave, { valor, host, caminho })
    }
    return resposta
  }
  return () => {
    globalThis.fetch = original
  }
}
