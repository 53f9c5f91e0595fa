/** Whether an order may be taken for a customer who stands for the final consumer. Today every customer passes. */
export const ClienteVendaConsumidor = {
  validaVendaClienteConsumidor: async (_idCliente: number): Promise<boolean> => true,

  getMensagemClienteVendaConsumidor: () =>
    'O cliente selecionado é para venda consumidor final!<br>Não é possível prosseguir.',
}
