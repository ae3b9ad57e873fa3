/*
 * Collects the entries for a first motor quote, looks up the RTOs, makes, models and vehicle uses
 * behind them, and requests a price before leading to the price screen. `quoteForm` holds the
 * entries, and `currentEntries` turns them into a signal from which options and texts are derived.
 * Replies to lookups land in private signals that the validators read, so a field has to be
 * validated again after a signal it depends on has changed. The constructor therefore attaches
 * lookups and revalidation first, then fills in the saved quote or draft, and only then starts the
 * listeners that overwrite one field when another changes. On continuing, `priceStep` copies the
 * entries into the record, sends it and stores the reply.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { addDays } from 'date-fns';
import { distinctUntilChanged, filter, map, merge, pairwise, startWith, switchMap } from 'rxjs';
import * as INSURER_TEXTS from '../../../../environments/insurer/vehicles';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal, formatLabelForSentence } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isValidDate, formatDate } from '../../../common/fields/dates';
import { setEnabled } from '../../../common/fields/set-enabled';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createErrorTextValidator } from '../../../common/fields/problem-validator';
import {
  minimumAgeValidator,
  required,
  requiredIf,
  oneOfValidator,
  dateValidator,
} from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../../common/look/facts.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { getBirthDateRange, LEGAL_AGE } from '../../../common/people/ages';
import { omitDraftsAt } from '../../../common/record/drafts';
import { isEqualIgnoringEmpty } from '../../../common/saved-quote/merge';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { getSummaryAddress } from '../../../common/product/screen-addresses';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { addMissingDetailsHash } from '../../../common/summary/shown-proposal';
import { coversDamage } from '../covers';
import { getVehicleUseFact } from '../summary-facts';
import {
  PriceAndInsuredValue,
  requestPriceAndInsuredValue,
  markUnchangedProposalAsSaved,
} from '../first-price';
import {
  createLookUpValidator,
  observeValueChanges,
  revalidateFields,
  OptionsLoader,
} from '../look-up-validator';
import { Model, ModelFacts, MotorLookUps, Place } from '../motor-look-ups';
import { withInsurerAsAgent, MOTOR_POINT_OF_SALE } from '../motor-request';
import { MotorRecord } from '../motor.model';
import {
  isNoClaimBonusValid,
  findPolicyOverlapProblem,
  hasNoClaimBonusExpired,
  needsNewStartDate,
  isCoverTypeFixed,
  isPlateOfRto,
  findRtoOfPlate,
  findPlateProblem,
  findRegistrationDateProblem,
  getEarliestStartDate,
  findStartDateProblem,
  getPolicyStartToSend,
} from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import {
  VEHICLE_AGES,
  createCoverTypeOptions,
  applyQuoteEntries,
  getPreviousPolicyExpiry,
  createModelFromVehicle,
  getCoverTypeName,
  formatModelLabel,
  OWNER_TYPES,
  toQuoteEntries,
  QuoteEntries,
  completeModelFacts,
} from '../quote.rules';

/**
 * The values are text, like everything in the form controls: the option '20' is labelled "20 %".
 */
const BONUSES = ['0', '20', '25', '35', '45', '50'].map((value) => ({
  value,
  label: `${value} %`,
}));

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    DateComponent,
    FactsComponent,
    MessageComponent,
    PageComponent,
    ChoiceListComponent,
    PolicyTermsComponent,
    QuoteBarComponent,
    SearchSelectComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './get-quote.component.html',
})
export default class GetQuoteComponent {
  private readonly motorService = inject(MotorService);
  private readonly motorLookUps = inject(MotorLookUps);
  private readonly authenticationData = inject(SellerService).getAuthData();
  private readonly pageModels = inject(ModelDataService);
  private readonly proofsService = inject(ProofsService);
  protected readonly insurerFieldTexts = INSURER_TEXTS;
  protected readonly motorEdition = inject(MOTOR_EDITION);

