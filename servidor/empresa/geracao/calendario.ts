/** Days counted from the company's today, written as the downloads carry them: local time without a zone. */
export interface Calendario {
  /** `2026-03-10T00:00:00`; 0 is today, -1 yesterday. */
  dia(distancia: number): string
  hora(distancia: number, hora: number, minuto: number): string
  /** 0 Sunday to 6 Saturday. */
  diaSemana(distancia: number): number
  /** Distances of the first and last day of a month; 0 is this month, -1 the one before. */
  mes(distancia: number): { primeiro: number; ultimo: number }
}

const DIA = 86_400_000

export function criaCalendario(hoje: Date): Calendario {
  // Days are counted in UTC, where none is shorter or longer than another.
  const inicio = Date.UTC(hoje.getFullYear(), hoje.getMonth(), hoje.getDate())
  const texto = (distancia: number) => new Date(inicio + distancia * DIA).toISOString().slice(0, 11)
  const distanciaDe = (mes: number, dia: number) =>
    (Date.UTC(hoje.getFullYear(), hoje.getMonth() + mes, dia) - inicio) / DIA
  return {
    dia: (distancia) => `${texto(distancia)}00:00:00`,
    hora: (distancia, ...partes) =>
      `${texto(distancia)}${partes.map((parte) => String(parte).padStart(2, '0')).join(':')}:00`,
    diaSemana: (distancia) => new Date(inicio + distancia * DIA).getUTCDay(),
    mes: (distancia) => ({ primeiro: distanciaDe(distancia, 1), ultimo: distanciaDe(distancia + 1, 0) }),
  }
}
