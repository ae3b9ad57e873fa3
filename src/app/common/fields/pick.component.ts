import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

export interface Pick {
  value: string;
  label: string;
  note: string;
}
let next = 0;

/** One of a few longer answers, one below the other. */
@Component({
  selector: 'ui-pick',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset>
      <legend>{{ label() }}</legend>
      @for (o of options(); track o.value) {
        <label
          ><input
            type="radio"
            [name]="name"
            [checked]="value() === o.value"
            (change)="value.set(o.value)"
          /><span
            ><i></i
            ><span
              ><strong>{{ o.label }}</strong
              ><small class="soft">{{ o.note }}</small></span
            ></span
          ></label
        >
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      display: grid;
      gap: 10px;
    }
    legend {
      position: absolute;
      clip-path: inset(50%);
      inline-size: 1px;
      block-size: 1px;
      overflow: hidden;
    }
    label {
      position: relative;
      cursor: pointer;
    }
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
      margin: 0;
      cursor: pointer;
    }
    label > span {
      display: flex;
      align-items: center;
      gap: 14px;
      min-block-size: 64px;
      padding: 10px 16px;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
    }
    span > span {
      display: grid;
    }
    strong {
      font-weight: 600;
    }
    i {
      inline-size: 22px;
      block-size: 22px;
      flex: none;
      border: 2px solid var(--edge);
      border-radius: 50%;
    }
    input:checked + span {
      border: 2px solid var(--accent);
      padding: 9px 15px;
      background: var(--tint);
    }
    input:checked + span i {
      border: 7px solid var(--accent);
      background: var(--panel);
    }
    input:focus-visible + span {
      outline: 3px solid var(--accent);
      outline-offset: 2px;
    }
  `,
})
export class PickComponent {
  readonly label = input.required<string>();
  readonly options = input.required<Pick[]>();
  readonly value = model<string>();
  protected readonly name = `pick-${++next}`;
}
