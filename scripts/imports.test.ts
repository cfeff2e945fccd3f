/*
 * Fails when files in `src` and `sandbox` import one another in a circle. From each file
 * `findCircle` follows the imports that `importsOf` reads from the text, depth first. Files found
 * free of circles are shared between the walks, so none is searched twice.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { posix } from 'node:path'
import { expect, it } from 'vitest'

const files = new Set(
  ['src', 'sandbox']
    .flatMap(folder => readdirSync(folder, { recursive: true }).map(file => `${folder}/${file}`.replaceAll('\\', '/')))
    .filter(file => /(?<!\.test)\.(ts|vue)$/.test(file)),
)

/** Imports of types alone do not count: they are gone when the code runs. */
const IMPORT = /^(?:import|export) (?!type )(?:[^'=]*? from )?'((?:\.|@\/)[^']*)'/gm

function importsOf(file: string) {
  const paths = [...readFileSync(file, 'utf8').matchAll(IMPORT)].map(([, path]) =>
    path.startsWith('@/') ? path.replace('@', 'src') : posix.join(posix.dirname(file), path),
  )
  // Tries the path as written, then as a `.ts` file, then as a folder; what is not in `files`
  // drops out.
  return paths.flatMap(path => [path, `${path}.ts`, `${path}/index.ts`].find(name => files.has(name)) ?? [])
}

const withoutCircle = new Set<string>()

function findCircle(file: string, importers: string[] = []): string[] | undefined {
  // Cuts off the way that led to the circle: importers a, b, c and file b give b, c, b.
  if (importers.includes(file)) return [...importers.slice(importers.indexOf(file)), file]
  if (withoutCircle.has(file)) return
  for (const imported of importsOf(file)) {
    const circle = findCircle(imported, [...importers, file])
    if (circle) return circle
  }
  // Only reached when all imports of the file have been searched without finding a circle.
  withoutCircle.add(file)
}

it('no files import one another in a circle', () => {
  for (const file of files) expect(findCircle(file)).toBeUndefined()
})
