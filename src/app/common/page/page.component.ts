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
import { labelInSentence } from '../fields/control-state';
import { BusyComponent } from '../look/busy.component';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { scrollToAndFocus } from '../look/scroll-to-and-focus';
import { GuardProgressService } from '../navigation/form.guard';
import { isFamilyLocked } from '../product/locked';
import { isPaid } from '../product/paid';
import { formAddresses, positionOf, summaryAddress } from '../product/screen-addresses';
import { Renamed, renamedInWords } from '../record-people/renamed';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { SellerService } from '../session/seller.service';
import { LastStepChangesComponent } from './last-step-changes.component';
import { PageHeadService } from './page-head.service';

/** A longer list would push the fields themselves out of sight on a phone. */
const MAX_LINKS = 5;
const APP = 'Ravodod';
const LINK_WARNING =
  'Anyone who has the link can see this change. For another customer, start a new quote';
const BIRTH_DATE_WARNING = 'You can’t change dates of birth here. To insure another person';
const UNKNOWN_PROBLEM =
  'Some information is missing. To get help, use the chat button at the top right';

interface WrongField {
  label: string;
  /** Whose it is: "Arvind" */
  person?: string;
  field: HTMLElement;
  isCorrected: boolean;
}

/** The frame of every page: its place in the sale, the message line, the title, the price bar. */
@Component({
  selector: 'ui-page',
  imports: [BusyComponent, IconComponent, LastStepChangesComponent, MessageComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (position().step) {
      <nav class="rail" aria-label="Steps">
        <ol>
          @for (name of steps(); track name) {
            <li
              [class.done]="$index + 1 < position().step"
              [class.now]="$index + 1 === position().step"
              [attr.aria-current]="$index + 1 === position().step ? 'step' : null"
            >
              <a [routerLink]="stepLinks()[$index] || null">
                <span class="dot">
                  @if ($index + 1 < position().step) {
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
            @for (wrong of wrongFields().slice(0, maxLinks); track wrong.field) {
              <li>
                <button type="button" (click)="focusField(wrong.field)">{{ wrong.label }}</button>
                @if (wrong.isCorrected) {
                  <ui-icon name="check-circle-fill" role="img" aria-label="Corrected" />
                }
              </li>
            }
          </ul>
          @if (wrongFields().length > maxLinks) {
            <p>and {{ wrongFields().length - maxLinks }} more</p>
          }
          @if (nextPerson(); as next) {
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
              @for (part of splitAtLinks(message); track $index) {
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
        @if (renamedWarnings().length) {
          <ui-message top kind="warn">
            @for (text of renamedWarnings(); track $index) {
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
        @if (position().step) {
          <ui-last-step-changes [record]="record()!" />
        }
      </div>
      <ng-content />
    </main>
    <ng-content select="ui-quote-bar" />
    @if (waitingText()) {
      <ui-busy [text]="waitingText()" />
    }
  `,
  host: {
    '[class.road]': '!!position().step',
    '(keydown.enter)': 'continueOnEnter($event)',
  },
  styleUrl: './page.component.css',
})
export class PageComponent implements OnDestroy {
  readonly title = input.required<string>();
  readonly intro = input('');
  /** The record of a sale gives the page its product, its steps and its waiting. */
  readonly record = input<OpenRecord<object>>();
  /** The header's text on a page without a record. */
  readonly product = input('');
  /** Where the back arrow leads, when that doesn't follow from the steps. */
  readonly back = input('');
  /** What the user waits for, on a page without a record. */
  readonly busy = input('');

  private readonly messageService = inject(MessageService);
  private readonly guardProgress = inject(GuardProgressService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly address = inject(Router).url;
  private readonly seller = inject(SellerService);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly messageElement = viewChild('line', { read: ElementRef<HTMLElement> });

  protected readonly messages = this.messageService.messages;
  protected readonly maxLinks = MAX_LINKS;
  protected readonly focusField = scrollToAndFocus;
  protected readonly wrongFields = signal<readonly WrongField[]>([]);
  protected readonly nextPerson = this.messageService.nextPerson;
  /** Where somebody comes next, it says whose entries it counts. */
  protected readonly errorHeading = computed(() => {
    const fields = this.wrongFields();
    const count = fields.filter(({ isCorrected }) => !isCorrected).length;
    const [person, ...others] = new Set(fields.map((wrong) => wrong.person));
    const whose = this.nextPerson() && person && !others.length ? ` for ${person}` : '';
    return count && `Please correct ${count === 1 ? '1 entry' : `${count} entries`}${whose}`;
  });
  protected readonly steps = computed(() => Object.keys(this.record()?.product.steps ?? {}));
  protected readonly position = computed(() => {
    const record = this.record();
    const product = record?.product ?? { root: '', steps: {} };
    return positionOf(product, this.address, record?.product.skips?.(record.value()));
  });
  /** Whose names were typed over others: nobody but the one who types can know whether what was told before still holds. */
  protected readonly renamedWarnings = computed((): readonly string[] => {
    const record = this.record();
    if (!record || !this.position().step || isPaid(record.value())) return [];
    const renamed = record.renamedPeople();
    const texts = renamed.length
      ? [renamedInWords(renamed), this.renamedLimit(record, renamed)]
      : [];
    return texts.filter(Boolean);
  });
  /** Where each finished step begins; '' where this user can't go back to it. */
  protected readonly stepLinks = computed(() => {
    const record = this.record();
    if (!record || isPaid(record.value())) return [];
    const { root, skips, steps } = record.product;
    const skipped = skips?.(record.value()) ?? [];
    return Object.values(steps)
      .slice(0, this.position().step - 1)
      .map((screens) => screens.find((screen) => !skipped.includes(screen)) ?? screens[0])
      .map((screen) => `${root}/${screen}`)
      .map((address) => (this.seller.mayOpen(address) ? address : ''));
  });
  /** While only the price is asked for again, the price bar says so and the page stays free. */
  protected readonly waitingText = computed(
    () =>
      this.guardProgress.busy() ||
      this.busy() ||
      (this.record()?.isPriceCurrent() ? this.record()!.busy() : ''),
  );

  constructor() {
    const { head } = inject(PageHeadService);
    effect(() => {
      const record = this.record();
      const product =
        record?.product.nameIn?.(record.value()) ?? record?.product.name ?? this.product();
      const place = this.position();
      head.set(product ? { ...place, product, back: this.backAddress() } : null);
      document.title = [this.title(), product, APP].filter(Boolean).join(' · ');
    });
    afterNextRender(() => this.focusTitle()); // the page before may have been scrolled

    afterEveryRender(() => this.reviewWrongFields());
    effect(() => {
      const form = this.messageService.invalidForm();
      if (!form) return this.wrongFields.set([]);
      untracked(() => this.afterRender(() => this.listWrongFields(form)));
    });
    effect(() => {
      if (this.messages().length) untracked(() => this.afterRender(() => this.focusMessages()));
    });
  }

  ngOnDestroy(): void {
    this.messageService.clear();
    document.title = APP;
  }

  /** Whoever can't see a new title is told it. */
  focusTitle(): void {
    window.scrollTo(0, 0);
    this.heading().nativeElement.focus({ preventScroll: true });
  }

  /** Enter takes the next step: on a desktop in any field, on a phone (its "return") in the last one. */
  protected continueOnEnter(event: Event): void {
    const field = event.target;
    const next = this.element.querySelector<HTMLButtonElement>('ui-quote-bar .next');
    if (!next || !(field instanceof HTMLInputElement) || event.defaultPrevented) return;
    const isLast = field === [...this.element.querySelectorAll('main input')].at(-1);
    if (field.type === 'checkbox' || !(isLast || matchMedia('(min-width: 1024px)').matches)) return;
    event.preventDefault();
    if (next.ariaDisabled !== 'true') next.click();
  }

  /** For whom the quote can't be any more. */
  private renamedLimit(record: OpenRecord<object>, renamed: readonly Renamed[]): string {
    const { notes, product } = record;
    const isBirthFixed =
      product.asksBirthFirst &&
      (isFamilyLocked(record) || !this.seller.mayOpen(formAddresses(product)[0]));
    if (isBirthFixed && renamed.some(({ is }) => !is.isNotInsured)) {
      return `${BIRTH_DATE_WARNING}, ${this.seller.hasHome() ? 'start a new quote' : 'ask your agent'}`;
    }
    const { sendLinkToCustomer }: Partial<QuoteFlags> = record.value();
    const isSent = sendLinkToCustomer === 'Yes' || !!notes.isPerhapsSent;
    return isSent && !this.seller.isCustomer() ? LINK_WARNING : '';
  }

  /** Of a paid quote there is only the summary. Customers with a link get there from their first screen. */
  private backAddress(): string {
    const record = this.record();
    const back = record && isPaid(record.value()) ? '/' : this.back() || this.position().back;
    const product = record?.product;
    return !product || back === '/' || this.seller.mayOpen(back) ? back : summaryAddress(product);
  }

  /** A finished step that a message names leads there: “Family” */
  protected splitAtLinks(message: string): { text: string; link?: string }[] {
    return message.split(/“(.+?)”/).map((text, at) => {
      const link = at % 2 ? this.stepLinks()[this.steps().indexOf(text)] : '';
      return { text: at % 2 && !link ? `“${text}”` : text, link };
    });
  }

  private findWrongFields(): WrongField[] {
    const fields = [...this.element.querySelectorAll<HTMLElement>('.wrong[data-label]')];
    return fields.map((field) => {
      const person = field.closest<HTMLElement>('[data-of]')?.dataset['of'];
      const label = field.dataset['label']!;
      const name = person ? `${person}: ${labelInSentence(label)}` : label;
      return { field, person, label: name, isCorrected: false };
    });
  }

  private listWrongFields(form: AbstractControl): void {
    this.wrongFields.set(this.findWrongFields());
    if (!this.wrongFields().length) this.messageService.show(...problemsIn(form));
    window.scrollTo(0, 0);
    this.afterRender(() => this.focusMessages());
  }

  /** Ticks off what is corrected. Another answer may leave some of them out, or build them anew. */
  private reviewWrongFields(): void {
    const isCorrected = ({ field }: WrongField) => !field.matches('.wrong, .invalid');
    this.wrongFields.update((all) => {
      const isSame = (one: WrongField) =>
        one.field.isConnected && one.isCorrected === isCorrected(one);
      if (all.every(isSame)) return all;
      const now = this.findWrongFields();
      return all
        .map((one) => (one.field.isConnected ? one : now.find(({ label }) => label === one.label)))
        .filter((one) => !!one)
        .map((one) => ({ ...one, isCorrected: isCorrected(one) }));
    });
  }

  private focusMessages(): void {
    this.messageElement()?.nativeElement.focus({ preventScroll: true });
  }

  private afterRender(act: () => void): void {
    afterNextRender(act, { injector: this.injector });
  }
}

/** For what no field in view shows: in the words of the rules. */
function problemsIn(form: AbstractControl): readonly string[] {
  const texts = errorTexts(form);
  return texts.length ? texts : [UNKNOWN_PROBLEM];
}

function errorTexts(control: AbstractControl): string[] {
  if (!control.invalid) return []; // nor is what is disabled
  const texts = Object.values<unknown>(control.errors ?? {}).filter(
    (one) => typeof one === 'string',
  );
  const isGroup = control instanceof FormGroup || control instanceof FormArray;
  const parts: AbstractControl[] = isGroup ? Object.values(control.controls) : [];
  return [...texts, ...parts.flatMap(errorTexts)];
}
