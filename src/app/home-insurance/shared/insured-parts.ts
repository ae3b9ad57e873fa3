/*
 * Describes in one line which sections are insured and for how much, leaving out a section without
 * a sum.
 */
import { rupeesInWords } from '../../common/fields/money';
import { HomePolicyRecord, sumInsuredOfContents } from './home.model';

/** "Building ₹25 lakh, Contents ₹5 lakh" */
export function insuredParts({
  homeProduct: { homeShield, homeContent, typeOfPolicy },
}: HomePolicyRecord): string {
  const building = typeOfPolicy !== 'Home Content' && homeShield?.totalSI;
  // The `totalSI` of the contents holds a premium, so it can't be used here as it is for the
  // building.
  const contents =
    typeOfPolicy !== 'Home Building' && homeContent && sumInsuredOfContents(homeContent);
  return [
    building && `Building ${rupeesInWords(building)}`,
    contents && `Contents ${rupeesInWords(contents)}`,
  ]
    .filter(Boolean)
    .join(', ');
}
