import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { addDays } from 'date-fns';
import { distinctUntilChanged, filter, map, merge, pairwise, startWith, switchMap } from 'rxjs';
import * as INSURER from '../../../../environments/insurer/vehicles';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow, withinSentence } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isDate, toText } from '../../../common/fields/dates';
import { enable } from '../../../common/fields/enable';
import { PickComponent } from '../../../common/fields/pick.component';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { wordedRule } from '../../../common/fields/worded-rule';
import { ageFrom, filled, filledIf, listed, realDate } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../../common/look/facts.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { birthDates, OF_AGE } from '../../../common/people/ages';
import { draftsBeside } from '../../../common/record/drafts';
import { isSame } from '../../../common/record/merge';
import { openFirst } from '../../../common/record/open-first';
import { summaryOf } from '../../../common/record/place';
import { ProofsService } from '../../../common/record/proofs.service';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { withDetails } from '../../../common/summary/shown';
import { coversDamage } from '../covers';
import { useFact } from '../facts';
import { FirstPrice, firstPrice, noteMereLook } from '../first-price';
import { brings, changesOf, judge, Offered } from '../looked-up';
import { Model, ModelFacts, MotorLookUps, Place } from '../motor-look-ups';
import { asOwnAgent, OWN_POINT_OF_SALE } from '../motor-request';
import { MotorRecord } from '../motor.model';
import {
  bonusCounts,
  expiryProblem,
  hasLapsed,
  hasStarted,
  isCoverFixed,
  isPlateOf,
  officeOf,
  plateProblem,
  registrationProblem,
  startAfter,
  startProblem,
  startToSend,
} from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';
import {
  AGES,
  coversFor,
  enterQuote,
  insuredUntil,
  modelIn,
  nameOfCover,
  nameOfModel,
  OWNERS,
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
    PickComponent,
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
  private readonly pages = inject(ModelDataService);
  private readonly proofs = inject(ProofsService);
  protected readonly words = INSURER;
  protected readonly edition = inject(MOTOR);

  protected readonly ages = AGES;
  protected readonly owners = OWNERS;
  protected readonly bonuses = BONUSES;
  protected readonly ofAge = OF_AGE;
  protected readonly births = birthDates(OF_AGE, new Date());
  protected readonly occupations = [...inject(Globals).CarInsurance_MasterOccupationsList].sort();

  protected readonly record = openFirst(this.edition.product);
  protected readonly quoteId = this.record.value().quoteId;
  protected readonly isFixed = isCoverFixed(this.record.value());
  /** Whoever has only looked here, from a complete proposal, is done with it. */
  protected readonly back = this.record.notes.isComplete ? summaryOf(this.edition.product) : '';
  private readonly before = this.record.value().vehicleDetails;
  private readonly known = quoteEntries(this.record.value());
  /** The insurer's system leaves it for a new quote of the same vehicle. */
  protected readonly cancelled =
    this.edition.carryOver && this.pages.getPageModel('cancelledPolicy');

  protected readonly today = toSignal(this.lookUps.today(), { initialValue: new Date() });
  protected readonly latest = computed(() => addDays(this.today(), 90));

  private readonly place = signal<Place | undefined>(undefined);
  private readonly models = signal<readonly Model[]>([]);
  private readonly facts = signal<ModelFacts | undefined>(undefined);
  private readonly generalUsages = signal<readonly string[]>([]);
  protected readonly usages = computed(() => this.facts()?.usages ?? this.generalUsages());
  protected readonly asksOccupation = computed(() => !!this.facts()?.asksOccupation);
  protected readonly notice = computed(() => this.facts()?.notice);
  protected readonly modelNames = computed(() => this.models().map(nameOfModel));

  protected readonly form = new FormGroup({
    carriesOver: textControl(filled('Choose an answer')),
    age: textControl(filled('Choose an answer')),
    cover: textControl(filled('Choose the cover')),
    start: textControl(
      Validators.required,
      realDate,
      wordedRule(
        (start) => startProblem(start, this.today()) || expiryProblem(this.insuredUntil(), start),
      ),
    ),
    regDate: textControl(
      Validators.required,
      realDate,
      wordedRule((date) => registrationProblem(date, this.entry('start'), this.today())),
    ),
    number: textControl(
      filled('Enter the registration number'),
      wordedRule((number) => plateProblem(number, this.entry('rto'), this.entry('regDate'))),
    ),
    rto: textControl(
      filled('Choose the RTO'),
      listed(() => [this.known.rto, ...this.rtos.entries()], 'Choose an RTO from the list'),
    ),
    make: textControl(
      filled('Choose the make'),
      listed(() => [this.known.make, ...this.makes.entries()], 'Choose a make from the list'),
    ),
    model: textControl(
      filled('Choose the model'),
      wordedRule(() => (this.registered() ? '' : 'Date of Registration is mandatory')),
      wordedRule((name) => (this.modelCalled(name) ? '' : 'Choose a model from the list')),
    ),
    usage: textControl(
      filled('Choose how the vehicle is used'),
      listed(() => this.usages(), 'Choose a vehicle use from the list'),
    ),
    hadPolicy: textControl(filled('Choose an answer')),
    expiry: textControl(
      Validators.required,
      realDate,
      wordedRule((expiry) => expiryProblem(expiry, this.entry('start'))),
    ),
    changedHands: textControl(filled('Choose an answer')),
    claims: textControl(filled('Choose an answer')),
    bonus: textControl(filled('Choose the bonus')),
    owner: textControl(filled('Choose an answer')),
    birthDate: textControl(Validators.required, realDate, ageFrom(18, OF_AGE.tooYoung)),
    occupation: textControl(
      filledIf(this.asksOccupation, 'Please Select Occupation'),
      listed(() => this.occupations, 'Choose an occupation from the list'),
    ),
    licence: textControl(filled('Choose an answer')),
    waiver: textControl(filled('Choose an answer')),
  });
  protected readonly typed = follow(this.form, (form) => form.getRawValue());
  protected readonly aboutModel = computed((): Fact[] => {
    const model = this.modelCalled(this.typed().model);
    const facts: Fact[] = [
      ['Engine', model?.engineCC ? `${model.engineCC} cc` : ''],
      ['Seats', model?.seatingCapacity ?? ''],
      ['Gross weight', model?.grossVehicleWeight ? `${model.grossVehicleWeight} kg` : ''],
      ['Body', model?.typeOfBody ?? ''],
      ['Class', model?.classOfVehicle ?? ''],
    ];
    return facts.filter(([, text]) => text);
  });

  protected readonly rtos: Offered<string> = new Offered(
    () => this.lookUps.rtos(),
    () => {
      this.form.controls.rto.updateValueAndValidity();
      this.findOffice(this.form.controls.number.value);
    },
  );
  protected readonly makes: Offered<string> = new Offered(
    () => this.lookUps.makes(),
    () => this.form.controls.make.updateValueAndValidity(),
  );

  protected readonly covers = computed(() => coversFor(this.typed().age, this.edition));
  protected readonly lapsed = computed(() => hasLapsed(this.typed().expiry, this.typed().start));
  protected readonly asksBonus = computed(() => bonusCounts(this.typed()));
  private readonly cover = computed(() => nameOfCover(this.typed().cover));
  protected readonly fixed = computed((): [string, string][] => [
    ['Vehicle', this.typed().age],
    ['Cover', this.cover()],
  ]);
  /** "Registered car, damage and liability" */
  protected readonly chosen = computed(() =>
    [`${this.typed().age} ${this.edition.noun}`, withinSentence(this.cover())]
      .filter(Boolean)
      .join(', '),
  );

  protected readonly step: Step<MotorRecord, FirstPrice> = {
    waiting: 'Getting the prices',
    enter: (record, entries: QuoteEntries) => {
      this.hasEntries = !!this.record.notes.isUnsaved || this.isChanged(entries);
      const isOther = enterQuote(record, entries, {
        place: this.place(),
        model: this.modelCalled(entries.model),
        facts: this.factsOf(entries.model),
        usages: this.usages(),
      });
      if (isOther) this.outdated.add('vehicle-details');
      if (entries.owner !== this.known.owner) this.outdated.add('proposer-details');
      if (!this.cancelled || entries.carriesOver !== 'Yes') return;
      this.edition.carryOver!(record, this.cancelled);
      record.isCarriedOver = true;
    },
    prepare: (record) => {
      record.authenticationDetails = asOwnAgent(this.auth);
      record.channel = { ...record.channel, ...OWN_POINT_OF_SALE };
      return [];
    },
    send: (record) => firstPrice(record, (one) => this.motor.calculatePremium(one)),
    onlyAsks: ({ isSaved }) => !isSaved,
    accept: (record, { dropsValue, idv, price }) => {
      this.noteUsualUse();
      record.price = price;
      if (dropsValue) record.vehicleDetails.modifiedIdv = undefined;
      if (coversDamage(record)) record.vehicleDetails.idv = idv;
      const outdated = [...this.outdated].map((screen) => `${this.edition.product.root}/${screen}`);
      this.record.note({
        isComplete: false, // the later screens have to check what was changed
        // What was typed with the old price in view is in the record, as far as it still holds.
        drafts: draftsBeside(this.record.notes, this.next, ...outdated),
      });
      if (!record.isCarriedOver) this.pages.removeModel('cancelledPolicy');
    },
    next: () => {
      noteMereLook(this.record, this.hasEntries);
      return this.next;
    },
  };
  private hasEntries = false;
  private readonly next = `${this.edition.product.root}/premium-and-plans`;
  /** The forms in which something was typed about another vehicle or owner. */
  private readonly outdated = new Set<string>();

  constructor() {
    const { controls } = this.form;
    enable(controls.carriesOver, !!this.cancelled);
    this.lookUpVehicle();
    this.judgeAnew();
    this.form.valueChanges
      .pipe(startWith(null), takeUntilDestroyed())
      .subscribe(() => this.askWhatApplies());
    const isPast = hasStarted(this.record.value(), this.today());
    const start = (!isPast && this.known.start) || this.usualStart(this.known);
    const { age, cover } = this.known;
    this.form.patchValue({
      ...this.record.draft({ ...this.known, start }, this.form),
      ...(this.isFixed && { age, cover }), // whatever was looked at before
    });
    this.followLastPolicy();
    changesOf(controls.make)
      .pipe(takeUntilDestroyed())
      .subscribe(() => controls.model.setValue(''));
    changesOf(controls.number)
      .pipe(takeUntilDestroyed())
      .subscribe((number) => this.findOffice(number));
  }

  /** Without a last policy it is today, or tomorrow where a saved quote says so. */
  private usualStart(entries: QuoteEntries): string {
    const expiry = insuredUntil(entries);
    const tomorrow = toText(addDays(this.today(), 1));
    const isSaved = this.quoteId && this.known.start === tomorrow;
    return !expiry && isSaved ? tomorrow : startAfter(expiry, this.today());
  }

  /** A start that was filled in follows the end of the last policy. One that was chosen stays, and is judged by it. */
  private followLastPolicy(): void {
    const { start } = this.form.controls;
    this.form.valueChanges
      .pipe(
        startWith(null),
        map(() => this.usualStart(this.form.getRawValue())),
        startWith(this.usualStart(this.known)),
        distinctUntilChanged(),
        pairwise(),
        takeUntilDestroyed(),
      )
      .subscribe(([before, now]) => start.setValue(start.value === before ? now : start.value));
  }

  private findOffice(number: string): void {
    const { rto } = this.form.controls;
    const found = officeOf(number, this.rtos.entries());
    if (found && !isPlateOf(rto.value, number)) rto.setValue(found);
  }

  private entry(name: 'start' | 'regDate' | 'rto'): string {
    return this.form?.controls[name].value ?? ''; // the form is still being made at first
  }

  private insuredUntil(): string {
    return this.form ? insuredUntil(this.form.getRawValue()) : '';
  }

  /** A new vehicle is registered when its policy starts. */
  private registered(): string {
    return this.form?.controls.age.value === 'New' ? this.entry('start') : this.entry('regDate');
  }

  private lookUpVehicle(): void {
    const { cover, make, model, occupation, rto } = this.form.controls;
    changesOf(cover)
      .pipe(
        filter((kind) => !!kind && this.asksUse(kind)),
        switchMap(() => this.lookUps.usages()),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        if (!found.ok) return; // most models bring their own
        this.generalUsages.set(found.value);
        this.offerUsages();
      });
    rto.addAsyncValidators(
      brings(
        (name) => name,
        (name) => this.lookUps.placeOf(name),
        (place) => this.place.set(place ?? this.knownPlace()),
      ),
    );
    make.addAsyncValidators(
      brings(
        (name) => name,
        (name) => this.lookUps.models(name),
        (models = []) => {
          this.models.set(models.map((one) => this.withOwnBody(one)));
          model.updateValueAndValidity();
        },
        { isNeeded: () => !this.modelCalled(model.value) },
      ),
    );
    model.addAsyncValidators(
      brings(
        (name) => this.modelRequest(name),
        (request) => this.lookUps.modelFacts(request),
        (facts) => {
          this.facts.set(facts);
          this.offerUsages();
          occupation.updateValueAndValidity({ emitEvent: false }); // else the model is checked again
        },
      ),
    );
  }

  /** It may have been corrected among the papers. */
  private withOwnBody(model: Model): Model {
    const { typeOfBody, vehicleModelCode } = this.before;
    const isOwn = this.edition.correctsBody && typeOfBody && vehicleModelCode === model.modelCode;
    return isOwn ? { ...model, typeOfBody } : model;
  }

  /**
   * One that the insurer doesn't list any more can stay: whether it is sold is for the price to say. Not all saved
   * quotes tell its name.
   */
  private modelCalled(name: string): Model | undefined {
    const listed = this.models().find((one) => nameOfModel(one) === name);
    const isKnown = name === this.known.model && this.form.controls.make.value === this.known.make;
    if (listed || !isKnown) return listed;
    const { vehicleModelCode } = this.before;
    const named = this.models().find(({ modelCode }) => modelCode === vehicleModelCode);
    return named ?? modelIn(this.before);
  }

  /** Of another model, nothing holds that was known. */
  private factsOf(name: string): ModelFacts | undefined {
    const isSame = this.modelCalled(name)?.modelCode === this.before.vehicleModelCode;
    return isSame ? withKnownFacts(this.before, this.facts()) : this.facts();
  }

  private knownPlace(): Place | undefined {
    const { carRegisteredCity: city, registrationState: state = '' } = this.before;
    return city && this.form.controls.rto.value === this.known.rto ? { city, state } : undefined;
  }

  private modelRequest(name: string) {
    const { cover, occupation, start } = this.form.getRawValue();
    const model = this.modelCalled(name);
    const { valid: isPlaced } = this.form.controls.rto; // its city is known by now, if at all
    if (!model || !isPlaced || !isDate(start) || !isDate(this.registered())) return undefined;
    if (!this.models().includes(model) && this.before.fuelType) return undefined; // all is known
    const { liabilityName, packageName } = this.edition;
    const before = this.record.value().vehicleDetails.policyStartDate;
    return {
      modelCode: model.modelCode,
      regDate: this.registered(),
      productName: cover === 'LiabilityOnly' ? liabilityName : packageName,
      inceptionDate: startToSend(start, before || `${start} 00:00:00`, new Date()),
      registrationCity: this.place()?.city ?? '',
      occupation,
    };
  }

  /** Rules that read other fields hold whichever was entered last. */
  private judgeAnew(): void {
    const { age, cover, expiry, model, number, occupation, regDate, rto, start } =
      this.form.controls;
    start.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => judge(regDate, expiry, model));
    // The model first: while its facts are looked up, the form waits.
    merge(regDate.valueChanges, rto.statusChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => judge(model, number));
    merge(age.valueChanges, cover.valueChanges, occupation.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => judge(model));
  }

  protected asksUse(cover: string): boolean {
    return cover !== 'LiabilityOnly' || !this.edition.product.liabilityUse;
  }

  /** Not all saved quotes tell the use. */
  private isChanged(entries: QuoteEntries): boolean {
    const usage = this.known.usage || this.usages()[0] || '';
    return !isSame({ ...this.known, usage }, entries);
  }

  /** The first one is the usual. Another one that was chosen stays, as long as it is offered. */
  private offerUsages(): void {
    const { usage } = this.form.controls;
    const [first = ''] = this.usages();
    this.askWhatApplies();
    usage.setValue(usage.value || first, { emitEvent: false });
  }

  /** Where the saved quote tells no use, the customer has agreed to the usual one: only another takes that back. */
  private noteUsualUse(): void {
    const agreed = this.proofs.agreed(this.quoteId);
    if (!agreed) return;
    const use = useFact(this.before, this.edition.product, this.usages()[0]);
    this.proofs.follow(this.quoteId, agreed, withDetails(agreed, [use]));
  }

  private askWhatApplies(): void {
    const { controls } = this.form;
    const { age, cover, hadPolicy, owner } = this.form.getRawValue();
    const isRegistered = age === 'Registered';
    const had = isRegistered && hadPolicy === 'Yes';
    enable(controls.regDate, isRegistered);
    enable(controls.number, isRegistered);
    enable(controls.hadPolicy, isRegistered);
    enable(controls.expiry, had);
    enable(controls.changedHands, had);
    enable(controls.claims, had);
    enable(controls.bonus, had && bonusCounts(this.form.getRawValue()));
    enable(controls.usage, this.usages().length > 1 && this.asksUse(cover));
    const isPerson = owner === OWNERS[0];
    enable(controls.birthDate, isPerson);
    enable(controls.licence, cover !== 'StandAlone' && isPerson);
    enable(controls.waiver, cover !== 'LiabilityOnly');
    if (age === this.known.age && cover === this.known.cover) return; // it stays, whatever is offered now
    const isOffered = coversFor(age, this.edition).some(({ value }) => value === cover);
    if (cover && !isOffered) controls.cover.setValue('');
  }
}
