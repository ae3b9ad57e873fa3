/** Of the dev server: hands the app's requests on to the stand-in back end. */
export default {
  '/api': {
    target: process.env.STAND_IN ?? 'http://127.0.0.1:4300',
    // Where no answer comes, the server would make one. As tools/serve.mjs does, it breaks off instead.
    configure: (proxy) =>
      proxy.on('error', (_problem, _asked, answer) =>
        answer.writeHead(200).write(' ', () => answer.destroy()),
      ),
  },
};
