/*
 * Creates the wrapper element of a promo and changes its look: the styles and classes for shown
 * and hidden, and an animation that is cleared once it has ended.
 */
import type { BaseModelProps, ElementLook } from './model-props';

export function createWrapperElement({
  wrapperTagName,
  animated,
  elementStyle = {},
  elementClass,
}: BaseModelProps): HTMLElement {
  const element = document.createElement(wrapperTagName);
  if (animated) element.style.transition = 'opacity linear 100ms';
  // An empty value would clear a property, such as the transition set just above.
  Object.assign(element.style, Object.fromEntries(Object.entries(elementStyle).filter(([, value]) => value)));
  if (elementClass) element.classList.add(elementClass);
  return element;
}

export function changeLook(element: HTMLElement, from: ElementLook, to: ElementLook): void {
  Object.assign(element.style, to.style);
  element.classList.remove(...(from.classList ?? []));
  // Added after the removal, so a class that both looks share stays on.
  element.classList.add(...(to.classList ?? []));
}

export function playAnimation(element: HTMLElement, animation: string): void {
  element.style.animation = animation;
  element.addEventListener('animationend', function stop({ target }) {
    // The ends of the content's own animations arrive here, too.
    if (target !== element) return;
    // Setting the same animation again later would not restart it if it were still there.
    element.style.removeProperty('animation');
    element.removeEventListener('animationend', stop);
  });
}
