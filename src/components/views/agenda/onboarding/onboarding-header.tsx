/*
 * Renders the top of an onboarding screen: a picture that follows the theme, then the heading with
 * the week's dates and an optional comment. OnboardingHeader adds the picture and passes its props
 * on to OnboardingHeaderTypography, which does the texts and can also stand alone.
 */
import { BASE_STATIC_IMG_URL } from '@/config/constants';
import { formatDateRangeText } from '@/config/date-texts';
import type { CalendarDate, DayInterval } from '@/foundation/dates';
import { NBSP } from '@/foundation/messages';
import { classNames, Subhead, Text, Title } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { useIsDarkTheme } from '@/ui/theme';
import styles from './onboarding.module.css';

/** "03-17" */
const getMonthAndDay = (day: CalendarDate) => String(day).slice(5);

interface OnboardingHeaderProps extends DayInterval {
  heading: string;
  comment?: string;
}

/**
 * Spaces in the interval become unbreakable unless they touch a long dash, so "17 March 2027 — 23
 * March 2027" can wrap beside the dash but not inside a date.
 */
export function OnboardingHeaderTypography({
  from,
  to,
  heading,
  comment,
  variant = 'small',
}: OnboardingHeaderProps & { variant?: 'small' | 'big' }) {
  const Comment = variant === 'big' ? Text : Subhead;
  // With years it may take two lines: one for each date.
  const interval = formatDateRangeText(from, to).replace(/([^—]) (?=[^—])/g, `$1${NBSP}`);
  return (
    <div className={classNames(styles.texts, variant === 'small' && styles.small)}>
      <h2 className={styles.heading}>
        <Title level="2" weight="1" inline {...getTestIdProps('empty-events')}>
          {heading}
        </Title>
        {NBSP + NBSP}
        <Title
          level="2"
          inline
          className={styles.interval}
          {...getTestIdProps(`interval-from-${getMonthAndDay(from)}-to-${getMonthAndDay(to)}`)}
        >
          {interval}
        </Title>
      </h2>
      {comment && (
        <Comment Component="p" className={styles.comment}>
          {comment}
        </Comment>
      )}
    </div>
  );
}

/**
 * Its props have no variant, so the texts keep the default 'small' look. The empty alt hides the
 * picture from screen readers.
 */
export function OnboardingHeader(props: OnboardingHeaderProps) {
  const { isDarkTheme } = useIsDarkTheme();
  const picture = `${BASE_STATIC_IMG_URL}onboarding/hero/hero${isDarkTheme ? '--dark' : ''}.png`;
  return (
    <div>
      <img className={styles.hero} src={picture} width={320} height={200} alt="" />
      <OnboardingHeaderTypography {...props} />
    </div>
  );
}
