/** Settings of the dev server: passes the app's requests to the stand-in back end. */
export default {
  '/api': {
    target: process.env.STAND_IN ?? 'http://127.0.0.1:4300',
    // Without a reply, the dev server would send an error of its own. This breaks off the reply instead, like serve.mjs.
    configure: (proxy) =>
      proxy.on('error', (_problem, _asked, answer) =>
        answer.writeHead(200).write(' ', () => answer.destroy()),
      ),
  },
};
