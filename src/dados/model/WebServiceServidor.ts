/** Which servers a profile uses (`webServiceServidor`). */
export const WebServiceServidor = {
  PRODUCAO: 1,
  DESENVOLVIMENTO: 2,
} as const
export type WebServiceServidor = (typeof WebServiceServidor)[keyof typeof WebServiceServidor]
