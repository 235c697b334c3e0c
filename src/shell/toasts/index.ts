export { NotifyStack } from './notify-stack';
