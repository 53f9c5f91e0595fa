/** A small square picture on which paths are filled with smooth edges, written as PNG. */
import { crc32, deflateSync } from 'node:zlib'

type Ponto = [x: number, y: number]

/** Rows sampled within each row of pixels. */
const PASSOS = 4
/** Pieces into which a curve is cut. */
const CURVA = 12

export interface Tela {
  /** Fills an outline written like an SVG path (M, L, Q, C, Z, absolute) on a field of 100 by 100. */
  pinta(caminho: string, cor: string, tom?: number): void
  png(): Uint8Array
}

export function criaTela(lado: number, fundo: string): Tela {
  const pontos = new Uint8Array(lado * lado * 3)
  const [r, g, b] = componentes(fundo)
  for (let i = 0; i < pontos.length; i += 3) pontos.set([r, g, b], i)

  return {
    pinta(caminho, cor, tom = 1) {
      const tinta = componentes(cor).map((parte) => Math.min(parte * tom, 255))
      const contornos = le(caminho).map((contorno) =>
        contorno.map(([x, y]): Ponto => [(x * lado) / 100, (y * lado) / 100]),
      )
      for (let linha = 0; linha < lado; linha++) {
        const cobertura = cobre(contornos, linha, lado)
        cobertura?.forEach((parte, coluna) => {
          if (!parte) return
          const inicio = (linha * lado + coluna) * 3
          for (let i = 0; i < 3; i++) pontos[inicio + i] += (tinta[i] - pontos[inicio + i]) * Math.min(parte, 1)
        })
      }
    },
    png: () => escreve(pontos, lado),
  }
}

/** How much of each pixel of a row lies inside the outlines; undefined for an untouched row. */
function cobre(contornos: Ponto[][], linha: number, lado: number): Float32Array | undefined {
  let cobertura: Float32Array | undefined
  for (let passo = 0; passo < PASSOS; passo++) {
    const y = linha + (passo + 0.5) / PASSOS
    const cortes: number[] = []
    for (const contorno of contornos) {
      contorno.forEach(([x1, y1], indice) => {
        const [x2, y2] = contorno[(indice + 1) % contorno.length]
        if (y1 <= y !== y2 <= y) cortes.push(x1 + ((y - y1) / (y2 - y1)) * (x2 - x1))
      })
    }
    cortes.sort((a, b) => a - b)
    for (let i = 0; i + 1 < cortes.length; i += 2) {
      cobertura ??= new Float32Array(lado)
      const [inicio, fim] = [Math.max(cortes[i], 0), Math.min(cortes[i + 1], lado)]
      for (let x = Math.floor(inicio); x < fim; x++) {
        cobertura[x] += (Math.min(fim, x + 1) - Math.max(inicio, x)) / PASSOS
      }
    }
  }
  return cobertura
}

function le(caminho: string): Ponto[][] {
  const contornos: Ponto[][] = []
  for (const [, letra, numeros] of caminho.matchAll(/([MLQC])([^MLQCZ]*)/g)) {
    const valores = numeros
      .trim()
      .split(/[\s,]+/)
      .map(Number)
    const pares = valores.flatMap((x, i): Ponto[] => (i % 2 ? [] : [[x, valores[i + 1]]]))
    if (letra === 'M') contornos.push([])
    const contorno = contornos[contornos.length - 1]
    const ultimo = contorno[contorno.length - 1]
    if (letra === 'M' || letra === 'L') contorno.push(...pares)
    else for (let i = 1; i <= CURVA; i++) contorno.push(curva([ultimo, ...pares], i / CURVA))
  }
  return contornos
}

/** The point of a curve at `t`, by halving the way between its handles again and again. */
function curva(alcas: Ponto[], t: number): Ponto {
  if (alcas.length === 1) return alcas[0]
  return curva(
    alcas
      .slice(1)
      .map(([x, y], i): Ponto => [alcas[i][0] + (x - alcas[i][0]) * t, alcas[i][1] + (y - alcas[i][1]) * t]),
    t,
  )
}

function componentes(cor: string): number[] {
  return [1, 3, 5].map((inicio) => Number.parseInt(cor.slice(inicio, inicio + 2), 16))
}

function escreve(pontos: Uint8Array, lado: number): Uint8Array {
  const linhas = Buffer.alloc(lado * (lado * 3 + 1))
  for (let linha = 0; linha < lado; linha++) {
    linhas.set(pontos.subarray(linha * lado * 3, (linha + 1) * lado * 3), linha * (lado * 3 + 1) + 1)
  }
  const cabecalho = Buffer.alloc(13)
  cabecalho.writeUInt32BE(lado, 0)
  cabecalho.writeUInt32BE(lado, 4)
  cabecalho.set([8, 2], 8) // 8 bits each of red, green and blue
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    bloco('IHDR', cabecalho),
    bloco('IDAT', deflateSync(linhas)),
    bloco('IEND', Buffer.alloc(0)),
  ])
}

function bloco(tipo: string, dados: Buffer): Buffer {
  const corpo = Buffer.concat([Buffer.from(tipo), dados])
  const bordas = Buffer.alloc(8)
  bordas.writeUInt32BE(dados.length, 0)
  bordas.writeUInt32BE(crc32(corpo), 4)
  return Buffer.concat([bordas.subarray(0, 4), corpo, bordas.subarray(4)])
}
