/** Lets a test call the database from inside a browser's page. */
import { BaseDados } from '@/modulos/db/BaseDados'
import { ConexaoConfiguracao } from '@/modulos/db/ConexaoConfiguracao'
import { casos } from './casos'

const banco = { BaseDados, ConexaoConfiguracao, casos }
export type PaginaBanco = { banco: typeof banco }

Object.assign(globalThis, { banco })
