import { describe } from 'vitest'
import { testaRequisicoes } from '../../../../testes/ferramentas/umaVez'

describe('with a flexible balance that warns', () => {
  testaRequisicoes({ modo: '3' })
})
