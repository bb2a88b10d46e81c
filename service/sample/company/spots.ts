export type Address = readonly [description: string, latitude: number, longitude: number];

/** Somewhere on the site, by number. After a while people come back to where they have been. */
export const spotOn = ([, latitude, longitude]: Address, at: number) => ({
  coords: {
    latitude: toDegrees(latitude + (((at * 7) % 11) - 5) / 12_000),
    longitude: toDegrees(longitude + (((at * 4) % 9) - 4) / 8000),
  },
});

/** As exact as a phone is: to the decimetre. */
const toDegrees = (value: number) => Number(value.toFixed(6));
