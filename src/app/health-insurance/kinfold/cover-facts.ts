/*
 * Turns a Kinfold record into the label and value pairs that sum up the cover.
 */
import { rupeesInWords } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { termFact } from '../../common/summary/facts';
import { coversIn } from '../shared/covers';
import { COVERS } from './covers';
import { KinfoldModel } from './kinfold.model';
import { chosenQuote } from './price.rules';

/** What is paid, and when. */
export function coverFacts(record: KinfoldModel): Fact[] {
  const { sumInsured } = record.product;
  // An empty sum insured stays empty instead of becoming half a sentence, and without a chosen
  // quote `termFact` receives undefined.
  return [
    ['Sum insured', sumInsured && `${rupeesInWords(sumInsured)} for the whole family`],
    ['Extra covers', coversIn(COVERS, record).join(', ')],
    termFact(chosenQuote(record)?.POLICYSTARTDATE),
  ];
}
