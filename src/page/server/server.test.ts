/*
 * Asks a freshly started page server for whole documents and checks what a browser or the engine
 * would get back. Each test passes an address and engine variables through get, then reads the
 * answer as a parsed document, as JSON or as raw text. The server lives in a global that
 * startServer replaces, so tests share no modules, but within one test all requests reach the same
 * runtime. Several tests rely on that to show what one request leaves behind for the next.
 */
import { Script } from 'node:vm';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ask, parseDocument, startServer, toVariables, withFlags } from './testing/start-server';

let get: Awaited<ReturnType<typeof startServer>>;

// Starting anew resets the module registry, so a test may change the project's configuration
// without touching the next one. The long timeout leaves room for importing the server's modules
// again each time.
beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  get = await startServer();
}, 120_000);
// The stubs must last until the test is over, because every request looks up the global parvo
// again.
afterEach(() => void vi.unstubAllGlobals());

/**
 * Cuts the address out of the refresh tag: "0;URL='/?c=1'" becomes "/?c=1". A document without the
 * tag gives undefined, which the tests use to state that nobody is redirected.
 */
const getRedirect = (html: string) =>
  parseDocument(html).list('meta[http-equiv=refresh]', 'content')[0]?.slice("0;URL='".length, -1);

describe('the document', () => {
  it('names the files of the entry and of the first screen, and lets each pass the policy', () => {
    const { list } = parseDocument(get('/'));
    const toUrl = (file: string) => `/bundles/chronel/ru_RU/static/${file}`;
    // The entry's files come first, then those of the TouchApp chunk; the chunk called Other must
    // not appear. js/shell.js belongs to two chunks and is expected as a modulepreload below,
    // while js/touch.js is only preloaded.
    const files = ['js/app.js', 'css/app.css', 'js/shell.js', 'js/touch.js?v=1', 'css/touch.css'];
    expect(list('link[rel$=preload]', 'href')).toEqual(files.map(toUrl));
    expect(list('link[rel=modulepreload]', 'href')).toEqual(['js/app.js', 'js/shell.js'].map(toUrl));
    // An element without a nonce would add null to the set and fail the comparison. The expected
    // value is a server-side include directive, still unfilled at this point.
    expect(new Set(list('script, style, link', 'nonce'))).toEqual(
      new Set(["<!--# echo var='request_id' -->"]),
    );
    expect(new Set(list('script, link', 'crossorigin'))).toEqual(new Set(['anonymous']));
  });

  it('of the package asks the native side first, checks its scripts last, and has no nonces', async () => {
    expect(parseDocument(get('/')).list('script', 'id').slice(0, 3)).toEqual([
      '__user-keeper__',
      '__clnd-config-features__',
      '__create-clnd-config-features__',
    ]);
    // This second start replaces the global that get also uses, so the web document has to be
    // fetched before it.
    const { list, json } = parseDocument((await startServer('android'))('/?source=widgets'));
    const ids = list('script', 'id');
    expect(ids.slice(0, 3)).toEqual([
      '__user-keeper__',
      '__offline-bundle-cfg-init__',
      '__default-features__',
    ]);
    expect(ids.pop()).toBe('__scripts-loading-checker__');
    expect(list('[nonce]', 'nonce')).toEqual([]);
    // The address names widgets, yet the packaged document is expected to keep touch.
    expect(json('__clnd-config__').appSource).toBe('touch');
  });

  // Each row gives the variables, the base address of the bundles, the tracer's environment and
  // the telemetry project. The last row shows that a TestServer value of "yes" does not make a
  // test server: it gets the production environment and the CDN address.
  it.each([
    [{ IsLocalServer: 1 }, '/', 'local', 'dev_chronel'],
    [{ IsTestServer: 'true' }, '/bundles/calendar/chronel/master/static/', 'development', 'dev_chronel'],
    [
      { TestServer: 1, raw_livrac: '{"server":{"type":"alphatest"}}' },
      '/bundles/chronel/ru_RU/static/',
      'staging',
      'chronel',
    ],
    [
      { TestServer: 'yes', ...withFlags({ staticHost: 'https://cdn.example/', staticPath: 'pkgs' }) },
      'https://cdn.example/pkgs/chronel/ru_RU/static/',
      'production',
      'chronel',
    ],
  ])('follows the kind of server: %o', (variables, staticBaseUrl, environment, project) => {
    const { json, list } = parseDocument(get('/', variables));
    expect(json('__app_config__').staticBaseUrl).toBe(staticBaseUrl);
    expect(json('__tracer_config__').environment).toBe(environment);
    expect(json('__vexor_config__').defaultParams.p).toBe(project);
    // A local server writes no preloads at all.
    expect(list('link[rel=preload]', 'href').length > 0).toBe(environment !== 'local');
  });

  it.each([
    [
      '/',
      'theme-light left-nav is-touch mail-scrollbar headline-enabled',
      ['leftnav', 'offline-identifier-root', 'headline', '__ROOT__'],
    ],
    [
      '/?source=bralden-superapp&theme=dark',
      'theme-dark left-nav is-touch mail-scrollbar',
      ['offline-identifier-root', '__ROOT__'],
    ],
  ])("has the portal's frame unless a super-app has its own: %s", (path, bodyClass, ids) => {
    // Both flags are on in both rows, so the missing navigation and headline of the second row
    // come from its address alone.
    const { list } = parseDocument(get(path, withFlags({ 'left-nav': true, 'headline-enabled': true })));
    expect(list('body', 'class')).toEqual([bodyClass]);
    expect(list('.application-mail__overlay > div', 'id')).toEqual(ids);
  });

  it('takes flags from each source in turn, and from the address only where that is allowed', () => {
    // Every call already has two rival values, "table" from the feature table and "address" from
    // the query. The given variables are spread last, and withFlags in them replaces the whole
    // table, which is why the third case repeats the title.
    const title = (variables: object) =>
      parseDocument(
        get('/?ftrs=project-title:address', { ...withFlags({ 'project-title': 'table' }), ...variables }),
      ).document.title;
    const raw_ostrel = '{"Config":{"project-title":"remote"}}';
    // Broken JSON falls back to the table, remote values beat the table unless a flag disables
    // them, and paid options beat remote values. The address counts only with FtrsChecked, and
    // even then the extra configuration wins over it.
    expect([
      title({ raw_ostrel: '{bad' }),
      title({ raw_ostrel }),
      title({ raw_ostrel, ...withFlags({ 'project-title': 'table', 'ostrel-disabled': true }) }),
      title({ raw_ostrel, b2b_paid_options: '{"project-title":"admin"}' }),
      title({ raw_ostrel, FtrsChecked: 1 }),
      title({ FtrsChecked: 1, raw_ostrel: '{"ExtraConfig":{"config":{"project-title":"extra"}}}' }),
    ]).toEqual(['table', 'remote', 'table', 'admin', 'address', 'extra']);
  });

  it("keeps what the engine's own flags and names say as it is written", () => {
    const { document, json } = parseDocument(
      get('/', { FEATURES: "project-title:R&D's", UserTheme: "R&D's" }),
    );
    // The values are read back after parsing, so proper escaping leaves no trace, while escaping
    // twice would show up as an entity in the text.
    expect([
      document.title,
      json('__app_config__').features.inline,
      json('__SSR_DATA__').props.themeInfo.themeId,
    ]).toEqual(["R&D's", "project-title:R&D's", "R&D's"]);
  });

  // In the fourth row toVariables splits the path at its second question mark, so no GET_email is
  // set and the address carries the email only inside CurrentURL. An email in the address that
  // differs from the signed-in one leaves the user out altogether.
  it.each([
    ['/', { ActiveEmail: 'a' }, { activeEmail: 'a' }],
    ['/?email=b', { ActiveEmail: 'a' }, undefined],
    ['/?email=b', {}, undefined],
    ['/?back=/day?a&email=b', { ActiveEmail: 'a' }, undefined],
    ['/', {}, undefined],
  ])('names the signed-in user, and nobody from the address: %s with %o', (path, variables, user) => {
    expect(parseDocument(get(path, variables)).json('__SSR_DATA__').props.user).toEqual(user);
  });

  it.each(['https://img.example/c', 'https://img.example/c/'])(
    'shows those who share a link a picture from %s',
    (base) => {
      // The two bases differ only in their closing slash, and both must lead to the same picture
      // address.
      const flags = { 'is-open-graph-enabled': true, 'base-static-imgs2-url': base };
      expect(parseDocument(get('/', withFlags(flags))).list('meta[property="og:image"]', 'content')).toEqual([
        'https://img.example/c/open-graph/og-image.png',
      ]);
    },
  );

  it('of a project without a template of its own locks the descriptors, unless a flag forbids it', async () => {
    // Imported here and not at the top, because only an import after startServer yields the same
    // module instance that the running server uses.
    const { calendarProjectConfig } = await import('./calendar/calendar-project-config');
    calendarProjectConfig.pageTemplate = undefined;
    const ids = (flags: object) => parseDocument(get('/', withFlags(flags))).list('body > [id]', 'id');
    expect(ids({}).slice(0, 2)).toEqual(['__lock-descriptor__', '__ROOT__']);
    expect(ids({ 'lock-get-own-property-descriptor-disabled': true })[0]).toBe('__ROOT__');
  });

  it("hands on the user's helpers and region, and tells the portal of the doodle", () => {
    const helper = { index: '7', state: '1', time: '5', count_close: '0', count_show: '2' };
    // The record is built by hand and kept, because the server writes into it and the last
    // expectation reads those entries.
    const variables = toVariables('/', {
      ...withFlags({ 'crossnav-enabled': true }),
      ...Object.fromEntries(Object.entries(helper).map(([name, value]) => [`Helpers_1_${name}`, value])),
      Helpers_Items: '1',
      SlotRegionID: '70',
      TimezoneOffset: 'none',
      SLOT_757699: '{"href":"/h","title":"T","dark_theme_src":"d","light_theme_src":"l"}',
    });
    const { props } = parseDocument(ask(variables)).json('__SSR_DATA__');
    // The engine hands over text only: state "1" becomes true, time and the counters become
    // numbers, and index stays text.
    expect(props.api_v1_helpers).toEqual({
      data: [{ index: '7', state: true, time: 5, count: { close: 0, show: 2 } }],
    });
    expect(props.currentUserRegion).toEqual({ regionId: 70 });
    expect(variables).toMatchObject({ _SITEID: '179', PH_IsCrossNav: '1', PH_crossNavLogoHref: '/h' });
  });
});

