import { isPaid } from '../../common/record/paid';
import { SellerService } from '../../common/session/seller.service';
import { accidentChoices } from '../shared/accident';
import { lacksSpouse } from '../shared/proposer-accident.rules';
import { lacksBank } from './bank.rules';
import { Domvela, newDomvela } from './domvela.model';
import { needsPan, sellerOf } from './quote.rules';

/** Puts a saved quote into a record. What isn't sent with most requests stays as it is known here. */
export function takeSavedQuote(record: Domvela, saved: Domvela, seller: SellerService): void {
  const known = record.homeProduct;
  const unknown = newDomvela().homeProduct;
  const { homeShield, homeContent } = saved.homeProduct;
  const insured = homeShield?.listPAInsuredDetails ?? [];
  const people = (homeContent?.listPACoverEmployees ?? []).map((person) => ({
    ...known.homeContent?.listPACoverEmployees?.find(
      (one) => one.relationshipWithProposer === person.relationshipWithProposer,
    ),
    ...person,
  }));
  const { lgName, managerCode } = record.proposer;
  Object.assign(record, saved, { auth: sellerOf(seller.agentFor(saved.auth)) });
  record.proposer = { lgName, managerCode, ...saved.proposer };
  record.homeProduct = {
    ...saved.homeProduct,
    homeShield: homeShield && {
      ...(known.homeShield ?? unknown.homeShield!),
      ...homeShield,
      ...accidentChoices(insured),
      paCoverInsured: insured.length ? 'yes' : 'no',
    },
    homeContent: homeContent && {
      ...(known.homeContent ?? unknown.homeContent!),
      ...homeContent,
      ...accidentChoices(people),
      paCoverEmployees: people.length ? 'yes' : 'no',
      listPACoverEmployees: people,
    },
  };
}

/** The first screen that a saved quote still needs; '' when it is complete. */
export function missingScreen(record: Domvela, seller: SellerService): string {
  const { homeProduct, proposer } = record;
  if (!isPaid(record) && lacksBank(seller, record)) return 'selectPlan';
  if (!homeProduct.propertyDetails.address1) return 'buildingDetails';
  const { addressLine1, mobileNumber, email, panNumber } = proposer;
  const isKnown = addressLine1 && mobileNumber && email && !lacksSpouse(record);
  return isKnown && (panNumber || !needsPan(record)) ? '' : 'proposerDetails';
}
