export { completeGptTask, completeGptTaskBeforeClosing } from './complete-gpt-task';
export { GamificationTaskId } from './gamification-task-id';
export {
  getSpecProjectPrefill,
  hasSpecProject,
  SPEC_PROJECT_PARAM,
  SpecProjectKind,
} from './special-project';
export { useSpecProject } from './use-spec-project';
