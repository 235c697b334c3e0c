export { BaseModel } from './model';
export { describeModel } from './model-factory';
