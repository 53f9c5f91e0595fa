/** A stand-in for the map service in a browser: markers are buttons, and every route is 12 km long. */
import type { BrowserContext } from 'playwright-core'

const SCRIPT = `
  const cria = (pai, tag, dados) => pai.appendChild(Object.assign(document.createElement(tag), dados))
  window.google = { maps: {
    Map: class {
      constructor(area, { zoom }) {
        area.replaceChildren()
        this.area = cria(area, 'div', { className: 'mapa-simulado', style: 'height: 100%; background: #dfe8dc' })
        this.area.dataset.zoom = zoom
      }
    },
    Marker: class {
      constructor({ map, icon }) {
        this.botao = cria(map.area, 'button', { ariaLabel: icon ? 'marcador' : 'aqui', textContent: icon ? '' : '•' })
        if (icon) cria(this.botao, 'img', { src: icon })
      }
      addListener(evento, trata) { this.botao.addEventListener(evento, trata) }
    },
    InfoWindow: class {
      constructor({ content }) { this.content = content }
      open(map) {
        this.content.style = 'max-width: 280px; margin: 12px auto; padding: 12px; background: #fff'
        map.area.append(this.content)
      }
    },
    Circle: class {
      constructor({ map }) { this.dados = map.area.dataset }
      setVisible(visivel) { this.dados.circulo = visivel }
      setRadius(metros) { this.dados.raio = metros }
    },
    DirectionsService: class {
      route(_, responde) {
        responde({ routes: [{ legs: [{ distance: { text: '12 km' }, duration: { text: '20 minutos' } }] }] }, 'OK')
      }
    },
    DirectionsRenderer: class { setMap() {} setOptions() {} setDirections() {} },
    MapTypeId: {},
    TravelMode: {},
    DirectionsStatus: { OK: 'OK' },
  } }`

/** The service answers only while `disponivel` is true. */
export async function simulaServicoMapa(contexto: BrowserContext) {
  const servico = { disponivel: true }
  await contexto.route(/\/maps\/api\/js/, (rota) =>
    servico.disponivel ? rota.fulfill({ contentType: 'text/javascript; charset=utf-8', body: SCRIPT }) : rota.abort(),
  )
  return servico
}
