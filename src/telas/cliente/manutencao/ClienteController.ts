/** The customer that the screens of the maintenance share. Nothing of him is stored before the form saves him. */
import { reactive } from 'vue'
import { useLeitura } from '@/componentes/useLeitura'
import { useMoldura } from '@/componentes/useMoldura'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { Cliente } from '@/modulos/cliente/Cliente'
import type { MolduraCliente } from '../estados'

export type ClienteEmManutencao = ReturnType<typeof ClienteController>

export function ClienteController({ action, idCliente }: MolduraCliente) {
  return {
    action,
    idCliente,
    /** No value until he has been read whole: saved any earlier, he would lose his contacts. */
    cliente: useLeitura(Cliente.carregar(idCliente).then((lido) => reactive(lido) as unknown as ClienteModel)),
  }
}

export const useManutencao = () => useMoldura('home-menu-lateral.cliente-manutencao', ClienteController)
