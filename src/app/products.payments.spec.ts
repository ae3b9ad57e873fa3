/*
 * Checks, for four services, which status code in the reply to `offlinePayments` gives a clear
 * outcome. Each service gets the same four replies, and the codes whose outcome is not unclear are
 * collected.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../testing/answered';
import { isUnclearOutcome } from './common/backend/outcome';
import { StatusChange } from './common/common.model';
import { KinfoldService } from './health-insurance/kinfold/kinfold.service';
import { NirvasaService } from './health-insurance/nirvasa/nirvasa.service';
import { DomvelaService } from './home-insurance/domvela/domvela.service';
import { TravoraService } from './travel-insurance/travora/travora.service';

it.each([
  ['Travora', TravoraService, 'E-0002'],
  ['Domvela', DomvelaService, 'E-0002'],
  ['Kinfold', KinfoldService, 'E-0001'],
  ['Nirvasa', NirvasaService, 'E-0001'],
])('for %s, only one code means that a cheque was not recorded', (_, Service, refusal) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  const service = TestBed.inject<Pick<TravoraService, 'offlinePayments'>>(Service);
  // The message is the same for every code, so only the code can make the difference. For Travora
  // just "E-0002" may remain; even "S-0001" has to count as unclear.
  const refusing = ['E-0001', 'E-0002', 'E-054', 'S-0001'].filter((statusCode) => {
    const reply = { statusCode, message: 'Cheque 204417' };
    return !isUnclearOutcome(answered(service.offlinePayments({} as StatusChange), reply));
  });
  expect(refusing).toEqual([refusal]);
});
