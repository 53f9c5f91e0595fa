import { testaRequisicoes } from '@testes/ferramentas/umaVez'
import { describe } from 'vitest'

describe('with a flexible balance that warns', () => {
  testaRequisicoes({ modo: '3' })
})