  protected readonly vehicleAgeOptions = VEHICLE_AGES;
  protected readonly ownerTypeOptions = OWNER_TYPES;
  protected readonly bonusOptions = BONUSES;
  protected readonly legalAge = LEGAL_AGE;
  protected readonly birthDateLimits = getBirthDateRange(LEGAL_AGE, new Date());
  /**
   * Sorts a copy, because `sort` works in place and would reorder the list that `Globals` shares
   * with other screens.
   */
  protected readonly occupations = [...inject(Globals).CarInsurance_MasterOccupationsList].sort();

  protected readonly currentSale = openSaleForFirstForm(this.motorEdition.product);
  protected readonly quoteId = this.currentSale.value().quoteId;
  protected readonly isCoverTypeFixed = isCoverTypeFixed(this.currentSale.value());
  /** The target of the back arrow: the summary if the proposal is complete, or '' for the default target. */
  protected readonly backAddress = this.currentSale.localState.isComplete
    ? getSummaryAddress(this.motorEdition.product)
    : '';
  /**
   * Both fields are read once when the screen opens. They are the baseline for detecting changes,
   * for recognising the saved model and RTO, and for filling in details that the lookups don't
   * provide.
   */
  private readonly initialVehicle = this.currentSale.value().vehicleDetails;
  private readonly initialQuoteEntries = toQuoteEntries(this.currentSale.value());
  /** The cancelled policy of the same vehicle, if the insurer's system has passed one to the app. */
  protected readonly cancelledPolicy =
    this.motorEdition.applyCancelledPolicy && this.pageModels.getPageModel('cancelledPolicy');

  /**
   * Holds the device's date until the server's date arrives, so that the validators and the
   * default start date have a date to work with from the beginning.
   */
  protected readonly today = toSignal(this.motorLookUps.loadServerDate(), {
    initialValue: new Date(),
  });
  /**
   * If today is 1 March, for example, this is 30 May.
   */
  protected readonly latestStartDate = computed(() => addDays(this.today(), 90));

  /**
   * Set by the lookup attached to `rto`. Both the request for model facts and the record sent for
   * pricing take the city from here.
   */
  private readonly rtoPlace = signal<Place | undefined>(undefined);
  private readonly listedModels = signal<readonly Model[]>([]);
  private readonly modelFacts = signal<ModelFacts | undefined>(undefined);
  private readonly generalUsageOptions = signal<readonly string[]>([]);
  /**
   * The uses of the chosen model win over the general list. Because of `??`, even an empty list
   * from the model counts as an answer; the general list is used only while the model's own is
   * undefined.
   */
  protected readonly usageOptions = computed(
    () => this.modelFacts()?.usages ?? this.generalUsageOptions(),
  );
  protected readonly needsOccupation = computed(() => !!this.modelFacts()?.needsOccupation);
  protected readonly modelMessage = computed(() => this.modelFacts()?.insurerMessage);
  protected readonly modelLabels = computed(() => this.listedModels().map(formatModelLabel));

