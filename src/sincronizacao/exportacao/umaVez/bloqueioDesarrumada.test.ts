import { describe } from 'vitest'
import { testaRequisicoes } from '../../../../testes/ferramentas/umaVez'

describe('with a flexible balance that blocks, in the untidy company', () => {
  testaRequisicoes({ modo: '4', desarrumada: true })
})
