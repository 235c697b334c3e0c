export { SdcService } from './sdc-service';
