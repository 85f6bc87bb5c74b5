using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.EditProfile;

/// <summary>A page that changes one thing of the profile. Nobody loses by accident what he has typed.</summary>
public abstract class EditorPage<TArgs> : AnimatedGenericPage<TArgs> where TArgs : PageArgs
{
    [Expected] private Label _errorMessage = null!;

    [Inject] private PopupManager _popupManager = null!;

    [Inject] protected LocalUserDataHolder LocalUser { get; private set; } = null!;
    [Inject] protected EditProfileLocalization Localization { get; private set; } = null!;

    [Expected] protected ProgressButton ActionButton { get; private set; } = null!;

    protected abstract bool IsChanged { get; }

    public override void GoBack()
    {
        if (IsChanged) AskToDiscard();
        else Manager.MoveBack();
    }

    public abstract void Save();

    protected override void OnDisplayStart(TArgs args)
    {
        ShowError("");
        base.OnDisplayStart(args);
    }

    /// <summary>The changes may be saved while the user is still asked about them; an answer would then leave the next page, too.</summary>
    protected override void OnHidingBegin(Action? onComplete)
    {
        _popupManager.ClosePopupByType(PopupType.DialogDark);
        base.OnHidingBegin(onComplete);
    }

    protected void ShowError(string message)
    {
        _errorMessage.Text = message;
        _errorMessage.SceneObject.SetActive(message.Length > 0);
    }

    private void AskToDiscard() => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = Localization.ConfirmationTitle,
        Description = Localization.ConfirmationDesc,
        YesButtonText = Localization.ConfirmationPositive,
        YesButtonSetTextColorRed = true,
        OnYes = Manager.MoveBack,
        NoButtonText = Localization.ConfirmationNegative,
    });
}
