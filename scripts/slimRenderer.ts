import type { Plugin } from 'vite';

/** Parts that the renderer loads by itself in a page (its own touch, accessibility and page elements); the engine has its own. */
const UNUSED = /pixi\.js\/lib\/environment-(browser\/browserAll|webworker\/webworkerAll)\.mjs$/;

/** Leaves out what the drawing library would bring along for pages and workers. */
export function slimRenderer(): Plugin {
  return { name: 'slim-renderer', load: id => (UNUSED.test(id) ? 'export {};' : null) };
}
