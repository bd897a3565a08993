import { toast } from './notices'

/** The small shared operations that nearly every page uses. */
export const $t = { toast }
