/** Whoever sells takes the money from the customer, by a scanned code or a proved transfer, and never pays. */
export const NOT_AT_TILL = ['money', 'wechat_app', 'wechat_applets', 'alipay_app']
