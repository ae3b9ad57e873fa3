// npm run build: the production build. Its small files are joined, so that a first visit makes few requests.
import { execSync } from 'node:child_process';

process.env.NG_BUILD_OPTIMIZE_CHUNKS = 'true';
execSync('ng build', { stdio: ['ignore', 'inherit', 'inherit'] });
