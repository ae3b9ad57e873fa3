/*
 * Runs a chat in a modal dialog: questions go to the chatbot after a short delay, and the answers
 * are added to a list of entries. `message` records a question and passes it to `sendQuestion`,
 * which waits, asks the service and stores either the answer or the failed question. Opening or
 * restarting the chat sends a greeting by the same path, and its answer replaces it in the list.
 * `chatRestarted` ends whatever the previous chat was still waiting for.
 */
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { Subject, switchMap, takeUntil, timer } from 'rxjs';
import { FORM_FIELD_DEFAULTS } from '../../common/fields/form-field-defaults';
import { IconComponent } from '../../common/look/icon.component';
import { EnquiryFormComponent } from '../../form/enquiry-form.component';
import { ServiceService } from '../../form/service.service';
import { returnMsg } from './chat.rules';

interface ChatEntry {
  value: string;
  resType: 'user' | 'chatbot';
}
/**
 * `auto` marks the greeting that the component sends itself. It must neither prefill the enquiry
 * form nor stay in the list.
 */
type MessageType = 'user' | 'auto';

/** Delays the chatbot's answer, so that users can see their question first. */
const REPLY_DELAY_MS = 1000;

/** A dialog in which users ask the insurer's chatbot questions, or send an enquiry to the staff. */
@Component({
  selector: 'app-chat',
  imports: [
    EnquiryFormComponent,
    IconComponent,
    MatButton,
    MatFormFieldModule,
    MatIconButton,
    MatInputModule,
  ],
  providers: [FORM_FIELD_DEFAULTS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './chat.component.html',
  styleUrl: './chat.component.css',
})
export class ChatComponent implements OnInit {
  readonly closed = output<void>();

  private readonly chatService = inject(ServiceService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogElement = viewChild.required<ElementRef<HTMLDialogElement>>('sheet');
  private readonly chatContainer = viewChild<ElementRef<HTMLElement>>('chatContainer');
  private readonly chatRestarted = new Subject<void>();

  protected readonly alphas = signal<readonly ChatEntry[]>([]);
  /**
   * A count rather than a boolean, because a user can send a second question before the first is
   * answered.
   */
  protected readonly pendingReplyCount = signal(0);
  /**
   * Keeps the type with the text, so that a greeting sent again is still removed once its answer
   * arrives.
   */
  protected readonly failedQuestion = signal<[string, MessageType] | null>(null);
  /**
   * Whether the enquiry form is shown. Undefined until the user first opens the form. Later, false only hides the form,
   * so that its entries are kept.
   */
  protected readonly showForm = signal<boolean | undefined>(undefined);
  /** The user's last question, which prefills the enquiry form. */
  protected readonly lastQuestion = signal('');
  protected readonly returnMsg = returnMsg;

  constructor() {
    // `showModal` needs the dialog element in the page, so it waits for the first render.
    afterNextRender(() => this.dialogElement().nativeElement.showModal());
    afterRenderEffect(() => {
      // These three reads only make the effect run again when one of the signals changes. It runs
      // after rendering, so `scrollHeight` already includes the new content.
      this.alphas();
      this.pendingReplyCount();
      this.failedQuestion();
      const container = this.chatContainer()?.nativeElement;
      container?.scrollTo(0, container.scrollHeight);
    });
  }

  ngOnInit(): void {
    this.reopenChat();
  }

  protected reopenChat(): void {
    // Must come before the reset. It cancels waiting timers and requests, which could otherwise
    // add old answers to the new chat or take the count below zero.
    this.chatRestarted.next();
    this.pendingReplyCount.set(0);
    this.alphas.set([]);
    this.message('hello', 'auto');
  }

  protected closeChat(): void {
    this.dialogElement().nativeElement.close();
  }

  protected message(msg: string, type: MessageType = 'user'): void {
    // Blank input is dropped before it can reach the list, the form or the service.
    if (!msg.trim()) return;
    if (type === 'user') this.lastQuestion.set(msg);
    this.alphas.update((entries) => [...entries, { value: msg, resType: 'user' }]);
    this.sendQuestion(msg, type);
  }

  /**
   * Adds no entry for the question, so a failed one can be sent again without appearing twice.
   */
  protected sendQuestion(msg: string, type: MessageType): void {
    this.failedQuestion.set(null);
    this.pendingReplyCount.update((count) => count + 1);
    // The two `takeUntil` operators stand after `switchMap`, so they end a running request as well
    // as the delay.
    timer(REPLY_DELAY_MS)
      .pipe(
        switchMap(() => this.chatService.getMsgs(msg.toLowerCase())),
        takeUntil(this.chatRestarted),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => {
        // Lowered on success and failure alike, before the outcome is examined. This relies on one
        // outcome for each question.
        this.pendingReplyCount.update((count) => count - 1);
        if (!outcome.ok) return this.failedQuestion.set([msg, type]);
        this.alphas.update((entries) => [
          ...(type === 'auto' ? entries.slice(1) : entries), // removes the greeting, which the user did not type
          { value: outcome.value, resType: 'chatbot' },
        ]);
      });
  }
}
