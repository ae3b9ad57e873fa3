import { AdditionMedicalDetail, YesNo } from '../common/common.model';
import {
  AccidentInsured,
  AccidentRecord,
} from '../personalaccident-insurance/shared/accident.model';

export type HealthAnswers = Partial<
  Record<`medicalQuestion${'One' | 'Two' | 'Three' | 'Four'}`, YesNo>
>;

export interface Borrower extends AccidentInsured {
  medicalDetails?: HealthAnswers;
  addtionalMedicalInfo?: { additionMedicalQuestionInfo?: AdditionMedicalDetail[] };
}

export interface Repayo extends AccidentRecord {
  campaingnCode: string;
  /** The first insured person is the borrower. Saved quotes from other sales channels may have more people. */
  insuredDetails: Borrower[];
}
