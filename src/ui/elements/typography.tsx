/*
 * Wraps the text components of the kit so that each also takes a `primary` or `secondary` flag for
 * its colour. One wrapper turns the flags into classes, and the exports apply it to each
 * component.
 */
import type { ComponentType } from 'react';
import { Caption, classNames, Footnote, Headline, Paragraph, Subhead, Text, Title } from '@/kit';
import styles from './typography.module.css';

interface TextColor {
  primary?: boolean;
  secondary?: boolean;
}

function withTextColor<Props extends { className?: string }>(Component: ComponentType<Props>) {
  return function ColoredText(props: Props & TextColor) {
    const { primary, secondary, className } = props;
    const colored = classNames(
      className,
      primary && styles['text-primary'],
      secondary && styles['text-secondary'],
    );
    // These come after the spread so that they win: the kit's component sees neither flag, and the
    // caller's class is kept within `colored`.
    return <Component {...props} primary={undefined} secondary={undefined} className={colored} />;
  };
}

export const AppHeadline = withTextColor(Headline);
export const AppSubhead = withTextColor(Subhead);
export const AppText = withTextColor(Text);
export const AppTitle = withTextColor(Title);
export const AppFootnote = withTextColor(Footnote);
/** @public */
export const AppParagraph = withTextColor(Paragraph);
/** @public */
export const AppCaption = withTextColor(Caption);
