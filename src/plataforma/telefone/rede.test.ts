import { type ConnectionStatus, Network } from '@capacitor/network'
import { expect, it, onTestFinished, vi } from 'vitest'
import { redeTelefone } from './rede'

vi.mock('@capacitor/network', () => ({ Network: { getStatus: vi.fn(), addListener: vi.fn() } }))

const WIFI: ConnectionStatus = { connected: true, connectionType: 'wifi' }
const SEM_REDE: ConnectionStatus = { connected: false, connectionType: 'none' }

it('a phone that was unlocked, or comes back from another app, soon knows its network without being told', async () => {
  vi.useFakeTimers({ toFake: ['setInterval'] })
  vi.stubGlobal('document', new EventTarget())
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals())
  vi.mocked(Network.getStatus).mockResolvedValue(WIFI)
  const rede = await redeTelefone()
  const [, avisa] = vi.mocked(Network.addListener).mock.lastCall as [string, (estado: ConnectionStatus) => void]

  avisa(SEM_REDE)
  expect(rede.conectada()).toBe(false)
  await vi.advanceTimersByTimeAsync(2000)
  expect([rede.conectada(), rede.tipo()]).toEqual([true, 'wifi'])

  vi.mocked(Network.getStatus).mockResolvedValue(SEM_REDE)
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(0)
  expect(rede.conectada()).toBe(false)
})
