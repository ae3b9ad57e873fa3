import { Injectable } from '@angular/core';
import { CloudBlock, environment } from '../../../environments/environment';
import type { Lists } from '../../../environments/lists';
import { assignKnownFields } from '../assign-to';
import { decrypt, encodeBase64, encrypt } from './cipher';
import { SellerFlags } from './seller-flags';
import type { APIKeyDetails, MotorUserSummary, VMUserDetails } from './seller.model';

/**
 * URLs of the insurer's services, the signed-in user with their rights, and lists for the forms. Secret keys must stay
 * in `environment`, because session storage gets a copy of this object.
 */
@Injectable({ providedIn: 'root' })
export class Globals extends SellerFlags implements Lists {
  readonly #environmentSettings = environment[environment.selectedEnv];
  /** URLs of services that exist only in the cloud environments. Empty in the local environment. */
  readonly #cloudSettings: Partial<CloudBlock> =
    'chatBotService' in this.#environmentSettings ? this.#environmentSettings : {};

  readonly selectedEnv = environment.selectedEnv;
  readonly enableEncDecLogin = this.#environmentSettings.enableEncDecLogin;
  readonly enableVivodEncDecLogin = this.#environmentSettings.enableVivodEncDecLogin;

  readonly BACKEND_URL_PREFIX = this.#environmentSettings.BACKEND_URL_PREFIX;
  readonly MASTER_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_MASTER_PATH;
  readonly pdf_generatePath = this.BACKEND_URL_PREFIX + this.#environmentSettings.prequote_pdf;
  readonly CONTEXT_PATH = '';

  readonly ZERUDIR_URL_PREFIX = this.#environmentSettings.ZERUDIR_URL_PREFIX;
  readonly ZERUDIR_SERVICE_PATH = this.#environmentSettings.ZERUDIR_SERVICES_CONTEXT;
  readonly DUZ_PG_PATH = buildOptionalServiceUrl(
    this.ZERUDIR_URL_PREFIX,
    this.#cloudSettings.CONTEXT_PG_PATH,
  );
  readonly MSG_REDIRECTION_URL_PREFIX =
    'ZERUDIR_POLICY' in this.#environmentSettings
      ? `${this.#environmentSettings.UI_CLOUD_URL_PREFIX}${this.#environmentSettings.ZERUDIR_POLICY}/`
      : this.#environmentSettings.MSG_REDIRECTION_URL_PREFIX;
  readonly commerical_Path = this.#cloudSettings.Vivod_commercial ?? this.ZERUDIR_URL_PREFIX;
  readonly commercial_Route = this.#environmentSettings.commercialRoute;

  readonly VIVOD_URL_PREFIX = this.#environmentSettings.VIVOD_URL_PREFIX;
  readonly VIVOD_CONTEXT_PATH = this.#environmentSettings.VIVOD_CONTEXT_PATH;
  readonly VIVOD_SERVICES = this.#environmentSettings.VIVOD_SERVICES;
  readonly DUZ_URL_PREFIX = this.#cloudSettings.DUZ_URL_PREFIX ?? '';
  readonly DUZ_COMMON_PATH = buildOptionalServiceUrl(
    this.DUZ_URL_PREFIX,
    this.#cloudSettings.DUZ_COMMON_PATH,
  );
  readonly EKYC_PATH = this.#environmentSettings.ekycCONTEXT_Ekyc_PATH;
  readonly CHAT_BACKEND_URL_PREFIX = this.#cloudSettings.chatBotService ?? '';

  readonly PUBLIC_WEB_URL_PREFIX = environment.PUBLIC_WEB_URL_PREFIX;
  readonly MESSAGING_PATH = environment.MESSAGING_PATH;
  readonly COMMERCIAL_AGENT_CODE = environment.COMMERCIAL_AGENT_CODE;
  readonly getSummaryPage = environment.getSummaryPage;

