/*
 * Dresses a Tappable as a text link: with an href the choice of element is left to Tappable, while
 * a missing or empty one makes it a button, which the keyboard can still reach.
 */
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { Tappable, type TappableProps } from '../tappable/tappable';
import './link.css';

export interface LinkProps extends TappableProps {
  /** Visited links look visited. */
  hasVisited?: boolean;
}

export function Link({ hasVisited = false, onClick = doNothing, className, ...rest }: LinkProps) {
  return (
    <Tappable
      {...rest}
      Component={rest.href ? undefined : 'button'}
      className={classNames('kestoLink', hasVisited && 'kestoLink--has-visited', className)}
      hasHover={false}
      hoverMode="none"
      activeMode="opacity"
      focusVisibleMode="outside"
      onClick={onClick}
    />
  );
}
