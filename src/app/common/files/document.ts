/** A file that the user has chosen, in the format that the back ends expect. */
export interface ChosenFile {
  name: string;
  /** The content of the file as Base64 text. */
  data: string;
}

export function getFileExtension(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1 || name.length).toLowerCase();
}

const PICTURE_EXTENSIONS = ['png', 'jpg', 'jpeg', 'gif'];
const OFFICE_MIME_PREFIX = 'application/vnd.openxmlformats-officedocument';
/**
 * The MIME types of files that are downloaded and not shown in the browser, by file extension. On a phone, the type
 * decides which app opens the file.
 */
const UNVIEWABLE_TYPES = new Map([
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
  ...UNVIEWABLE_TYPES.keys(),
];

/** "JPG, PNG or PDF" */
export function getFileFormatsText(extensions: readonly string[]): string {
  const formats = extensions
    .filter((extension) => extension !== 'jpeg')
    .map((extension) => extension.toUpperCase());
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(formats);
}

export function hasPictureExtension(name: string): boolean {
  return PICTURE_EXTENSIONS.includes(getFileExtension(name));
}

/** Many browsers on phones can't show PDFs. */
export function canShowInBrowser(name: string): boolean {
  if (hasPictureExtension(name)) return true;
  return !UNVIEWABLE_TYPES.has(getFileExtension(name)) && navigator.pdfViewerEnabled !== false;
}

/**
 * Returns the MIME type with which a file is opened. Unknown files are opened as a PDF, because an HTML file could run
 * scripts with access to the seller's session.
 */
export function getSafeMimeType(name: string): string {
  const extension = getFileExtension(name);
  return hasPictureExtension(name)
    ? `image/${extension}`
    : (UNVIEWABLE_TYPES.get(extension) ?? 'application/pdf');
}

export function toSafeFileName(name: string): string {
  const baseName = name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);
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
