const MAX_SIDE_PIXELS = 2400;

/**
 * Scales a picture down to at most `maxBytes`, so that the upload takes only a few seconds. Photographed text stays
 * readable.
 */
export async function shrinkPicture(picture: Blob, maxBytes: number): Promise<Blob> {
  const image = await createImageBitmap(picture);
  const canvas = document.createElement('canvas');
  let scale = Math.min(1, MAX_SIDE_PIXELS / Math.max(image.width, image.height));
  let shrunkPicture: Blob;
  do {
    canvas.width = Math.round(image.width * scale);
    canvas.height = Math.round(image.height * scale);
    const context = canvas.getContext('2d')!;
    context.fillStyle = 'white'; // for transparent parts
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    shrunkPicture = await new Promise<Blob>((resolve, reject) =>
      canvas.toBlob((blob) => (blob ? resolve(blob) : reject()), 'image/jpeg', 0.85),
    );
    scale *= 0.7;
  } while (shrunkPicture.size > maxBytes);
  return shrunkPicture;
}
