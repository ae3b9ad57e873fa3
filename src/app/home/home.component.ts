import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { PolicyServicesClient } from '../common/backend/policy-services-client';
import { BusyComponent } from '../common/page/busy.component';
import { IconComponent } from '../common/page/icon.component';
import { MessageComponent } from '../common/page/message.component';
import { PageHeadService } from '../common/page/page-head.service';
import { ModelDataService } from '../common/record/model-data.service';
import { Globals } from '../globals';
import { forgetJourneys } from './journeys';
import { greeting, policyPage, PolicyTask } from './home.rules';
import { Flags, linesFor } from './tiles';

interface SignInRecord {
  userName: string;
  quorvelUserId: string;
  emailId: string;
}

/** What the seller may sell. Each journey starts here, with nothing of the last one. */
@Component({
  selector: 'app-home',
  imports: [BusyComponent, IconComponent, MessageComponent, NgTemplateOutlet, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home.component.html',
  styleUrl: './home.component.css',
})
export class HomeComponent {
  private readonly globals = inject(Globals);
  private readonly pages = inject(ModelDataService);
  private readonly policyServices = inject(PolicyServicesClient);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  private readonly user = this.pages.getPageModel<SignInRecord>('currentVMUserDTO');
  protected readonly greeting = greeting(this.user?.userName, new Date());
  protected readonly lines = linesFor(this.pages.getPageModel<Flags>('globals') ?? {});
  protected readonly opening = signal(false);
  protected readonly problems = signal<readonly string[]>([]);

  constructor() {
    forgetJourneys();
    inject(PageHeadService).head.set(null);
    afterNextRender(() => this.heading().nativeElement.focus({ preventScroll: true }));
  }

  /** Leaves the app for the agent portal. */
  onsearchPolicy(subline: string, task: PolicyTask): void {
    location.assign(this.globals.MSG_REDIRECTION_URL_PREFIX + policyPage(subline, task));
  }

  /** Opens the portal for commercial lines beside the app. */
  commercialClicked(): void {
    if (!this.user || this.opening()) return;
    this.opening.set(true);
    this.problems.set([]);
    this.policyServices
      .commercial({
        userName: this.user.quorvelUserId,
        agentCode: this.globals.COMMERCIAL_AGENT_CODE,
        emailId: this.user.emailId,
      })
      .subscribe((outcome) => {
        this.opening.set(false);
        if (!outcome.ok)
          return this.problems.set(['Commercial lines can’t be opened now. Try again later']);
        const token = encodeURIComponent(outcome.value);
        window.open(`${this.globals.commercial_Route}?ctoken=${token}`, '_blank', 'noopener');
      });
  }
}
