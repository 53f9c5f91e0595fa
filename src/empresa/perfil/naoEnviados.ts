import { BaseDados } from '@/dados/db/BaseDados'
import { PedidoPosicao } from '@/dados/model/pedidos'

/** What a profile's database holds that the server has never seen, as words: "2 pedidos e 1 cliente novo". */
export async function buscaNaoEnviados(nomeBase: string): Promise<string> {
  const conexao = BaseDados.criaConexao(nomeBase)
  const colunas = await BaseDados.execute<{ coluna: string }>(
    "SELECT m.name || '.' || c.name AS coluna FROM sqlite_master m, pragma_table_info(m.name) c WHERE m.type = 'table' AND m.name IN ('Pedido', 'Cliente')",
    [],
    conexao,
  )
  // Letter case doesn't matter, as in every statement.
  const existe = new Set(colunas.map(({ coluna }) => coluna.toLowerCase()))

  async function conta(condicao: string, tabela: string, ...usadas: string[]): Promise<number> {
    if (!usadas.every((coluna) => existe.has(`${tabela}.${coluna}`.toLowerCase()))) return 0
    const sql = `SELECT count(*) AS total FROM ${tabela} WHERE ${condicao}`
    return Number((await BaseDados.execute<{ total: number }>(sql, [], conexao))[0]?.total)
  }

  const { PENDENTE, AGUARDANDO_REENVIO } = PedidoPosicao
  const pedidos = await conta(`Posicao IN (${PENDENTE}, ${AGUARDANDO_REENVIO})`, 'Pedido', 'Posicao')
  const marcas = ['Cliente_Sincronizado', 'id_Blv']
  const novos = await conta('Cliente_Sincronizado = 0 AND ifnull(id_Blv, 0) = 0', 'Cliente', ...marcas)
  const alterados = await conta('Cliente_Sincronizado = 0 AND ifnull(id_Blv, 0) <> 0', 'Cliente', ...marcas)

  return enumera([
    quantidade(pedidos, 'pedido', 'pedidos'),
    quantidade(novos, 'cliente novo', 'clientes novos'),
    quantidade(alterados, 'cliente alterado', 'clientes alterados'),
  ])
}

function quantidade(total: number, um: string, varios: string): string {
  return total ? `${total} ${total === 1 ? um : varios}` : ''
}

function enumera(partes: string[]): string {
  return new Intl.ListFormat('pt-BR').format(partes.filter(Boolean))
}
