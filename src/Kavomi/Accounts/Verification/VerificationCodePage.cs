/*
 * Shows a page for a six-digit code and leaves the checking to the callbacks in its args. Typed
 * text goes out through OnValueChanged, Continue calls MoveNextRequested, and the opener answers a
 * refusal with Refuse, which brings the page back to typing. A countdown holds back the button for
 * a new code. The factory fills the args for an email or phone method, all but MoveNextRequested,
 * which its caller must set.
 */
using Common.Backend;
using Modules.AccountVerification;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using System.Collections;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Navigation.Args
{
    public sealed class VerificationCodeArgs : PageArgs
    {
        public override PageId TargetPage => PageId.VerificationPage;

        public string Description { get; set; } = "";

        public Action? MoveBackRequested { get; set; }

        /// <summary>
        /// Carries no code: whoever handles it reads the one that OnValueChanged stored before.
        /// </summary>
        public Action? MoveNextRequested { get; set; }

        /// <summary>To be called when the code was refused.</summary>
        public Action? MoveNextFailed { get; set; }

        /// <summary>How the last try failed; null for a code that doesn't fit.</summary>
        public VerificationResult? Failure { get; private set; }

        public Func<Task>? NewVerificationCodeRequested { get; init; }

        public Action<string>? OnValueChanged { get; init; }

        public void Refuse(VerificationResult? failure)
        {
            // Set before the event is raised, because the page reads Failure while handling it.
            Failure = failure;
            MoveNextFailed?.Invoke();
        }
    }
}

namespace UIManaging.Pages.AccountVerification
{
    /// <summary>Takes the code that was sent to an address or a number. What it is good for is up to whoever opened the page.</summary>
    public sealed class VerificationCodePage : GenericPage<VerificationCodeArgs>
    {
        /// <summary>
        /// In seconds, counted down anew on each opening of the page and each resend.
        /// </summary>
        private const int WAIT_TIME_TO_RESEND = 60;
        private const int VERIFICATION_CODE_LENGTH = 6;

        [Expected] private Button _backButton = null!;
        [Expected] private Button _continueButton = null!;
        [Expected] private Button _sendVerificationCodeButton = null!;
        [Expected] private Label _sendVerificationCodeText = null!;
        [Expected] private Label _description = null!;
        [Expected] private SpecializedInputFieldBase _inputField = null!;
        [Expected] private SceneObject _loadingIndicator = null!;
        [Expected] private LocalizedText _validationText = null!;
        [Expected] private Label _outboxHint = null!;

        [Inject] private OnBoardingLocalization _onBoardingLocalization = null!;

        private Routine? _countdown;
        private string _code = "";
        /// <summary>
        /// The code as it was when the running check began; compared with _code to see whether a
        /// refusal still concerns what is in the field.
        /// </summary>
        private string _checkedCode = "";

        public override PageId Id => PageId.VerificationPage;

        protected override void OnInit(PageManager pageManager)
        {
            // OpenPageArgs is looked up at the click, so this one subscription serves each later
            // opening with its own args.
            _backButton.OnClick += () => OpenPageArgs.MoveBackRequested?.Invoke();
            _continueButton.OnClick += Continue;
            _sendVerificationCodeButton.OnClick += Resend;
        }

        protected override void OnDisplayStart(VerificationCodeArgs args)
        {
            _code = "";
            _description.Text = args.Description;
            _validationText.SceneObject.SetActive(false);
            _loadingIndicator.SetActive(false);
            _outboxHint.SceneObject.SetActive(BackendLauncher.Current.OutboxPath is not null);
            _outboxHint.Text = string.Format(_onBoardingLocalization.OutboxHintFormat, BackendLauncher.Current.OutboxPath);
            _inputField.Initialize(new SpecializedInputFieldModel
            {
                ContentType = ContentType.IntegerNumber,
                CharacterLimit = VERIFICATION_CODE_LENGTH,
                OnValueChanged = OnValueChanged,
                OnKeyboardSubmit = Continue,
            });
            _inputField.Display();
            base.OnDisplayStart(args);
            // The field starts empty, so the resend button shows in place of the continue button,
            // though the countdown started next keeps it disabled.
            ShowContinueButton(false);
            StartCountdown();
            args.MoveNextFailed += OnMoveNextFailed;
        }

        protected override void OnHidingBegin(Action? onComplete)
        {
            // Pairs with the subscription in OnDisplayStart: without it, args shown a second time
            // would call the handler twice.
            OpenPageArgs.MoveNextFailed -= OnMoveNextFailed;
            base.OnHidingBegin(onComplete);
        }

        private void OnValueChanged(string code)
        {
            _code = code;
            _validationText.SceneObject.SetActive(false);
            // Five digits still show the resend button; the sixth swaps it for the continue
            // button.
            ShowContinueButton(code.Length == VERIFICATION_CODE_LENGTH);
            OpenPageArgs.OnValueChanged?.Invoke(code);
        }

