/** A worker that answers one message with a JPEG copy of a picture in another size, or with what went wrong. */
self.onmessage = async ({ data: { address, width, height, quality } }) => {
  try {
    // With an end of its own, a photo that was cut off shows what there is of it. Others take no notice.
    const file = new Blob([await (await fetch(address)).blob(), new Uint8Array([0xff, 0xd9])]);
    // Upright: the file's orientation is applied to the pixels.
    const picture = await createImageBitmap(file, { imageOrientation: 'from-image' });
    const canvas = new OffscreenCanvas(width, height);
    const context = canvas.getContext('2d', { alpha: false });
    // JPEG knows no transparency, and what is see-through is meant to stand on paper.
    context.fillStyle = 'white';
    context.fillRect(0, 0, width, height);
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, width, height);
    self.postMessage(await canvas.convertToBlob({ type: 'image/jpeg', quality }));
  } catch (error) {
    self.postMessage(String(error));
  }
};
