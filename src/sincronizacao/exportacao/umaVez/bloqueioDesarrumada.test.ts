import { testaRequisicoes } from '@testes/ferramentas/umaVez'
import { describe } from 'vitest'

describe('with a flexible balance that blocks, in the untidy company', () => {
  testaRequisicoes({ modo: '4', desarrumada: true })
})
