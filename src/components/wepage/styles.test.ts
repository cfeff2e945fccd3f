import { expect, it } from 'vitest'
import { optimizeImage, transferStyles, underBar } from './styles'

it('reads numbers as rpx and empty settings as their defaults', () => {
  const published = {
    paddingTop: '20',
    width: '',
    height: 0,
    zIndex: '' as never,
    fontSize: '12px',
    margin: '0 24rpx',
    left: '-7.5',
    color: '#333',
    flex: 1,
    textAlign: '' as never,
  }
  expect(transferStyles(published)).toEqual({
    paddingTop: '0.2rem',
    width: 'auto',
    height: '0rem',
    zIndex: 1,
    fontSize: 'max(var(--smallest), 12px)',
    margin: '0 0.24rem',
    left: '-0.075rem',
    color: '#333',
    flex: 1,
    textAlign: '',
  })
  expect(transferStyles(null)).toEqual({})
})

const quality = 'x-oss-process=image/quality,Q_80'
it.each([
  ['https://a.cn/b.png', `https://a.cn/b.png?${quality}`],
  ['https://a.cn/b.jpg?v=1', `https://a.cn/b.jpg?v=1&${quality}`],
  ['https://a.cn/b.webp', 'https://a.cn/b.webp'],
  ['https://a.cn/b.PNG', 'https://a.cn/b.PNG'],
  ['https://a.cn/(1).gif?x=.png', 'https://a.cn/(1).gif?x=.png'],
])('asks for a light copy of %s', (address, light) => {
  expect(optimizeImage(address)).toBe(light)
  expect(transferStyles({ backgroundImage: address })).toEqual({ backgroundImage: `url("${light}")` })
})

it('leaves other backgrounds and the place under the bar as they are', () => {
  const backgroundImage = 'linear-gradient(#fff, #000)'
  expect(transferStyles({ backgroundImage })).toEqual({ backgroundImage })
  expect([underBar('0.2rem'), underBar('auto'), underBar()]).toEqual([
    'calc(var(--status-bar) + 44px + 0.2rem)',
    'calc(var(--status-bar) + 44px)',
    'calc(var(--status-bar) + 44px)',
  ])
})
