const TAMANHO_HASH_ANDROID_INFERIOR = 14
const TAMANHO_HASH_ANDROID_SUPERIOR = 16
const TAMANHO_HASH_IOS = 32

/** What a device id looks like: that of Android as it is, that of iOS as an MD5 digest. */
export const ValidadorHashDispositivoService = {
  TAMANHO_HASH_ANDROID_INFERIOR,
  TAMANHO_HASH_ANDROID_SUPERIOR,
  TAMANHO_HASH_IOS,

  /** Throws the reason when the id isn't valid. */
  valida(hash: string): void {
    if (hash.includes(' ')) throw new Error('Hash não possui valor')
    const { length } = hash
    const isAndroid = length >= TAMANHO_HASH_ANDROID_INFERIOR && length <= TAMANHO_HASH_ANDROID_SUPERIOR
    if (!isAndroid && length !== TAMANHO_HASH_IOS) {
      throw new Error(`Foi informado um hash de tamanho inválido! Hash: '${hash}'`)
    }
  },
}
