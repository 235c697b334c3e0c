export { useBridgeSubscription } from './use-bridge-subscription';
