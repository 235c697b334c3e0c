/*
 * Draws a full row to press, with optional content on either side of the text, as a button or,
 * when `href` is given, whatever element `Tappable` picks.
 */
import type { ReactNode } from 'react';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { Tappable, type TappableProps } from '../tappable/tappable';
import { Text } from '../typography/typography';
import './cell-button.css';

export interface CellButtonProps extends TappableProps {
  before?: ReactNode;
  after?: ReactNode;
}

/** A row of a menu, as wide as the menu. */
export function CellButton({ before, after, className, children, ...rest }: CellButtonProps) {
  // `Component` comes before the spread, so a caller can choose another element, while `className`
  // is merged with the row's own.
  return (
    <Tappable
      Component={rest.href ? undefined : 'button'}
      {...rest}
      className={classNames('kestoCellButton', className)}
    >
      {isRenderable(before) && <span className="kestoCellButton__before">{before}</span>}
      <Text className="kestoCellButton__content">{children}</Text>
      {isRenderable(after) && <span className="kestoCellButton__after">{after}</span>}
    </Tappable>
  );
}