  // URLs of the products' back ends, sorted by product name
  readonly SVKBV_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_SVKBV_PATH;
  readonly CARINS_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_CARINS_PATH;
  readonly CAR_OTP_BASE_URL = environment.CAR_OTP_BASE_URL;
  readonly RC_BACKEND_URL_PREFIX = this.#cloudSettings.RC_BACKEND_URL_PREFIX ?? '';
  readonly AB_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_AB_PATH;
  readonly DEVUDUD_PATH = this.BACKEND_URL_PREFIX + environment.local.DEVUDUD_PATH;
  readonly Domvela_path =
    this.#cloudSettings.BACKEND_DV_PREFIX ?? this.#environmentSettings.DUZ_URL_PREFIX;
  readonly Domvela_Path = this.Domvela_path + this.#environmentSettings.Domvela_PATH;
  readonly DUZ_DV_PG_PATH = buildOptionalServiceUrl(
    this.ZERUDIR_URL_PREFIX,
    this.#cloudSettings.CONTEXT_DV_PG_PATH,
  );
  readonly HMV_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_HMV_PATH;
  readonly KF_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_KF_PATH;
  readonly KF_ADMIN_URL_PREFIX = environment.KF_ADMIN_URL_PREFIX;
  readonly NVP_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_NVP_PATH;
  readonly OLVANE_PATH = environment.OLVANE_PATH;
  readonly EMI_PATH = buildOptionalServiceUrl(
    this.BACKEND_URL_PREFIX,
    this.#cloudSettings.CONTEXT_EMI_PATH,
  );
  readonly SPB_PATH = buildOptionalServiceUrl(
    this.BACKEND_URL_PREFIX,
    this.#cloudSettings.CONTEXT_SPB_PATH,
  );
  readonly THP_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_THP_PATH;
  readonly TRV_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_TRV_PATH;
  readonly TWINS_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_TWINS_PATH;
  readonly VTP_PATH = this.BACKEND_URL_PREFIX + this.#environmentSettings.CONTEXT_VTP_PATH;

  APIKEYDTO?: APIKeyDetails;
  VMUSERDTO?: VMUserDetails;
  USERDTO?: MotorUserSummary;
  roleModules?: readonly (string | number)[] | 'localTest';

  // Lists for the forms and the file upload. They are empty until the app's layout loads.
  readonly IMAGE_FILE_EXTENSION: readonly string[] = [];
  readonly PDF_FILE_EXTENSION: readonly string[] = [];
  readonly Testimonials: readonly Readonly<Record<'text' | 'customer', string>>[] = [];
  readonly Brevola_DailyBenefits: readonly number[] = [];
  readonly CarInsurance_MasterOccupationsList: readonly string[] = [];
  readonly integratedVIRServices: Readonly<Record<string, string>> = {};
  readonly Devazu_MasterOccupationsList: readonly string[] = [];
  readonly Devazu_NomineeRelationShipsList: readonly string[] = [];
  readonly devudud_CountryGroups: Readonly<Record<string, string>> = {};
  readonly devudud_ProposerRelationShipList: readonly string[] = [];
  readonly devudud_TripDurations: readonly number[] = [];
  readonly Domvela_ContentsPlanTypes: readonly string[] = [];
  readonly HMV_NomineeRelationShipsList: readonly string[] = [];
  readonly Kinfold_SumsInsured: readonly number[] = [];
  readonly Kinfold_NomineeRelationShipsList: readonly string[] = [];
  readonly Olvane_SumsInsured: readonly number[] = [];
  readonly EMI_OccupationList: readonly string[] = [];
  readonly TRV_MasterOccupationsList: readonly string[] = [];
  readonly TRV_ModesOfTravel: readonly string[] = [];
  readonly TRV_NomineeRelationShipsList: readonly string[] = [];
  readonly TRV_ProposerRelationShipsList: readonly string[] = [];

  /**
   * Sets the lists for the forms. They load together with the app's layout, because the sign-in page doesn't need them.
   */
  setFormLists(lists: Lists): void {
    assignKnownFields(this as Globals, lists);
  }

  encryptOrEncodeForPortal(text: string): Promise<string> {
    return this.enableEncDecLogin ? this.encrypt(text) : Promise.resolve(encodeBase64(text));
  }

  encrypt(text: string): Promise<string> {
    return encrypt(text);
  }

  decrypt(encrypted: string): Promise<string> {
    return decrypt(encrypted);
  }
}

function buildOptionalServiceUrl(urlPrefix: string, path?: string): string {
  return path === undefined ? '' : urlPrefix + path;
}
