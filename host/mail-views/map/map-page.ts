/**
 * Builds the page on which the map program runs, with pictures and styles inline. Drawings become
 * data addresses for CSS, and one rule for each marker picture lays it over a marker by the name
 * found in its style attribute. The page sets up the MapLibre engine and a map as globals, and
 * then the map program starts and works with them. Styles are requested under an app address,
 * which a small protocol handler redirects to the host.
 */
function toPicture(drawing: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">${drawing}</svg>`;
  // Escaping is needed because a `#` in a colour would start a fragment and a double quote would
  // end the CSS string.
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`;
}

/** A browser cannot be taught the native side's "mapssdk://", so the pictures are laid over such addresses. */
const markerPictures = Object.entries({
  pin: '<path d="M24 46C15 35 9 28 9 19a15 15 0 0 1 30 0c0 9-6 16-15 27z" fill="#e0464f" stroke="#fff" stroke-width="2"/><circle cx="24" cy="19" r="5.500" fill="#fff"/>',
  cafe: '<circle cx="24" cy="24" r="21" fill="#f08c2e" stroke="#fff" stroke-width="4"/><path d="M15 18h15v8a7 7 0 0 1-15 0zm15 2h2a3 3 0 0 1 0 6h-2" fill="none" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>',
}).map(
  ([name, drawing]) =>
    `.marker[style*="markerID=${name}"] { background-image: ${toPicture(drawing)} !important }`,
);

/**
 * The picture rules carry `!important` since they have to win over the background in the marker's
 * own style attribute. The position's marker starts hidden, and its parts start transparent and
 * stacked on one centre, so a script has to reveal those that fit the current state.
 */
const styles = `
html, body, #map { height: 100%; margin: 0 }
.marker { background-size: contain; cursor: pointer }
${markerPictures.join('\n')}
.cluster { display: grid; place-items: center; box-sizing: border-box; min-width: 38px; height: 38px; padding: 0 7px;
  border: 2px solid #fff; border-radius: 19px; font: 500 14px Roboto, sans-serif; cursor: pointer; box-shadow: 0 1px 4px #0004 }
.maplibregl-popup-content { padding: 10px 24px 10px 14px; border-radius: 10px; color: #1a1d23; font: 14px Roboto, sans-serif }
.marker_current-location { display: none; width: 48px; height: 96px; pointer-events: none }
#marker_current_inner { position: absolute; top: 24px; left: 24px }
#marker_current_inner > * { position: absolute; box-sizing: border-box; transform: translate(-50%, -50%); opacity: 0 }
.marker__bg, .marker__point, .marker__point-accuracy, .marker__point::after, .marker__point-accuracy::after { border-radius: 50% }
.marker__point, .marker__point-accuracy { width: 18px; height: 18px }
.marker__point::after, .marker__point-accuracy::after { content: ""; position: absolute; inset: -3px; box-shadow: 0 1px 4px #0005 }
.marker__arrow { top: -19px; border: 6px solid transparent; border-top: 0; border-bottom: 8px solid }
#marker_current_direction { top: -26px }
.marker__direction-inner { width: 52px; height: 52px; transform: scaleY(-1); clip-path: polygon(35% 0, 65% 0, 100% 100%, 0 100%) }
#marker_direction_drive { width: 44px; height: 44px;
  background: ${toPicture('<path d="M24 5l16 37-16-9-16 9z" fill="#2688eb" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>')} }`;

/** The host document of the map screen: the libraries, the map and the parts of the position's marker. */
export function renderMapPage(nativeScripts: string, styleName: string): string {
  return `<!doctype html>
<html lang="ru">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Карта</title>
<link rel="stylesheet" href="/host/mail/engine/maplibre-gl.css">
<style>${styles}</style>
<body>
<div id="map"></div>
<div class="marker_current-location"><div id="marker_current_inner">
  <div id="marker_current_bg" class="marker__bg"></div>
  <div id="marker_current_direction"><div class="marker__direction-inner"></div></div>
  <div id="marker_current_point" class="marker__point"></div>
  <div id="marker_current_point_with_big_accuracy" class="marker__point-accuracy"></div>
  <div id="marker_current_arrow" class="marker__arrow"></div>
  <div id="marker_direction_drive"></div>
</div></div>
${nativeScripts}
<script src="/host/mail/geometry.js"></script>
<script type="module">
  import * as engine from '/host/mail/engine/maplibre-gl.mjs';
  engine.addProtocol('velgrid', async ({ url }) => {
    const response = await fetch('/host/mail/styles/' + url.split('/').pop());
    return { data: await response.json() };
  });
  window.velgridgl = engine;
  window.map = new engine.Map({
    container: 'map',
    style: 'velgrid://api/styles/${styleName}_style.json',
    center: [37.62, 55.75],
    zoom: 13,
    attributionControl: false,
  });
  // The native side watches for a long press itself; a browser tells it as this.
  map.on('contextmenu', ({ point }) => controller.longTap(point));
</script>
<script defer src="/host/mail/programs/map.js"></script>
</body>
</html>`;
}
