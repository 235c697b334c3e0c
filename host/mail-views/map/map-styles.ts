/*
 * Makes a MapLibre style for the sample town by name. All styles share the same layers and
 * generated data and differ in their colours; an unknown name gives `undefined`. The names are
 * those that the `Style` operations ask for.
 */
import type { ExpressionSpecification, LayerSpecification, StyleSpecification } from 'maplibre-gl';
import { buildTown } from './town';

const day = { land: '#f1efe9', park: '#cfe6c3', water: '#a9d3f2', street: '#ffffff', avenue: '#ffdf9e' };
const night = { land: '#22262d', park: '#23392e', water: '#1d3a57', street: '#343a45', avenue: '#5a5440' };
const palettes = new Map([
  ['main', day],
  ['light', { ...day, land: '#f7f8fa', street: '#e6e9ef', avenue: '#d3d8e2' }],
  ['dark', night],
  ['navigation-main', { ...day, avenue: '#ffb74d' }],
  ['navigation-dark', { ...night, avenue: '#8a7440' }],
]);

export function getMapStyle(name: string): StyleSpecification | undefined {
  const colors = palettes.get(name);
  if (!colors) return undefined;
  // Source and filter shared by the layers: `kind` names the layer and also selects the features
  // drawn in it.
  const of = (kind: string) => ({
    id: kind,
    source: 'town',
    filter: ['==', ['get', 'kind'], kind] as ExpressionSpecification,
  });
  const fill = (kind: string, color: string): LayerSpecification => ({
    ...of(kind),
    type: 'fill',
    paint: { 'fill-color': color },
  });
  // Lines widen with the zoom: a width of 3 is 0.3 pixels at zoom 9 and 21 at zoom 17, growing
  // faster towards the end.
  const stroke = (kind: string, color: string, width: number): LayerSpecification => ({
    ...of(kind),
    type: 'line',
    layout: { 'line-join': 'round' },
    paint: {
      'line-color': color,
      'line-width': ['interpolate', ['exponential', 1.8], ['zoom'], 9, width / 10, 17, width * 7],
    },
  });
  // Later layers cover earlier ones, so parks and water hide the streets under them, while avenues
  // cross the river on top.
  return {
    version: 8,
    sources: { town: { type: 'geojson', data: buildTown() } },
    layers: [
      { id: 'land', type: 'background', paint: { 'background-color': colors.land } },
      stroke('street', colors.street, 3),
      fill('park', colors.park),
      fill('water', colors.water),
      stroke('river', colors.water, 26),
      stroke('avenue', colors.avenue, 6),
    ],
  };
}
