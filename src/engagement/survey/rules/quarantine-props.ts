import type { SurveyConfig } from '../survey-config';

/** The pauses of all surveys that have none of their own. */
export interface QuarantineOptions {
  quarantineByShowDays?: number;
  quarantineByAnswerDays?: number;
  /** The surveys that pause together. */
  quarantineIds?: readonly number[];
}

export interface QuarantineProps extends Omit<QuarantineOptions, 'quarantineByShowDays'> {
  surveyId: number;
  excludeFromCommonQuarantine: boolean;
  /** Days of pause after a show; 0 when none is configured. */
  showAfter: number;
  /** Days of pause after an answer; 0 when none is configured. */
  repeatAfter: number;
  /** Such a survey would come again and again, so it never comes. */
  noDelay: boolean;
  surveyIds: readonly number[];
  /** The surveys whose last answers the service is asked for. */
  allIds: readonly number[];
  /** The surveys whose shows and answers pause this one. */
  quarantineIdsWithCurrent: readonly number[];
}

export function hasOwnPauses({ repeatAfterDays, showAfterDays }: SurveyConfig): boolean {
  return Boolean(repeatAfterDays || showAfterDays);
}

export function computeQuarantineProps(
  survey: SurveyConfig,
  surveyIds: readonly number[],
  { quarantineByShowDays, quarantineByAnswerDays, quarantineIds }: QuarantineOptions = {},
): QuarantineProps {
  const { surveyId, showAfterDays, repeatAfterDays } = survey;
  const isOwn = hasOwnPauses(survey);
  const showAfter = (isOwn ? (showAfterDays ?? repeatAfterDays) : quarantineByShowDays) ?? 0;
  const repeatAfter = (isOwn ? (repeatAfterDays ?? showAfterDays) : quarantineByAnswerDays) ?? 0;
  const commonIds = quarantineIds ?? [];
  return {
    surveyId,
    excludeFromCommonQuarantine: isOwn,
    showAfter,
    repeatAfter,
    noDelay: !showAfter || !repeatAfter || (!isOwn && commonIds.length === 0),
    quarantineByAnswerDays,
    quarantineIds,
    surveyIds,
    allIds: [...new Set([...commonIds, ...surveyIds, surveyId])],
    quarantineIdsWithCurrent: isOwn ? [surveyId] : [...new Set([...commonIds, surveyId])],
  };
}
