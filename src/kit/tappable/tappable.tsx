/*
 * Draws a clickable surface that shows hovering and pressing by class names and, on Android where
 * no mouse is known of, by waves at the point touched. The two modes become class names and go
 * with the remaining props to useClickable, whose result is what is drawn. useRipple holds the
 * waves as state; its pointer handlers are joined with the caller's, and its waves lie in a layer
 * after the children that is hidden from screen readers. One set of timers serves both the waves
 * and useClickable.
 */
import { type PointerEvent, useState } from 'react';
import { useAdaptivityValues } from '../adaptivity/adaptivity-context';
import { classNames } from '../element/class-names';
import { useKitPlatform } from '../platform/kit-config';
import { getInputCapabilities } from '../platform/start-up-facts';
import { type ClickableProps, isClickable, useClickable } from './clickable';
import { join } from './event-handlers';
import { type Timers, useTimers } from './use-timers';
import './tappable.css';

export interface TappableProps extends Omit<ClickableProps, 'hoverClassName' | 'activeClassName'> {
  /** "background", "opacity", "none", or a class of the caller's. */
  hoverMode?: string;
  activeMode?: string;
  borderRadiusMode?: 'auto' | 'inherit';
}

interface Wave {
  x: number;
  y: number;
  /**
   * The time the wave began, in milliseconds, from which its age is told. Two fingers can share
   * it, so the list key adds the pointerId.
   */
  id: number;
  pointerId: number;
}

const WAVE_DELAY_MS = 70;
const WAVE_LIFE_MS = 225;

export function Tappable({
  hoverMode = 'background',
  activeMode = 'background',
  borderRadiusMode = 'auto',
  baseClassName,
  children,
  ...rest
}: TappableProps) {
  const { sizeX = 'none', hasPointer } = useAdaptivityValues();
  const platform = useKitPlatform();
  const wantsRipple = platform === 'android' && hasPointer !== true && activeMode === 'background';
  const timers = useTimers();
  const ripple = useRipple(timers);
  const hasStateLayer = isClickable(rest) && (hoverMode === 'background' || activeMode === 'background');
  // An undefined hasPointer means that it is not known, and then the device is asked for a mouse;
  // false settles it without asking.
  const hasRipple =
    hasStateLayer && wantsRipple && (hasPointer === false || !getInputCapabilities().hasMouse);

  return useClickable(
    {
      ...rest,
      type: rest.type ?? (rest.Component === 'button' ? 'button' : undefined),
      baseClassName: classNames(
        'kestoTappable',
        sizeX !== 'regular' && `kestoTappable--sizeX-${sizeX}`,
        borderRadiusMode === 'inherit' && 'kestoTappable--borderRadiusInherit',
        hasPointer !== true && `kestoTappable--hasPointer-${hasPointer === false ? 'false' : 'none'}`,
        baseClassName,
      ),
      hoverClassName: stateClass('hovered', hoverMode),
      activeClassName: stateClass('activated', activeMode),
      onPointerDown: join(hasRipple && ripple.onPointerDown, rest.onPointerDown),
      onPointerCancel: join(hasRipple && ripple.onPointerCancel, rest.onPointerCancel),
      children: (
        <>
          {children}
          {hasStateLayer && (
            <span
              aria-hidden="true"
              className={classNames('kestoTappable__stateLayer', wantsRipple && 'kestoTappable__ripple')}
            >
              {ripple.waves.map(({ x, y, id, pointerId }) => (
                <span
                  key={`${id}:${pointerId}`}
                  className="kestoTappable__wave"
                  style={{ top: y, left: x }}
                />
              ))}
            </span>
          )}
        </>
      ),
    },
    timers,
  );
}

/**
 * A mode other than the three known words is taken as a class name and passed through: "opacity"
 * gives "kestoTappable--hovered-opacity", "my-hover" stays "my-hover".
 */
function stateClass(state: 'hovered' | 'activated', mode: string): string | undefined {
  if (mode === 'none') return undefined;
  return mode === 'background' || mode === 'opacity' ? `kestoTappable--${state}-${mode}` : mode;
}

/**
 * One shared empty array, so that clearing a list that is already empty gives React the same value
 * and no new drawing. It must not be changed in place.
 */
const NO_WAVES: Wave[] = [];

function useRipple(timers: Timers) {
  const [waves, setWaves] = useState(NO_WAVES);

  const onPointerDown = ({ currentTarget, clientX, clientY, pointerId }: PointerEvent) => {
    // Measured at the press, not after the delay, when the element may have moved. A press at
    // clientX 130 in a box whose left is 100 gives x = 30.
    const box = currentTarget.getBoundingClientRect();
    timers.start(`wave ${pointerId}`, WAVE_DELAY_MS, () => {
      const wave = { x: clientX - box.left, y: clientY - box.top, id: Date.now(), pointerId };
      setWaves((current) => [...current.filter(({ id }) => id + WAVE_LIFE_MS > wave.id), wave]);
      // One timer for the whole list, started anew by each wave: when it fires, the newest wave is
      // 225 ms old and the others are older.
      timers.start('waves', WAVE_LIFE_MS, () => setWaves(NO_WAVES));
    });
  };
  // Stops a wave that is still waiting; one already drawn lives out its time. The pointerId in the
  // name keeps one finger from cancelling another's wave.
  const onPointerCancel = ({ pointerId }: PointerEvent) => timers.stop(`wave ${pointerId}`);
  return { waves, onPointerDown, onPointerCancel };
}
