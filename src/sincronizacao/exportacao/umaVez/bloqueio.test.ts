import { describe } from 'vitest'
import { testaEscritas, testaRequisicoes } from '../../../../testes/ferramentas/umaVez'

describe('with a flexible balance that blocks', () => {
  testaRequisicoes({ modo: '4' })
  testaEscritas({ modo: '4' })
})
