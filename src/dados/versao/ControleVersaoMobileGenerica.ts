import { Log } from '@/base/log/Log'
import { CONFIG } from '@/config'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { ColunaProtegida } from '@/dados/db/ColunaProtegida'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { PerfilTipoUsuario, TipoPerfilUsuario } from '@/dados/model/perfis'
import { relogio } from '@/plataforma/relogio'
import type { Controle } from './Controle'

const LOGO = 'img/logo_perfil.png'

const PERFIL: DefinicaoEntidade = {
  nome: 'Perfil',
  colunas: [
    { nome: 'id_Perfil', tipo: 'INTEGER', pk: true, autoIncrement: true },
    { nome: 'id_Representante', tipo: 'INTEGER' },
    { nome: 'Tipo', tipo: 'INT' },
    { nome: 'Nome', tipo: 'VARCHAR(50)' },
    { nome: 'Contexto', tipo: 'VARCHAR(50)' },
    { nome: 'Usuario', tipo: 'VARCHAR(16)' },
    { nome: 'Senha', tipo: 'VARCHAR(30)', protegida: true },
    { nome: 'Logo', tipo: 'VARCHAR(100)' },
    { nome: 'Data_Inclusao', tipo: 'DATE' },
    // The server's own text: as an instant it would shift with the phone's time zone, and changes would be missed.
    { nome: 'Data_Ultima_Sincronizacao', tipo: 'VARCHAR(30)' },
    { nome: 'Data_Ultima_Sincronizacao_Imagem', tipo: 'VARCHAR(30)' },
    { nome: 'Data_Ultimo_Login', tipo: 'DATE' },
    { nome: 'Web_Service_Host', tipo: 'VARCHAR(100)' },
    { nome: 'Web_Service_Servidor', tipo: 'INTEGER' },
    { nome: 'Data_Primeiro_Acesso_Versao', tipo: 'DATE' },
    { nome: 'Primeiro_Acesso_Versao', tipo: 'VARCHAR(32)' },
    { nome: 'Status', tipo: 'INT' },
    { nome: 'Filtro_Periodo_Selecionado', tipo: 'INT' },
    { nome: 'Filtro_Periodo_Selecionado_Data_Inicial', tipo: 'DATE' },
    { nome: 'Filtro_Periodo_Selecionado_Data_Final', tipo: 'DATE' },
    { nome: 'Tipo_Usuario', tipo: 'INT' },
    { nome: 'Filtro_Periodo_Selecionado_Contatos_Telemarketing', tipo: 'INT' },
    { nome: 'Filtro_Periodo_Selecionado_Data_Inicial_Contatos_Telemarketing', tipo: 'DATE' },
    { nome: 'Filtro_Periodo_Selecionado_Data_Final_Contatos_Telemarketing', tipo: 'DATE' },
  ],
}

/** The database that holds the profiles. It changes at every start of the app, never by a synchronisation. */
export const ControleVersaoMobileGenerica: Controle = {
  getEntidades() {
    return { revisao: 10, entidades: [...BaseDadosEntidadeCarregador.getEntidadeDefault(), structuredClone(PERFIL)] }
  },

  async prepara() {
    // Without the key the app still works offline; only saving a password fails, and says so.
    await ColunaProtegida.preparaChave().catch(Log.error)
  },

  /** The demonstration profile with its logo; a build without a demonstration password has none. */
  async cargaInicial() {
    const logo = { entidade: 'LOGO', chave: 'DEMONSTRACAO', nome: 'DEMONSTRACAO.PNG', nomeMobile: LOGO }
    await ModelFactory.create('Imagem', logo).gravarOuRegravar().catch(Log.error)

    const tipo = TipoPerfilUsuario.DEMONSTRACAO
    if (!CONFIG.senhaDemonstracao || (await BaseDados.isPossuiRegistro('Perfil', { tipo }))) return
    await ModelFactory.create('Perfil', {
      tipo,
      tipoUsuario: PerfilTipoUsuario.REPRESENTANTE,
      idRepresentante: 1,
      nome: 'Empresa Demonstração',
      contexto: 'demonstracao',
      usuario: '1',
      senha: CONFIG.senhaDemonstracao,
      dataInclusao: relogio.agora(),
    }).gravar()
  },

  getRevisoes() {
    return [
      // 3 made the table of the list layouts: every run makes it before any revision.
      { numero: 5, executa: () => BaseDados.execute('UPDATE Entidade SET Status = 1') },
      // The column itself is there by now: missing columns are added before any revision runs.
      { numero: 7, executa: () => BaseDados.execute('UPDATE Perfil SET Status = 1 WHERE Status IS NULL') },
    ]
  },

  /** Older versions stored the passwords in the clear. */
  async conclui() {
    const perfis = await BaseDados.execute<{ id_Perfil: number; Senha: string | null }>(
      'SELECT id_Perfil, Senha FROM Perfil',
    )
    const abertos = perfis.filter(({ Senha }) => Senha && !ColunaProtegida.isProtegido(Senha))
    if (!abertos.length) return
    try {
      for (const { id_Perfil, Senha } of abertos) {
        const senha = ColunaProtegida.protege(String(Senha))
        await BaseDados.execute('UPDATE Perfil SET Senha = ? WHERE id_Perfil = ?', [senha, id_Perfil])
      }
      // An overwritten text stays in the file's free space until the file is rebuilt.
      await BaseDados.execute('VACUUM')
    } catch (erro) {
      Log.error(erro)
    }
  },
}
