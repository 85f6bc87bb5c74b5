/*
 * Draws one preview per login method from the provider's list and turns a tap into the fitting
 * flow. While enabled it redraws on LoginMethodsUpdated, and each enabling also asks the server
 * anew. A tap leads to adding, changing or unlinking; these open the proof popup, except that the
 * first login method is begun directly through the updater.
 */
using Modules.AccountVerification.Events;
using Ravura.AccountVerification.Models;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.AccountVerification;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>Shows in which ways the user can log in, and lets him add, change and unlink them.</summary>
public sealed class LoginMethodsPreviewPanel : Component
{
    [Expected] private LoginMethodPreview[] _previews = [];
    [Expected] private ContentStates _states = null!;

    [Inject] private LoginMethodsProvider _loginMethodsProvider = null!;
    [Inject] private LoginMethodUpdater _updater = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AccountVerificationLocalization _localization = null!;

    protected override void OnCreated()
    {
        _states.RetryRequested += Refresh;
        // The method is read at the tap and not here, since each update hands the previews new
        // LoginMethodInfo objects.
        foreach (var preview in _previews) preview.Interacted += () => OnTapped(preview.ContextData!);
    }

    protected override void OnEnabled()
    {
        // Subscribed before Refresh, so that the answer it asks for is drawn by Show.
        _loginMethodsProvider.LoginMethodsUpdated += Show;
        Refresh();
    }

    protected override void OnDisabled() => _loginMethodsProvider.LoginMethodsUpdated -= Show;

    /// <summary>Another device may have changed them meanwhile.</summary>
    private async void Refresh()
    {
        Show();
        await _loginMethodsProvider.UpdateLoginMethodsAsync();
        // A good answer has already been drawn through LoginMethodsUpdated. After a failure an
        // older list stays on show, so the failed state is only for having no list at all. The
        // panel may have been destroyed during the wait.
        if (!IsDestroyed && !_loginMethodsProvider.Initialized) _states.Show(ContentState.Failed);
    }

    private void Show()
    {
        _states.Show(_loginMethodsProvider.Initialized ? ContentState.Content : ContentState.Loading);
        foreach (var preview in _previews)
        {
            // A preview whose type is not in the list is hidden, which is so for all of them until
            // the first answer.
            var method = _loginMethodsProvider.LoginMethods.FirstOrDefault(method => method.Type == preview.Type);
            preview.SceneObject.SetActive(method is not null);
            if (method is not null) preview.Initialize(method);
        }
    }

    private void OnTapped(LoginMethodInfo method)
    {
        if (!method.IsChangeable) return;

        // A password can only be changed here, so it skips the action sheet that offers unlinking.
        if (!method.IsLinked) Add(method.Type);
        else if (method.Type == CredentialType.Password) AskForProof(method.Type, VerificationMethodOperationType.Change);
        else OfferActions(method.Type);
    }

    /// <summary>Who can log in already proves himself first: else anybody who holds the device could add a way of his own.</summary>
    private void Add(CredentialType type)
    {
        // With only an email linked, adding a phone number asks for proof first; with nothing
        // linked there is nothing to prove with, and the update begins at once.
        if (_loginMethodsProvider.LoginMethods.Any(method => method.IsLinked)) AskForProof(type, VerificationMethodOperationType.Add);
        else _ = _updater.BeginAsync(new VerificationMethod(type), VerificationMethodOperationType.Add);
    }

    /// <summary>
    /// The two index lists point into Variants: 0 is unlinking, 1 is changing. Reordering the
    /// variants means changing the indexes too.
    /// </summary>
    private void OfferActions(CredentialType type) => _popupManager.ShowPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.AnimatedActionSheet,
        Title = _localization.GetMethodName(type),
        MainVariantIndexes = [1],
        WarningVariantIndexes = [0],
        Variants =
        [
            new(_localization.UnlinkAction, () => Unlink(type)),
            new(_localization.ChangeAction, () => AskForProof(type, VerificationMethodOperationType.Change)),
        ],
    });

    /// <summary>The last way to log in stays.</summary>
    private void Unlink(CredentialType type)
    {
        // With email and password linked the count is 2 and unlinking goes on to the proof; with
        // email alone it is 1 and is refused.
        if (_loginMethodsProvider.LoginMethods.Count(method => method.IsLinked) > 1)
            AskForProof(type, VerificationMethodOperationType.Remove);
        else _snackBarHelper.ShowFailSnackBar(_localization.UnlinkFailedMessage);
    }

    /// <summary>
    /// The new VerificationMethod is the one to be altered, not the one that proves the user. The
    /// flow handler later puts the token of the proof on it.
    /// </summary>
    private void AskForProof(CredentialType type, VerificationMethodOperationType operationType) =>
        _popupManager.ShowPopup(new VerifyUserPopupConfiguration(new VerificationMethod(type), operationType));
}
