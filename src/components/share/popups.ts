import { ahead } from '@/common'

export const shareSheet = ahead(() => import('./share-sheet.vue'))
export const posterPopup = () => import('./poster-popup.vue')
