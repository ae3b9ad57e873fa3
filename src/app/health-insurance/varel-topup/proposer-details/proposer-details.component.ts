import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { PolicyServicesClient } from '../../../common/backend/policy-services-client';
import { rupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { IllnessRowsComponent } from '../../../common/medical/illness-rows.component';
import {
  enterIllnesses,
  IllnessesByPerson,
  IllnessRows,
  initialIllnesses,
} from '../../../common/medical/illness.form';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { takeHealthProposal } from '../../shared/health-price';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { EDITION, PRODUCT } from '../edition';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { VarelTopupService } from '../varel-topup.service';

interface OwnEntries {
  illnesses: IllnessesByPerson;
}

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, IllnessRowsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [record]="record" [settings]="settings">
      @if (isFirstWithPrice) {
        <ui-section first heading="Your price">
          <p>
            <strong>{{ price() }}</strong> for {{ record.product.term(record.value()) }}
          </p>
        </ui-section>
      }
      @for (person of illPeople; track person.id) {
        <ui-section [heading]="'Illnesses of ' + person.name">
          <ui-illness-rows
            [name]="person.name"
            [form]="form.controls.illnesses.controls[person.id]"
          />
        </ui-section>
      }
      @if (asksDeclarations) {
        <ui-section heading="Declarations" [hint]="'For ' + record.product.cover(record.value())">
          <ui-declarations
            [(ticks)]="ticks"
            [extraDeclarations]="extraDeclarations"
            [terms]="record.termsAndOffers().terms!"
            [byCustomer]="isCustomer"
          />
        </ui-section>
      }
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly policies = inject(PolicyServicesClient);
  private readonly globals = inject(Globals);
  private readonly seller = inject(SellerService);
  private readonly edition = inject(EDITION);
  private readonly declarations = viewChild(DeclarationsComponent);

  protected readonly isCustomer = this.seller.isCustomer();
  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly asksDeclarations = this.edition.declaresWithProposer(this.record.value());
  protected readonly extraDeclarations = this.edition.declarations(this.record.value());
  protected readonly ticks = signal<readonly boolean[]>(
    this.record.value().declarations === 'Yes'
      ? [true, true, ...this.extraDeclarations.map(() => true)]
      : [],
  );

  /** No screen before has shown the price, nor asked for the illnesses. */
  protected readonly isFirstWithPrice = !Object.values(this.record.product.steps)
    .flat()
    .includes('additional-medical');
  protected readonly price = computed(() =>
    rupees(this.record.product.premium(this.record.value())),
  );
  private readonly illnesses = this.isFirstWithPrice
    ? initialIllnesses(this.edition.health, this.record.value())
    : {};
  protected readonly illPeople = this.edition.health
    .people(this.record.value())
    .filter(({ id }) => id in this.illnesses);
  protected readonly form = new FormGroup({
    illnesses: new FormRecord<IllnessRows>(
      Object.fromEntries(this.illPeople.map(({ id }) => [id, new IllnessRows(this.illnesses[id])])),
    ),
  });

  protected readonly settings: ProposerSettings<
    VarelTopUpPolicyModel,
    SavedHealthProposal,
    OwnEntries
  > = {
    ...HEALTH_PROPOSER_SETTINGS,
    productFields: {
      form: this.form,
      entries: () => ({ illnesses: this.illnesses }),
      enter: (record, { illnesses }) => {
        if (this.illPeople.length) enterIllnesses(this.edition.health, record, illnesses);
      },
    },
    health: this.illPeople.length ? undefined : this.edition.health,
    requiredPaper: this.edition.requiredPaper,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    ...(this.seller.flags().enableCallcenterProducts && {
      checkPan: ({ campaignCode, ruvivoDetails }, panNumber, dob) =>
        this.policies.checkDedupeValidation({
          panNumber,
          productName: campaignCode,
          dob,
          customerId: ruvivoDetails?.ruvivoCustomerId,
        }),
    }),
    waiting: 'Saving the proposal',
    prepare: (record) => {
      if (!this.asksDeclarations) return [];
      record.declarations = 'Yes';
      return this.declarations()?.problems() ?? [];
    },
    send: (record) => this.topUp.saveProposer(record),
    accept: takeHealthProposal,
    next: this.edition.nextAfterProposer(this.record),
  };
}
