type Place = { latitude: number; longitude: number };

/** Around Lille, more of them in its middle, and the same each time. */
export function placeSites(count: number): Place[] {
  let seed = 7;
  const random = () => {
    seed = (seed * 16_807) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
  const spread = () => (random() + random() + random() - 1.5) * 1.2;
  return Array.from({ length: count }, () => ({ latitude: 50.63 + spread() * 0.7, longitude: 3.06 + spread() }));
}
