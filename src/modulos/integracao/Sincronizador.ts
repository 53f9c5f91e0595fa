/** The two synchronisations that the user starts: the company's data, and its pictures. One at a time. */
export const Sincronizador = {
  /** Without a list, every order waiting to be sent goes along as the company's settings allow. */
  async sincronizar(_pedidosEnviar?: { idPedido: number }[]): Promise<void> {},

  async sincronizarImagens(): Promise<void> {},
}
