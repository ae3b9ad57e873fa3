/** Importing an SVG file returns its address. */
declare module '*.svg' {
  const address: string;
  export default address;
}
