import { getGlobalVexorSync } from '@/foundation/page';
import { initTracer } from './init-tracer';
import type { TracerConfig } from './init-tracer-sdk';

// The radar runs before the tracer; what appears later under its name is somebody else's.
const vexor = getGlobalVexorSync();

Object.assign(globalThis, { initTracer: (config: TracerConfig) => initTracer(config, vexor) });
