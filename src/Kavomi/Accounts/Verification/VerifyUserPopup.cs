/*
 * Asks the user for a proof of ownership and then lets the flow carry out the configured
 * operation. OnConfigure sets the skip button, which Choose reads when OnEnabled picks the first
 * login method. Choose stores that method's flow in _flow and shows its inputs, while a linkable
 * type is verified at once without replacing them. Every proof runs through Verify on the next
 * button, whose working state also blocks Skip and a change of type. Success closes the popup
 * before the flow moves on, and an error leaves it open with a message.
 */
using Modules.AccountVerification;
using Modules.AccountVerification.Events;
using Modules.AccountVerification.LoginMethods;
using Ravura.AccountVerification.Models;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.AccountVerification;

/// <param name="verificationMethod">What is to be added, changed or removed.</param>
/// <param name="operationType">What is to be done to it when the user has proved himself.</param>
public sealed class VerifyUserPopupConfiguration(IVerificationMethod verificationMethod, VerificationMethodOperationType operationType)
    : PopupConfiguration(PopupType.VerifyUser, null, null)
{
    public IVerificationMethod VerificationMethod => verificationMethod;

    public VerificationMethodOperationType OperationType => operationType;
}

/// <summary>Asks the user to prove, by any login method of the account, that it is his.</summary>
public sealed class VerifyUserPopup : BasePopup<VerifyUserPopupConfiguration>
{
    private const string NOT_OF_THIS_ACCOUNT = "ERROR_USER_NOT_FOUND";

    [Expected] private Button _closeButton = null!;
    [Expected] private VerificationMethodInputsHandler _inputsHandler = null!;
    [Expected] private ProgressButton _nextButton = null!;
    [Expected] private Label _nextButtonLabel = null!;
    [Expected] private Button _emailButton = null!;
    [Expected] private Button _phoneButton = null!;
    [Expected] private Button _passwordButton = null!;
    [Expected] private Button _googleButton = null!;
    [Expected] private Button _skipButton = null!;
    [Expected] private SceneObject _orText = null!;

    [Inject] private VerificationFlowProvider _flowProvider = null!;
    [Inject] private LoginMethodsProvider _loginMethodsProvider = null!;
    [Inject] private LoginMethodUpdater _updater = null!;
    [Inject] private AccountVerificationLocalization _localization = null!;
    [Inject] private OnBoardingLocalization _texts = null!;

    /// <summary>
    /// The flow whose inputs are shown, null while the popup is disabled. A linkable type's flow is
    /// never stored here, only handed to Verify.
    /// </summary>
    private VerificationFlowHandler? _flow;

    /// <summary>A method that is to be added cannot prove anything yet.</summary>
    private CredentialType FirstType => Config!.OperationType == VerificationMethodOperationType.Add
        ? _loginMethodsProvider.LoginMethods.FirstOrDefault(method => method.IsLinked && !method.Type.IsLinkable())?.Type ?? CredentialType.Email
        : Config.VerificationMethod.Type;

