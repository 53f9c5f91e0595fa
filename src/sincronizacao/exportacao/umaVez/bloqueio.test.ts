import { testaEscritas, testaRequisicoes } from '@testes/ferramentas/umaVez'
import { describe } from 'vitest'

describe('with a flexible balance that blocks', () => {
  testaRequisicoes({ modo: '4' })
  testaEscritas({ modo: '4' })
})
