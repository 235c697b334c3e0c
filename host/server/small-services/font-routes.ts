import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { HostService } from '../host-context';

const weights = { Regular: '400Regular', Medium: '500Medium', SemiBold: '600SemiBold', Bold: '700Bold' };

/** A free typeface with Cyrillic letters in place of the product's own, and the one that phones have. */
export const fonts: HostService = {
  name: 'fonts',
  register(app) {
    const { resolve } = createRequire(import.meta.url);
    app.get('/host/fonts/emoji.woff2', async (request) => {
      const file = resolve('twemoji-colr-font/twemoji.woff2');
      return request.body(new Uint8Array(await readFile(file)), 200, {
        'content-type': 'font/woff2',
        'cache-control': 'max-age=86400',
      });
    });
    // Whatever form the page asks for, a browser goes by the bytes that come.
    app.get('/host/fonts/*', async (request) => {
      const [, name] = /(Regular|Medium|SemiBold|Bold)\.woff2?$/.exec(request.req.path) ?? [];
      const weight = weights[name as keyof typeof weights];
      if (!weight) return request.notFound();
      try {
        const [font, family] = request.req.path.includes('/roboto/')
          ? ['roboto', 'Roboto']
          : ['onest', 'Onest'];
        const file = resolve(`@expo-google-fonts/${font}/${weight}/${family}_${weight}.ttf`);
        return request.body(new Uint8Array(await readFile(file)), 200, {
          'content-type': 'font/ttf',
          'cache-control': 'max-age=86400',
        });
      } catch {
        return request.notFound();
      }
    });
  },
};
