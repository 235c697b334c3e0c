/*
 * Thin wrappers that turn a mode or a size into a class name and leave the drawing to the shared
 * element and headline.
 */
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { Headline, type HeadlineProps } from '../typography/typography';
import './card.css';

export interface CardProps extends KitElementProps {
  mode?: 'plain' | 'outline' | 'shadow';
}

export function Card({ mode = 'plain', ...rest }: CardProps) {
  // The base class follows the spread, so props cannot replace it; a className of the caller's
  // travels in the rest.
  return <KitElement {...rest} baseClassName={classNames('kestoCard', `kestoCard--mode-${mode}`)} />;
}

export interface CardGridProps extends KitElementProps {
  /** "l": one card to a row; "m": two. */
  size?: 'm' | 'l';
}

export function CardGrid({ size = 'm', ...rest }: CardGridProps) {
  return <KitElement {...rest} baseClassName={classNames('kestoCardGrid', `kestoCardGrid--size-${size}`)} />;
}

/** The heading of a card or a group. */
export function Header({ Component = 'h3', className, ...rest }: HeadlineProps) {
  // The tag can be changed to fit the page's outline of headings, while the header's class stays.
  return <Headline {...rest} Component={Component} className={classNames('kestoHeader', className)} />;
}
