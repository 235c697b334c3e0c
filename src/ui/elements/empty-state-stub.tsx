import { memo, type ReactNode, useEffect } from 'react';
import { IS_TOUCH } from '@/config/constants';
import { formatDayMonth, getDayOfWeekOrRelative, type ShownDate } from '@/config/date-texts';
import { isNumber } from '@/foundation/guards';
import { NBSP } from '@/foundation/messages';
import { ButtonGroup, classNames, x5 } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { EmptyStatePicture, type EmptyStatePictureProps } from './empty-state-picture';
import styles from './empty-state-stub.module.css';
import { SecondaryButton } from './secondary-button';
import { AppText, AppTitle } from './typography';

export interface EmptyStateStubProps extends EmptyStatePictureProps {
  /** The day that has nothing to show, as a heading. */
  date?: ShownDate;
  title?: ReactNode;
  text?: ReactNode;
  /**
   * The button needs both this and its click function; with one of them missing it is not shown.
   */
  buttonText?: string;
  onButtonClick?: () => void;
  isButtonLoading?: boolean;
  buttonTestId?: string;
  secondaryButtonText?: string;
  onSecondaryButtonClick?: () => void;
  secondaryButtonTestId?: string;
  /**
   * False hides the second button even when its text and function are given.
   */
  showSecondaryButton?: boolean;
  /** Called when the stub appears, and again for each other function. */
  sendAnalytic?: () => void;
  flexGrow?: boolean;
  /** In pixels; true takes the usual margin. */
  paddingX?: number | boolean;
  className?: string;
  testId?: string;
}

/** What a list or a view shows when it has nothing: a picture, a sentence, a way on. */
export const EmptyStateStub = memo(function EmptyStateStub(props: EmptyStateStubProps) {
  const { date, title, text, showSecondaryButton = true, sendAnalytic, paddingX } = props;
  // An inline function would be new at each render of the parent, and so be called each time. The
  // void keeps its result from React, which would take a returned function for a cleanup.
  useEffect(() => void sendAnalytic?.(), [sendAnalytic]);
  const usualPadding = IS_TOUCH ? x5 : 0;
  // A number is taken as it is, so 12 gives 12 pixels; true gives x5 on touch devices and 0
  // elsewhere. Without paddingX, or with 0 or false, no inline style is set at all, and the date
  // gets its indented class instead.
  const padding = isNumber(paddingX) ? paddingX : usualPadding;

  return (
    <div
      className={classNames(styles.stub, props.flexGrow && styles.growing, props.className)}
      style={paddingX ? { paddingLeft: padding, paddingRight: padding } : undefined}
      {...getTestIdProps(props.testId)}
    >
      {date && (
        <AppText primary weight="2" className={classNames(styles.date, !paddingX && styles.indented)}>
          {formatDayMonth(date)}
          {NBSP}
          <AppText secondary weight="2" Component="span" className={styles.weekday}>
            {getDayOfWeekOrRelative(date)}
          </AppText>
        </AppText>
      )}
      <div className={styles.content}>
        <EmptyStatePicture
          mascotVariant={props.mascotVariant}
          mascotImgOverrides={props.mascotImgOverrides}
        />
        {title && (
          <AppTitle primary level="2" Component="h2" className={styles.title}>
            {title}
          </AppTitle>
        )}
        {text && (
          <AppText secondary className={styles.text}>
            {text}
          </AppText>
        )}
        <ButtonGroup mode="vertical" gap="none" className={styles.buttons}>
          <StubButton
            text={props.buttonText}
            onClick={props.onButtonClick}
            isLoading={props.isButtonLoading}
            testId={props.buttonTestId}
          />
          {showSecondaryButton && (
            <StubButton
              text={props.secondaryButtonText}
              onClick={props.onSecondaryButtonClick}
              testId={props.secondaryButtonTestId}
            />
          )}
        </ButtonGroup>
      </div>
    </div>
  );
});

/**
 * Undefined is allowed by name, so that the stub can hand on its own optional props without
 * checking them.
 */
interface StubButtonProps {
  text?: string | undefined;
  onClick?: (() => void) | undefined;
  isLoading?: boolean | undefined;
  testId?: string | undefined;
}

function StubButton({ text, onClick, isLoading = false, testId }: StubButtonProps) {
  // This check lets the stub render its buttons without conditions of its own: an empty text
  // counts as none, and a loading state alone shows nothing.
  if (!text || !onClick) return null;
  return (
    <SecondaryButton
      stretched
      loading={isLoading}
      className={styles.button}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      {text}
    </SecondaryButton>
  );
}
