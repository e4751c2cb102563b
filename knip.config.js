/** What nothing uses is reported, except what other tools read and names that are agreed. */
export default {
  entry: [
    'backend/main.ts',
    'scripts/*.mjs',
    'tests/**/*.ts',
    'src/service-worker.js',
    'src/app/**/*.spec.ts',
    'src/app/pages/**/*.module.ts', // only the compiler reads those of windows
    'src/app/services/{bookableGroups,imagesLoaded}/*.ts', // agreed names that no screen asks for yet
  ],
  project: ['{backend,scripts,src,tests}/**/*.{js,mjs,ts}'],
  include: ['files', 'exports', 'types', 'dependencies', 'unlisted'],
  ignoreExportsUsedInFile: { class: true }, // templates name components
  ignoreDependencies: [
    '@capacitor/app', // hands the back button of phones to the kit
    '@fontsource/.*', // styles
    'moment', // moment-timezone asks for it
    're2js', // the database client asks for it
    'vite', // comes with the test runner
  ],
};
