import { testaRequisicoes } from '@testes/ferramentas/umaVez'
import { describe } from 'vitest'

describe('with a flexible balance that warns, in the untidy company', () => {
  testaRequisicoes({ modo: '3', desarrumada: true })
})
