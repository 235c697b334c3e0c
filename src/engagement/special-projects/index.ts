export { completeGptTaskWithRetry, GamificationTaskId } from './complete-gpt-task-with-retry';
export {
  getSpecProjectPrefill,
  hasSpecProject,
  SPEC_PROJECT_PARAM,
  SpecProjectKind,
} from './special-project';
export { useSpecProject } from './use-spec-project';
