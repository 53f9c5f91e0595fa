/** Joins a customer as the company has him with what the representative has changed in him and not yet sent. */
import { agrupa } from '@/base/utils/agrupa'
import { type Cliente, type ClienteContato, camposAlteraveis } from '@/dados/model/clientes'

export type Contato = Partial<ClienteContato>

/** What a representative may change of a customer, as it was at one moment. */
export interface Versao extends Partial<Cliente> {
  contatos: Contato[]
}

const ENDERECO = camposAlteraveis.filter((campo) => campo !== 'telefone' && campo !== 'email')

/** Each is his or the company's as a whole: half of one address and half of another is nobody's. */
const PARTES: (readonly (keyof Cliente)[])[] = [ENDERECO, ['telefone'], ['email']]

/** They number and date a contact, or tell whose he is. */
const CAMPOS_INTERNOS = ['idCliente', 'sequencia', 'ativo', 'idRepresentanteKnd', 'dataUltimaAlteracao']

/**
 * `versoes` are all that the company may have had when he made his changes. A part that differs from one of them is his,
 * all else is the company's. `pendente` tells whether he has anything that the company lacks.
 */
export function mesclaCliente(
  versoes: Versao[],
  doTelefone: Versao,
  daEmpresa: Versao,
): Versao & { pendente: boolean } {
  const suas = PARTES.filter((parte) => versoes.some((versao) => isAlterada(parte, versao, doTelefone)))
  const contatos = mesclaContatos(versoes, doTelefone.contatos, daEmpresa.contatos)
  return {
    ...escolhe(camposAlteraveis, daEmpresa),
    ...escolhe(suas.flat(), doTelefone),
    contatos,
    pendente:
      suas.some((parte) => isAlterada(parte, daEmpresa, doTelefone)) ||
      contatos.length !== daEmpresa.contatos.length ||
      contatos.some((contato) => !daEmpresa.contatos.includes(contato)),
  }
}

/** The company's contacts without those that he has changed or deleted, and then his own. */
function mesclaContatos(versoes: Versao[], doTelefone: Contato[], daEmpresa: Contato[]): Contato[] {
  const conhecidos = versoes.flatMap(({ contatos }) => contatos)
  const novos = doTelefone.filter((contato) => versoes.some(({ contatos }) => !contem(contatos, contato)))
  const mudados = conhecidos.filter((contato) => !contem(doTelefone, contato) || contem(novos, contato))
  let ficam = daEmpresa
  for (const [nome, anteriores] of agrupa(mudados, nomeDe)) {
    const iguais = ficam.filter((contato) => contem(anteriores, contato))
    // None is left as it was: the company has changed that contact too, and only the name tells which one it is.
    const trocado = ficam.find((contato) => nome && nomeDe(contato) === nome && !contem(conhecidos, contato))
    const saem = iguais.length ? iguais.filter((contato) => !contem(doTelefone, contato)) : [trocado]
    ficam = ficam.filter((contato) => !saem.includes(contato))
  }
  return [...ficam, ...novos.filter((novo) => !ficam.some((contato) => isContido(novo, contato)))]
}

function contem(contatos: Contato[], procurado: Contato): boolean {
  return contatos.some((contato) => isMesmoContato(contato, procurado))
}

/** Contacts are recognised by what they say: either side numbers them anew. */
export function isMesmoContato(contato: Contato, outro: Contato): boolean {
  return isContido(contato, outro) && isContido(outro, contato)
}

/** Whether the second contact says all that the first one does. */
function isContido(contato: Contato, outro: Contato): boolean {
  return (Object.keys(contato) as (keyof Contato)[]).every(
    (campo) => CAMPOS_INTERNOS.includes(campo) || !le(campo, contato) || le(campo, contato) === le(campo, outro),
  )
}

const nomeDe = (contato: Contato) => le('nome', contato)

function isAlterada(parte: readonly (keyof Cliente)[], antes: Versao, depois: Versao): boolean {
  return parte.some((campo) => le(campo, antes) !== le(campo, depois))
}

function escolhe(campos: readonly (keyof Cliente)[], cliente: Versao): Partial<Cliente> {
  return Object.fromEntries(campos.map((campo) => [campo, cliente[campo]]))
}

/** Forms write capitals and complete the zeros of a postal code by themselves: neither is a change. */
function le<T extends object>(campo: keyof T & string, registro: T): string {
  const valor: unknown = registro[campo]
  if (valor instanceof Date) return valor.toISOString()
  const texto = `${valor || ''}`.trim().toUpperCase()
  return campo === 'cep' || campo === 'telefone' ? texto.replace(/\D/g, '').replace(/^0+/, '') : texto
}