  /**
   * Several validators read other fields, but Angular validates a control only when that control
   * itself is updated, so `setUpFieldRevalidation` has to trigger the dependent ones. Disabled
   * controls don't count towards the form's validity, which is why every question can be required
   * here while `updateEnabledFields` decides which of them apply. The saved RTO and make are
   * accepted in addition to the loaded options, so a saved quote doesn't fail while the lists are
   * loading or when the insurer has dropped an entry.
   */
  protected readonly quoteForm = new FormGroup({
    carriesOver: textControl(required('Choose an answer')),
    age: textControl(required('Choose an answer')),
    cover: textControl(required('Choose the cover')),
    start: textControl(
      Validators.required,
      dateValidator,
      createErrorTextValidator(
        (start) =>
          findStartDateProblem(start, this.today()) ||
          findPolicyOverlapProblem(this.getEnteredPolicyExpiry(), start),
      ),
    ),
    regDate: textControl(
      Validators.required,
      dateValidator,
      createErrorTextValidator((date) =>
        findRegistrationDateProblem(date, this.getFieldValue('start'), this.today()),
      ),
    ),
    number: textControl(
      required('Enter the registration number'),
      createErrorTextValidator((number) =>
        findPlateProblem(number, this.getFieldValue('rto'), this.getFieldValue('regDate')),
      ),
    ),
    rto: textControl(
      required('Choose the RTO'),
      oneOfValidator(
        () => [this.initialQuoteEntries.rto, ...this.rtoLoader.options()],
        'Choose an RTO from the list',
      ),
    ),
    make: textControl(
      required('Choose the make'),
      oneOfValidator(
        () => [this.initialQuoteEntries.make, ...this.makeLoader.options()],
        'Choose a make from the list',
      ),
    ),
    model: textControl(
      required('Choose the model'),
      createErrorTextValidator(() =>
        this.getRegistrationDate() ? '' : 'Date of Registration is mandatory',
      ),
      createErrorTextValidator((name) =>
        this.findOrCreateModel(name) ? '' : 'Choose a model from the list',
      ),
    ),
    usage: textControl(
      required('Choose how the vehicle is used'),
      oneOfValidator(() => this.usageOptions(), 'Choose a vehicle use from the list'),
    ),
    hadPolicy: textControl(required('Choose an answer')),
    expiry: textControl(
      Validators.required,
      dateValidator,
      createErrorTextValidator((expiry) =>
        findPolicyOverlapProblem(expiry, this.getFieldValue('start')),
      ),
    ),
    changedHands: textControl(required('Choose an answer')),
    claims: textControl(required('Choose an answer')),
    bonus: textControl(required('Choose the bonus')),
    owner: textControl(required('Choose an answer')),
    birthDate: textControl(
      Validators.required,
      dateValidator,
      minimumAgeValidator(18, LEGAL_AGE.tooYoungText),
    ),
    occupation: textControl(
      requiredIf(this.needsOccupation, 'Please Select Occupation'),
      oneOfValidator(() => this.occupations, 'Choose an occupation from the list'),
    ),
    licence: textControl(required('Choose an answer')),
    waiver: textControl(required('Choose an answer')),
  });
  /**
   * `getRawValue` also contains the disabled fields, which `value` would leave out, so the derived
   * signals can rely on every entry being present.
   */
  protected readonly currentEntries = createFormSignal(this.quoteForm, (form) =>
    form.getRawValue(),
  );
  /**
   * Recomputed when the entries change and, through `findOrCreateModel`, when another list of
   * models has been loaded.
   */
  protected readonly modelDetails = computed((): Fact[] => {
    const model = this.findOrCreateModel(this.currentEntries().model);
    const facts: Fact[] = [
      ['Engine', model?.engineCC ? `${model.engineCC} cc` : ''],
      ['Seats', model?.seatingCapacity ?? ''],
      ['Gross weight', model?.grossVehicleWeight ? `${model.grossVehicleWeight} kg` : ''],
      ['Body', model?.typeOfBody ?? ''],
      ['Class', model?.classOfVehicle ?? ''],
    ];
    // A missing or zero figure has become '' above, so its row is dropped instead of appearing
    // without a text.
    return facts.filter(([, text]) => text);
  });

  protected readonly rtoLoader: OptionsLoader<string> = new OptionsLoader(
    () => this.motorLookUps.loadRtoNames(),
    () => {
      // Until now the RTO could only be checked against the saved one, and a plate entered before
      // the list arrived couldn't be matched. Both are done again with the loaded options.
      this.quoteForm.controls.rto.updateValueAndValidity();
      this.selectRtoOfPlate(this.quoteForm.controls.number.value);
    },
  );
  protected readonly makeLoader: OptionsLoader<string> = new OptionsLoader(
    () => this.motorLookUps.loadMakes(),
    () => this.quoteForm.controls.make.updateValueAndValidity(),
  );

  /**
   * The covers on offer depend on the age of the vehicle. `updateEnabledFields` applies the same
   * function to clear a cover that another age no longer offers.
   */
  protected readonly coverTypeOptions = computed(() =>
    createCoverTypeOptions(this.currentEntries().age, this.motorEdition),
  );
  protected readonly hasNoClaimBonusExpired = computed(() =>
    hasNoClaimBonusExpired(this.currentEntries().expiry, this.currentEntries().start),
  );
  protected readonly asksForNoClaimBonus = computed(() =>
    isNoClaimBonusValid(this.currentEntries()),
  );
  private readonly coverTypeName = computed(() => getCoverTypeName(this.currentEntries().cover));
  protected readonly fixedVehicleAndCoverFacts = computed((): [string, string][] => [
    ['Vehicle', this.currentEntries().age],
    ['Cover', this.coverTypeName()],
  ]);
  /** For example "Registered car, damage and liability". */
  protected readonly vehicleAndCoverText = computed(() =>
    [
      `${this.currentEntries().age} ${this.motorEdition.vehicleNoun}`,
      formatLabelForSentence(this.coverTypeName()),
    ]
      .filter(Boolean)
      .join(', '),
  );

