export { ActionsQueue, type ActionsQueueItem, getActionsQueueSchema } from './actions-queue';
export {
  ACTIONS_QUEUE_LOCK,
  ActionsQueueErrorType,
  type ActionsQueueItemResult,
  type ActionsQueueRunResult,
  ActionsQueueSyncer,
} from './actions-queue-syncer';
