import { environment } from '../../../environments/environment';
import { Globals } from './globals';

describe('the addresses', () => {
  const { selectedEnv } = environment;
  afterEach(() => {
    environment.selectedEnv = selectedEnv;
  });

  const everywhere = {
    AB_PATH: '/api/backend/devazu/Services',
    DEVUDUD_PATH: '/api/backend/devudud/Services',
    pdf_generatePath: '/api/backend/prequote',
    ZERUDIR_SERVICE_PATH: 'portalservices',
    MSG_REDIRECTION_URL_PREFIX: '/api/pages/policy/',
    commerical_Path: '/api/portal/',
  };
  const cloud = {
    ...everywhere,
    SPB_PATH: '/api/backend/sampara/Services',
    DUZ_COMMON_PATH: '/api/duz/common',
    DUZ_PG_PATH: '/api/portal/web/pg',
    Domvela_Path: '/api/domvela/Services/Product/Domvela',
    CHAT_BACKEND_URL_PREFIX: '/api/ChatBotServices',
  };

  it.each([
    [
      'local' as const,
      {
        ...everywhere,
        SPB_PATH: '',
        DUZ_COMMON_PATH: '',
        DUZ_PG_PATH: '',
        DUZ_DV_PG_PATH: '',
        Domvela_Path: '/api/duz/Services/Product/Domvela',
        CHAT_BACKEND_URL_PREFIX: '',
      },
    ],
    ['Cloud_LIVE' as const, { ...cloud, DUZ_DV_PG_PATH: '/api/portal/web/pg' }],
    [
      'Cloud_UAT' as const,
      { ...cloud, DUZ_DV_PG_PATH: '/api/portal/web/test', RC_BACKEND_URL_PREFIX: '/api/rc' },
    ],
    ['Cloud_PreLIVE' as const, { ...cloud, DUZ_DV_PG_PATH: '/api/portal/web/pg' }],
  ])('are those of %s', (name, addresses) => {
    environment.selectedEnv = name;
    expect(new Globals()).toMatchObject(addresses);
  });
});
