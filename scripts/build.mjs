import { execSync } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'

/** Builds the app when a source is newer than the last build. */
const newest = (paths) =>
  Math.max(
    ...paths.flatMap((path) =>
      statSync(path).isDirectory()
        ? readdirSync(path, { recursive: true, encoding: 'utf8' }).map((file) => statSync(`${path}/${file}`).mtimeMs)
        : [statSync(path).mtimeMs],
    ),
  )
const built = existsSync('dist/index.html') ? statSync('dist/index.html').mtimeMs : 0
const sources = ['src', 'public', 'hybrid', 'build', 'index.html', 'vite.config.ts', 'package-lock.json', '.env']
if (newest(sources.filter((path) => existsSync(path))) > built) {
  execSync('npx vite build --logLevel warn', { stdio: 'inherit' })
}
