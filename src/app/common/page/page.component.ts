import {
  afterEveryRender,
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  OnDestroy,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { Router, RouterLink } from '@angular/router';
import { QuoteFlags } from '../common.model';
import { formatLabelForSentence } from '../fields/control-state';
import { BusyComponent } from '../look/busy.component';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { scrollToAndFocusField } from '../look/scroll-to-and-focus';
import { GuardProgressService } from '../navigation/form.guard';
import { isFamilyLocked } from '../product/locked';
import { isPaid } from '../product/paid';
import { getFormAddresses, getStepPosition, getSummaryAddress } from '../product/screen-addresses';
import { describeReplacedPeople, PossiblyReplacedPerson } from '../record-people/renamed';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { SellerService } from '../session/seller.service';
import { LastStepChangesComponent } from './last-step-changes.component';
import { PageHeaderService } from './page-header.service';

/** The maximum length of the page's list of errors. A longer list would push the fields out of view on a phone. */
const MAX_LISTED_FIELDS = 5;
const APP_NAME = 'Ravodod';
const LINK_WARNING =
  'Anyone who has the link can see this change. For another customer, start a new quote';
const BIRTH_DATE_WARNING = 'You can’t change dates of birth here. To insure another person';
const UNKNOWN_ERROR_TEXT =
  'Some information is missing. To get help, use the chat button at the top right';

interface WrongField {
  label: string;
  /** The person whose details the field asks for, for example "Arvind". */
  personName?: string;
  field: HTMLElement;
  isCorrected: boolean;
}

/** The frame of every page, with the steps of the sale, the title and the messages. */
@Component({
  selector: 'ui-page',
  imports: [BusyComponent, IconComponent, LastStepChangesComponent, MessageComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (stepPosition().stepNumber) {
      <nav class="rail" aria-label="Steps">
        <ol>
          @for (name of stepNames(); track name) {
            <li
              [class.done]="$index + 1 < stepPosition().stepNumber"
              [class.now]="$index + 1 === stepPosition().stepNumber"
              [attr.aria-current]="$index + 1 === stepPosition().stepNumber ? 'step' : null"
            >
              <a [routerLink]="previousStepAddresses()[$index] || null">
                <span class="dot">
                  @if ($index + 1 < stepPosition().stepNumber) {
                    <ui-icon name="check" />
                  } @else {
                    {{ $index + 1 }}
                  }
                </span>
                {{ name }}
              </a>
            </li>
          }
        </ol>
      </nav>
    }
    <main>
      @if (wrongFields().length) {
        <ui-message
          #line
          [kind]="errorHeading() ? 'error' : 'ok'"
          tabindex="-1"
          role="group"
          aria-labelledby="wrong-fields"
        >
          <strong id="wrong-fields">{{ errorHeading() || 'Corrected' }}</strong>
          <ul>
            @for (wrong of wrongFields().slice(0, maxListedFields); track wrong.field) {
              <li>
                <button type="button" (click)="focusField(wrong.field)">{{ wrong.label }}</button>
                @if (wrong.isCorrected) {
                  <ui-icon name="check-circle-fill" role="img" aria-label="Corrected" />
                }
              </li>
            }
          </ul>
          @if (wrongFields().length > maxListedFields) {
            <p>and {{ wrongFields().length - maxListedFields }} more</p>
          }
          @if (nameOfIncompletePerson(); as next) {
            <p>{{ next }} comes next</p>
          }
        </ui-message>
      }
      @if (messages().length) {
        <ui-message
          #line
          kind="error"
          tabindex="-1"
          id="messages"
          role="group"
          aria-labelledby="messages"
        >
          @for (message of messages(); track message) {
            <p>
              @for (part of splitMessageAtStepNames(message); track $index) {
                @if (part.link) {
                  <a [routerLink]="part.link">{{ part.text }}</a>
                } @else {
                  <span>{{ part.text }}</span>
                }
              }
            </p>
          }
        </ui-message>
      }
      <div class="news" id="news" role="status">
        @if (replacedPeopleWarnings().length) {
          <ui-message top kind="warn">
            @for (text of replacedPeopleWarnings(); track $index) {
              <p>{{ text }}</p>
            }
          </ui-message>
        }
        <ng-content select="ui-message[top]" />
      </div>
      <div class="title">
        <h1 #heading tabindex="-1" aria-describedby="news">{{ title() }}</h1>
        @if (intro()) {
          <p class="soft">{{ intro() }}</p>
        }
        @if (stepPosition().stepNumber) {
          <ui-last-step-changes [currentSale]="currentSale()!" />
        }
      </div>
      <ng-content />
    </main>
    <ng-content select="ui-quote-bar" />
    @if (busyText()) {
      <ui-busy [text]="busyText()" />
    }
  `,
  host: {
    '[class.road]': '!!stepPosition().stepNumber',
    '(keydown.enter)': 'continueOnEnter($event)',
  },
  styleUrl: './page.component.css',
})
export class PageComponent implements OnDestroy {
  readonly title = input.required<string>();
  readonly intro = input('');
  /** Some pages, such as the search for quotes, are outside a sale. */
  readonly currentSale = input<CurrentSale<object>>();
  /** The product name in the header, for a page outside a sale. */
  readonly productName = input('');
  /** The target of the back arrow. By default, the previous step. */
  readonly backAddress = input('');
  /** The text of the busy overlay, for a page outside a sale. */
  readonly pageBusyText = input('');

  private readonly messageService = inject(MessageService);
  private readonly guardProgressService = inject(GuardProgressService);
  private readonly pageElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly pageUrl = inject(Router).url;
  private readonly sellerService = inject(SellerService);
  private readonly titleElement = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly messageElement = viewChild('line', { read: ElementRef<HTMLElement> });

  protected readonly messages = this.messageService.messages;
  protected readonly maxListedFields = MAX_LISTED_FIELDS;
  protected readonly focusField = scrollToAndFocusField;
  protected readonly wrongFields = signal<readonly WrongField[]>([]);
  protected readonly nameOfIncompletePerson = this.messageService.nameOfIncompletePerson;
  /**
   * The heading of the list of wrong fields, such as "Please correct 2 entries for Arvind". The name is included only
   * if another person's entries are also wrong.
   */
  protected readonly errorHeading = computed(() => {
    const fields = this.wrongFields();
    const uncorrectedCount = fields.filter(({ isCorrected }) => !isCorrected).length;
    const [personName, ...otherNames] = new Set(fields.map((wrong) => wrong.personName));
    const personText =
      this.nameOfIncompletePerson() && personName && !otherNames.length ? ` for ${personName}` : '';
    return (
      uncorrectedCount &&
      `Please correct ${uncorrectedCount === 1 ? '1 entry' : `${uncorrectedCount} entries`}${personText}`
    );
  });
  protected readonly stepNames = computed(() =>
    Object.keys(this.currentSale()?.product.steps ?? {}),
  );
  protected readonly stepPosition = computed(() => {
    const currentSale = this.currentSale();
    const product = currentSale?.product ?? { root: '', steps: {} };
    return getStepPosition(
      product,
      this.pageUrl,
      currentSale?.product.skippedScreens?.(currentSale.value()),
    );
  });
  /**
   * Warnings about people whose names the user has replaced. Their other details, such as the birth date, may still be
   * those of the previous person.
   */
  protected readonly replacedPeopleWarnings = computed((): readonly string[] => {
    const currentSale = this.currentSale();
    if (!currentSale || !this.stepPosition().stepNumber || isPaid(currentSale.value())) return [];
    const replacedPeople = currentSale.findPossiblyReplacedPeople();
    const warnings = replacedPeople.length
      ? [
          describeReplacedPeople(replacedPeople),
          this.getQuoteReuseWarning(currentSale, replacedPeople),
        ]
      : [];
    return warnings.filter(Boolean);
  });
  /** The URL path of the first screen of each finished step, or '' if the user can't open that screen. */
  protected readonly previousStepAddresses = computed(() => {
    const currentSale = this.currentSale();
    if (!currentSale || isPaid(currentSale.value())) return [];
    const { root, skippedScreens, steps } = currentSale.product;
    const screensToSkip = skippedScreens?.(currentSale.value()) ?? [];
    return Object.values(steps)
      .slice(0, this.stepPosition().stepNumber - 1)
      .map((screens) => screens.find((screen) => !screensToSkip.includes(screen)) ?? screens[0])
      .map((screen) => `${root}/${screen}`)
      .map((address) => (this.sellerService.canOpenAddress(address) ? address : ''));
  });
  /**
   * The text of the busy overlay. Empty while only the price is updated, because the price bar shows that, and the page
   * can still be used.
   */
  protected readonly busyText = computed(
    () =>
      this.guardProgressService.busyText() ||
      this.pageBusyText() ||
      (this.currentSale()?.isPriceCurrent() ? this.currentSale()!.busyText() : ''),
  );

  constructor() {
    const { pageHeader } = inject(PageHeaderService);
    effect(() => {
      const currentSale = this.currentSale();
      const product =
        currentSale?.product.editionName?.(currentSale.value()) ??
        currentSale?.product.name ??
        this.productName();
      const position = this.stepPosition();
      pageHeader.set(
        product ? { ...position, product, backAddress: this.resolveBackAddress() } : null,
      );
      document.title = [this.title(), product, APP_NAME].filter(Boolean).join(' · ');
    });
    afterNextRender(() => this.focusTitle()); // the previous page may have been scrolled

    afterEveryRender(() => this.updateWrongFields());
    effect(() => {
      const form = this.messageService.invalidForm();
      if (!form) return this.wrongFields.set([]);
      untracked(() => this.runAfterRender(() => this.showAndFocusFormErrors(form)));
    });
    effect(() => {
      if (this.messages().length) untracked(() => this.runAfterRender(() => this.focusMessages()));
    });
  }

  ngOnDestroy(): void {
    this.messageService.clear();
    document.title = APP_NAME;
  }

  /** Scrolls to the top, and makes screen readers read the new title. */
  focusTitle(): void {
    window.scrollTo(0, 0);
    this.titleElement().nativeElement.focus({ preventScroll: true });
  }

  /** Continues to the next step when the user presses Enter in a field. On a phone, only the last field does this. */
  protected continueOnEnter(event: Event): void {
    const field = event.target;
    const nextButton = this.pageElement.querySelector<HTMLButtonElement>('ui-quote-bar .next');
    if (!nextButton || !(field instanceof HTMLInputElement) || event.defaultPrevented) return;
    const isLastField = field === [...this.pageElement.querySelectorAll('main input')].at(-1);
    if (field.type === 'checkbox' || !(isLastField || matchMedia('(min-width: 1024px)').matches))
      return;
    event.preventDefault();
    if (nextButton.ariaDisabled !== 'true') nextButton.click();
  }

  /**
   * Returns a warning if this quote can't be used for another customer, for example because the previous customer has a
   * link to it. Otherwise, returns ''.
   */
  private getQuoteReuseWarning(
    currentSale: CurrentSale<object>,
    replacedPeople: readonly PossiblyReplacedPerson[],
  ): string {
    const { localState, product } = currentSale;
    const areBirthDatesFixed =
      product.asksBirthDatesFirst &&
      (isFamilyLocked(currentSale) ||
        !this.sellerService.canOpenAddress(getFormAddresses(product)[0]));
    if (areBirthDatesFixed && replacedPeople.some(({ current }) => !current.isNotInsured)) {
      return `${BIRTH_DATE_WARNING}, ${this.sellerService.canOpenHomeScreen() ? 'start a new quote' : 'ask your agent'}`;
    }
    const { sendLinkToCustomer }: Partial<QuoteFlags> = currentSale.value();
    const isLinkSent = sendLinkToCustomer === 'Yes' || !!localState.isPerhapsSent;
    return isLinkSent && !this.sellerService.isCustomer() ? LINK_WARNING : '';
  }

  /**
   * Returns the target of the back arrow. For a paid quote, this is the home screen. If the user can't open the
   * previous screen, it is the summary.
   */
  private resolveBackAddress(): string {
    const currentSale = this.currentSale();
    const address =
      currentSale && isPaid(currentSale.value())
        ? '/'
        : this.backAddress() || this.stepPosition().backAddress;
    const product = currentSale?.product;
    return !product || address === '/' || this.sellerService.canOpenAddress(address)
      ? address
      : getSummaryAddress(product);
  }

  /** Splits a message at the names of finished steps, such as “Family”, so that the page can show them as links. */
  protected splitMessageAtStepNames(message: string): { text: string; link?: string }[] {
    return message.split(/“(.+?)”/).map((text, index) => {
      const link = index % 2 ? this.previousStepAddresses()[this.stepNames().indexOf(text)] : '';
      return { text: index % 2 && !link ? `“${text}”` : text, link };
    });
  }

  private findWrongFields(): WrongField[] {
    const fields = [...this.pageElement.querySelectorAll<HTMLElement>('.wrong[data-label]')];
    return fields.map((field) => {
      const personName = field.closest<HTMLElement>('[data-of]')?.dataset['of'];
      const label = field.dataset['label']!;
      const fullLabel = personName ? `${personName}: ${formatLabelForSentence(label)}` : label;
      return { field, personName, label: fullLabel, isCorrected: false };
    });
  }

  private showAndFocusFormErrors(form: AbstractControl): void {
    this.wrongFields.set(this.findWrongFields());
    if (!this.wrongFields().length) this.messageService.show(...getFormErrorTexts(form));
    window.scrollTo(0, 0);
    this.runAfterRender(() => this.focusMessages());
  }

  /**
   * Marks the wrong fields that the user has corrected by now, and drops those that are no longer on the page. If a
   * field was rendered again, its new element is found by the label.
   */
  private updateWrongFields(): void {
    const isCorrected = ({ field }: WrongField) => !field.matches('.wrong, .invalid');
    this.wrongFields.update((wrongFields) => {
      const isUnchanged = (wrongField: WrongField) =>
        wrongField.field.isConnected && wrongField.isCorrected === isCorrected(wrongField);
      if (wrongFields.every(isUnchanged)) return wrongFields;
      const currentFields = this.findWrongFields();
      return wrongFields
        .map((wrongField) =>
          wrongField.field.isConnected
            ? wrongField
            : currentFields.find(({ label }) => label === wrongField.label),
        )
        .filter((wrongField) => !!wrongField)
        .map((wrongField) => ({ ...wrongField, isCorrected: isCorrected(wrongField) }));
    });
  }

  private focusMessages(): void {
    this.messageElement()?.nativeElement.focus({ preventScroll: true });
  }

  private runAfterRender(action: () => void): void {
    afterNextRender(action, { injector: this.injector });
  }
}

/** Use this if none of the wrong fields is visible. */
function getFormErrorTexts(form: AbstractControl): readonly string[] {
  const texts = collectErrorTexts(form);
  return texts.length ? texts : [UNKNOWN_ERROR_TEXT];
}

function collectErrorTexts(control: AbstractControl): string[] {
  if (!control.invalid) return []; // disabled controls aren't invalid
  const texts = Object.values<unknown>(control.errors ?? {}).filter(
    (error) => typeof error === 'string',
  );
  const isGroup = control instanceof FormGroup || control instanceof FormArray;
  const children: AbstractControl[] = isGroup ? Object.values(control.controls) : [];
  return [...texts, ...children.flatMap(collectErrorTexts)];
}
