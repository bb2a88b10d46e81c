/*
 * Produces the files that the sample workspace shows and hands out ways to choose among them.
 * Drawn scenes are rendered to JPEG pictures, PDF plans and the frames of a film, while the tune,
 * the boundary and the maps come from elsewhere. All of them pass through store, which writes the
 * content and gives back a name and a download URL. createMedia waits for everything, so the
 * functions it returns answer at once from what is ready.
 */
import sharp from 'sharp';
import type { FileStore } from '../../files/types';
import { drawScene, type Scene } from '../../images/drawScene';
import type { Maps } from '../../maps';
import { makeFilm } from './film';
import { makePdf } from './pdf';
import { makeTune } from './tune';

export type StoredFile = { filename: string; downloadUrl: string };

/** How many pictures of each scene there are to choose from. */
const looks = { site: 9, crack: 6, delivery: 5, wiring: 3, tiling: 5, plan: 3, signature: 3 } as const;

const photoSize = { width: 1280, height: 960 };
const film = { width: 640, height: 480, framesPerSecond: 12 };
/**
 * At 12 frames per second, 48 frames last four seconds.
 */
const filmFrames = 48;

/**
 * Flattening removes transparency. JPEG has none, and a WebP picture with an alpha channel has a
 * longer header than the 20 bytes that the film maker skips.
 */
const render = (svg: string) => sharp(Buffer.from(svg)).flatten();

/**
 * Taken from what createMedia returns, so the two cannot drift apart.
 */
export type Media = Awaited<ReturnType<typeof createMedia>>;

type Place = { latitude: number; longitude: number };
const mapSize = { width: 640, height: 412 };

/** Draws the sample's photos, plans, its film and the maps of the places that people send, and stores them. */
export async function createMedia(files: FileStore, maps: Pick<Maps, 'drawPicture'>, places: readonly Place[]) {
  async function store(filename: string, content: Buffer): Promise<StoredFile> {
    const storagePath = `sample/${filename}`;
    await files.write(storagePath, content);
    return { filename, downloadUrl: files.downloadUrl(storagePath) };
  }

  async function draw(scene: Scene) {
    // Seeds count from 0 but file names from 1: seed 0 of the site becomes site-1.jpg.
    const seeds = Array.from({ length: looks[scene] }, (_, seed) => seed);
    return Promise.all(
      seeds.map(async (seed) => {
        const jpeg = await render(drawScene(scene, seed, photoSize))
          .jpeg({ quality: 78 })
          .toBuffer();
        return { ...(await store(`${scene}-${seed + 1}.jpg`, jpeg)), size: photoSize };
      }),
    );
  }

  // The plans use seeds 11 to 14, clear of the seeds 0 to 2 of the plan photos.
  const drawPdf = async (filename: string, seed: number) =>
    store(
      filename,
      makePdf(
        await render(drawScene('plan', seed, photoSize))
          .jpeg()
          .toBuffer(),
        photoSize,
      ),
    );

  async function shoot() {
    // Progress runs from 0 to 47/48 and does not reach 1. The frames are rendered side by side,
    // yet Promise.all returns them in their order, on which the film depends.
    const frames = Array.from({ length: filmFrames }, (_, frame) =>
      render(drawScene('site', 4, { ...film, progress: frame / filmFrames }))
        .webp({ quality: 60 })
        .toBuffer(),
    );
    return store('crane.webm', makeFilm(await Promise.all(frames), film));
  }

  // The name doubles as the key by which map finds a picture again, so the coordinates must be the
  // very same numbers in both places.
  const nameMap = ({ latitude, longitude }: Place) => `map ${latitude},${longitude}.jpg`;
  const drawMap = async (place: Place) => store(nameMap(place), await maps.drawPicture(place, mapSize));

  const scenes = Object.keys(looks) as Scene[];
  const [photos, plans, crane, voice, boundary, drawnMaps] = await Promise.all([
    Promise.all(scenes.map(async (scene) => [scene, await draw(scene)] as const)),
    Promise.all([
      drawPdf('Ground floor.pdf', 11),
      drawPdf('First floor.pdf', 12),
      drawPdf('Drainage.pdf', 13),
      drawPdf('Plan du rez-de-chaussée.pdf', 14),
    ]),
    shoot(),
    store('voice.wav', makeTune()),
    store('site boundary.kml', Buffer.from(siteBoundary)),
    Promise.all(places.map(drawMap)),
  ]);
  const photosOf = new Map(photos);
  // Wraps round the list: look 7 among the six cracks gives index 1, crack-2.jpg. Fractions are
  // rounded down first.
  const pick = <Item>(items: readonly Item[] = [], look: number) => items[Math.floor(look) % items.length] as Item;
  return {
    crane,
    voice,
    boundary,
    plan: (look: number) => pick(plans, look),
    map(place: Place) {
      // Finds only places that were passed to createMedia; for others the answer is undefined.
      const file = drawnMaps.find(({ filename }) => filename === nameMap(place));
      return file && { ...mapSize, file };
    },
    /** Any number is a look: there are only so many pictures, and they come round again. */
    photo: (scene: Scene, look: number) => pick(photosOf.get(scene), look),
  };
}

const siteBoundary = `<?xml version="1.0" encoding="UTF-8"?>
<kml xmlns="http://www.opengis.net/kml/2.2"><Document><name>Site boundary</name>
<Style id="edge"><LineStyle><color>ffcf4625</color><width>3</width></LineStyle><PolyStyle><color>40cf4625</color></PolyStyle></Style>
<Placemark><name>Riverside Apartments</name><styleUrl>#edge</styleUrl><Polygon><outerBoundaryIs><LinearRing><coordinates>
3.0502,50.6361 3.0534,50.6366 3.0541,50.6349 3.0508,50.6343 3.0502,50.6361
</coordinates></LinearRing></outerBoundaryIs></Polygon></Placemark></Document></kml>`;
