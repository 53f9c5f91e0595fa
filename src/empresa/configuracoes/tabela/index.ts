import { clientes } from './clientes'
import { descontos } from './descontos'
import { listasPreco } from './listasPreco'
import { pagamento } from './pagamento'
import { pedidos } from './pedidos'
import { produtos } from './produtos'

/** Every setting that the app knows. A new one is a row in one of these files; its accessors come by themselves. */
export const tabela = { ...produtos, ...listasPreco, ...descontos, ...pedidos, ...pagamento, ...clientes }
