const clampToUnit = (value: number): number => {
  'worklet';
  return Math.min(1, Math.max(0, value));
};

const toHexadecimal = (channel: number): string => {
  'worklet';
  return channel.toString(16).padStart(2, '0');
};

/** The colour as it looks at that opacity over white. A colour that isn't hexadecimal stays as it is. */
export function opacify(color: string, factor: number): string {
  'worklet';
  if (!color.startsWith('#')) return color;
  const opacity = clampToUnit(factor);
  let result = '#';
  for (let start = 1; start < 7; start += 2) {
    const channel = Number.parseInt(color.slice(start, start + 2), 16);
    result += toHexadecimal(Math.floor(255 - opacity * (255 - channel)));
  }
  return result;
}

/** The colour with that opacity, letting through whatever is behind it. */
export function alphaHex(color: string, opacity: number): string {
  'worklet';
  return `${color}${toHexadecimal(Math.round(clampToUnit(opacity) * 255))}`;
}
