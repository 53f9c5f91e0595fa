/** Visits, routes and telephone contacts. */
import { entidade, liga } from './entidade'

/**
 * Each column is written as name, type and marks, split at spaces, so a type such as
 * `DECIMAL(10,6)` must have none inside. `entidade` adds the representative's column itself; don't
 * list it here. Two columns marked pk make a joint key: a `RotaItem` is found by route and
 * sequence together, so one customer can stand in several places of a route.
 * `ContatoTelemarketingObservacaoNovo` has the contact alone as its key, which allows one
 * observation for each contact. Records carry the columns under other names:
 * `Data_Prevista_Inicial` is `dataPrevistaInicial`.
 */
export const ATIVIDADES = [
  entidade(
    'Atividade',
    [
      'id_Atividade INT pk',
      'id_Atividade_Blv INT',
      'id_Cliente INT',
      'Tipo INT',
      'Status INT',
      'Descricao VARCHAR(120)',
      'Observacao VARCHAR(600)',
      'Data_Prevista_Inicial DATETIME',
      'Data_Prevista_Final DATETIME',
      'Data_Realizada_Inicial DATETIME',
      'Data_Realizada_Final DATETIME',
      'Checkin_Realizado TINYINT',
      'Latitude_Checkin DECIMAL(10,6)',
      'Longitude_Checkin DECIMAL(10,6)',
      'Usuario VARCHAR(16)',
      'Usuario_Criador VARCHAR(16)',
    ],
    [liga('id_Cliente', 'Cliente')],
  ),
  entidade(
    'Rota',
    [
      'id_Rota INT pk',
      'Descricao VARCHAR(60)',
      'id_Representante INT',
      'Dia_Semana INT',
      'Periodicidade INT',
      'Data_Inicio_Rota DATE',
    ],
    [liga('id_Representante', 'Representante')],
  ),
  entidade(
    'RotaItem',
    ['id_Rota INT pk', 'Sequencia INT pk', 'id_Cliente INT'],
    [liga('id_Rota', 'Rota'), liga('id_Cliente', 'Cliente')],
  ),
  entidade('Operador', ['id_Operador INT pk', 'Descricao VARCHAR(60)']),
  entidade('AcaoTelemarketing', ['id_Acao INT pk', 'Descricao VARCHAR(60)']),
  entidade(
    'ContatoTelemarketingNovo',
    [
      'id_Contato INT pk',
      'id_Cliente INT',
      'Data_Hora DATETIME',
      'id_Acao INT',
      'id_Operador INT',
      'Nome_Contato VARCHAR(60)',
      'Data_Retorno DATE',
    ],
    [liga('id_Cliente', 'Cliente'), liga('id_Acao', 'AcaoTelemarketing'), liga('id_Operador', 'Operador')],
  ),
  entidade(
    'ContatoTelemarketingObservacaoNovo',
    ['id_Contato INT pk', 'Observacao VARCHAR(600)'],
    [liga('id_Contato', 'ContatoTelemarketingNovo')],
  ),
]
