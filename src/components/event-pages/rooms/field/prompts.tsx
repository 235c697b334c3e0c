import type { ReactNode } from 'react';
import { FormField, FormFieldText } from '@/components/controls';
import { formatMessage, type Message } from '@/foundation/messages';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './field.module.css';

/** The line of the chosen rooms. */
export const CONFROOMS_LINE_ID = 'confrooms-line';

/** A line of the form that is tapped as a whole; without a handler it is only read. */
export function EmptyClickableField({
  id,
  label,
  onClick,
  children,
}: {
  id?: string;
  label?: string;
  onClick?: () => void;
  children: ReactNode;
}) {
  if (!onClick) return <div className={styles.line}>{children}</div>;
  return (
    <button type="button" id={id} aria-label={label} className={styles.line} onClick={onClick}>
      {children}
    </button>
  );
}

interface Word {
  message: Message;
  testId?: string;
  onClick: () => void;
}

function PromptWord({ message, testId, onClick }: Word) {
  const word = formatMessage(message);
  return (
    <button
      type="button"
      aria-label={`${formatMessage(messages.specify)} ${word}`}
      className={styles.word}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      {word}
    </button>
  );
}

interface PromptProps {
  icon: ReactNode;
  first: Word;
  second: Word;
  testId?: string;
  /** A tap anywhere, the words included. */
  onClick: () => void;
}

/** One row that stands for both the place and the rooms while there is neither. */
export function Prompt({ icon, first, second, testId, onClick }: PromptProps) {
  return (
    <FormField icon={icon} classNameContent={styles.prompt} onClick={onClick} {...getTestIdProps(testId)}>
      <FormFieldText>
        {formatMessage(messages.specify)} <PromptWord {...first} /> {formatMessage(messages.or)}{' '}
        <PromptWord {...second} />
      </FormFieldText>
    </FormField>
  );
}
