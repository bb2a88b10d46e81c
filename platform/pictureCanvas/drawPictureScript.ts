/**
 * Draws with a 2D canvas: in a browser's worker, and in a phone's web view, whose engine is the same. It's a text because
 * a phone gets the app as bytecode, which has no sources to hand on. Files are given as they are, or by their addresses.
 */
export const drawPictureScript = `
// Not by fetch, which knows no files of a phone.
const readFile = (file) => file instanceof Blob ? file : new Promise((resolve, reject) => {
  const request = new XMLHttpRequest();
  request.responseType = 'blob';
  request.onload = () => resolve(request.response);
  request.onerror = () => reject(new Error('A file can not be read'));
  request.open('GET', file);
  request.send();
});
async function loadFont([family, file]) {
  const font = new FontFace(family, await (await readFile(file)).arrayBuffer());
  (self.fonts || document.fonts).add(await font.load());
}
async function drawPicture({ photo, width, height, commands, fonts = {}, quality }) {
  // Other letters are better than none.
  await Promise.allSettled(Object.entries(fonts).map(loadFont));
  // With an end of its own, a photo that was cut off shows what there is of it. Others take no notice.
  const file = photo && new Blob([await readFile(photo), new Uint8Array([0xff, 0xd9])]);
  const picture = file && await createImageBitmap(file, { imageOrientation: 'from-image' });
  const canvas = picture ? new OffscreenCanvas(picture.width, picture.height) : new OffscreenCanvas(width, height);
  // A photo may be too large for a graphics card, and would have to come back from there.
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true });
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  if (picture) {
    context.drawImage(picture, 0, 0);
    picture.close();
  }
  for (const [name, ...values] of commands) {
    if (typeof context[name] === 'function') context[name](...values);
    else context[name] = values[0];
  }
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality && quality / 100 });
}`;