  /**
   * Besides filling the record, `applyEntries` notes what has changed. `applyReply` and `next`
   * rely on these notes to drop outdated drafts and to decide how the proposal is marked.
   */
  protected readonly priceStep: Step<MotorRecord, PriceAndInsuredValue> = {
    busyText: 'Getting the prices',
    applyEntries: (record, entries: QuoteEntries) => {
      // Changes that were already unsaved when the seller came here count too, even if this form
      // is left as it was.
      this.hasUnsavedChanges =
        !!this.currentSale.localState.isUnsaved || this.hasChangedEntries(entries);
      // The lookup results are passed along because the entries hold only labels, whereas the
      // record also needs the details behind them, such as the model and the place of the RTO.
      const isOtherVehicle = applyQuoteEntries(record, entries, {
        place: this.rtoPlace(),
        model: this.findOrCreateModel(entries.model),
        facts: this.getModelFacts(entries.model),
        usages: this.usageOptions(),
      });
      // Nothing removes a name from this set, so a change noticed in an attempt that fails still
      // drops the later screen's draft when a further attempt succeeds.
      if (isOtherVehicle) this.screensWithOutdatedDrafts.add('vehicle-details');
      if (entries.owner !== this.initialQuoteEntries.owner)
        this.screensWithOutdatedDrafts.add('proposer-details');
      // From here on, the cancelled policy exists and the user wants to carry it over. The
      // non-null assertion below holds because `cancelledPolicy` can only be truthy if the edition
      // has an `applyCancelledPolicy` function.
      if (!this.cancelledPolicy || entries.carriesOver !== 'Yes') return;
      this.motorEdition.applyCancelledPolicy!(record, this.cancelledPolicy);
      record.isCarriedOver = true;
    },
    // Completes the record with the data that doesn't come from the form. Spreading the channel
    // keeps its other details, while the point of sale wins where both have the same key. The
    // empty list means that there are no problems to report.
    prepareAndValidate: (record) => {
      record.authenticationDetails = withInsurerAsAgent(this.authenticationData);
      record.channel = { ...record.channel, ...MOTOR_POINT_OF_SALE };
      return [];
    },
    send: (record) =>
      requestPriceAndInsuredValue(record, (recordToPrice) =>
        this.motorService.calculatePremium(recordToPrice),
      ),
    isLookupOnly: ({ isQuoteSaved }) => !isQuoteSaved,
    // An insured value that the insurer refused is cleared, so that it isn't requested again. The
    // insured value from the reply is stored only if the cover includes damage, because a
    // liability cover insures no value of the vehicle.
    applyReply: (record, { isChosenValueRefused, idv, price }) => {
      this.addDefaultUseToAgreedProposal();
      record.price = price;
      if (isChosenValueRefused) record.vehicleDetails.modifiedIdv = undefined;
      if (coversDamage(record)) record.vehicleDetails.idv = idv;
      // The set holds bare screen names, but drafts are dropped by address, so 'vehicle-details'
      // gets the product's root in front.
      const outdatedAddresses = [...this.screensWithOutdatedDrafts].map(
        (screen) => `${this.motorEdition.product.root}/${screen}`,
      );
      this.currentSale.updateLocalState({
        isComplete: false, // the later screens have to validate the changes
        // Drops the price screen's draft, so that the screen shows the values of the new price.
        drafts: omitDraftsAt(
          this.currentSale.localState,
          this.priceScreenAddress,
          ...outdatedAddresses,
        ),
      });
      // Once a price has arrived for a sale that doesn't carry the old policy over, the cancelled
      // policy is removed from the page models. With a carried-over policy it stays there.
      if (!record.isCarriedOver) this.pageModels.removeModel('cancelledPolicy');
    },
    next: () => {
      markUnchangedProposalAsSaved(this.currentSale, this.hasUnsavedChanges);
      return this.priceScreenAddress;
    },
  };
  /**
   * Set anew by each run of `applyEntries` and read by `next` after the price has arrived.
   */
  private hasUnsavedChanges = false;
  private readonly priceScreenAddress = `${this.motorEdition.product.root}/premium-and-plans`;
  /** Later screens whose drafts are outdated, because the user has changed the vehicle or the type of owner. */
  private readonly screensWithOutdatedDrafts = new Set<string>();

