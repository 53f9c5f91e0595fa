// Prints the build setting for a new password of the restricted area: node scripts/senha-restrita.mjs <password>
import { pbkdf2Sync, randomBytes } from 'node:crypto'

const senha = process.argv[2]
if (!senha) {
  console.error('Usage: node scripts/senha-restrita.mjs <password>')
  process.exit(1)
}
const sal = randomBytes(12).toString('hex')
console.log(`VITE_SENHA_AREA_RESTRITA=${sal}:${pbkdf2Sync(senha, sal, 200_000, 32, 'sha256').toString('hex')}`)
