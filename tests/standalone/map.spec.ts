import type { Page } from '@playwright/test';
import { encodeCafes } from '../../host/mail-views/map/map-operations';
import { at } from '../../host/mail-views/map/town';
import { desk } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { getCalls } from './native-calls';

test.use({ viewport: { width: 360, height: 640 }, deviceScaleFactor: 1 });

async function getEvents(page: Page, type: string) {
  const texts = await getCalls(page, 'mapEvent');
  return texts.map((text) => JSON.parse(String(text))).filter((event) => event.type === type);
}

/** As the native side does it: by evaluating a text. */
function call(page: Page, operation: string, ...args: unknown[]): Promise<unknown> {
  return page.evaluate(`controller.${operation}(...${JSON.stringify(args)})`);
}

const toBase64 = (text: string) => Buffer.from(text).toString('base64');
const getCenter = (page: Page) => page.evaluate(() => map.getCenter().toArray());
const near = (point: number[]) => point.map((value) => expect.closeTo(value, 5));

test.describe('by itself', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/host/mail/map');
    await expect.poll(() => getEvents(page, 'load')).toHaveLength(1);
  });

  test('tells of taps, of the camera and of a new style', async ({ page }) => {
    expect(await page.evaluate('load()')).toBe('ok');
    await page.mouse.click(100, 200);
    const [touch] = await getEvents(page, 'touch');
    expect(Object.keys(touch).join(' ')).toBe(
      'type coords userInitiated zoom bearing center bounds scale uiCoords',
    );
    expect(touch).toMatchObject({
      userInitiated: true,
      uiCoords: near([100, 200]),
      scale: expect.closeTo(5.37, 1),
    });

    await call(page, 'zoomOut', 50, false);
    const [zoomEnd] = await getEvents(page, 'zoomEnd');
    expect(zoomEnd).toMatchObject({ zoom: 1, userInitiated: false, coords: zoomEnd.center });

    await call(page, 'changeStyle', 'dark');
    await expect.poll(() => getEvents(page, 'styleLoad')).toHaveLength(2);
  });

  test('fits bounds into what the padding leaves, and takes a lower range of zooms', async ({ page }) => {
    await call(page, 'setPadding', { top: 320, right: 0, bottom: 0, left: 0 }, false);
    await call(page, 'fitBounds', [at(-300, -300), at(300, 300)], false);
    const corners = [at(-300, 300), at(300, -300)].map((corner) =>
      call(page, 'getScreenCoordinates', corner),
    );
    expect(await Promise.all(corners)).toEqual([
      { x: expect.closeTo(20, 0), y: expect.closeTo(320, 0) },
      { x: expect.closeTo(340, 0), y: expect.closeTo(640, 0) },
    ]);

    await call(page, 'setMinMaxZoom', 11, 16);
    await call(page, 'setMinMaxZoom', 2, 5);
    expect(await page.evaluate(() => [map.getMinZoom(), map.getZoom(), map.getMaxZoom()])).toEqual([2, 5, 5]);
  });

  test('a marker is tapped, shows a popup, moves, and stays away when removed on its way', async ({
    page,
  }) => {
    await call(page, 'addMarker', 7, at(0, 0), 'pin', 'bottom');
    const marker = page.locator('#marker_7');
    expect(await marker.boundingBox()).toMatchObject({ x: 156, y: 272 });
    await marker.click();
    expect(await getEvents(page, 'clickOnMarker')).toMatchObject([{ markerId: 7, userInitiated: true }]);
    expect(await getEvents(page, 'touch')).toEqual([]);

    await call(page, 'displayPopup', '7', '<b>Дом</b>');
    await call(page, 'moveMarker', 7, at(537, 0), true, 200);
    await expect.poll(async () => (await marker.boundingBox())?.x).toBeCloseTo(256, -1);
    await expect(page.getByText('Дом')).toBeVisible();
    await call(page, 'hidePopup', 7);
    await expect(page.getByText('Дом')).toBeHidden();

    await call(page, 'moveMarker', 7, at(0, 0), true, 0);
    expect(await marker.boundingBox()).toMatchObject({ x: 156 });
    await call(page, 'moveMarker', 7, at(300, 0), true, 5000);
    await call(page, 'removeMarker', 7);
    await page.evaluate(
      () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
    );
    await expect(marker).toHaveCount(0);
  });

  test('clusters open up, come back after all markers were removed, and leave others of their id alone', async ({
    page,
  }) => {
    await call(page, 'addCluster', encodeCafes(12, 150), 'cafes');
    const bubble = page.locator('.cluster');
    await expect(bubble).toHaveText('12');
    await expect(bubble).toHaveCSS('background-color', 'rgb(31, 111, 249)');
    await bubble.click();
    expect(await getEvents(page, 'clickOnCluster')).toHaveLength(1);
    await page.evaluate('controller.removeAllMarkers(); void map.triggerRepaint()');
    await expect(bubble).toHaveCount(1);

    await call(page, 'addMarker', 0, at(0, 0), 'pin');
    await call(page, 'setZoom', 18, false);
    await expect(page.locator('[id="marker_0"]')).toHaveCount(2);
    await call(page, 'removeCluster', 'cafes');
    await expect(page.locator('.marker')).toHaveCount(1);
    await call(page, 'removeMarker', 0);
    await expect(page.locator('.marker, .cluster')).toHaveCount(0);
  });

  test('what was first seen from afar lies in its place close up', async ({ page }) => {
    const cafes = [at(20, 30), at(140, 30), at(145, 30)].map((coords, id) => ({ id, coords }));
    await call(page, 'setZoom', 4, false);
    await call(page, 'addCluster', toBase64(JSON.stringify(cafes.slice(0, 1))), 'one');
    await call(page, 'addCluster', toBase64(JSON.stringify(cafes.slice(1))), 'two');
    await expect(page.locator('.marker, .cluster')).toHaveCount(2);
    await call(page, 'setZoom', 16, false);
    for (const [selector, place] of [
      ['.marker', at(20, 30)],
      ['.cluster', at(142.5, 30)],
    ] as const) {
      const { x, y } = (await call(page, 'getScreenCoordinates', place)) as Record<'x' | 'y', number>;
      const getMiddle = async () => {
        const box = await page.locator(selector).boundingBox();
        return box && [box.x + box.width / 2, box.y + box.height / 2];
      };
      await expect.poll(getMiddle).toEqual([expect.closeTo(x, -1), expect.closeTo(y, -1)]);
    }
  });

  test('draws a polyline, and logs malformed data without ending', async ({ page }) => {
    await call(page, 'addPolylineSource', toBase64('_}uiiB_xbvfA?_af@'), 'route');
    await call(page, 'addLayer', 'route', 'route', 'line', '{"line-width":6}');
    await call(
      page,
      'fitBounds',
      await page.evaluate('map.getSource("route-source").getBounds().then((b) => b.toArray())'),
      false,
    );
    await expect
      .poll(() => page.evaluate(() => map.queryRenderedFeatures({ layers: ['route-layer'] }).length))
      .toBeGreaterThan(0);

    await call(page, 'addSource', toBase64('{'), 'broken');
    await call(page, 'addSourcesAndLayers', '%', '');
    await call(
      page,
      'addSourcesAndLayers',
      toBase64('[null,{"id":"a","type":{"geoJSON":"{"}}]'),
      toBase64('[null]'),
    );
    await call(page, 'addCluster', toBase64('[null,{"id":1}]'), 'empty');
    await call(page, 'removeLayer', 'none');
    await call(page, 'removeCluster', 'none');
    const log = (await getCalls(page, 'mapLog')).join('\n');
    expect(log).toMatch(/^\d{4}-\d\d-\d\d [\d:.]+Z: \[JS\] - addPolylineSource ID: route/);
    for (const line of [
      'addSource failed to parse',
      'failed to atob',
      'failed to parse JSON',
      'removeLayer failed',
      'removeCluster failed',
    ]) {
      expect(log).toContain(line);
    }
  });

  test('follows the position, but not to the first one nor from an unknown one', async ({ page }) => {
    await call(page, 'setupCurrentLocationMarker');
    await call(page, 'setFollowLocation', true);
    await expect.poll(() => getEvents(page, 'moveEnd')).toHaveLength(1);
    await call(page, 'setCurrentLocation', at(100, 0), 90, 5);
    await expect(page.locator('#marker_current_point')).toHaveCSS('opacity', '1');
    await expect(page.locator('#marker_current_point')).toHaveCSS('background-color', 'rgb(38, 136, 235)');
    expect(await getCenter(page)).toEqual(near(at(0, 0)));

    await call(page, 'setCurrentLocation', at(200, 0), 90, 300);
    await expect.poll(() => getCenter(page)).toEqual(near(at(200, 0)));
    await expect(page.locator('#marker_current_arrow')).toHaveCSS('opacity', '1');

    await call(page, 'setCurrentLocation', null, null, 0);
    await expect(page.locator('#marker_current_point')).toHaveCSS('opacity', '0');
    await call(page, 'setCurrentLocation', at(200, 537), 0, 5);
    expect(await call(page, 'markerProjection')).toEqual({
      x: expect.closeTo(180, 0),
      y: expect.closeTo(220, -1),
    });
    expect(await getCenter(page)).toEqual(near(at(200, 0)));
  });
});

test.describe('in the phone', () => {
  test.use(desk);

  test('every button of the panel works', async ({ page }) => {
    test.slow();
    await page.goto('/host/');
    await page.getByRole('tab', { name: 'Map' }).click();
    await page.getByRole('button', { name: 'Open the map' }).click();
    await expect(page.frameLocator('iframe[name="mail"]').locator('#marker_home')).toBeVisible();
    const panel = page.getByRole('tabpanel');
    await panel.getByRole('button', { name: 'removeLayer, removeSource' }).click();
    for (const button of await panel.getByRole('button').all()) {
      await button.dispatchEvent('click');
      await expect(panel.getByRole('status')).not.toContainText('Error');
    }
    await expect(panel.getByText(/"type":"styleLoad"/).first()).toBeVisible();
  });
});
