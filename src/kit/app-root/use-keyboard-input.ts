import { useEffect, useState } from 'react';

/** True between a press of Tab and the next press of a pointer. */
export function useKeyboardInput(): boolean {
  const [isKeyboardInput, setIsKeyboardInput] = useState(false);

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => event.key === 'Tab' && setIsKeyboardInput(true);
    const onPointerDown = () => setIsKeyboardInput(false);
    document.addEventListener('keydown', onKeyDown, true);
    document.addEventListener('pointerdown', onPointerDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown, true);
      document.removeEventListener('pointerdown', onPointerDown, true);
    };
  }, []);

  return isKeyboardInput;
}
