/*
 * Builds a rotating ring as an SVG circle seen through a mask of turned grey squares, with its own
 * style element inside the returned box, so removing the box removes everything.
 */
import { createStyleElement } from '@/foundation/page';

const TAIL_STEPS = 120;

/** Each square covers the ones before it but for a sliver, so the ring fades along its length. */
function drawTailMask(): string {
  return Array.from({ length: TAIL_STEPS }, (_, step) => {
    // Grey runs from 2 at step 0 to 240 at step 119, while the angle goes from -146 to 92 degrees.
    const grey = 2 + 2 * step;
    return `<rect width="32" height="32" fill="rgb(${grey},${grey},${grey})" transform="rotate(${2 * step - 146} 32 32)"/>`;
  }).join('');
}

export function createSpinner(colour: string): HTMLElement {
  // Links class, mask and keyframes; the underscore is needed because a class selector cannot
  // start with a digit.
  const name = `_${Date.now()}`;
  const box = document.createElement('div');
  Object.assign(box.style, { width: '64px', height: '64px' });
  box.innerHTML = `<svg class="${name}" width="64" height="64" viewBox="0 0 64 64" aria-hidden="true"><mask id="${name}" maskUnits="userSpaceOnUse" x="0" y="0" width="64" height="64">${drawTailMask()}</mask><circle cx="32" cy="32" r="28" fill="none" stroke-width="5" mask="url(#${name})"/></svg>`;
  // Set as an attribute, so the colour is not parsed as markup.
  box.querySelector('circle')?.setAttribute('stroke', colour);

  const style = createStyleElement();
  style.textContent = `.${name}{animation:${name}-spin 1.5s linear infinite}@keyframes ${name}-spin{to{transform:rotate(360deg)}}`;
  box.append(style);
  return box;
}
