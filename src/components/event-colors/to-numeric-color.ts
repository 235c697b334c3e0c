import { parseColor } from './rgba';

/** "teal" or "hsl(180, 100%, 25%)" in a notation that can be reckoned with. A canvas knows them all. */
export function toNumericColor(text: string): string {
  const canvas = parseColor(text) ? null : document.createElement('canvas').getContext('2d');
  if (!canvas) return text;
  canvas.fillStyle = text;
  return String(canvas.fillStyle);
}
