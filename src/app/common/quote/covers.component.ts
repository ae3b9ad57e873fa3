/*
 * Lists the optional covers that are offered for the current quote, each with its switch, price,
 * and, where the cover has them, a PDF button and a choice of amount. It keeps no choices of its
 * own: the state is read from the quote through the cover's functions, and changes go to the quote
 * editor.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { FilesService } from '../files/files.service';
import { IconComponent } from '../look/icon.component';
import { SectionComponent } from '../look/section.component';
import { CoverComponent } from './cover.component';
import { Cover } from './priced-choice';
import { QuoteEditor } from './quote-editor';

/**
 * The text in "locked" does two jobs: ui-cover disables its switch when the text isn't empty, and
 * shows it in place of the hint. A cover's own lock reason goes first; with "disabled" set, the
 * hint is passed instead, so the user still reads the same words. The choice of amount is locked
 * by the same text, and appears only while the cover is on.
 */
@Component({
  selector: 'ui-covers',
  imports: [ChoiceComponent, CoverComponent, IconComponent, MatButton, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = quoteEditor().currentSale.value();
    <ui-section heading="Extra covers">
      <div>
        @for (cover of offeredCovers(); track cover.name) {
          @let locked = cover.getLockReason?.(quote) || (disabled() ? cover.getHint(quote) : '');
          <ui-cover
            [name]="cover.name"
            [coverHint]="cover.getHint(quote)"
            [price]="quoteEditor().formatCoverPrice(cover)"
            [lockReason]="locked"
            [value]="cover.isOn(quote)"
            (valueChange)="quoteEditor().switchCover(cover, $event)"
          >
            @if (cover.pdfName; as document) {
              <button
                matButton
                type="button"
                [attr.aria-label]="'Read more: ' + cover.name"
                (click)="filesService.openBundledPdf(document)"
              >
                <ui-icon matButtonIcon name="file-text" />Read more
              </button>
            }
            @if (cover.amountChoice && cover.isOn(quote)) {
              <ui-choice
                [label]="cover.amountChoice.label"
                [options]="cover.amountChoice.options(quote)"
                [disabled]="!!locked"
                [value]="cover.amountChoice.selection(quote)"
                (valueChange)="quoteEditor().chooseOption(cover.amountChoice, $event!)"
              />
            }
          </ui-cover>
        }
      </div>
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
    ui-cover button {
      margin-block: -10px -12px;
    }
  `,
})
export class CoversComponent<R extends QuoteFlags> {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  /**
   * Names must be unique, because the template tracks the rows by name.
   */
  readonly covers = input.required<readonly Cover<R>[]>();
  readonly disabled = input(false);

  protected readonly filesService = inject(FilesService);
  /**
   * A cover without an isOffered function is offered for any quote.
   */
  protected readonly offeredCovers = computed(() =>
    this.covers().filter(
      (cover) => cover.isOffered?.(this.quoteEditor().currentSale.value()) ?? true,
    ),
  );
}
