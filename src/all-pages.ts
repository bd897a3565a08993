/** Every page, in a file of its own with the classes that they need: the first page is there without. */
import type { Component } from 'vue'
import './styles/pages.css'

/** A page's file is its route path. */
export const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!**/components/**'])
