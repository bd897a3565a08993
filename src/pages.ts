import type { Component } from 'vue'

/** A page's file is its route path. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!**/components/**'])

export async function loadPage(path: string): Promise<Component> {
  const load = files[`.${path}.vue`] ?? (() => import('./pages/unbuilt.vue'))
  return (await load()).default
}
