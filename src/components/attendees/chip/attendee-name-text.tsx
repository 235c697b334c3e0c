/*
 * Draws a name on one line as two spans, the name and an optional postfix, inside either a text or
 * a title element.
 */
import { toShownLine } from '@/foundation/text';
import { AppText, AppTitle } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './chip.module.css';

interface AttendeeNameTextProps {
  name: string;
  /** Stays whole when the name is cut. */
  postfix?: string;
  testId?: string;
  isSecondary?: boolean;
  textMode?: 'text' | 'title';
}

export function AttendeeNameText({
  name,
  postfix,
  testId,
  isSecondary,
  textMode = 'text',
}: AttendeeNameTextProps) {
  // Both branches spread these props, so the class, colour and test id stay equal whichever
  // element is chosen.
  const props = { className: styles.nameLine, secondary: isSecondary, ...getTestIdProps(testId) };
  const content = (
    <>
      <span className={styles.name}>{toShownLine(name)}</span>
      {postfix && <span className={styles.postfix}>{postfix}</span>}
    </>
  );
  return textMode === 'title' ? (
    <AppTitle level="3" weight="2" {...props}>
      {content}
    </AppTitle>
  ) : (
    <AppText {...props}>{content}</AppText>
  );
}
