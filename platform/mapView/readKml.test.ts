/*
 * Gives `readKml` short documents and compares the features that come out: a styled line, and
 * broken or foreign input, which must yield no features instead of throwing.
 */
import { readKml } from './readKml';

/**
 * `more` lands inside the first placemark. The second one has no geometry and must not become a
 * feature.
 */
const line = (
  more = '',
) => `<kml><Document><Style id="pipe"><LineStyle><color>80ff0000</color><width>5</width></LineStyle></Style>
  <Placemark><styleUrl>#pipe</styleUrl>${more}<LineString><coordinates>3.05,50.63,0 3.06,50.64</coordinates></LineString></Placemark>
  <Placemark><name>Nowhere</name></Placemark></Document></kml>`;
const geometry = { type: 'LineString', coordinates: [[3.05, 50.63, 0], expect.anything()] };

// KML writes alpha, blue, green, red: 80ff0000 is #0000ff with an opacity of 128 / 255, about 0.5.
// A stroke that is no colour is dropped, and the style's doesn't replace it.
test.each([
  ['a line', line(), { stroke: '#0000ff', 'stroke-width': 5, 'stroke-opacity': expect.closeTo(0.5, 1) }],
  [
    'a line whose colour is a link',
    line(
      '<ExtendedData><Data name="stroke"><value>url(https://elsewhere.example/a.svg#b)</value></Data></ExtendedData>',
    ),
    { 'stroke-width': 5, 'stroke-opacity': expect.closeTo(0.5, 1) },
  ],
])('%s', async (_case, text, properties) => {
  expect((await readKml(text)).features).toEqual([{ type: 'Feature', geometry, properties }]);
});

test.each([
  ['a file that breaks off', line().slice(0, 200)],
  ['something zipped', 'PK\u0003\u0004'],
  ['nothing', ''],
  ['a place with half of its numbers', '<kml><Placemark><Track><coord>1</coord></Track></Placemark></kml>'],
  ['a page', '<html><body>Not found</body></html>'],
])('%s draws nothing', async (_case, text) => {
  expect((await readKml(text)).features).toEqual([]);
});