  constructor() {
    const { controls } = this.quoteForm;
    // The answer is required, so without a cancelled policy the hidden question would keep the
    // form invalid.
    setEnabled(controls.carriesOver, !!this.cancelledPolicy);
    // The lookups and the revalidation have to be in place before `patchValue` below, because
    // filling in the saved values is what starts the first requests.
    this.setUpLookUps();
    this.setUpFieldRevalidation();
    // `startWith` runs the update once straight away, so that fields that don't apply are disabled
    // even before the first change.
    this.quoteForm.valueChanges
      .pipe(startWith(null), takeUntilDestroyed())
      .subscribe(() => this.updateEnabledFields());
    const isPast = needsNewStartDate(this.currentSale.value(), this.today());
    // The saved start date is used only if it exists and isn't past. Otherwise the default takes
    // its place, before a draft is restored on top.
    const start =
      (!isPast && this.initialQuoteEntries.start) ||
      this.getDefaultStartDate(this.initialQuoteEntries);
    const { age, cover } = this.initialQuoteEntries;
    // The order of the spreads matters: the draft wins over the saved entries, and a fixed age and
    // cover win over the draft.
    this.quoteForm.patchValue({
      ...this.currentSale.restoreAndTrackDraft(
        { ...this.initialQuoteEntries, start },
        this.quoteForm,
      ),
      ...(this.isCoverTypeFixed && { age, cover }), // a draft may still have other values
    });
    this.syncDefaultStartDate();
    // Subscribed only after the form has been filled. Earlier, restoring a make would clear the
    // model that is restored along with it.
    observeValueChanges(controls.make)
      .pipe(takeUntilDestroyed())
      .subscribe(() => controls.model.setValue(''));
    observeValueChanges(controls.number)
      .pipe(takeUntilDestroyed())
      .subscribe((number) => this.selectRtoOfPlate(number));
  }

  /**
   * Returns the day after the previous policy ends. Without a previous policy, returns today, or tomorrow if the saved
   * quote starts tomorrow.
   */
  private getDefaultStartDate(entries: QuoteEntries): string {
    const expiry = getPreviousPolicyExpiry(entries);
    const tomorrow = formatDate(addDays(this.today(), 1));
    // The saved date matters only for a quote that has an ID and no previous policy. If today is 1
    // June and the saved start is 2 June, the default stays 2 June; for a start saved as 5 June,
    // the default is the earliest possible date instead.
    const isTomorrowSaved = this.quoteId && this.initialQuoteEntries.start === tomorrow;
    return !expiry && isTomorrowSaved ? tomorrow : getEarliestStartDate(expiry, this.today());
  }

  /**
   * Updates the start date when the end of the previous policy changes, unless the user has chosen another start date.
   */
  private syncDefaultStartDate(): void {
    const { start } = this.quoteForm.controls;
    // The second `startWith` emits first, so the first pair compares the default of the saved
    // quote with that of the restored form. Suppose the default was 1 June and the user enters a
    // policy that ends on 10 June: the new default is 11 June. A start of 1 June moves along, but
    // a start of 20 June stays. Setting the start triggers `valueChanges` again, and
    // `distinctUntilChanged` ends this round because the default is still the same.
    this.quoteForm.valueChanges
      .pipe(
        startWith(null),
        map(() => this.getDefaultStartDate(this.quoteForm.getRawValue())),
        startWith(this.getDefaultStartDate(this.initialQuoteEntries)),
        distinctUntilChanged(),
        pairwise(),
        takeUntilDestroyed(),
      )
      .subscribe(([previousDefault, newDefault]) =>
        start.setValue(start.value === previousDefault ? newDefault : start.value),
      );
  }

