import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { addDays } from 'date-fns';
import { distinctUntilChanged, filter, map, merge, pairwise, startWith, switchMap } from 'rxjs';
import * as INSURER from '../../../../environments/insurer/vehicles';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { formSignal, labelInSentence } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isDate, formatDate } from '../../../common/fields/dates';
import { setEnabled } from '../../../common/fields/set-enabled';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { problemValidator } from '../../../common/fields/problem-validator';
import {
  minimumAge,
  required,
  requiredIf,
  oneOf,
  dateValidator,
} from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../../common/look/facts.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { birthDateRange, LEGAL_AGE } from '../../../common/people/ages';
import { draftsExcept } from '../../../common/record/drafts';
import { isEqual } from '../../../common/saved-quote/merge';
import { openFirstForm } from '../../../common/record/open-first-form';
import { summaryAddress } from '../../../common/product/screen-addresses';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { withDefaultDetails } from '../../../common/summary/shown-proposal';
import { coversDamage } from '../covers';
import { useFact } from '../summary-facts';
import { FirstPrice, calculateFirstPrice, clearUnsavedNote } from '../first-price';
import { lookUpValidator, distinctChanges, revalidate, OptionsLoader } from '../look-up-validator';
import { Model, ModelFacts, MotorLookUps, Place } from '../motor-look-ups';
import { withOwnAgent, OWN_POINT_OF_SALE } from '../motor-request';
import { MotorRecord } from '../motor.model';
import {
  isBonusValid,
  expiryProblem,
  hasBonusExpired,
  hasStartPassed,
  isCoverFixed,
  isPlateOfRto,
  findRto,
  plateProblem,
  registrationProblem,
  startAfterExpiry,
  startProblem,
  startToSend,
} from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import {
  VEHICLE_AGES,
  coverTypeOptions,
  enterQuote,
  insuredUntil,
  modelFromVehicle,
  coverTypeInWords,
  modelLabel,
  OWNER_TYPES,
  quoteEntries,
  QuoteEntries,
  withKnownFacts,
} from '../quote.rules';

const BONUSES = ['0', '20', '25', '35', '45', '50'].map((value) => ({
  value,
  label: `${value} %`,
}));

