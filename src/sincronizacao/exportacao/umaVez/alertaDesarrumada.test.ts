import { describe } from 'vitest'
import { testaRequisicoes } from '../../../../testes/ferramentas/umaVez'

describe('with a flexible balance that warns, in the untidy company', () => {
  testaRequisicoes({ modo: '3', desarrumada: true })
})
