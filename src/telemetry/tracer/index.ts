export { initTracer } from './init-tracer';
export {
  initTracerSdk,
  TRACER_META_PREFIX,
} from './init-tracer-sdk';
export { TracerSDK } from './tracer-sdk';