describe('hostile values', () => {
  // One text that holds what could end an attribute, a script string, a script, a style or a
  // title, plus an include directive and "$&", which String.replace expands in a replacement.
  const hostile = `o'b&"\\\n$FONT$&</script></style></title><!--#x--><svg/onload=alert(1)>`;
  // Whitespace, "&" and "#" are removed because they would split the query, the list of flags or
  // the address, and the rest of the text would never arrive.
  const inAddress = hostile.replace(/[\s&#]/g, '');
  const query = ['email', 'theme', 'source', 'utm_source', 'dwhsplit']
    .map((name) => `${name}=${inAddress}`)
    .join('&');
  const variables = Object.fromEntries(
    ['ActiveEmail', 'AuthCSRFToken', 'UserTheme', '__HEADER_COOKIE', '__HEADER_USER_AGENT'].map((name) => [
      name,
      hostile,
    ]),
  );
  const ftrs = [
    'project-title',
    'calendar-default-color',
    'fonts-path',
    'preconnect-domains',
    'default-source',
  ]
    .map((name) => `${name}:${inAddress}`)
    .join(' ');

  // Four documents reached by different routes. The first also takes its flags from the address,
  // which needs FtrsChecked.
  it.each([
    ['the calendar', `/?${query}`, { FtrsChecked: 1, GET_ftrs: ftrs }],
    [
      'a shared calendar',
      `/shared-calendar/"><svg>?${query}`,
      withFlags({ 'sharing-calendar-with-no-auth-enabled': true }),
    ],
    ['a redirect', `/shared-calendar/x?${query}`, {}],
    [
      'the sign-on',
      `/?source=zuntal&a=${inAddress}`,
      { NoAuth: '1', ...withFlags({ 'enable-zuntal-sso': true }) },
    ],
  ])('stay text in %s', (_name, path, more) => {
    const html = get(path, { ...variables, ...more });
    const { document } = parseDocument(html);
    expect(document.querySelector('svg, [onload]')).toBeNull();
    // Include directives are recognised in the raw text, so this looks at the string and not at
    // the parsed document.
    expect(html).not.toContain('<!--#x');
    for (const { type, text } of document.querySelectorAll('script')) {
      // Creating a Script compiles it without running it, so a value that breaks out of its string
      // literal shows up as a syntax error.
      expect(() => (type === 'application/json' ? JSON.parse(text) : new Script(text))).not.toThrow();
    }
  });

  it('an address reaches the keeper and the counter as it is', () => {
    const { document } = parseDocument(get('/', variables));
    const window = { coreKeeper: { init: vi.fn() }, _topkorvalo: [] };
    for (const { id, text } of document.querySelectorAll('script')) {
      // Only the two scripts that receive the user's address are run, since the context offers
      // nothing but window and document.
      if (id !== '__core-keeper-init__' && !text.includes('setUserID')) continue;
      new Script(text).runInNewContext({ window, document });
    }
    expect(window.coreKeeper.init).toHaveBeenCalledWith({ timespent: { section: 'main', login: hostile } });
    expect(window._topkorvalo).toMatchObject([{ id: '1000001', userid: hostile }, { type: 'pageView' }]);
  });
});

it('nothing of a request is seen by the next', () => {
  // The same plain request is repeated at the end, after a request with broken configuration and a
  // personal one; any leftover would make the two texts differ.
  const plain = get('/');
  get('/', { raw_livrac: '{bad' });
  const personal = get('/?theme=dark', {
    ...withFlags({ 'project-title': 'Anna', 'tracer-meta-x': 1, 'mc-cdn-retry': true }),
    ActiveEmail: 'anna@korvalo.example',
    raw_livrac: '{"flags":{"7":"seen"}}',
    TestServer: 1,
    SLOT_71734: 'of Anna',
  });
  // Proves that the personal request took effect, without which the final comparison would show
  // nothing.
  expect(parseDocument(personal).json('__SSR_DATA__').props.flags).toEqual({ 7: 'seen' });
  expect(JSON.parse(get('/?showvars=100500', { TestServer: 1, SLOT_3382: 'own' })).slots).toEqual({
    3382: 'own',
  });
  expect(get('/')).toBe(plain);
});

describe('visitors are led elsewhere', () => {
  // Both entries matter: the fourth row below has NoAuth without the flag and stays on the page.
  const signedOut = { NoAuth: '1', ...withFlags({ 'ssr-redirect-unauth': true }) };
  const page = (path: string) => encodeURIComponent(`https://calendar.korvalo.example${path}`);

  // An x-email that equals the signed-in address after decoding changes nothing; another one leads
  // to the sign-in page. The return address then loses x-email but keeps c=1.
  it.each([
    ['/', signedOut, 'https://portal.korvalo.example/calendar'],
    ['/?nolanding=1', signedOut, `https://account.korvalo.example/login?page=${page('/?nolanding=1')}`],
    ['/?source=bralden-superapp&x-email=b', signedOut, undefined],
    ['/', { NoAuth: '1' }, undefined],
    ['/?x-email=a%26b', { ActiveEmail: 'a&b' }, undefined],
    [
      '/day?x-email=b&c=1',
      { ActiveEmail: 'a' },
      `https://auth.korvalo.example/cgi-bin/auth?Login=b&Page=${page('/day?c=1')}`,
    ],
    ['/shared-calendar/abc?c=1', {}, '/?c=1'],
  ])('%s with %o', (path, variables, destination) => {
    expect(getRedirect(get(path, variables))).toBe(destination);
  });

  it('but one of the messenger gets the document that signs them in', () => {
    const html = get('/?source=zuntal', {
      NoAuth: '1',
      AuthCSRFToken: 'act',
      ...withFlags({ 'enable-zuntal-sso': true }),
    });
    const { list, json } = parseDocument(html);
    expect(list('script', 'id').slice(-2)).toEqual(['__zuntal-bridge__', '__zuntal-auth__']);
    // The body holds no element with an id, so there is no root for the calendar to be drawn into.
    expect(list('body *', 'id')).toEqual([]);
    expect(json('__SSR_DATA__').props.pageOptions.pageTemplateExtraParams.actToken).toBe('act');
  });
});

describe('endpoints', () => {
  // A slot being filled is not enough: 342937 has a value and still answers 404. An x-email that
  // does not match gives a 401 with the sign-in address as JSON instead of a redirect document.
  it.each([
    ['/build-info', {}, { buildInfo: { build: 'undefined', buildTime: null } }],
    ['/themes/757699', { SLOT_757699: '{"a":1}' }, { a: 1 }],
    ['/themes/757699', {}, {}],
    ['/themes/342937', { SLOT_342937: '{"secret":1}' }, { status: 404 }],
    ['/themes/757699?x-email=b', {}, { status: 401, redirect: expect.stringContaining('Login=b') }],
  ])('%s with %o', (path, variables, answer) => {
    expect(JSON.parse(get(path, variables))).toEqual(answer);
  });

  it('a test server alone tells its variables', () => {
    const path = "/parvo-query.json?ctx.get('HOST'),ctx.nosuch,<b>";
    // The path contains a tag, so its characters have to be escaped inside the JSON, which must
    // still parse.
    const text = get(path, { TestServer: 1 });
    expect(text).not.toContain('<');
    expect(JSON.parse(text)).toMatchObject({
      status: 'ok',
      result: {
        "ctx.get('HOST')": { value: 'calendar.korvalo.example' },
        'ctx.nosuch': { error: 'Unkonwn "nosuch" method' },
      },
    });
    expect(JSON.parse(get('/x/100500', { TestServer: 1 }))).toHaveProperty('HOST');
    // Without TestServer the same three addresses give an ordinary document.
    for (const asked of [path, '/x/100500', '/?showvars=100500'])
      expect(get(asked)).toMatch(/^<!DOCTYPE html>/);
  });
});

describe('failures', () => {
  // The last row has a valid host with a port and fails on its path, which ends in a cut-off
  // percent escape.
  it.each([
    ['/?x-email=b', `calendar.evil".example`],
    ['/?x-email=b', `x';url=//evil.example`],
    ['/?x-email=b', 'a@evil.example'],
    ['/?x-email=b', '127.0.0.1'],
    ['/?x-email=b', '127.0.0.1:8080'],
    ['/?x-email=b', 'calendar.korvalo.example:99999'],
    ['/?x-email=b', 'calendar.korvalo.999'],
    ['/', 'a b'],
    ['/%E0%A4%A', 'calendar.korvalo.example:443'],
  ])('%s at the host %j is no request to answer', (path, HOST) => {
    // ActiveEmail "a" against x-email "b" would otherwise lead to a redirect that carries the host
    // in its return address.
    expect(get(path, { HOST, ActiveEmail: 'a' })).toBe('<h2>PARVO NEXT: 400</h2>\n');
  });

  it('an unknown route tells nothing in production', () => {
    expect(get('/a b')).toBe('<h2>PARVO NEXT: 404</h2>\n');
    // The s flag lets the dots run across line breaks.
    expect(get('/a b<i>', { TestServer: 1 })).toMatch(
      /<h4>Request<\/h4>.*a b&lt;i&gt;.*<h4>Routes<\/h4>.*\[token]/s,
    );
  });

  it('a failing endpoint reaches the engine in production, and is explained with an encoded excerpt elsewhere', () => {
    vi.stubGlobal('__PARVO_NEXT_BUNDLE__', '<img>\n'.repeat(500));
    // "<b>" is no JSON, so reading the slot throws. In production the error passes through to the
    // caller.
    expect(() => get('/themes/757699', { SLOT_757699: '<b>' })).toThrow(SyntaxError);
    const { document } = parseDocument(get('/themes/757699', { SLOT_757699: '<b>', TestServer: 1 }));
    expect(document.querySelector('h1')?.textContent).toBe('🛑 Internal Error (parvo)');
    expect(document.querySelector('pre div')?.textContent).toBe('<img>');
    expect(document.querySelector('img, b')).toBeNull();
  });

  it('a page that cannot be drawn does the same', async () => {
    const { calendarProjectConfig } = await import('./calendar/calendar-project-config');
    // The error is thrown while the template is drawn, after the page's own data has been
    // prepared. An alpha server shows its message escaped, inside the page's error markup.
    calendarProjectConfig.pageTemplate = () => {
      throw new Error('<b>');
    };
    expect(() => get('/')).toThrow('<b>');
    expect(get('/', { IsAlphaServer: 1 })).toMatch(/id="__APP__"><h1>Internal Oops.*Error: &lt;b&gt;/);
  });
});
