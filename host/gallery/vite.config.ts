import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vite';
import { refuseNewerSyntax, withoutTimings } from '../../scripts/build/targets.ts';

const fromRoot = (path: string) => fileURLToPath(new URL(`../../${path}`, import.meta.url));

/** The gallery of the controls is a page of its own, which works under any address. */
export default defineConfig({
  root: fromRoot('host/gallery'),
  base: './',
  resolve: { alias: { '@': fromRoot('src') } },
  build: {
    target: 'chrome87',
    outDir: fromRoot('dist/host/gallery'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 2000,
    rolldownOptions: { checks: withoutTimings, onLog: refuseNewerSyntax },
  },
});
