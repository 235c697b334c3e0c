export { onStalvoError, onStalvoSuccess, reportStalvoSolutionAvailable } from './anti-bot-handlers';
