/*
 * Draws the shared frame of the organizer dialogs: a title, a description, optional content and a
 * row of buttons. While isLoading is set, a skeleton replaces the whole frame, buttons included,
 * so an action can't be pressed again before it ends. The buttons sit in a component of their own,
 * which also registers their row with the toasts.
 */
import { type ReactNode, useRef } from 'react';
import { Button, ButtonGroup, type ButtonProps, classNames, Skeleton } from '@/kit';
import { AppText, AppTitle } from '@/ui/elements';
import { useToastsAbove } from '@/ui/toasts';
import styles from './organizer.module.css';

/**
 * Whatever an action holds besides its text is spread onto the Button as props.
 */
interface ModalAction extends Pick<ButtonProps, 'appearance' | 'mode' | 'onClick'> {
  text: string;
}

interface BaseModalProps {
  title: string;
  description: string;
  children?: ReactNode;
  actions: readonly ModalAction[];
  isLoading?: boolean;
}

function ModalSkeleton() {
  return (
    <div className={styles.modal} aria-busy>
      <Skeleton width="90%" height={28} />
      <div className={classNames(styles.description, styles.skeletonText)}>
        <Skeleton width="100%" />
        <Skeleton width="75%" />
      </div>
      <div className={styles.content}>
        <Skeleton width="65%" height={32} borderRadius={16} />
      </div>
      <div className={styles.skeletonActions}>
        <Skeleton width="35%" height={36} />
        <Skeleton width="35%" height={36} />
      </div>
    </div>
  );
}

/**
 * The text doubles as the React key, so the actions of one modal need different texts. As a
 * separate component it runs the toast hook only while the row its ref points to is mounted, not
 * during the skeleton.
 */
function ModalActions({ actions }: Pick<BaseModalProps, 'actions'>) {
  const ref = useRef<HTMLDivElement>(null);
  useToastsAbove(ref);
  return (
    <ButtonGroup getRootRef={ref} mode="horizontal" stretched className={styles.actions}>
      {actions.map(({ text, ...action }) => (
        <Button key={text} size="l" stretched {...action}>
          {text}
        </Button>
      ))}
    </ButtonGroup>
  );
}

export function ChangeEventOrganizerBaseModal({
  title,
  description,
  children,
  actions,
  isLoading,
}: BaseModalProps) {
  // The children unmount here, so state that must outlive the loading belongs to the caller.
  if (isLoading) return <ModalSkeleton />;
  return (
    <div className={styles.modal}>
      <div className={styles.body}>
        <AppTitle level="1" Component="h2" aria-live="polite">
          {title}
        </AppTitle>
        <AppText Component="p" secondary className={styles.description}>
          {description}
        </AppText>
        {children && <div className={styles.content}>{children}</div>}
      </div>
      <ModalActions actions={actions} />
    </div>
  );
}
