export { useBridgeSubscription } from './use-bridge-subscription';
export { useNativeRequests } from './use-native-requests';
