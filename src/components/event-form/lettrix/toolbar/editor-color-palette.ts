/**
 * Lists the colours offered for text and highlight, each with the colour of the check mark drawn
 * over its swatch. The picker shows them in this order and uses the colour as the key, so none may
 * appear twice.
 */
const ON_DARK = '#FFFFFF';
/**
 * For pale swatches, white among them, on which a white check mark would be lost.
 */
const ON_PALE = '#2C2D2E';

/**
 * Shared with the text colour button, which looks for it in the selection. It must keep the form
 * of the other entries, since "#FFFFFF" is the same colour but not an equal string.
 */
export const WHITE = 'rgb(255, 255, 255)';

/** These go into the saved text, and so are the same in every theme. They are compared as they are written. */
export const EDITOR_COLOR_PALETTE: readonly { color: string; activeColor: string }[] = [
  { color: 'rgb(0, 0, 0)', activeColor: ON_DARK },
  { color: 'rgb(88, 50, 143)', activeColor: ON_DARK },
  { color: 'rgb(42, 60, 121)', activeColor: ON_DARK },
  { color: 'rgb(31, 92, 35)', activeColor: ON_DARK },
  { color: 'rgb(122, 41, 41)', activeColor: ON_DARK },
  { color: 'rgb(190, 91, 23)', activeColor: ON_DARK },
  { color: 'rgb(195, 153, 0)', activeColor: ON_DARK },
  { color: 'rgb(115, 112, 112)', activeColor: ON_DARK },
  { color: 'rgb(136, 80, 254)', activeColor: ON_DARK },
  { color: 'rgb(0, 95, 249)', activeColor: ON_DARK },
  { color: 'rgb(99, 177, 103)', activeColor: ON_DARK },
  { color: 'rgb(247, 114, 114)', activeColor: ON_DARK },
  { color: 'rgb(255, 168, 112)', activeColor: ON_DARK },
  { color: 'rgb(255, 212, 59)', activeColor: ON_DARK },
  { color: 'rgb(217, 217, 217)', activeColor: ON_PALE },
  { color: 'rgb(227, 204, 255)', activeColor: ON_PALE },
  { color: 'rgb(214, 228, 255)', activeColor: ON_PALE },
  { color: 'rgb(215, 243, 217)', activeColor: ON_PALE },
  { color: 'rgb(252, 207, 207)', activeColor: ON_PALE },
  { color: 'rgb(255, 220, 194)', activeColor: ON_PALE },
  { color: 'rgb(255, 243, 204)', activeColor: ON_PALE },
  { color: WHITE, activeColor: ON_PALE },
  { color: 'rgb(234, 57, 247)', activeColor: ON_DARK },
  { color: 'rgb(1, 255, 255)', activeColor: ON_DARK },
  { color: 'rgb(117, 250, 76)', activeColor: ON_DARK },
  { color: 'rgb(255, 0, 0)', activeColor: ON_DARK },
  { color: 'rgb(255, 127, 0)', activeColor: ON_DARK },
  { color: 'rgb(255, 255, 1)', activeColor: ON_PALE },
];
