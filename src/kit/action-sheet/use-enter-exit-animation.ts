import { type AnimationEvent, useRef, useState } from 'react';

export type AnimationState = 'enter' | 'entering' | 'entered' | 'exit' | 'exiting' | 'exited';

export interface AnimationHandlers {
  onAnimationStart: (event: AnimationEvent) => void;
  onAnimationEnd: (event: AnimationEvent) => void;
}

const isOnWayOut = (state: AnimationState) => state === 'exit' || state === 'exiting' || state === 'exited';

/** Follows the animations that the style sheet plays on a frame. */
export function useEnterExitAnimation(
  target: 'enter' | 'exit',
  onExited: () => void,
): [AnimationState, AnimationHandlers] {
  const [state, setState] = useState<AnimationState>('enter');
  if (target === 'exit' && !isOnWayOut(state)) setState('exit');

  // With reduced motion both events of an animation come in one frame, before anything is drawn again.
  const latest = useRef(state);
  latest.current = state;
  const change = (from: AnimationState, to: AnimationState): boolean => {
    if (latest.current !== from) return false;
    latest.current = to;
    setState(to);
    return true;
  };

  // Animations inside the frame bubble: a ripple that ends must not cut the closing short.
  const isOwn = (event: AnimationEvent) => event.target === event.currentTarget;
  const handlers: AnimationHandlers = {
    onAnimationStart: (event) => {
      if (isOwn(event)) change('enter', 'entering') || change('exit', 'exiting');
    },
    onAnimationEnd: (event) => {
      if (!isOwn(event)) return;
      change('entering', 'entered');
      if (change('exiting', 'exited')) onExited();
    },
  };
  return [state, handlers];
}
