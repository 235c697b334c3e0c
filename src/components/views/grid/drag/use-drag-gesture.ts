import { useEffect } from 'react';
import { useLatestRef } from '@/foundation/state/react';
import { addTemporaryEventListener, stopPropagationHandler } from '@/ui/screen';

/** A press that wobbles less than this is a click. */
const DRAG_THRESHOLD_PX = 3;

export interface DragHandlers {
  onStart: () => void;
  onMove: (deltaX: number, deltaY: number) => void;
  onEnd: () => void;
}

/** Drags of the mouse that begin on the element. Of two such elements inside each other the inner one drags. */
export function useDragGesture(element: HTMLElement | null, handlers: DragHandlers): void {
  const handlersRef = useLatestRef(handlers);

  useEffect(() => {
    if (!element) return;
    let last = { x: 0, y: 0 };
    let isDragging = false;

    function press(down: MouseEvent) {
      // Not stopped on its way: a week is moved sideways by its cards too.
      if (down.button !== 0 || down.defaultPrevented) return;
      down.preventDefault();
      last = { x: down.clientX, y: down.clientY };
      window.addEventListener('mousemove', move);
      window.addEventListener('mouseup', release);
    }

    function move({ clientX: x, clientY: y }: MouseEvent) {
      if (!isDragging) {
        if (Math.hypot(x - last.x, y - last.y) < DRAG_THRESHOLD_PX) return;
        isDragging = true;
        handlersRef.current.onStart();
      }
      handlersRef.current.onMove(x - last.x, y - last.y);
      last = { x, y };
    }

    function release() {
      window.removeEventListener('mousemove', move);
      window.removeEventListener('mouseup', release);
      if (!isDragging) return;
      isDragging = false;
      // The browser follows a release with a click, which would open the card or a new event.
      addTemporaryEventListener(window, 'click', stopPropagationHandler, { capture: true });
      handlersRef.current.onEnd();
    }

    element.addEventListener('mousedown', press);
    return () => {
      element.removeEventListener('mousedown', press);
      release();
    };
  }, [element, handlersRef]);
}
