/*
 * Tests two things that the page frame tells the user: what is wrong with a form that can't be
 * sent, and what to watch for after a person's name was replaced. The first table fills a small
 * form, reports it through the message service and reads the resulting box. The second renders the
 * page alone with a stubbed sale and reads its news area. Both replace `window.scrollTo`, because
 * the page calls it after its first render.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { required, createValidator } from '../fields/validators';
import { MessageService } from '../record/message.service';
import { PartnerSession } from '../session/seller.model';
import { SellerService } from '../session/seller.service';
import { PageComponent } from './page.component';

@Component({
  imports: [PageComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="Who is it?">
      <ui-text label="First name" [control]="form.controls.name" />
      @if (asksPlan()) {
        <ui-text label="Plan" [control]="form.controls.cover.controls.plan" />
      }
    </ui-page>
  `,
})
class FormComponent {
  /**
   * While this is false, the plan has no element on the page, but its control can still make the
   * form invalid.
   */
  readonly asksPlan = signal(false);
  /**
   * `sum` has no field in the template, and the group's own error belongs to no single field, so
   * the page can tell that error only as text. The rule fails for Silver with any sum, such as
   * '5'.
   */
  readonly form = new FormGroup({
    name: textControl(required('Enter the first name')),
    cover: new FormGroup(
      { plan: textControl(required('Choose a plan')), sum: textControl() },
      createValidator<{ plan: string; sum: string }>(
        ({ plan, sum }) => plan !== 'Silver' || !sum,
        'Silver has no sum',
      ),
    ),
  });
}

type Form = FormComponent['form'];

// Each row has a name, the expected text, a function that fills the form, and whether the plan
// field is visible. In the first row both name and plan are empty, but only the name is on the
// page, so the count is 1.
it.each<[string, string, (form: Form) => void, boolean?]>([
  ['lists only the visible fields', 'Please correct 1 entry: First name', () => undefined],
  [
    'lists a field of a group',
    'Please correct 1 entry: Plan',
    ({ controls }) => controls.name.setValue('Asha'),
    true,
  ],
  [
    'shows an error that no field shows',
    'Choose a plan',
    ({ controls }) => controls.name.setValue('Asha'),
  ],
  [
    'shows an error about several entries',
    'Silver has no sum',
    (form) => form.setValue({ name: 'Asha', cover: { plan: 'Silver', sum: '5' } }),
  ],
  [
    'ignores a disabled field',
    'Silver has no sum',
    (form) => {
      // The name stays empty, but Angular doesn't treat a disabled control as invalid, so only the
      // group's error is left.
      form.controls.name.disable();
      form.controls.cover.setValue({ plan: 'Silver', sum: '5' });
    },
  ],
  [
    'shows a general message if there is no error text',
    'Some information is missing. To get help, use the chat button at the top right',
    (form) => {
      form.controls.name.setValue('Asha');
      // This error is `true` and not a string, so the page finds no text to show and falls back to
      // its general message.
      form.controls.cover.controls.plan.setValidators(() => ({ required: true }));
      // Angular doesn't run new validators by itself. Without this call, the old error 'Choose a
      // plan' would remain.
      form.controls.cover.controls.plan.updateValueAndValidity();
    },
  ],
])('a form with errors %s', async (_, told, fill, asksPlan = false) => {
  window.scrollTo = () => undefined;
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const screen = TestBed.createComponent(FormComponent);
  screen.componentInstance.asksPlan.set(asksPlan);
  await screen.whenStable();
  const { form } = screen.componentInstance;
  fill(form);
  // The page looks for wrong fields in the DOM only after a further render, and sets its messages
  // then, so the test has to wait again before it reads them.
  TestBed.inject(MessageService).showFormErrors(form);
  await screen.whenStable();
  const lines = (screen.nativeElement as HTMLElement).querySelectorAll(
    'main > ui-message :is(strong, button, p)',
  );
  // The heading, the field buttons and the paragraphs come in document order, so a heading and one
  // button give 'Please correct 1 entry: First name'.
  expect([...lines].map(({ textContent }) => textContent.trim()).join(': ')).toBe(told);
});

const MAYA = { relationshipWithProposer: 'Self', firstName: 'Maya' };
const LINK = 'Anyone who has the link can see this change. For another customer, start a new quote';
const BIRTHS = 'You can’t change dates of birth here. To insure another person,';
const EMPLOYEE: PartnerSession = {
  entry: '/tamrintopup',
  agentId: 'VM1',
  flags: {},
  opens: ['/sale'],
  isCustomer: true,
};

// The warning about birth dates comes before the one about the link, and needs a replaced person
// who is insured. If that person only buys, the link warning is next, but it is left out for a
// user who counts as a customer, as in the last row. An empty text means that only the line about
// the new name appears.
it.each([
  ['a customer with the link', '', 'Yes', {}, `${BIRTHS} ask your agent`],
  ['an agent whose customer has the link', 'agent', 'Yes', {}, `${BIRTHS} start a new quote`],
  ['an agent before the customer has the link', 'agent', 'No', {}, ''],
  ['an agent, if that person only buys', 'agent', 'Yes', { isNotInsured: true }, LINK],
  ['an employee who buys for herself', 'employee', 'Yes', {}, `${BIRTHS} start a new quote`],
  ['the same employee, if that person only buys', 'employee', 'Yes', { isNotInsured: true }, ''],
])('after a name was replaced, the page warns %s', async (_, user, isSent, own, told) => {
  window.scrollTo = () => undefined;
  sessionStorage.setItem('currentVMUser', user);
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  if (user === 'employee') TestBed.inject(SellerService).startPartnerSession(EMPLOYEE);
  // The page reads the URL once, while it is constructed, so the spy must be in place before that.
  // The address has to belong to a step, because the warnings are shown only within one.
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/sale/people');
  const product = {
    root: '/sale',
    steps: { Family: ['family'], People: ['people'], Check: ['policy-summary'] },
    summaryScreen: 'policy-summary',
    asksBirthDatesFirst: true,
  };
  const record = {
    ...{ product, localState: {}, busyText: signal(''), isPriceCurrent: signal(true) },
    value: signal({ sendLinkToCustomer: isSent }),
    // `own` goes only into the current person, since that is where the page looks for
    // `isNotInsured`.
    findPossiblyReplacedPeople: () => [
      { previous: { ...MAYA, firstName: 'Asha' }, current: { ...MAYA, ...own } },
    ],
  };
  const page = TestBed.createComponent(PageComponent);
  page.componentRef.setInput('title', 'Who are the insured people?');
  page.componentRef.setInput('currentSale', record);
  await page.whenStable();
  const lines = (page.nativeElement as HTMLElement).querySelectorAll('.news p');
  const texts = [...lines].map(({ textContent }) => textContent);
  // Compares all paragraphs, so a surplus warning fails the test as well as a missing one.
  expect(texts).toEqual([expect.stringContaining('Asha is now Maya'), ...(told ? [told] : [])]);
});
