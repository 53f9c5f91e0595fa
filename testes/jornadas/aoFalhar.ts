/** A journey that fails leaves a picture of each page that it has open. */
import { afterEach } from 'vitest'
import { fotografaAbertas } from './fotos'

afterEach(async ({ task }) => {
  if (task.result?.state === 'fail') await fotografaAbertas(task.name)
})