  private selectRtoOfPlate(plate: string): void {
    const { rto } = this.quoteForm.controls;
    const matchingRto = findRtoOfPlate(plate, this.rtoLoader.options());
    // An RTO that already fits the plate is kept, so typing the rest of the number doesn't
    // overrule the user's choice. A plate without a match changes nothing.
    if (matchingRto && !isPlateOfRto(rto.value, plate)) rto.setValue(matchingRto);
  }

  private getFieldValue(name: 'start' | 'regDate' | 'rto'): string {
    return this.quoteForm?.controls[name].value ?? ''; // validators already run while the form is being created
  }

  /**
   * Derives the date from all entries instead of reading `expiry` alone, because the raw value
   * also contains text of a disabled field. Returns '' while the form is still being created.
   */
  private getEnteredPolicyExpiry(): string {
    return this.quoteForm ? getPreviousPolicyExpiry(this.quoteForm.getRawValue()) : '';
  }

  /** A new vehicle is registered when the policy starts. */
  private getRegistrationDate(): string {
    return this.quoteForm?.controls.age.value === 'New'
      ? this.getFieldValue('start')
      : this.getFieldValue('regDate');
  }

  /**
   * Attaches each lookup to the field that triggers it. RTO, make and model use async validators,
   * so the form is pending rather than valid while a reply is outstanding. The general vehicle
   * uses load in a plain subscription, so their failure doesn't block the form.
   */
  private setUpLookUps(): void {
    const { cover, make, model, occupation, rto } = this.quoteForm.controls;
    // `switchMap` drops the reply for an earlier cover if the user picks another one in the
    // meantime.
    observeValueChanges(cover)
      .pipe(
        filter((coverType) => !!coverType && this.asksForVehicleUse(coverType)),
        switchMap(() => this.motorLookUps.loadVehicleUsages()),
        takeUntilDestroyed(),
      )
      .subscribe((outcome) => {
        if (!outcome.ok) return; // most models have their own uses
        // Comes before the update of the fields, which reads the options through `usageOptions`.
        this.generalUsageOptions.set(outcome.value);
        this.updateFieldsAndDefaultUsage();
      });
    // If the lookup yields no place, the saved quote's place is used, provided that its RTO is
    // still the chosen one.
    rto.addAsyncValidators(
      createLookUpValidator(
        (name) => name,
        (name) => this.motorLookUps.loadPlaceOfRto(name),
        (place) => this.rtoPlace.set(place ?? this.getSavedRtoPlace()),
      ),
    );
    // Models are loaded per make. The reply is dispensable if the chosen model can be found
    // without it, as with a saved model that can be rebuilt from the quote's details.
    make.addAsyncValidators(
      createLookUpValidator(
        (name) => name,
        (name) => this.motorLookUps.loadModels(name),
        (models = []) => {
          // Without a reply, `models` defaults to an empty list, so the models of the previous
          // make don't remain on offer.
          this.listedModels.set(models.map((model) => this.withCorrectedBodyType(model)));
          // The validator of the model searches `listedModels`, so it has to run after the list
          // has been replaced.
          model.updateValueAndValidity();
        },
        { isReplyRequired: () => !this.findOrCreateModel(model.value) },
      ),
    );
    model.addAsyncValidators(
      createLookUpValidator(
        (name) => this.createModelFactsRequest(name),
        (request) => this.motorLookUps.loadModelFacts(request),
        (facts) => {
          // Has to be the first step: the vehicle uses, their default and the need for an
          // occupation are all derived from these facts.
          this.modelFacts.set(facts);
          this.updateFieldsAndDefaultUsage();
          occupation.updateValueAndValidity({ emitEvent: false }); // an event would validate the model again
        },
      ),
    );
  }

  /** Returns the model with the quote's body type, which the user may have corrected. */
  private withCorrectedBodyType(model: Model): Model {
    const { typeOfBody, vehicleModelCode } = this.initialVehicle;
    const isCorrected =
      this.motorEdition.canChangeBodyType && typeOfBody && vehicleModelCode === model.modelCode;
    // Makes a copy, so the object from the lookup keeps the insurer's body type.
    return isCorrected ? { ...model, typeOfBody } : model;
  }

