/** An expression of the card's language, which follows the page's theme. */
const byTheme = (light: string, dark: string) => `@{appTheme == 'dark' ? '${dark}' : '${light}'}`;
/**
 * A background is a list of layers, here a single solid one.
 */
const fill = (light: string, dark: string) => [{ type: 'solid', color: byTheme(light, dark) }];
const fixed = (value: number) => ({ type: 'fixed', value });
const ask = (name: string, ...args: unknown[]) => ({
  log_id: name,
  url: `custom://${name}`,
  payload: { args },
});

/**
 * Nothing here depends on the origin, so these objects are made once and shared by all the
 * answers; changing them for one request would change the next.
 */
const words = [
  {
    type: 'text',
    text: 'Встречайтесь без переписки',
    font_family: 'title',
    font_size: 20,
    line_height: 26,
    font_weight: 'medium',
    text_color: byTheme('#1a1d23', '#eceef2'),
    margins: { top: 16, left: 16, right: 16 },
  },
  {
    type: 'text',
    text: 'Добавьте участников в событие — календарь покажет, когда все свободны, и\u00a0разошлёт приглашения.',
    font_family: 'text',
    font_size: 15,
    line_height: 21,
    text_color: byTheme('#565d6b', '#abb1be'),
    margins: { top: 4, left: 16, right: 16 },
  },
];

/**
 * The common part of both buttons, which add their own text and colors. Equal weights share the
 * row evenly. Spreading copies only the top level, so the paddings and the border are the same
 * objects in both.
 */
const button = {
  type: 'text',
  width: { type: 'match_parent', weight: 1 },
  font_family: 'button',
  font_size: 16,
  line_height: 20,
  font_weight: 'medium',
  text_alignment_horizontal: 'center',
  paddings: { top: 12, bottom: 12 },
  border: { corner_radius: 12 },
};

function describeButtons(helpUrl: string) {
  const later = {
    ...button,
    text: 'Позже',
    text_color: byTheme('#2558c4', '#93b4ff'),
    background: fill('#e6eeff', '#2d3d63'),
    actions: [ask('snooze')],
  };
  // A tap carries three actions: it reports the click, opens the help in a new window and
  // completes the promo. The other button only snoozes it.
  const more = {
    ...button,
    text: 'Подробнее',
    text_color: '#ffffff',
    background: fill('#2a5fd0', '#3b6fe0'),
    margins: { left: 8 },
    actions: [
      ask('vexor_send', 'promo_click', { i: '$id_promo' }),
      ask('window_open', helpUrl, '_blank'),
      ask('complete'),
    ],
  };
  const margins = { top: 16, left: 16, right: 16, bottom: 16 };
  return { type: 'container', orientation: 'horizontal', margins, items: [later, more] };
}

/** A card that floats over the foot of the calendar and tells of planning with others. */
export function describeTogetherPromo(origin: string) {
  // The name has to match a drawing: "close" and "dark" give promo/close-dark.svg, which the
  // picture service looks up under its own files.
  const getPicture = (name: string, theme: string) => `${origin}/host/img/promo/${name}-${theme}.svg`;
  const getPictures = (theme: string) => [getPicture('together', theme), getPicture('close', theme)];
  const image = (name: string) => ({
    type: 'image',
    image_url: byTheme(getPicture(name, 'light'), getPicture(name, 'dark')),
    scale: 'fit',
    placeholder_color: '#00000000',
  });
  // The items of an overlap container lie over one another, the later on top, so the close button
  // has to come after the picture.
  const head = {
    type: 'container',
    orientation: 'overlap',
    background: fill('#ebf1ff', '#232f4d'),
    items: [
      { ...image('together'), height: fixed(140), margins: { top: 8, bottom: 4 } },
      {
        ...image('close'),
        width: fixed(44),
        height: fixed(44),
        alignment_horizontal: 'right',
        margins: { top: 4, right: 4 },
        accessibility: { type: 'button', description: 'Закрыть' },
        actions: [ask('close')],
      },
    ],
  };
  const div = {
    type: 'container',
    background: fill('#ffffff', '#2a2e36'),
    border: { corner_radius: 20, stroke: { width: 1, color: byTheme('#dfe4ee', '#3a404b') } },
    items: [head, ...words, describeButtons(`${origin}/host/help/calendar`)],
  };

  // The variable must keep the name appTheme, which the expressions of byTheme compare with
  // 'dark'. It starts as "light". The pictures of both themes are listed for preloading, since the
  // expressions can switch between them later.
  return {
    json: {
      card: {
        log_id: 'together',
        variables: [{ name: 'appTheme', type: 'string', value: 'light' }],
        states: [{ state_id: 0, div }],
      },
    },
    preloadImages: { light: getPictures('light'), dark: getPictures('dark') },
    rootStyle: {
      position: 'fixed',
      inset: 'auto 8px 8px',
      maxWidth: '400px',
      margin: '0 auto',
      borderRadius: '20px',
      boxShadow: '0 0 40px rgba(10, 16, 32, 0.24)',
      filter: 'var(--nocode-3promo-modal-filter)',
    },
    skipUpdatePosition: true,
  };
}
