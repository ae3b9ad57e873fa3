/** A file that the user has chosen, in the format that the back ends expect. */
export interface ChosenFile {
  name: string;
  /** The content of the file as Base64 text. */
  data: string;
}

export function getFileExtension(fileName: string): string {
  return fileName.slice(fileName.lastIndexOf('.') + 1 || fileName.length).toLowerCase();
}

const PICTURE_EXTENSIONS = ['png', 'jpg', 'jpeg', 'gif'];
const OFFICE_MIME_PREFIX = 'application/vnd.openxmlformats-officedocument';
/**
 * The MIME types of files that are downloaded and not shown in the browser, by file extension. On a phone, the type
 * decides which app opens the file.
 */
const UNVIEWABLE_MIME_TYPES = new Map([
  ['csv', 'text/csv'],
  ['doc', 'application/msword'],
  ['docx', `${OFFICE_MIME_PREFIX}.wordprocessingml.document`],
  ['ini', 'text/plain'],
  ['jpe', 'image/jpeg'],
  ['ppt', 'application/vnd.ms-powerpoint'],
  ['pptx', `${OFFICE_MIME_PREFIX}.presentationml.presentation`],
  ['text', 'text/plain'],
  ['tif', 'image/tiff'],
  ['tiff', 'image/tiff'],
  ['txt', 'text/plain'],
  ['xls', 'application/vnd.ms-excel'],
  ['xlsx', `${OFFICE_MIME_PREFIX}.spreadsheetml.sheet`],
  ['xps', 'application/vnd.ms-xpsdocument'],
]);
/** All file extensions that the app knows, for back ends that accept more than pictures and PDFs. */
export const ALL_EXTENSIONS: readonly string[] = [
  'pdf',
  ...PICTURE_EXTENSIONS,
  ...UNVIEWABLE_MIME_TYPES.keys(),
];

/** "JPG, PNG or PDF" */
export function getFileFormatsText(extensions: readonly string[]): string {
  const formats = extensions
    .filter((extension) => extension !== 'jpeg')
    .map((extension) => extension.toUpperCase());
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(formats);
}

export function hasPictureExtension(fileName: string): boolean {
  return PICTURE_EXTENSIONS.includes(getFileExtension(fileName));
}

/** Many browsers on phones can't show PDFs. */
export function canShowInBrowser(fileName: string): boolean {
  if (hasPictureExtension(fileName)) return true;
  return (
    !UNVIEWABLE_MIME_TYPES.has(getFileExtension(fileName)) && navigator.pdfViewerEnabled !== false
  );
}

/**
 * Returns the MIME type with which a file is opened. Unknown files are opened as a PDF, because an HTML file could run
 * scripts with access to the seller's session.
 */
export function getSafeMimeType(fileName: string): string {
  const extension = getFileExtension(fileName);
  return hasPictureExtension(fileName)
    ? `image/${extension}`
    : (UNVIEWABLE_MIME_TYPES.get(extension) ?? 'application/pdf');
}

export function toSafeFileName(unsafeFileName: string): string {
  const baseName = unsafeFileName.slice(
    Math.max(unsafeFileName.lastIndexOf('/'), unsafeFileName.lastIndexOf('\\')) + 1,
  );
  return baseName.replace(/[\x00-\x1f<>:"|?*]/g, '_').replace(/^\.+/, '') || 'document';
}

/** Throws if `data` isn't Base64 text. */
export function toBlob({ name, data }: ChosenFile): Blob {
  const bytes = Uint8Array.from(atob(data), (character) => character.charCodeAt(0));
  return new Blob([bytes], { type: getSafeMimeType(name) });
}

export async function readAsBase64(file: Blob): Promise<string> {
  const dataUrl = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  return dataUrl.slice(dataUrl.indexOf(',') + 1);
}
