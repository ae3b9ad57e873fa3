import { environment } from '../../environments/environment';
import { getAgeInYears } from '../common/fields/dates';
import { OlvaneModel } from './olvane.model';
import { HEALTH_QUESTIONS } from './questions';

/** The fields of a price request. The service requires all of them in this order, even if empty. */
const REQUEST_FIELDS = `
  source istranscheck sixdigit nomineeRelationship clientCode respType adult_1guardianl proposerSelf
  isproductcheck urnnumber adult_1guardianf password apikey noOfPersons strFirstName adult_1Gender
  adult_1College_Name userName adult_1title partner MembIns occupation lastdigit policyED
  postparameters1 contactPincode undergoneInvestigation1 quoteId premiumWithOutMaternity allowRefresh
  adult_1Citizenship_No contactAddress1 adult_1nomt eOfferCodenumber adult_1LastName contactAddress2
  adult_1guardianage adult_1guardianrel returnrul adult_1Nationality eldestDOB adult_1noml incomeam
  adult_1occOther adult_1FirstName treatment1 familyMembersList strEmail isNewUser adult_1nomf
  nomineeLastName dateOfBirth familyCombination URN strMobileNo adult_1relationship
  olvaneReferenceNumber policySD nomineeTitle adult_1dob nomineeFirstName isproposal strLastName
  adult_2relationship prod tpaName ProdMemb adult_1nomrel ActMemb premium isMaternityBenefitOpt
  pastIllName1 nomineeAge adult_1Passport_No isOMTreatment1 diagnoseDOB process contactCity strTitle
  islogincheck strPhoneNo userNameFrame reqType isPreLoad suminsured strStdCode productName
  maternityPremium agentId income consultedDoctor1 policyStartDate policyEndDate declarations SGST
  UGST CGST IGST uploadForm fileName`
  .trim()
  .split(/\s+/);

const CONSTANT_REQUEST_FIELDS = {
  source: 'Microsite',
  respType: 'JSON',
  reqType: 'JSON',
  apikey: environment.CLIENT_API_KEY,
  agentId: environment.olvane.agentCode,
  noOfPersons: '1',
  prod: 'GH',
  productName: 'PersonalAccident',
  declarations: 'No', // customers make the declarations when they agree by code
};

/** Sent until the student's reference number is known, because the service gives no price without one. */
export const REFERENCE_NUMBER_PLACEHOLDER = '1111111111';

/**
 * Returns the body of a price request. The student is both the proposer and the insured person, so many details are
 * sent twice.
 */
export function toPriceRequest(record: OlvaneModel): URLSearchParams {
  const title = getTitleForGender(record.adult_1Gender);
  const nomineeTitle = getTitleForGender(record.nomineeGender);
  const fieldValues: Record<string, unknown> = {
    ...record,
    ...CONSTANT_REQUEST_FIELDS,
    ...getAnswersWithYesBlanked(record),
    olvaneReferenceNumber: record.olvaneReferenceNumber || REFERENCE_NUMBER_PLACEHOLDER,
    strTitle: title,
    adult_1title: title,
    adult_1FirstName: record.strFirstName,
    adult_1LastName: record.strLastName,
    adult_1dob: record.dateOfBirth,
    nomineeTitle,
    nomineeAge: record.nomineeDob && getAgeInYears(record.nomineeDob, new Date()),
    adult_1nomt: nomineeTitle,
    adult_1nomf: record.nomineeFirstName,
    adult_1noml: record.nomineeLastName,
    adult_1nomrel: record.nomineeRelationship,
  };
  return new URLSearchParams(REQUEST_FIELDS.map((name) => [name, String(fieldValues[name] ?? '')]));
}

/** Replaces each "Yes" with '', so that students who go back to the first form after a "Yes" still get a price. */
function getAnswersWithYesBlanked(record: OlvaneModel): object {
  const answers = HEALTH_QUESTIONS.map(({ answerField }) => [
    answerField,
    record[answerField] === 'Yes' ? '' : record[answerField],
  ]);
  return Object.fromEntries(answers) as object;
}

function getTitleForGender(gender: string): string {
  return { Male: 'Mr', Female: 'Ms' }[gender] ?? '';
}
