export type Address = readonly [description: string, latitude: number, longitude: number];

/** Somewhere on the site, by number. After a while people come back to where they have been. */
export const spotOn = ([, latitude, longitude]: Address, at: number) => ({
  coords: { latitude: latitude + (((at * 7) % 11) - 5) / 12_000, longitude: longitude + (((at * 4) % 9) - 4) / 8000 },
});
