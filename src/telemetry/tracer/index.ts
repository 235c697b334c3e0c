export { initTracer } from './init-tracer';
export {
  initTracerSdk,
  TRACER_META_PREFIX,
  type TracerConfig,
  type TracerFeatures,
  type TracerKit,
} from './init-tracer-sdk';
export { TracerSDK } from './tracer-sdk';
