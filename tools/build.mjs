// npm run build: the production build. Its small files are joined, so that a first visit makes few requests.
import { execSync } from 'node:child_process';
import { announceSummaries } from './announce.mjs';

process.env.NG_BUILD_OPTIMIZE_CHUNKS = 'true';
execSync('ng build --stats-json', { stdio: ['ignore', 'inherit', 'inherit'] });
announceSummaries();