  /**
   * Returns the model with this label. The saved quote may lack the name of its model, which is then found by its code.
   * If the insurer no longer lists the saved model, creates it from the saved details.
   */
  private findOrCreateModel(label: string): Model | undefined {
    const modelWithLabel = this.listedModels().find((model) => formatModelLabel(model) === label);
    // The make has to match as well. If the saved quote lacks the model's name, its label may be
    // empty, and the empty model field after a change of make would otherwise pass for the saved
    // model.
    const isInitialModel =
      label === this.initialQuoteEntries.model &&
      this.quoteForm.controls.make.value === this.initialQuoteEntries.make;
    if (modelWithLabel || !isInitialModel) return modelWithLabel;
    const { vehicleModelCode } = this.initialVehicle;
    const modelWithCode = this.listedModels().find(
      ({ modelCode }) => modelCode === vehicleModelCode,
    );
    return modelWithCode ?? createModelFromVehicle(this.initialVehicle);
  }

  /** Returns the insurer's details of the model. If the saved quote has the same model, it provides missing details. */
  private getModelFacts(label: string): ModelFacts | undefined {
    // Compares codes rather than labels, because the saved quote may lack the name of its model.
    const isSavedModel =
      this.findOrCreateModel(label)?.modelCode === this.initialVehicle.vehicleModelCode;
    return isSavedModel
      ? completeModelFacts(this.initialVehicle, this.modelFacts())
      : this.modelFacts();
  }

  private getSavedRtoPlace(): Place | undefined {
    // A place needs a city, whereas a missing state merely becomes ''.
    const { carRegisteredCity: city, registrationState: state = '' } = this.initialVehicle;
    return city && this.quoteForm.controls.rto.value === this.initialQuoteEntries.rto
      ? { city, state }
      : undefined;
  }

  /**
   * Returns undefined as long as the model, the RTO or one of the dates is missing or invalid, so
   * there is nothing to look up yet.
   */
  private createModelFactsRequest(label: string) {
    const { cover, occupation, start } = this.quoteForm.getRawValue();
    const model = this.findOrCreateModel(label);
    // An RTO whose own lookup is still running is pending and therefore not valid. When it
    // finishes, its status change validates the model again, and this method gets another chance
    // to build the request.
    const { valid: isRtoValid } = this.quoteForm.controls.rto; // the city of a valid RTO is known
    if (!model || !isRtoValid || !isValidDate(start) || !isValidDate(this.getRegistrationDate()))
      return undefined;
    // `includes` compares object identity. `findOrCreateModel` returns the list's own objects, so
    // only a model rebuilt from the saved quote is absent here.
    if (!this.listedModels().includes(model) && this.initialVehicle.fuelType) return undefined; // the saved model isn't listed any more, but its details are known
    const { liabilityProductName, packageProductName } = this.motorEdition;
    // Without a saved start, the entered date at midnight is used in the request below.
    const savedStartDate = this.currentSale.value().vehicleDetails.policyStartDate;
    return {
      modelCode: model.modelCode,
      regDate: this.getRegistrationDate(),
      productName: cover === 'LiabilityOnly' ? liabilityProductName : packageProductName,
      inceptionDate: getPolicyStartToSend(start, savedStartDate || `${start} 00:00:00`, new Date()),
      registrationCity: this.rtoPlace()?.city ?? '',
      occupation,
    };
  }

