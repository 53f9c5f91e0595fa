// Prints the build setting for a new password of the restricted area: node scripts/senha-restrita.mjs <password>
import { randomBytes } from 'node:crypto'
import { importa } from './importa.mjs'

const senha = process.argv[2]
if (!senha) {
  console.error('Usage: node scripts/senha-restrita.mjs <password>')
  process.exit(1)
}
const { resumo } = await importa('src/telas/informacoes/senhaRestrita.ts')
const sal = randomBytes(12).toString('hex')
console.log(`VITE_SENHA_AREA_RESTRITA=${sal}:${await resumo(senha, sal)}`)