        private void Continue()
        {
            // The loading indicator doubles as the busy flag. The keyboard's submit also leads
            // here, even while the continue button is hidden, so hiding that button alone would
            // not stop a second check.
            var isUnderWay = _loadingIndicator.IsActive;
            if (isUnderWay) return;

            _checkedCode = _code;
            _loadingIndicator.SetActive(true);
            _continueButton.SceneObject.SetActive(false);
            OpenPageArgs.MoveNextRequested?.Invoke();
        }

        private void OnMoveNextFailed()
        {
            _loadingIndicator.SetActive(false);
            // If 123456 was sent and the field holds 123457 by now, the refusal is about the old
            // code: the new one is kept, no error is shown, and OnValueChanged has already set the
            // buttons.
            var hasTypedAnother = _code != _checkedCode;
            if (hasTypedAnother) return;

            // Without an answer nobody has looked at the code yet.
            var isUnchecked = OpenPageArgs.Failure?.ErrorCode is "";
            // A refused code is cleared, while one that nobody checked stays, so that it can be
            // sent again without typing. A null Failure counts as refused.
            if (!isUnchecked) _inputField.ClearText(); // which also hides the message
            _validationText.Restore();
            // Written after Restore, which would otherwise replace it. Without a message of its
            // own, the label keeps what Restore gave it.
            if (OpenPageArgs.Failure?.ErrorMessage is { } problem) _validationText.GetComponent<Label>()!.Text = problem;
            _validationText.SceneObject.SetActive(true);
            // An unchecked code can be continued with at once; after a refusal the resend button
            // takes the place.
            ShowContinueButton(isUnchecked);
            _inputField.Select();
        }

        private void ShowContinueButton(bool isComplete)
        {
            _continueButton.SceneObject.SetActive(isComplete);
            _sendVerificationCodeButton.SceneObject.SetActive(!isComplete);
        }

        private void Resend()
        {
            // Not awaited: the field is cleared and the countdown restarts while the request runs.
            // In args from the factory, SendNewCode itself tells the user of a failure.
            _ = OpenPageArgs.NewVerificationCodeRequested?.Invoke();
            _validationText.SceneObject.SetActive(false);
            _inputField.ClearText();
            _inputField.Select();
            StartCountdown();
        }

        private void StartCountdown()
        {
            // An older countdown left running would write to the same label and enable the button
            // too early.
            _countdown?.Stop();
            _countdown = StartRoutine(CountDown());
        }

        private IEnumerator CountDown()
        {
            _sendVerificationCodeButton.Interactable = false;
            for (var seconds = WAIT_TIME_TO_RESEND; seconds >= 0; seconds--)
            {
                _sendVerificationCodeText.Text = string.Format(_onBoardingLocalization.ResendInButtonFormat, seconds);
                // Shows 60 down to 0 and waits a second after each number but the last, so the
                // button is held for about 60 seconds.
                yield return seconds > 0 ? Wait.Seconds(1f) : null;
            }

            _sendVerificationCodeButton.Interactable = true;
            _sendVerificationCodeText.Text = _onBoardingLocalization.ResendCodeButton;
        }
    }

    /// <summary>Prepares the code page for a login method of the signed-in user.</summary>
    public sealed class VerificationCodePageArgsFactory(
        OnBoardingLocalization onboardingLocalization, PageManager pageManager, AccountVerificationService accountVerificationService,
        SnackBarHelper snackBarHelper)
    {
        /// <param name="method">Where the code goes.</param>
        /// <param name="isNew">True when the code is to make the method one of the account's.</param>
        public VerificationCodeArgs CreatePageArgs(IVerificationMethod method, bool isNew)
        {
            // The typed code is stored on the method itself, where the caller's MoveNextRequested
            // finds it. The masked address or number is worked out now, so Input must be set
            // before this call.
            return new VerificationCodeArgs
            {
                Description = string.Format(GetFormattedDescription(method.Type), $"<b>{method.GetCredentialsMasked()}</b>"),
                MoveBackRequested = pageManager.MoveBack,
                NewVerificationCodeRequested = () => SendNewCode(method, isNew),
                OnValueChanged = value => method.VerificationCode = value,
            };
        }

        /// <summary>
        /// Codes go only to an email address or a phone number; another type throws, and so
        /// CreatePageArgs does too.
        /// </summary>
        public string GetFormattedDescription(CredentialType type) => type switch
        {
            CredentialType.Email => onboardingLocalization.VerificationCodeEmailDescription,
            CredentialType.PhoneNumber => onboardingLocalization.VerificationCodePhoneDescription,
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };

        private async Task SendNewCode(IVerificationMethod method, bool isNew)
        {
            var result = await accountVerificationService.SendVerificationCodeAsync(
                (VerifiableCredentialType)method.Type, method.Input!, isNew);
            // The page stays as it is after a failed resend, and its countdown runs on.
            if (result.IsError) snackBarHelper.ShowFailSnackBar(result.ErrorMessage!);
        }
    }
}
