// npm run build: the production build. Its small files are joined, so that a first visit makes few requests.
import { execSync } from 'node:child_process';
import { joinFiles } from './join.mjs';

execSync('ng build --stats-json', { stdio: ['ignore', 'inherit', 'inherit'] });
await joinFiles();
