import type { FingerFollower } from '@/kit';

/** As a finger is followed, but on the window: the button may be let go anywhere. */
export function followMouse(
  start: Pick<MouseEvent, 'clientX' | 'clientY'>,
  { onMove, onEnd }: FingerFollower,
): void {
  const hear = (event: MouseEvent) => {
    const travel = {
      x: event.clientX - start.clientX,
      y: event.clientY - start.clientY,
      time: event.timeStamp,
    };
    if (event.buttons !== 0) return onMove?.(travel);
    window.removeEventListener('mousemove', hear);
    window.removeEventListener('mouseup', hear);
    onEnd(travel, true);
  };
  window.addEventListener('mousemove', hear);
  window.addEventListener('mouseup', hear);
}
