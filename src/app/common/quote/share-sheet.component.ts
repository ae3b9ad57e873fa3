/*
 * Shows a bottom sheet with the ways to share a quote and closes with the one the user picks. The
 * opener passes in the contact details, the allowed methods and the names of unsent steps; from
 * these the sheet derives its options and an optional warning once, when it is created. It sends
 * nothing itself: each button only dismisses the sheet with a result, and the opener acts on that.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MatButton, MatIconButton } from '@angular/material/button';
import { maskEmail, maskNumber } from '../fields/masks';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { getTextForUser } from '../session/text-for-user';

export type ShareMethod = 'message' | 'email' | 'download' | 'link';

export interface ShareSheetData {
  quoteId: string;
  mobile: string;
  email: string;
  /**
   * Decides which options appear, but not their order, which comes from the full list in
   * createShareOptions. An empty array leaves the sheet without options.
   */
  methods: readonly ShareMethod[];
  /** Names of the steps, such as "People", in which the user has typed something without pressing "Continue". */
  unsentStepNames: readonly string[];
}

/**
 * The way in which the user wants to share the quote, or 'unsent' to open the first step with unsent entries instead.
 */
export type ShareSheetResult = ShareMethod | 'unsent';

@Component({
  selector: 'ui-share-sheet',
  imports: [IconComponent, MatButton, MatIconButton, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="head">
      <h2>Share this quote</h2>
      <button matIconButton type="button" aria-label="Close" (click)="sheetRef.dismiss()">
        <ui-icon name="x" />
      </button>
    </div>
    <p class="soft">Quote {{ sheetData.quoteId }}</p>
    @if (unsentStepsText) {
      <ui-message kind="warn">
        <p>
          What you typed under {{ unsentStepsText }} is not in the quote yet. Press “Continue” there
          first.
        </p>
        <button matButton type="button" (click)="sheetRef.dismiss('unsent')">
          Go to “{{ sheetData.unsentStepNames[0] }}”
        </button>
      </ui-message>
    }
    <ul>
      @for (option of shareOptions; track option.method) {
        <li>
          <button type="button" class="way" (click)="sheetRef.dismiss(option.method)">
            <ui-icon [name]="option.icon" />
            <span>
              <strong>{{ option.label }}</strong>
              <small class="soft">{{ option.note }}</small>
            </span>
            <ui-icon class="go" name="caret-right" />
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 0 16px;
    }
    .head {
      display: flex;
      justify-content: space-between;
      align-items: center;
    }
    ui-message,
    ul {
      margin-block-start: 12px;
    }
    ui-message button {
      margin-inline-start: -12px;
    }
    li + li {
      border-block-start: 1px solid var(--line);
    }
    .way {
      all: unset;
      box-sizing: border-box;
      display: flex;
      align-items: center;
      gap: 16px;
      inline-size: 100%;
      min-block-size: 68px;
      padding-block: 10px;
      cursor: pointer;
    }
    .way:focus-visible {
      outline: 3px solid var(--accent);
      border-radius: 8px;
    }
    .way ui-icon:first-child {
      color: var(--accent);
    }
    span {
      display: grid;
      flex: 1;
      min-inline-size: 0;
      overflow-wrap: anywhere;
    }
    .go {
      --icon: 18px;
      color: var(--text-soft);
    }
  `,
})
export class ShareSheetComponent {
  /**
   * The second type argument limits what dismiss accepts to the known results. The close button
   * passes nothing, so the opener receives undefined and has to treat that as "do nothing".
   */
  protected readonly sheetRef =
    inject<MatBottomSheetRef<ShareSheetComponent, ShareSheetResult>>(MatBottomSheetRef);
  /**
   * Must stay above the next two fields, because field initializers run in order and both read it.
   */
  protected readonly sheetData = inject<ShareSheetData>(MAT_BOTTOM_SHEET_DATA);
  /**
   * Two names, "People" and "Plan", become “People” and “Plan”, joined by "and". Without names the
   * result is '', which is falsy, so the template leaves out the whole warning, including the
   * button that reads the first name.
   */
  protected readonly unsentStepsText = this.sheetData.unsentStepNames
    .map((stepName) => `“${stepName}”`)
    .join(' and ');
  /**
   * Filters by method instead of building only the allowed options, so the order and texts stay in
   * one place. With methods of 'link' and 'email', the e-mail option still comes first.
   */
  protected readonly shareOptions = createShareOptions(this.sheetData).filter(({ method }) =>
    this.sheetData.methods.includes(method),
  );
}

/**
 * Notes depend on the contact details: an empty mobile number or e-mail address gives a note that
 * the user will be asked for it, and a known one is shown masked. "as const" keeps each method a
 * literal type instead of string, which the includes check and the typed dismiss call both need.
 */
function createShareOptions({ mobile, email }: ShareSheetData) {
  return [
    {
      method: 'message',
      icon: 'chat-circle-dots',
      label: 'Send a message',
      note: mobile
        ? `Opens your messaging app with a message to ${maskNumber(mobile)}`
        : 'You will be asked for the number',
    },
    {
      method: 'email',
      icon: 'envelope-simple',
      label: 'Send by e-mail',
      note: email ? `To ${maskEmail(email)}` : 'You will be asked for the address',
    },
    {
      method: 'download',
      icon: 'download-simple',
      label: 'Download the PDF',
      note: 'Opens the file on this device',
    },
    {
      method: 'link',
      icon: 'link-simple',
      label: getTextForUser('Send me a link', 'Let the customer continue'),
      note: getTextForUser(
        'Finish the proposal later',
        'Sends the customer a link to finish the proposal',
      ),
    },
  ] as const;
}
