/**
 * Draws with a 2D canvas: in a browser's worker, and in a phone's web view, whose engine is the same. It's a text because
 * a phone gets the app as bytecode, which has no sources to hand on.
 */
export const drawPictureScript = `
async function drawPicture({ width, height, commands, quality }) {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false });
  context.fillStyle = 'white';
  context.fillRect(0, 0, width, height);
  for (const [name, ...values] of commands) {
    if (typeof context[name] === 'function') context[name](...values);
    else context[name] = values[0];
  }
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
}`;
