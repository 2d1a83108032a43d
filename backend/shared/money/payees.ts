import QRCode from 'qrcode'

/** QR codes of the simulated accounts to which users transfer money. */
export const payeeCodes = await Promise.all(
  ['微信', '支付宝'].map(async (name) => ({
    name,
    tupian: await QRCode.toDataURL(`Novaru ${name} 模拟收款`, { margin: 1, width: 360 }),
  })),
)
export const payeeAccounts = [{ name: 'Novaru 模拟收款', kaihu: '6200 0000 0000 0000', yinhangka: '模拟银行 苏州支行' }]
