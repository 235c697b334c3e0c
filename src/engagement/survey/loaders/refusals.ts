import type { NamedLogger } from '../feedback-logger';

/** Why a survey is not shown, and the line that the log gets for it. */
const refusalLines = {
  local_storage_disabled: '❌ localStorage недоступен (update, local_storage_disabled) survey_id: ',
  feature_check_fail: '❌ Проверка фичи не прошла (update, feature_check_fail) survey_id: ',
  delay_check_fail:
    '❌ Не прошло достаточно времени с активации опроса (update, delay_check_fail) survey_id: ',
  conditions_check_fail:
    '❌ Проверки на показ опроса выполнены неуспешно (update, conditions_check_fail) survey_id: ',
  last_show_check_fail:
    '❌ Не прошла проверка на задержку между показами вне карантина (update, last_show_check_fail) survey_id: ',
  trigger_events_check_fail:
    '❌ Не прошла проверка по триггерам (триггера не было или еще не прошла задержка) (update, trigger_events_check_fail) survey_id: ',
  last_show_check_before_halvik_fail:
    '❌ Не прошла проверка на задержку между показами (last_show_check_before_halvik_fail) survey_id: ',
  halvik_check_fail: '❌ Проверка permille не прошла сегодня (update, halvik_check_fail) survey_id: ',
  dry_run: '❌ update, dry_run survey_id: ',
  last_answer_check_fail:
    '❌ Не прошла проверка на задержку между ответами (last_answer_check_fail) survey_id: ',
};

export type RefusalReason = keyof typeof refusalLines;

/** A refusal is the usual end of an evaluation and no error: it rejects with the bare reason. */
export function refuse(logger: NamedLogger, surveyId: number, reason: RefusalReason): Promise<never> {
  logger.warn(`${refusalLines[reason]}${surveyId}`);
  return Promise.reject(reason);
}
