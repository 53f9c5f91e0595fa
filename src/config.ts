/**
 * Settings of the build. A company's own values come from a `.env.local` file or the build's environment; see the
 * README for the list.
 */
const ambiente: Record<string, string | undefined> = import.meta.env

export const CONFIG = {
  logoVorn: 'img/logo_vorn.png',
  logQuantidadeRegistros: 5,
  screenshotQuantidadeRegistros: 3,
  pdfQuantidadeRegistros: 5,
  webServiceVersao: 'v2',
  numeroControleVersao: 42,
  webServiceContexto: 'TVNKandoroWS',
  webServiceContextoDemo: 'demo_TVNKandoroWS',
  webServiceContextoTest: 'test_TVNKandoroWS',
  webServiceLogin: 'auth/login',
  webServiceLogout: 'auth/logout',
  webServiceDicionario: 'dicionario/estrutura',
  webServiceHostProducaoBlv: ambiente.VITE_HOST_PRODUCAO_BLV ?? '',
  webServiceHostProducaoKnd: ambiente.VITE_HOST_PRODUCAO_KND ?? '',
  webServiceHostDesenvolvimentoInterno: ambiente.VITE_HOST_DESENVOLVIMENTO_INTERNO ?? '',
  webServiceHostDesenvolvimentoExterno: ambiente.VITE_HOST_DESENVOLVIMENTO_EXTERNO ?? '',
  /** Scheme of the production hosts; the development hosts are always reached by http. */
  webServiceProtocoloProducao: ambiente.VITE_PROTOCOLO_PRODUCAO ?? 'https',
  /** Five characters by which an answer shows that it comes from the company's server. */
  webServiceMarcador: ambiente.VITE_MARCADOR_SERVIDOR ?? 'BLVKN',
  senhaDemonstracao: ambiente.VITE_SENHA_DEMONSTRACAO ?? '',
  /** "salt:digest" of the restricted area's password; without it the area stays closed. */
  senhaAreaRestrita: ambiente.VITE_SENHA_AREA_RESTRITA ?? '',
  suporteEmail: ambiente.VITE_SUPORTE_EMAIL ?? '',
  suporteCopias: (ambiente.VITE_SUPORTE_COPIAS ?? '').split(',').filter(Boolean),
  enderecoAjuda: ambiente.VITE_ENDERECO_AJUDA ?? '',
  enderecoConsultaCnpj: ambiente.VITE_ENDERECO_CONSULTA_CNPJ ?? '',
  enderecoLojaAplicativo: ambiente.VITE_ENDERECO_LOJA_APLICATIVO ?? '',
  chaveGoogleMaps: ambiente.VITE_CHAVE_GOOGLE_MAPS ?? '',
}
