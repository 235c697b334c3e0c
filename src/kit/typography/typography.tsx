/*
 * Draws the kit's text styles. The named styles turn their own props into class names and pass
 * everything else to one shared component, which adds the classes for weight, margins and inline
 * flow and renders through KitElement. EllipsisText goes another way and builds its two spans
 * itself.
 */
import type { ReactNode } from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { breakLongWords } from './long-words';
import './typography.css';

type TypographyWeight = '1' | '2' | '3';

export interface TypographyProps extends KitElementProps {
  /** "1" is the heaviest. */
  weight?: TypographyWeight;
  /** Takes away the element's own margins. */
  normalize?: boolean;
  inline?: boolean;
}

/**
 * The caller's props are spread first, so the computed class names win over them. `baseClassName`
 * comes last in the list, after the shared classes.
 */
function Typography({
  Component = 'span',
  baseClassName,
  weight,
  normalize,
  inline,
  ...rest
}: TypographyProps) {
  return (
    <KitElement
      {...rest}
      Component={Component}
      baseClassName={classNames(
        'kestoTypography',
        normalize && 'kestoTypography--normalize',
        inline && 'kestoTypography--inline',
        weight && `kestoTypography--weight-${weight}`,
        baseClassName,
      )}
    />
  );
}

export interface TitleProps extends TypographyProps {
  level?: '1' | '2' | '3';
}

/**
 * Only level "1" has its long words broken, and only where children are a plain string and the
 * phone enlarges letters; other children come back as they are.
 */
export function Title({ level = '1', normalize = true, children, ...rest }: TitleProps) {
  return (
    <Typography {...rest} normalize={normalize} baseClassName={`kestoTitle--level-${level}`}>
      {level === '1' ? breakLongWords(children) : children}
    </Typography>
  );
}

export interface HeadlineProps extends TypographyProps {
  level?: '1' | '2';
}

/**
 * `useSizeClass` is a hook, so it has to run on every render and must not move behind a condition.
 */
export function Headline({ level = '1', normalize = true, ...rest }: HeadlineProps) {
  return (
    <Typography
      {...rest}
      normalize={normalize}
      baseClassName={classNames(
        'kestoHeadline',
        `kestoHeadline--level-${level}`,
        useSizeClass('kestoHeadline'),
      )}
    />
  );
}

/**
 * Joins a `baseClassName` from outside to its own, since UnstyledTextField styles itself through
 * it.
 */
export function Text({ normalize = true, baseClassName, ...rest }: TypographyProps) {
  const own = classNames('kestoText', useSizeClass('kestoText'), baseClassName);
  return <Typography {...rest} normalize={normalize} baseClassName={own} />;
}

/**
 * Sets no default for `normalize`, unlike its neighbours, so a paragraph keeps its margins unless
 * told otherwise.
 */
export function Paragraph({ baseClassName, ...rest }: TypographyProps) {
  return <Typography {...rest} baseClassName={classNames('kestoParagraph', baseClassName)} />;
}

export function Subhead({ normalize = true, ...rest }: TypographyProps) {
  const own = classNames('kestoSubhead', useSizeClass('kestoSubhead'));
  return <Typography {...rest} normalize={normalize} baseClassName={own} />;
}

export interface FootnoteProps extends TypographyProps {
  /** Capitals. */
  caps?: boolean;
}

export function Footnote({ normalize = true, caps, ...rest }: FootnoteProps) {
  const own = classNames('kestoFootnote', caps && 'kestoFootnote--caps');
  return <Typography {...rest} normalize={normalize} baseClassName={own} />;
}

export interface CaptionProps extends FootnoteProps {
  level?: '1' | '2' | '3';
}

/**
 * `caps` is taken out of the rest because it becomes a class of the caption's own, not the
 * footnote's, and would otherwise travel on to KitElement.
 */
export function Caption({ level = '1', normalize = true, caps, ...rest }: CaptionProps) {
  const own = classNames('kestoCaption', `kestoCaption--level-${level}`, caps && 'kestoCaption--caps');
  return <Typography {...rest} normalize={normalize} baseClassName={own} />;
}

export interface EllipsisTextProps extends KitElementProps {
  maxWidth?: number | string;
  children?: ReactNode;
}

/**
 * The reference, `className` and other props belong to the outer span; the width limit sits on the
 * inner one, where React reads a number as pixels.
 */
export function EllipsisText({ maxWidth, className, getRootRef, children, ...rest }: EllipsisTextProps) {
  return (
    <span {...rest} ref={getRootRef} className={classNames('kestoEllipsisText', className)}>
      <span className="kestoEllipsisText__content" style={{ maxWidth }}>
        {children}
      </span>
    </span>
  );
}
