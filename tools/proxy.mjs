/** Settings of the dev server: passes the app's requests to the stand-in back end. */
export default {
  '/api': {
    target: process.env.STAND_IN ?? 'http://127.0.0.1:4300',
    // If the stand-in doesn't reply, break off the reply to the app, as serve.mjs does. The dev server would send an
    // error of its own.
    configure: (proxy) =>
      proxy.on('error', (_problem, _asked, answer) =>
        answer.writeHead(200).write(' ', () => answer.destroy()),
      ),
  },
};
