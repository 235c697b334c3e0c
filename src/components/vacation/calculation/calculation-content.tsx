/*
 * Shows what a vacation does to the salary: a field for the monthly sum, the resulting figures and
 * two buttons. Typed digits are kept here as text and go to the vacation store as a number, while
 * the figures come from `useVacationCalculation` for the given year. One button opens the event
 * form with the calculated parameters, the other opens a checklist to share.
 */
import { useId, useState } from 'react';
import { useNavigate } from 'react-router';
import { getPlatformName } from '@/config';
import { type CalendarDate, stepMonths } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames } from '@/kit';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { setSalary } from '../state/vacation-store';
import { getMonthName, type YearMonth } from '../year-model/year-months';
import styles from './calculation-content.module.css';
import { CurrencyInput } from './currency-input';
import { formatRubles } from './currency-text';
import { openShareChecklist } from './open-share-checklist';
import { useVacationCalculation } from './use-vacation-calculation';
import { useVacationSpecProject } from './use-vacation-spec-project';

/**
 * Limits the digits and not the characters shown, so 999 999 still fits with its blank.
 */
const MAX_SALARY_DIGITS = 6;

const getSalaryLabel = (month: CalendarDate) =>
  formatMessage(messages.salaryFor, { for: getMonthName(month) });

/** `yearInfo` is of the year that holds the vacation. */
export function CalculationContent({ yearInfo }: { yearInfo: readonly YearMonth[] }) {
  const result = useVacationCalculation(yearInfo);
  const { vacationStart, diff } = result;
  // While a modal is due, the field does not take the focus on appearing.
  const { isModalDue, handleSalaryChange } = useVacationSpecProject();
  const navigate = useNavigate();
  const inputId = useId();
  // An emptied field counts as 0, and is still empty on coming back: digits typed after a "0" would make another sum.
  const [salaryText, setSalaryText] = useState(() => (result.salary ? result.salary.toFixed() : ''));

  function changeSalary(digits: string): void {
    // The input reports every edit, even one that leaves the digits as they were, such as a
    // seventh digit typed after 999999. Without this check such an edit would write to the store
    // and be counted.
    if (digits === salaryText) return;
    setSalaryText(digits);
    void setSalary({ salary: Number(digits) });
    // Counted per change, not per finished sum: typing 40000 digit by digit into an empty field
    // sends it five times.
    getVexor().send('input_salary');
    handleSalaryChange();
  }

  function planVacation(): void {
    getVexor().send('click_plan_holiday');
    // The parameters come ready from the calculation, so the form opens for the same vacation that
    // the figures describe.
    void navigate(routes.create.getLocation(result.vacationEventParams));
  }

  function openChecklist(): void {
    getVexor().send('click_check_list');
    openShareChecklist(getPlatformName());
  }

  // The row for the following month appears only when the vacation touches more than one month.
  // The total is called a profit only above zero: a `diff` of 0 gets the label for a loss but
  // neither of the two colour classes.
  return (
    <div className={styles.panel}>
      <div className={styles.body}>
        <label htmlFor={inputId} className={styles.field}>
          {formatMessage(messages.salary)}
          <CurrencyInput
            id={inputId}
            className={styles.input}
            value={salaryText}
            onValueChange={changeSalary}
            maxLength={MAX_SALARY_DIGITS}
            suffix={formatMessage(messages.currencySuffix)}
            placeholder={formatMessage(messages.currencyPlaceholder)}
            needInitialFocus={!isModalDue}
            testId="salary-input"
          />
        </label>
        <dl className={styles.figures}>
          <Figure
            label={formatMessage(messages.yourVacation)}
            amount={result.vacationPay}
            testIdPrefix="vacation-pay-"
          />
          <Figure
            label={getSalaryLabel(vacationStart)}
            amount={result.firstMonthSalary}
            testIdPrefix="salary-first-month-"
          />
          {result.countOfMonth > 1 && (
            <Figure
              label={getSalaryLabel(stepMonths(vacationStart, 1))}
              amount={result.nextMonthSalary}
              testIdPrefix="salary-second-month-"
            />
          )}
          <Figure
            label={formatMessage(diff > 0 ? messages.profit : messages.loss)}
            amount={diff}
            testIdPrefix="salary-diff-"
            className={classNames(styles.total, diff > 0 && styles.profit, diff < 0 && styles.loss)}
          />
        </dl>
      </div>
      <div className={styles.buttons}>
        <Button size="l" stretched onClick={planVacation} {...getTestIdProps('plan-vacation-button')}>
          {formatMessage(messages.plan, { text: result.planVacationBtnText })}
        </Button>
        <Button size="l" mode="secondary" appearance="neutral" stretched onClick={openChecklist}>
          {formatMessage(messages.check)}
        </Button>
      </div>
    </div>
  );
}

interface FigureProps {
  label: string;
  amount: number;
  /**
   * Joined with the raw amount, so a test can read the number without the formatting:
   * `salary-diff-` and -200 give `salary-diff--200`.
   */
  testIdPrefix: string;
  className?: string;
}

/**
 * One labelled sum inside the `dl`. The wrapping `div` keeps the term and its value together, and
 * takes the extra class that marks the total.
 */
function Figure({ label, amount, testIdPrefix, className }: FigureProps) {
  return (
    <div className={classNames(styles.figure, className)}>
      <dt>{label}</dt>
      <dd className={styles.amount} {...getTestIdProps(testIdPrefix + amount)}>
        {formatRubles(amount)}
      </dd>
    </div>
  );
}
