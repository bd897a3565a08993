/** The app as it was built, with the demo backend on the same port. For tests and for measuring, not for the public. */
import type { Server } from 'node:http'
import { fileURLToPath } from 'node:url'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { handle } from './app'
import { attachMessaging } from './chat/messaging'

const root = fileURLToPath(new URL('../client', import.meta.url))
const site = new Hono()
site.all('/api/*', (context) => handle(context.req.raw))
site.get('*', serveStatic({ root }))
site.get('/assets/*', (context) => context.notFound())
site.get('*', serveStatic({ root, path: 'index.html' })) // the app's own addresses

const server = serve({ fetch: site.fetch, port: Number(process.env.PORT ?? 4173) }, ({ port }) =>
  console.log(`http://localhost:${port}/`),
)
attachMessaging(server as Server)
