/** By id. One without a colour shows the picture of its id. */
export const SAMPLE_THEMES = {
  t6000: { title: 'Светлая', colorized: '#ffffff' },
  t5000: { title: 'Тёмная', colorized: '#19191a' },
  sky: { colorized: '#9edbff' },
  mint: { colorized: '#97f3d4' },
  lilac: { colorized: '#b5b3fb' },
  hills: { title: 'Холмы' },
  night: { title: 'Ночь высоко в горах' },
};
