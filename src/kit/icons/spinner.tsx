/*
 * Shows a turning icon together with a hidden text for screen readers. The movement is an SVG
 * animation element placed inside the icon once the component has mounted. Where the system asks
 * for reduced motion, a slow fade replaces the turning, and a change of that setting is followed
 * while the spinner stands.
 */
import { memo, type ReactNode, useEffect, useState } from 'react';
import {
  addQueryChangeListener,
  neverMatchingQuery,
  REDUCED_MOTION_QUERY,
  removeQueryChangeListener,
} from '../adaptivity/media-query-lists';
import { isRenderable } from '../element/is-renderable';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { VisuallyHidden } from '../typography/visually-hidden';
import { Icon16Spinner, Icon24Spinner, Icon32Spinner, Icon44Spinner } from './icons.generated';
import './spinner.css';

/**
 * The centre is half the icon's side, 22 for the one of 44, and has to change with it, or the
 * drawing would swing round a point off its middle.
 */
const SIZES = {
  small: { Icon: Icon16Spinner, centre: 8 },
  regular: { Icon: Icon24Spinner, centre: 12 },
  medium: { Icon: Icon32Spinner, centre: 16 },
  large: { Icon: Icon44Spinner, centre: 22 },
};

export interface SpinnerProps extends KitElementProps {
  size?: keyof typeof SIZES;
  /** What a screen reader says. */
  children?: ReactNode;
  disableAnimation?: boolean;
}

export const Spinner = memo(function Spinner({
  size = 'regular',
  children = 'Загружается...',
  disableAnimation = false,
  ...rest
}: SpinnerProps) {
  const { Icon, centre } = SIZES[size];
  const prefersReducedMotion = usePrefersReducedMotion();
  // An animation that the server wrote would have begun before the spinner shows.
  const [isShown, setIsShown] = useState(false);
  // Effects do not run on the server, so its markup and the first render in the browser agree:
  // both lack the animation.
  useEffect(() => setIsShown(true), []);

  return (
    <KitElement Component="span" role="status" {...rest} baseClassName="kestoSpinner">
      <Icon>
        {isShown && !disableAnimation && <Motion isReduced={prefersReducedMotion} centre={centre} />}
      </Icon>
      {isRenderable(children) && <VisuallyHidden>{children}</VisuallyHidden>}
    </KitElement>
  );
});

function Motion({ isReduced, centre }: { isReduced: boolean; centre: number }) {
  if (isReduced) {
    // Fades from 1 to 0.1 in the first second and back in the next; ending where it began, it
    // repeats without a jump.
    return (
      <animate
        attributeName="opacity"
        keyTimes="0; 0.5; 1"
        values="1; 0.1; 1"
        begin="0s"
        dur="2s"
        repeatCount="indefinite"
      />
    );
  }
  // The second and third numbers are the pivot: "360 12 12" is a full turn round the middle of a
  // 24 px icon. Without them it would turn round the corner at 0, 0.
  return (
    <animateTransform
      attributeType="XML"
      attributeName="transform"
      type="rotate"
      from={`0 ${centre} ${centre}`}
      to={`360 ${centre} ${centre}`}
      dur="0.7s"
      repeatCount="indefinite"
    />
  );
}

function usePrefersReducedMotion(): boolean {
  const [query] = useState(() =>
    typeof matchMedia === 'function'
      ? matchMedia(REDUCED_MOTION_QUERY)
      : neverMatchingQuery(REDUCED_MOTION_QUERY),
  );
  const [isReduced, setIsReduced] = useState(query.matches);
  useEffect(() => {
    const update = () => setIsReduced(query.matches);
    addQueryChangeListener(query, update);
    return () => removeQueryChangeListener(query, update);
  }, [query]);
  return isReduced;
}