    /// <summary>
    /// Types that can get a button. AppleId has no entry, so a linked Apple login isn't offered
    /// here.
    /// </summary>
    private (CredentialType Type, Button Button)[] Buttons =>
    [
        (CredentialType.Email, _emailButton), (CredentialType.PhoneNumber, _phoneButton),
        (CredentialType.Password, _passwordButton), (CredentialType.GoogleId, _googleButton),
    ];

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        // The lambda reads _flow at the click; when the handler is attached, no flow has been
        // chosen yet.
        _nextButton.OnClick += () => Verify(_flow!);
        foreach (var (type, button) in Buttons) button.OnClick += () => OnTypeChosen(type);
        _skipButton.OnClick += Skip;
        _inputsHandler.LeadOnWith(_nextButton, () => Verify(_flow!));
    }

    protected override void OnConfigure(VerifyUserPopupConfiguration configuration) =>
        _skipButton.SceneObject.SetActive(configuration.OperationType == VerificationMethodOperationType.Add);

    protected override void OnEnabled()
    {
        if (Config is not null) Choose(FirstType);
    }

    /// <summary>
    /// Clearing _flow also makes a proof that is still running end without effect, as
    /// VerifyAndMoveNext compares it after waiting.
    /// </summary>
    protected override void OnDisabled()
    {
        _flow = null;
        _inputsHandler.ChangeVerificationMethod(null);
    }

    /// <summary>
    /// For who has lost his old address: the server adds a method without a proof too, and only trusts it later. Without this way the
    /// account would be lost with the next logout.
    /// </summary>
    private void Skip()
    {
        if (_nextButton.IsWorking) return;

        // Taken before Hide, so that the update doesn't depend on what closing does to Config.
        var request = Config!;
        Hide();
        _ = _updater.BeginAsync(request.VerificationMethod, request.OperationType);
    }

    private void OnTypeChosen(CredentialType type)
    {
        if (_nextButton.IsWorking) return;

        // Such a type has no input to fill in, so the press itself starts the proof and the shown
        // inputs stay as they are.
        if (type.IsLinkable()) Verify(_flowProvider.GetFlowHandler(type, Config!));
        else Choose(type);
    }

    private void Choose(CredentialType type)
    {
        _flow = _flowProvider.GetFlowHandler(type, Config!);
        foreach (var (other, button) in Buttons) button.SceneObject.SetActive(other != type && _loginMethodsProvider.IsLinked(other));
        // Needs the button states set just above. With only an email linked, a change shows no
        // alternative and hides this text, while an addition still offers to skip and shows it.
        _orText.SetActive(_skipButton.SceneObject.IsActive || Array.Exists(Buttons, other => other.Button.SceneObject.IsActive));
        // Comes before the change of inputs, so that it can't overwrite a state the handler gives
        // the button for the new method.
        _nextButton.Interactable = false;
        _nextButtonLabel.Text = type == CredentialType.Password ? _localization.ContinueButtonLabel : _localization.SendCodeButtonLabel;
        _inputsHandler.ChangeVerificationMethod(_flow.UserVerificationMethod);
    }

    private void Verify(VerificationFlowHandler flow) => _nextButton.Run(() => VerifyAndMoveNext(flow));

    /// <summary>Only the proof that was begun here leads on, and only while its popup is open.</summary>
    private async Task VerifyAndMoveNext(VerificationFlowHandler flow)
    {
        // Remembers the shown flow and not the parameter: with email inputs open and Google
        // pressed, flow is Google's while _flow stays the email one, so comparing those two would
        // drop every Google proof.
        var shownFlow = _flow;
        var result = await TryVerifyAsync(flow);
        if (IsDestroyed || _flow != shownFlow || result.IsCanceled) return;
        if (result.IsError)
        {
            _inputsHandler.ShowValidationError(result.ErrorMessage!);
            return;
        }

        Hide();
        // Goes on with the parameter, since closing the popup clears _flow.
        await flow.MoveNextAsync();
    }

    private async Task<VerificationResult> TryVerifyAsync(VerificationFlowHandler flow)
    {
        var type = flow.UserVerificationMethod.Type;
        // A method that isn't linked can't prove anything for this account, so it is refused
        // before any credentials are verified.
        if (!_loginMethodsProvider.IsLinked(type)) return VerificationResult.Error("", _localization.GetInvalidMessage(type));

        try
        {
            var result = await flow.VerifyCredentialsAsync();
            // Keeps the error code but replaces the message with the one for a wrong entry of this
            // type. Other results pass unchanged.
            return result.ErrorCode == NOT_OF_THIS_ACCOUNT
                ? VerificationResult.Error(NOT_OF_THIS_ACCOUNT, _localization.GetInvalidMessage(type))
                : result;
        }
        catch (Exception exception)
        {
            // An exception becomes an ordinary error result, so the popup stays open with a
            // message and the user can try again.
            Log.Exception(exception);
            return VerificationResult.Error("", _texts.ConnectionFailed);
        }
    }
}
