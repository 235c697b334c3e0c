import { listen } from '@/foundation/functions';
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
    stopListening();
    onEnd(travel, true);
  };
  const stopListening = listen(window, ['mousemove', 'mouseup'], hear);
}
