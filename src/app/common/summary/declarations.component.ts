import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  signal,
} from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { FilesService } from '../files/files.service';
import { MessageComponent } from '../look/message.component';

/** What has to be declared before the customer agrees to a proposal. */
@Component({
  selector: 'ui-declarations',
  imports: [MatCheckbox, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (asked() && !isComplete()) {
      <ui-message kind="error">Please agree to our declaration, terms & conditions</ui-message>
    }
    <mat-checkbox [checked]="tandc1()" (change)="tandc1.set($event.checked)">
      All details and answers in the proposal are true and complete
    </mat-checkbox>
    <mat-checkbox [checked]="tandc2()" (change)="tandc2.set($event.checked)">
      {{ byCustomer() ? 'I have read and accept the' : 'The customer has read and accepts the' }}
      @for (document of documents(); track document[0]) {
        {{ $first ? '' : 'and the' }}
        <a [href]="'assets/pdf/' + document[1]" (click)="open($event, document[1])">{{
          document[0]
        }}</a>
      }
    </mat-checkbox>
  `,
  styles: `
    :host,
    mat-checkbox {
      display: block;
    }
  `,
})
export class DeclarationsComponent {
  readonly tandc1 = model(false);
  readonly tandc2 = model(false);
  readonly terms = input.required<string>();
  /** As `Product` has them. */
  readonly annexes = input<Readonly<Record<string, string>>>();
  readonly byCustomer = input(false);

  private readonly files = inject(FilesService);
  private readonly injector = inject(Injector);
  private readonly section = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly asked = signal(false);
  protected readonly documents = computed(() =>
    Object.entries({ 'policy terms': this.terms(), ...this.annexes() }),
  );
  readonly isComplete = computed(() => this.tandc1() && this.tandc2());

  ask(): void {
    this.asked.set(true);
    afterNextRender(() => this.section.scrollIntoView({ block: 'center' }), {
      injector: this.injector,
    });
  }

  protected open(event: Event, file: string): void {
    event.preventDefault();
    void this.files.openOwn(file);
  }
}