/** What is insured, since when, and who owns it. */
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
  private readonly motor = inject(MotorService);
  private readonly lookUps = inject(MotorLookUps);
  private readonly auth = inject(SellerService).auth();
  private readonly pageModels = inject(ModelDataService);
  private readonly proofs = inject(ProofsService);
  protected readonly words = INSURER;
  protected readonly edition = inject(MOTOR_EDITION);

  protected readonly ages = VEHICLE_AGES;
  protected readonly owners = OWNER_TYPES;
  protected readonly bonuses = BONUSES;
  protected readonly ofAge = LEGAL_AGE;
  protected readonly birthDateLimits = birthDateRange(LEGAL_AGE, new Date());
  protected readonly occupations = [...inject(Globals).CarInsurance_MasterOccupationsList].sort();

  protected readonly record = openFirstForm(this.edition.product);
  protected readonly quoteId = this.record.value().quoteId;
  protected readonly isCoverFixed = isCoverFixed(this.record.value());
  /** Whoever has only looked here, from a complete proposal, is done with it. */
  protected readonly back = this.record.notes.isComplete
    ? summaryAddress(this.edition.product)
    : '';
  private readonly initialVehicle = this.record.value().vehicleDetails;
  private readonly initialEntries = quoteEntries(this.record.value());
  /** The insurer's system leaves it for a new quote of the same vehicle. */
  protected readonly cancelledPolicy =
    this.edition.carryOver && this.pageModels.getPageModel('cancelledPolicy');

  protected readonly today = toSignal(this.lookUps.serverDate(), { initialValue: new Date() });
  protected readonly latestStart = computed(() => addDays(this.today(), 90));

  private readonly place = signal<Place | undefined>(undefined);
  private readonly models = signal<readonly Model[]>([]);
  private readonly facts = signal<ModelFacts | undefined>(undefined);
  private readonly generalUsages = signal<readonly string[]>([]);
  protected readonly usages = computed(() => this.facts()?.usages ?? this.generalUsages());
  protected readonly asksOccupation = computed(() => !!this.facts()?.asksOccupation);
  protected readonly notice = computed(() => this.facts()?.notice);
  protected readonly modelNames = computed(() => this.models().map(modelLabel));

  protected readonly form = new FormGroup({
    carriesOver: textControl(required('Choose an answer')),
    age: textControl(required('Choose an answer')),
    cover: textControl(required('Choose the cover')),
    start: textControl(
      Validators.required,
      dateValidator,
      problemValidator(
        (start) => startProblem(start, this.today()) || expiryProblem(this.insuredUntil(), start),
      ),
    ),
    regDate: textControl(
      Validators.required,
      dateValidator,
      problemValidator((date) => registrationProblem(date, this.fieldValue('start'), this.today())),
    ),
    number: textControl(
      required('Enter the registration number'),
      problemValidator((number) =>
        plateProblem(number, this.fieldValue('rto'), this.fieldValue('regDate')),
      ),
    ),
    rto: textControl(
      required('Choose the RTO'),
      oneOf(() => [this.initialEntries.rto, ...this.rtos.options()], 'Choose an RTO from the list'),
    ),
    make: textControl(
      required('Choose the make'),
      oneOf(
        () => [this.initialEntries.make, ...this.makes.options()],
        'Choose a make from the list',
      ),
    ),
    model: textControl(
      required('Choose the model'),
      problemValidator(() => (this.registrationDate() ? '' : 'Date of Registration is mandatory')),
      problemValidator((name) => (this.findModel(name) ? '' : 'Choose a model from the list')),
    ),
    usage: textControl(
      required('Choose how the vehicle is used'),
      oneOf(() => this.usages(), 'Choose a vehicle use from the list'),
    ),
    hadPolicy: textControl(required('Choose an answer')),
    expiry: textControl(
      Validators.required,
      dateValidator,
      problemValidator((expiry) => expiryProblem(expiry, this.fieldValue('start'))),
    ),
    changedHands: textControl(required('Choose an answer')),
    claims: textControl(required('Choose an answer')),
    bonus: textControl(required('Choose the bonus')),
    owner: textControl(required('Choose an answer')),
    birthDate: textControl(Validators.required, dateValidator, minimumAge(18, LEGAL_AGE.tooYoung)),
    occupation: textControl(
      requiredIf(this.asksOccupation, 'Please Select Occupation'),
      oneOf(() => this.occupations, 'Choose an occupation from the list'),
    ),
    licence: textControl(required('Choose an answer')),
    waiver: textControl(required('Choose an answer')),
  });
  protected readonly entries = formSignal(this.form, (form) => form.getRawValue());
  protected readonly modelDetails = computed((): Fact[] => {
    const model = this.findModel(this.entries().model);
    const facts: Fact[] = [
      ['Engine', model?.engineCC ? `${model.engineCC} cc` : ''],
      ['Seats', model?.seatingCapacity ?? ''],
      ['Gross weight', model?.grossVehicleWeight ? `${model.grossVehicleWeight} kg` : ''],
      ['Body', model?.typeOfBody ?? ''],
      ['Class', model?.classOfVehicle ?? ''],
    ];
    return facts.filter(([, text]) => text);
  });

  protected readonly rtos: OptionsLoader<string> = new OptionsLoader(
    () => this.lookUps.rtos(),
    () => {
      this.form.controls.rto.updateValueAndValidity();
      this.fillInRto(this.form.controls.number.value);
    },
  );
  protected readonly makes: OptionsLoader<string> = new OptionsLoader(
    () => this.lookUps.makes(),
    () => this.form.controls.make.updateValueAndValidity(),
  );

  protected readonly covers = computed(() => coverTypeOptions(this.entries().age, this.edition));
  protected readonly hasBonusExpired = computed(() =>
    hasBonusExpired(this.entries().expiry, this.entries().start),
  );
  protected readonly asksBonus = computed(() => isBonusValid(this.entries()));
  private readonly coverName = computed(() => coverTypeInWords(this.entries().cover));
  protected readonly fixedFacts = computed((): [string, string][] => [
    ['Vehicle', this.entries().age],
    ['Cover', this.coverName()],
  ]);
  /** "Registered car, damage and liability" */
  protected readonly choiceInWords = computed(() =>
    [`${this.entries().age} ${this.edition.noun}`, labelInSentence(this.coverName())]
      .filter(Boolean)
      .join(', '),
  );

  protected readonly step: Step<MotorRecord, FirstPrice> = {
    waiting: 'Getting the prices',
    enter: (record, entries: QuoteEntries) => {
      this.hasChanges = !!this.record.notes.isUnsaved || this.isChanged(entries);
      const isOtherVehicle = enterQuote(record, entries, {
        place: this.place(),
        model: this.findModel(entries.model),
        facts: this.modelFactsOf(entries.model),
        usages: this.usages(),
      });
      if (isOtherVehicle) this.outdatedScreens.add('vehicle-details');
      if (entries.owner !== this.initialEntries.owner) this.outdatedScreens.add('proposer-details');
      if (!this.cancelledPolicy || entries.carriesOver !== 'Yes') return;
      this.edition.carryOver!(record, this.cancelledPolicy);
      record.isCarriedOver = true;
    },
    prepare: (record) => {
      record.authenticationDetails = withOwnAgent(this.auth);
      record.channel = { ...record.channel, ...OWN_POINT_OF_SALE };
      return [];
    },
    send: (record) => calculateFirstPrice(record, (one) => this.motor.calculatePremium(one)),
    onlyAsks: ({ isSaved }) => !isSaved,
    accept: (record, { dropsValue, idv, price }) => {
      this.acceptDefaultUse();
      record.price = price;
      if (dropsValue) record.vehicleDetails.modifiedIdv = undefined;
      if (coversDamage(record)) record.vehicleDetails.idv = idv;
      const outdated = [...this.outdatedScreens].map(
        (screen) => `${this.edition.product.root}/${screen}`,
      );
      this.record.note({
        isComplete: false, // the later screens have to check what was changed
        // What was typed with the old price in view is in the record, as far as it still holds.
        drafts: draftsExcept(this.record.notes, this.nextAddress, ...outdated),
      });
      if (!record.isCarriedOver) this.pageModels.removeModel('cancelledPolicy');
    },
    next: () => {
      clearUnsavedNote(this.record, this.hasChanges);
      return this.nextAddress;
    },
  };
  private hasChanges = false;
  private readonly nextAddress = `${this.edition.product.root}/premium-and-plans`;
  /** The forms in which something was typed about another vehicle or owner. */
  private readonly outdatedScreens = new Set<string>();

  constructor() {
    const { controls } = this.form;
    setEnabled(controls.carriesOver, !!this.cancelledPolicy);
    this.addLookUps();
    this.revalidateDependents();
    this.form.valueChanges
      .pipe(startWith(null), takeUntilDestroyed())
      .subscribe(() => this.updateEnabledFields());
    const isPast = hasStartPassed(this.record.value(), this.today());
    const start = (!isPast && this.initialEntries.start) || this.defaultStart(this.initialEntries);
    const { age, cover } = this.initialEntries;
    this.form.patchValue({
      ...this.record.withDraft({ ...this.initialEntries, start }, this.form),
      ...(this.isCoverFixed && { age, cover }), // whatever was looked at before
    });
    this.updateDefaultStart();
    distinctChanges(controls.make)
      .pipe(takeUntilDestroyed())
      .subscribe(() => controls.model.setValue(''));
    distinctChanges(controls.number)
      .pipe(takeUntilDestroyed())
      .subscribe((number) => this.fillInRto(number));
  }

  /** Without a last policy it is today, or tomorrow where a saved quote says so. */
  private defaultStart(entries: QuoteEntries): string {
    const expiry = insuredUntil(entries);
    const tomorrow = formatDate(addDays(this.today(), 1));
    const isSaved = this.quoteId && this.initialEntries.start === tomorrow;
    return !expiry && isSaved ? tomorrow : startAfterExpiry(expiry, this.today());
  }

  /** A start that was filled in follows the end of the last policy. One that was chosen stays, and is judged by it. */
  private updateDefaultStart(): void {
    const { start } = this.form.controls;
    this.form.valueChanges
      .pipe(
        startWith(null),
        map(() => this.defaultStart(this.form.getRawValue())),
        startWith(this.defaultStart(this.initialEntries)),
        distinctUntilChanged(),
        pairwise(),
        takeUntilDestroyed(),
      )
      .subscribe(([before, now]) => start.setValue(start.value === before ? now : start.value));
  }

  private fillInRto(number: string): void {
    const { rto } = this.form.controls;
    const found = findRto(number, this.rtos.options());
    if (found && !isPlateOfRto(rto.value, number)) rto.setValue(found);
  }

  private fieldValue(name: 'start' | 'regDate' | 'rto'): string {
    return this.form?.controls[name].value ?? ''; // the form is still being made at first
  }

  private insuredUntil(): string {
    return this.form ? insuredUntil(this.form.getRawValue()) : '';
  }

  /** A new vehicle is registered when its policy starts. */
  private registrationDate(): string {
    return this.form?.controls.age.value === 'New'
      ? this.fieldValue('start')
      : this.fieldValue('regDate');
  }

  private addLookUps(): void {
    const { cover, make, model, occupation, rto } = this.form.controls;
    distinctChanges(cover)
      .pipe(
        filter((kind) => !!kind && this.asksUse(kind)),
        switchMap(() => this.lookUps.usages()),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        if (!found.ok) return; // most models bring their own
        this.generalUsages.set(found.value);
        this.selectDefaultUsage();
      });
    rto.addAsyncValidators(
      lookUpValidator(
        (name) => name,
        (name) => this.lookUps.placeOfRto(name),
        (place) => this.place.set(place ?? this.savedPlace()),
      ),
    );
    make.addAsyncValidators(
      lookUpValidator(
        (name) => name,
        (name) => this.lookUps.models(name),
        (models = []) => {
          this.models.set(models.map((one) => this.withCorrectedBody(one)));
          model.updateValueAndValidity();
        },
        { isRequired: () => !this.findModel(model.value) },
      ),
    );
    model.addAsyncValidators(
      lookUpValidator(
        (name) => this.modelRequest(name),
        (request) => this.lookUps.modelFacts(request),
        (facts) => {
          this.facts.set(facts);
          this.selectDefaultUsage();
          occupation.updateValueAndValidity({ emitEvent: false }); // else the model is checked again
        },
      ),
    );
  }

  /** It may have been corrected among the papers. */
  private withCorrectedBody(model: Model): Model {
    const { typeOfBody, vehicleModelCode } = this.initialVehicle;
    const isCorrected =
      this.edition.canChangeBody && typeOfBody && vehicleModelCode === model.modelCode;
    return isCorrected ? { ...model, typeOfBody } : model;
  }

  /**
   * One that the insurer doesn't list any more can stay: whether it is sold is for the price to say. Not all saved
   * quotes tell its name.
   */
  private findModel(name: string): Model | undefined {
    const listed = this.models().find((one) => modelLabel(one) === name);
    const isInitialModel =
      name === this.initialEntries.model &&
      this.form.controls.make.value === this.initialEntries.make;
    if (listed || !isInitialModel) return listed;
    const { vehicleModelCode } = this.initialVehicle;
    const listedModel = this.models().find(({ modelCode }) => modelCode === vehicleModelCode);
    return listedModel ?? modelFromVehicle(this.initialVehicle);
  }

  /** Of another model, nothing holds that was known. */
  private modelFactsOf(name: string): ModelFacts | undefined {
    const isSameModel = this.findModel(name)?.modelCode === this.initialVehicle.vehicleModelCode;
    return isSameModel ? withKnownFacts(this.initialVehicle, this.facts()) : this.facts();
  }

  private savedPlace(): Place | undefined {
    const { carRegisteredCity: city, registrationState: state = '' } = this.initialVehicle;
    return city && this.form.controls.rto.value === this.initialEntries.rto
      ? { city, state }
      : undefined;
  }

  private modelRequest(name: string) {
    const { cover, occupation, start } = this.form.getRawValue();
    const model = this.findModel(name);
    const { valid: isRtoValid } = this.form.controls.rto; // its city is known by now, if at all
    if (!model || !isRtoValid || !isDate(start) || !isDate(this.registrationDate()))
      return undefined;
    if (!this.models().includes(model) && this.initialVehicle.fuelType) return undefined; // all is known
    const { liabilityName, packageName } = this.edition;
    const savedStart = this.record.value().vehicleDetails.policyStartDate;
    return {
      modelCode: model.modelCode,
      regDate: this.registrationDate(),
      productName: cover === 'LiabilityOnly' ? liabilityName : packageName,
      inceptionDate: startToSend(start, savedStart || `${start} 00:00:00`, new Date()),
      registrationCity: this.place()?.city ?? '',
      occupation,
    };
  }

  /** Rules that read other fields hold whichever was entered last. */
  private revalidateDependents(): void {
    const { age, cover, expiry, model, number, occupation, regDate, rto, start } =
      this.form.controls;
    start.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidate(regDate, expiry, model));
    // The model first: while its facts are looked up, the form waits.
    merge(regDate.valueChanges, rto.statusChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidate(model, number));
    merge(age.valueChanges, cover.valueChanges, occupation.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidate(model));
  }

  protected asksUse(cover: string): boolean {
    return cover !== 'LiabilityOnly' || !this.edition.product.liabilityUse;
  }

  /** Not all saved quotes tell the use. */
  private isChanged(entries: QuoteEntries): boolean {
    const usage = this.initialEntries.usage || this.usages()[0] || '';
    return !isEqual({ ...this.initialEntries, usage }, entries);
  }

  /** The first one is the usual. Another one that was chosen stays, as long as it is offered. */
  private selectDefaultUsage(): void {
    const { usage } = this.form.controls;
    const [first = ''] = this.usages();
    this.updateEnabledFields();
    usage.setValue(usage.value || first, { emitEvent: false });
  }

  /** Where the saved quote tells no use, the customer has agreed to the usual one: only another takes that back. */
  private acceptDefaultUse(): void {
    const agreed = this.proofs.agreedProposal(this.quoteId);
    if (!agreed) return;
    const use = useFact(this.initialVehicle, this.edition.product, this.usages()[0]);
    this.proofs.acceptChange(this.quoteId, agreed, withDefaultDetails(agreed, [use]));
  }

  private updateEnabledFields(): void {
    const { controls } = this.form;
    const { age, cover, hadPolicy, owner } = this.form.getRawValue();
    const isRegistered = age === 'Registered';
    const hadLastPolicy = isRegistered && hadPolicy === 'Yes';
    setEnabled(controls.regDate, isRegistered);
    setEnabled(controls.number, isRegistered);
    setEnabled(controls.hadPolicy, isRegistered);
    setEnabled(controls.expiry, hadLastPolicy);
    setEnabled(controls.changedHands, hadLastPolicy);
    setEnabled(controls.claims, hadLastPolicy);
    setEnabled(controls.bonus, hadLastPolicy && isBonusValid(this.form.getRawValue()));
    setEnabled(controls.usage, this.usages().length > 1 && this.asksUse(cover));
    const isPerson = owner === OWNER_TYPES[0];
    setEnabled(controls.birthDate, isPerson);
    setEnabled(controls.licence, cover !== 'StandAlone' && isPerson);
    setEnabled(controls.waiver, cover !== 'LiabilityOnly');
    if (age === this.initialEntries.age && cover === this.initialEntries.cover) return; // it stays, whatever is offered now
    const isOffered = coverTypeOptions(age, this.edition).some(({ value }) => value === cover);
    if (cover && !isOffered) controls.cover.setValue('');
  }
}
