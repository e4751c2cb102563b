// Every command starts here, in the plainest JavaScript, so that an old Node gets an answer and not a syntax error.
const [major, minor] = process.versions.node.split('.').map(Number);
const fits = (major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major >= 24;

// Told to end, npm ends the shell between itself and this process only. Nothing may stay behind.
const parent = process.ppid;
const watch = setInterval(function () {
  if (process.ppid === parent) return;
  clearInterval(watch);
  process.kill(process.pid, 'SIGTERM');
}, 500).unref();

if (fits) {
  import('./' + process.argv[2] + '.mjs').catch(function (error) {
    console.error(error.name === 'Problem' ? error.message : error);
    process.exit(1);
  });
} else {
  console.error('This app needs Node 20.19 or later (20, 22 or 24), and this is Node ' + process.versions.node + '.');
  process.exit(1);
}
