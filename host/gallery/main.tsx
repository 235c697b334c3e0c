import { features, Source } from '@/config';
import { getRemoteKeys } from '../server/remote-keys';
import { SAMPLE_THEMES } from './sample-themes';

features.import(
  { ...getRemoteKeys('default', location.origin), 'themes-list': Object.keys(SAMPLE_THEMES).join(',') },
  Source.Ostrel,
);

// Only now: the controls read their settings once, when their code loads.
void import('./show-gallery').then(({ showGallery }) => showGallery());
