import { useEffect, useState } from 'react';
import { listen } from '../platform/dom';

/** True between a press of Tab and the next press of a pointer. */
export function useKeyboardInput(): boolean {
  const [isKeyboardInput, setIsKeyboardInput] = useState(false);

  useEffect(() => {
    const follow = (event: KeyboardEvent | PointerEvent) => {
      if (!('key' in event)) setIsKeyboardInput(false);
      else if (event.key === 'Tab') setIsKeyboardInput(true);
    };
    return listen(document, ['keydown', 'pointerdown'], follow, { capture: true });
  }, []);

  return isKeyboardInput;
}
