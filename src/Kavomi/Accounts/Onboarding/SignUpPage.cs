using Modules.SignUp;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using UIManaging.Localization;

namespace Navigation.Args
{
    public sealed class SignUpArgs : PageArgs
    {
        public override PageId TargetPage => PageId.SignUp;

        public Action<ICredentials>? ValidCredentialsProvided { get; init; }

        public Action? MoveBackRequested { get; init; }

        /// <summary>The user has found that he already has an account.</summary>
        public Action<ICredentials>? MoveToSignInRequested { get; init; }

        /// <summary>Set by the page, to be called when nothing has come of the credentials.</summary>
        public Action? MoveNextFailed { get; set; }
    }
}

namespace UIManaging.Pages.OnBoardingPage
{
    /// <summary>A new user chooses how he will log in from now on.</summary>
    public sealed class SignUpPage : GenericPage<SignUpArgs>
    {
        [Expected] private Button _backButton = null!;
        [Expected] private Label _description = null!;
        [Expected] private CredentialForm _form = null!;

        [Inject] private ISignUpService _signUpService = null!;
        [Inject] private OnBoardingLocalization _localization = null!;

        public override PageId Id => PageId.SignUp;

        protected override void OnInit(PageManager pageManager)
        {
            _backButton.OnClick += () => OpenPageArgs.MoveBackRequested?.Invoke();
            _form.MethodChosen += Describe;
            _form.ValidCredentialsProvided += credentials => OpenPageArgs.ValidCredentialsProvided?.Invoke(credentials);
            _form.MoveToSignInRequested += credentials => OpenPageArgs.MoveToSignInRequested?.Invoke(credentials);
        }

        protected override void OnDisplayStart(SignUpArgs args)
        {
            args.MoveNextFailed = OnMoveNextFailed;
            base.OnDisplayStart(args);
        }

        private void Describe(CredentialType? method) => _description.Text = string.Format(
            method switch
            {
                CredentialType.Email => _localization.SignUpEmailDescription,
                CredentialType.PhoneNumber => _localization.SignUpPhoneDescription,
                CredentialType.Password => _localization.SignUpPasswordDescription,
                _ => _localization.SignUpDescription,
            },
            _signUpService.SelectedUserName);

        private void OnMoveNextFailed()
        {
            if (IsDisplayed) _form.ShowFailure(_localization.SignUpFailed);
        }
    }
}
