/*
 * Takes the new value of a login method and carries out the update. A password is sent to the
 * server at once; an address or number first gets a code, and the update runs from the code page's
 * MoveNextRequested. Errors are shown on the page where the user still is, while other endings are
 * posted as a VerificationMethodUpdatedEvent, whose handler reports them and leads back to the
 * account page. One IVerificationMethod is passed along throughout and gathers input, code and
 * token.
 */
using Modules.AccountVerification;
using Modules.AccountVerification.Events;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Navigation.Args
{
    public sealed class VerificationMethodUpdatePageArgs(
        IVerificationMethod verificationMethod, VerificationMethodOperationType operationType) : PageArgs
    {
        /// <summary>
        /// Must match the Id of the page that takes these args.
        /// </summary>
        public override PageId TargetPage => PageId.VerificationMethodUpdate;

        /// <summary>Gets what the user types.</summary>
        public IVerificationMethod VerificationMethod => verificationMethod;

        public VerificationMethodOperationType OperationType => operationType;
    }
}

namespace UIManaging.Pages.AccountVerification
{
    /// <summary>Takes a new address, number or password. The first two are proved by a code before they count.</summary>
    public sealed class VerificationMethodUpdatePage : AnimatedGenericPage<VerificationMethodUpdatePageArgs>
    {
        [Expected] private Label _header = null!;
        [Expected] private Label _description = null!;
        [Expected] private VerificationMethodInputsHandler _inputsHandler = null!;
        [Expected] private ProgressButton _continueButton = null!;
        [Expected] private Label _continueButtonLabel = null!;

        [Inject] private AccountVerificationService _accountVerificationService = null!;
        [Inject] private VerificationCodePageArgsFactory _codePageArgsFactory = null!;
        [Inject] private AccountVerificationLocalization _localization = null!;
        [Inject] private LocalUserDataHolder _localUser = null!;

        public override PageId Id => PageId.VerificationMethodUpdate;

        protected override void OnInit(PageManager pageManager)
        {
            _continueButton.OnClick += ContinueOnce;
            // The button and the input fields are given the same handler, so both ways of going on
            // behave alike.
            _inputsHandler.LeadOnWith(_continueButton, ContinueOnce);
        }

        protected override void OnDisplayStart(VerificationMethodUpdatePageArgs args)
        {
            var (type, isPassword) = (args.VerificationMethod.Type, args.VerificationMethod.Type == CredentialType.Password);
            _header.Text = _localization.GetHeader(type, args.OperationType);
            _description.Text = isPassword
                ? string.Format(_localization.UpdatePasswordPageDescription, _localUser.NickName)
                : _localization.UpdateMethodPageDescription;
            _continueButtonLabel.Text = isPassword ? _localization.FinishButtonLabel : _localization.SendCodeButtonLabel;
            // Disabled before the section is shown, so that this doesn't overwrite a state set in
            // response to the section's input.
            _continueButton.Interactable = false;
            base.OnDisplayStart(args);
            _inputsHandler.ChangeVerificationMethod(args.VerificationMethod);
        }

        protected override void OnHidingBegin(Action? onComplete)
        {
            // Hides the section in use and detaches the method, so that later section events no
            // longer write to it.
            _inputsHandler.ChangeVerificationMethod(null);
            base.OnHidingBegin(onComplete);
        }

        /// <summary>
        /// Type and operation come from the args handed in, not from OpenPageArgs, since the page
        /// may show other args by the time a request ends.
        /// </summary>
        private static void Complete(VerificationMethodUpdatePageArgs args, VerificationResult result) =>
            EventBus<VerificationMethodUpdatedEvent>.Post(new VerificationMethodUpdatedEvent(
                VerificationMethodUpdateResult.Of(result, args.VerificationMethod.Type, args.OperationType)));

        private void ContinueOnce() => _continueButton.Run(Continue);

        private async Task Continue()
        {
            // Kept across the await: the user may leave, or open the page for another method,
            // before the answer comes.
            var args = OpenPageArgs;
            var isPassword = args.VerificationMethod.Type == CredentialType.Password;
            // Remembered to notice typing during the request, as the method's Input changes with
            // each edit.
            var input = args.VerificationMethod.Input;
            var result = await (isPassword ? UpdateVerificationMethodAsync(args) : SendCodeAsync(args.VerificationMethod));
            // A password error is left to the field while the page still shows these args. If the
            // user has gone, it is posted instead, or he would not hear of it.
            if (isPassword && (!result.IsError || !IsShowing(args))) Complete(args, result);
            if (!IsShowing(args)) return;

            if (result.IsError) _inputsHandler.ShowValidationError(Explain(args.VerificationMethod, result));
            else if (!isPassword && args.VerificationMethod.Input == input) AskForCode(args);
        }

        /// <summary>
        /// isNew is true because the address or number is to become the account's; the flow that
        /// proves the user by an existing one passes false.
        /// </summary>
        private Task<VerificationResult> SendCodeAsync(IVerificationMethod method) =>
            _accountVerificationService.SendVerificationCodeAsync((VerifiableCredentialType)method.Type, method.Input!, isNew: true);

        /// <summary>
        /// Any operation other than Add is carried out as a change.
        /// </summary>
        private Task<VerificationResult> UpdateVerificationMethodAsync(VerificationMethodUpdatePageArgs args) =>
            args.OperationType == VerificationMethodOperationType.Add
                ? _accountVerificationService.AddVerificationMethodAsync(args.VerificationMethod)
                : _accountVerificationService.ChangeVerificationMethodAsync(args.VerificationMethod);

        /// <summary>
        /// Only a phone number that is already used gets words of its own; other errors show the
        /// message that came with the result.
        /// </summary>
        private string Explain(IVerificationMethod method, VerificationResult result) =>
            method.Type == CredentialType.PhoneNumber && result.ErrorCodeIsUsed ? _localization.PhoneNumberUsedError : result.ErrorMessage!;

        private void AskForCode(VerificationMethodUpdatePageArgs args)
        {
            // The page writes the typed code onto this same method, so the update below finds
            // input and code together.
            var codePage = _codePageArgsFactory.CreatePageArgs(args.VerificationMethod, isNew: true);
            codePage.MoveNextRequested = async () =>
            {
                var result = await UpdateVerificationMethodAsync(args);
                // On the code page a refusal lets the user try again. Once he has left it the
                // error is posted, as are success and cancellation, though the event's handler
                // says nothing of a canceled one.
                if (result.IsError && Manager.IsCurrentPage(PageId.VerificationPage)) codePage.Refuse(result);
                else Complete(args, result);
            };
            // Opened only after MoveNextRequested is set: the page calls it null-conditionally,
            // and without it Continue would show the loading indicator and wait for an answer that
            // never comes.
            Manager.MoveNext(codePage);
        }
    }
}
