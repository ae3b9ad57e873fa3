/*
 * The test walks one form through three choices of inspector: the insurer's app with a saved
 * report, a self-inspection, and the app again. Look-ups are replaced by a fake that finds report
 * K2, so K1 in a result means that the saved report was used.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { acceptedOutcome } from '../../common/backend/outcome';
import { createInspectionForm, InspectionComponent } from './inspection.component';
import { INSURER_APP, SELF_INSPECTION } from './inspection.rules';
import { MotorLookUps } from './motor-look-ups';
import { newVehicleDetails } from './motor.model';

it("loads a report from the insurer's app only after the app is chosen again, and asks for the result of a self-inspection", async () => {
  // Lets the test skip the waiting time before a look-up without really waiting.
  vi.useFakeTimers();
  const found = { number: 'K2', status: 'Approved', date: '01/01/2026 10:00:00' };
  const report = vi.fn(() => of(acceptedOutcome(found)));
  const canLookUpInspectionReport = (name: string) => name === INSURER_APP;
  const lookUps = {
    // The list never arrives, so the component has to work without it.
    loadInspectors: () => NEVER,
    canLookUpInspectionReport,
    loadInspectionReport: report,
  };
  TestBed.configureTestingModule({ providers: [{ provide: MotorLookUps, useValue: lookUps }] });
  const fixture = TestBed.createComponent(InspectionComponent);
  const form = createInspectionForm();
  const numbers = { chassisNumber: 'C1', engineNumber: 'E1', registrationNumber: 'R1' };
  // Approved, dated and for the same vehicle numbers: all that the component needs to reuse a
  // report.
  const known = {
    serviceProvider: INSURER_APP,
    VIRNumber: 'K1',
    vIRStatus: 'Approved',
    vehicleInspectionDate: '02/01/2026 10:00:00',
  };
  const inputs = {
    form,
    getVehicleNumbers: () => numbers,
    policyStartDate: '24/12/2026 00:00:00',
    savedVehicle: { ...newVehicleDetails(), ...numbers, ...known },
    mayNeedInspection: false,
    vehicleNumberFields: [],
  };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const enter = async (entries: Partial<ReturnType<typeof form.getRawValue>>) => {
    form.patchValue(entries);
    await vi.advanceTimersByTimeAsync(500);
    return fixture.componentInstance.getInspectionFields();
  };

  expect(await enter({ has: 'Yes', inspector: INSURER_APP, wanted: 'K1' })).toMatchObject(known);
  expect(report).not.toHaveBeenCalled();
  await enter({ inspector: SELF_INSPECTION });
  // Result and date are now enabled and still empty.
  expect(form.valid).toBe(false);
  // A self-inspection has no report number, so the registration number R1 takes its place.
  expect(await enter({ status: 'Not Recommended', date: '03/01/2026' })).toMatchObject({
    VIRNumber: 'R1',
    vIRStatus: 'Not Recommended',
  });
  expect(form.valid).toBe(true);
  // Changing the inspector has cleared the wanted number K1, and without a number the saved report
  // isn't reused.
  expect(await enter({ inspector: INSURER_APP })).toMatchObject({ VIRNumber: 'K2' });
  vi.useRealTimers();
});
