import { type RefObject, useLayoutEffect, useState } from 'react';

/** With large letters or a low screen the foot could take all of the form, and nobody could read what it is about. */
const LARGEST_SHARE = 0.45;

/** What of a form's foot stays in place. The rest scrolls along with the rows: first the notice, then the controls, too. */
type Held = 'all' | 'controls' | 'nothing';

export function useHeldFoot(ref: RefObject<HTMLElement | null>): Held {
  const [held, setHeld] = useState<Held>('all');
  useLayoutEffect(() => {
    const controls = ref.current;
    const notice = controls?.previousElementSibling;
    const form = controls?.closest('form');
    if (!form || !controls || !notice) return;
    const observer = new ResizeObserver(() => {
      const room = form.clientHeight * LARGEST_SHARE;
      const fits = controls.offsetHeight <= room ? 'controls' : 'nothing';
      const next = controls.offsetHeight + notice.clientHeight <= room ? 'all' : fits;
      // At once: in the next frame the foot would be seen to jump.
      if (next === 'all') delete form.dataset.heldFoot;
      else form.dataset.heldFoot = next;
      setHeld(next);
    });
    for (const one of [form, controls, notice]) observer.observe(one);
    return () => {
      observer.disconnect();
      delete form.dataset.heldFoot;
    };
  }, [ref]);
  return held;
}
