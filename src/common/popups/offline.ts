import { toast } from './toasts'

/** Said by whoever has asked for something and got no reply: the request layer leaves that to them. */
export const sayOffline = () => toast('网络异常，请稍后重试')
