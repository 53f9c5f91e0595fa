import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import type { Registro } from '@servidor/empresa/tipos'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, sincroniza, tela, voltar } from './app'
import { calendarioAtividades, formularioAtividade, listaAtividades, registroAtividade } from './telas/atividades'

const SEM_INTERNET = /internet/i

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 20, produtos: 10, tela: { permissions: ['geolocation'] } })
})
afterAll(() => app.encerra())

it('a visit is planned, put off as the network comes and goes, and at last done at the shop', async () => {
  const { page, contexto } = app
  const { empresa } = app.empresa
  const cliente = empresa.busca('Cliente', { idCliente: EXEMPLO.SEM_PROBLEMAS }) as Registro
  const nome = String(cliente.razaoSocial)
  const noServidor = () => empresa.linhas('Atividade').filter(({ descricao }) => descricao === 'Levar amostras')
  const [lista, formulario] = [listaAtividades(page), formularioAtividade(page)]
  const [calendario, registro] = [calendarioAtividades(page), registroAtividade(page)]
  await entra(page)

  await lista.abre()
  // The panel pushes the week's last day down beside the floating button, where it must still be drawn.
  await expect.poll(() => lista.dias.count()).toBeGreaterThan(3)
  const ultimoDia = await lista.dias.last().innerText()
  await lista.abreFiltro()
  await page.evaluate(() => new Promise((pronto) => requestAnimationFrame(() => requestAnimationFrame(pronto))))
  expect(await lista.dias.last().innerText()).toBe(ultimoDia)

  await lista.inclui('Normal')
  await formulario.escolhe('Cliente', nome)
  await formulario.preenche({ 'Data Prevista Inicial': '2041-03-31T22:00', Descrição: 'Levar amostras' })
  await app.cortaRede()
  await formulario.salva()
  await responde(page, 'OK', SEM_INTERNET)
  await app.religaRede()
  await formulario.salva()

  await lista.abreCalendario()
  await calendario.escolheDia(new Date(2041, 2, 31))
  await calendario.registra(nome, 'Não realizado')
  await registro.preenche({ 'Data Prevista Inicial': '2041-04-02T09:00', 'Data Prevista Final': '2041-04-02T10:00' })
  await registro.confirma()
  await responde(page, 'OK', 'Informe o motivo')
  await registro.preenche({ Observação: 'Comprador ausente' })
  await registro.confirma()
  await app.cortaRede()
  await registro.responde('Sim')
  await responde(page, 'OK', SEM_INTERNET)
  await app.religaRede()
  await registro.confirma()
  await registro.responde('Sim')
  await calendario.visita(nome).getByLabel('Não Realizado').waitFor()
  expect(noServidor()).toMatchObject([
    { status: 3, dataPrevistaInicial: '2041-03-31T22:00:00', observacao: 'Comprador ausente' },
    { status: 1, dataPrevistaInicial: '2041-04-02T09:00:00', idCliente: cliente.idCliente },
  ])

  await voltar(page)
  await tela(page).getByLabel('Calendário').waitFor()
  await voltar(page)
  await sincroniza(page)
  await lista.abre()
  await lista.abreCalendario()
  await calendario.escolheDia(new Date(2041, 2, 31))
  await calendario.visita('22:00 - 22:00').waitFor()
  expect(await calendario.dia(31).innerText()).toMatch(/^31\s+1\s+Eventos$/)
  await calendario.escolheDia(new Date(2041, 3, 2))
  await calendario.registra('09:00 - 10:00', 'Realizado')

  const [latitude, longitude] = [Number(cliente.latitude), Number(cliente.longitude)]
  await contexto.setGeolocation({ latitude: latitude + 0.1, longitude })
  await registro.checkin()
  await responde(page, 'OK', '(11 km) é superior a máxima permitida (5 km)')
  await contexto.setGeolocation({ latitude, longitude })
  await registro.checkin()
  await registro.esperaCheckin()
  await registro.confirma()
  await registro.responde('Sim')
  await calendario.visita(nome).getByLabel('Realizado').waitFor()
  expect(noServidor()[1]).toMatchObject({
    status: 2,
    checkinRealizado: true,
    latitudeCheckin: latitude,
    dataRealizadaFinal: '2041-04-02T10:00:00',
  })
  expect(app.erros).toEqual([])
})