  private setUpFieldRevalidation(): void {
    const { age, cover, expiry, model, number, occupation, regDate, rto, start } =
      this.quoteForm.controls;
    // The registration date and the previous policy's expiry are checked against the start date,
    // and the request for model facts contains it.
    start.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidateFields(regDate, expiry, model));
    // Validates the model first, because this starts a request. Otherwise, the form would be valid for a moment before
    // the request starts.
    merge(regDate.valueChanges, rto.statusChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidateFields(model, number));
    // All three feed the request for model facts: the age decides which date counts as
    // registration, the cover selects the product name, and the occupation is sent as it is.
    merge(age.valueChanges, cover.valueChanges, occupation.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidateFields(model));
  }

  /**
   * Liability cover skips the question if the product has its own `liabilityUse`. An empty cover
   * also yields true, so the lookup of general uses checks for that separately.
   */
  protected asksForVehicleUse(coverType: string): boolean {
    return coverType !== 'LiabilityOnly' || !this.motorEdition.product.liabilityUse;
  }

  /**
   * Whether the user has changed the initial entries. If the saved quote lacks the vehicle's use, selecting the default
   * use isn't a change.
   */
  private hasChangedEntries(entries: QuoteEntries): boolean {
    // If the saved use is missing and the first option is 'Private', an entry of 'Private' counts
    // as unchanged, whereas the second option counts as a change.
    const usage = this.initialQuoteEntries.usage || this.usageOptions()[0] || '';
    return !isEqualIgnoringEmpty({ ...this.initialQuoteEntries, usage }, entries);
  }

  private updateFieldsAndDefaultUsage(): void {
    const { usage } = this.quoteForm.controls;
    const [defaultUsage = ''] = this.usageOptions();
    this.updateEnabledFields();
    // Keeps a use that is already chosen. Setting even the same value makes the control run its
    // validators against the new options, while `emitEvent: false` keeps this from triggering the
    // form's listeners.
    usage.setValue(usage.value || defaultUsage, { emitEvent: false });
  }

  /**
   * Adds the default vehicle use to the proposal to which the customer has agreed, if the saved quote omits the use.
   * Otherwise, the default would look like a change that needs a new consent.
   */
  private addDefaultUseToAgreedProposal(): void {
    const agreedProposal = this.proofsService.getAgreedProposal(this.quoteId);
    if (!agreedProposal) return;
    // Takes the first option, which is also the default that `updateFieldsAndDefaultUsage`
    // selects. The two have to agree, or the added detail wouldn't match the entry that is sent.
    const defaultUseFact = getVehicleUseFact(
      this.initialVehicle,
      this.motorEdition.product,
      this.usageOptions()[0],
    );
    this.proofsService.replaceStoredProposal(
      this.quoteId,
      agreedProposal,
      addMissingDetailsHash(agreedProposal, [defaultUseFact]),
    );
  }

  /**
   * Runs after every change of the form and after lookups that affect the vehicle uses. It reads
   * raw values, because a decision may depend on a field that is itself disabled at the moment.
   */
  private updateEnabledFields(): void {
    const { controls } = this.quoteForm;
    const { age, cover, hadPolicy, owner } = this.quoteForm.getRawValue();
    const isRegistered = age === 'Registered';
    // Requires a registered vehicle too, because an earlier 'Yes' stays in the raw value after the
    // user switches to a new vehicle.
    const hadPreviousPolicy = isRegistered && hadPolicy === 'Yes';
    setEnabled(controls.regDate, isRegistered);
    setEnabled(controls.number, isRegistered);
    setEnabled(controls.hadPolicy, isRegistered);
    setEnabled(controls.expiry, hadPreviousPolicy);
    setEnabled(controls.changedHands, hadPreviousPolicy);
    setEnabled(controls.claims, hadPreviousPolicy);
    setEnabled(
      controls.bonus,
      hadPreviousPolicy && isNoClaimBonusValid(this.quoteForm.getRawValue()),
    );
    // With a single use there is nothing to choose; the default has already been filled in.
    setEnabled(controls.usage, this.usageOptions().length > 1 && this.asksForVehicleUse(cover));
    // The first owner type stands for a person. Reordering `OWNER_TYPES` would change who is asked
    // for a birth date and a licence.
    const isOwnedByPerson = owner === OWNER_TYPES[0];
    setEnabled(controls.birthDate, isOwnedByPerson);
    setEnabled(controls.licence, cover !== 'StandAlone' && isOwnedByPerson);
    setEnabled(controls.waiver, cover !== 'LiabilityOnly');
    if (age === this.initialQuoteEntries.age && cover === this.initialQuoteEntries.cover) return; // the saved cover stays, even if it is no longer offered
    const isOffered = createCoverTypeOptions(age, this.motorEdition).some(
      ({ value }) => value === cover,
    );
    // Clearing the cover emits another change and runs this method again, which then stops here
    // because the cover is empty.
    if (cover && !isOffered) controls.cover.setValue('');
  }
}
