import type { Context } from 'hono';
import type { HostContext, HostService } from '../server/host-context';

/** Where the document sends statistics; the second only while the native side has told the page nothing. */
const radarPaths = ['/host/api/utils/vexor', '/api/v1/utils/vexor'];

/** Takes the page's statistics, also the one that tells that they cannot be sent, and gives out rules for errors. */
export const radarService: HostService = {
  name: 'statistics',
  register(app, context) {
    for (const path of radarPaths) {
      app.post(`${path}/batch`, async (request) => {
        const batch = new URLSearchParams(await request.req.text()).get('batch') ?? '[]';
        const records: Record<string, string>[] = JSON.parse(batch);
        for (const record of records) note(context, request, record);
        return request.json({});
      });
    }

    // The second is the single hit of a document that only redirects.
    app.on('GET', ['/host/radar-failed', '/host/api/utils/vexor/update'], (request) => {
      note(context, request, {});
      return request.json({});
    });

    // A fault of the kind "body" puts other rules in their place.
    app.get('/host/presets/:name', (request) =>
      request.body('coreLogger.__hmr();', 200, {
        'content-type': 'text/javascript; charset=utf-8',
        'cache-control': 'no-store',
      }),
    );
  },
};

/** What describes the page and the user stands in the address, once for the whole batch. */
function note(context: HostContext, request: Context, record: Record<string, string>): void {
  const { t = '', ...texts } = { ...request.req.query(), ...record };
  const fields = Object.entries(texts).map(([name, text]) => [name, readValue(name, text)]);
  context.sessionOf(request).journal.add({
    kind: 'statistic',
    at: Date.now(),
    name: t,
    fields: Object.fromEntries(fields),
  });
}

function readValue(name: string, text: string): unknown {
  if (name === 'i') {
    const measures = text.split(',').filter(Boolean);
    return Object.fromEntries(
      measures.map((measure) => [measure.replace(/:[^:]*$/, ''), Number(measure.split(':').pop())]),
    );
  }
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
