/** Of the dev server: hands the app's requests on to the stand-in back end. */
export default { '/api': { target: process.env.STAND_IN ?? 'http://127.0.0.1:4300' } };
