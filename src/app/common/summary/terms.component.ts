import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { PolicyTermsComponent } from '../files/policy-terms.component';

/** Buttons that open the policy terms, and the other documents that the customer accepts. */
@Component({
  selector: 'ui-terms-to-read',
  imports: [PolicyTermsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (document of documentsToRead(); track document[0]) {
      <ui-policy-terms [label]="'Read the ' + document[0]" [documentName]="document[1]" />
    }
  `,
  host: { class: 'stack' },
})
export class TermsToReadComponent {
  readonly termsFileName = input.required<string>();
  /** Names and PDF files of the documents that the customer accepts in addition to the policy terms. */
  readonly annexFilesByName = input<Readonly<Record<string, string>>>();

  protected readonly documentsToRead = computed(() =>
    Object.entries({ 'policy terms': this.termsFileName(), ...this.annexFilesByName() }),
  );
}
