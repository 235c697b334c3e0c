import { calendarService } from '../calendar';
import { cloudService } from '../cloud/cloud-service';
import { addressBookService } from '../mail-api/address-book-service';
import { mailService } from '../mail-api/mail-service';
import { regionService } from '../mail-api/region-service';
import { callPluginPage } from '../neighbours/call-plugin-page';
import { notesService } from '../neighbours/notes-service';
import { surveyService } from '../neighbours/survey-service';
import { pictureService } from '../pictures/picture-service';
import { promoService } from '../promo/promo-service';
import { signInProvider } from '../sign-in/sign-in-provider';
import { crashService } from '../telemetry/crash-service';
import { radarService } from '../telemetry/radar-service';
import { workerFaults } from './faults/worker-faults';
import type { HostService } from './host-context';
import { attachmentsService } from './small-services/attachments-service';
import { fonts } from './small-services/font-routes';
import { intranetService } from './small-services/intranet-service';
import { keyValueStore } from './small-services/key-value-store';
import { networkProbe } from './small-services/network-probe';
import { outsidePages } from './small-services/outside-pages';
import { releaseService } from './small-services/release-service';
import { sqlService } from './small-services/sql-service';
import { tokenService } from './small-services/token-service';

/** Every service of the stand-in. Routes are asked in this order. */
export const services: HostService[] = [
  tokenService,
  keyValueStore,
  attachmentsService,
  sqlService,
  calendarService,
  cloudService,
  crashService,
  radarService,
  networkProbe,
  releaseService,
  mailService,
  addressBookService,
  regionService,
  intranetService,
  notesService,
  callPluginPage,
  surveyService,
  pictureService,
  promoService,
  signInProvider,
  outsidePages,
  fonts,
  workerFaults,
];
