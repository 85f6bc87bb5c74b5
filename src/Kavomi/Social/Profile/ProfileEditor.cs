using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.EditProfile;

/// <summary>A page that changes one thing of the profile. What was typed is saved, or given up on purpose.</summary>
public abstract class ProfileEditor<TArgs> : AnimatedGenericPage<TArgs> where TArgs : PageArgs
{
    private const float MESSAGE_SECONDS = 2f;

    [Expected] private Label _errorMessage = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    [Inject] protected LocalUserDataHolder LocalUser { get; private set; } = null!;
    [Inject] protected EditProfileLocalization Localization { get; private set; } = null!;

    [Expected] protected ProgressButton ActionButton { get; private set; } = null!;

    protected abstract bool IsChanged { get; }

    protected abstract string SavedMessage { get; }

    public override void GoBack()
    {
        if (IsChanged) AskToDiscard();
        else Manager.MoveBack();
    }

    public virtual async void Save()
    {
        var args = OpenPageArgs;
        ShowError("");
        ActionButton.IsBusy = true;
        var error = await SaveChanges();
        ActionButton.IsBusy = false;
        if (error is null) _snackBarHelper.ShowSuccessDarkSnackBar(SavedMessage, MESSAGE_SECONDS);

        // The user may have left meanwhile.
        if (IsDestroyed || !IsDisplayed || OpenPageArgs != args) return;

        if (error is null) Manager.MoveBack();
        else ShowError(error);
    }

    /// <summary>Answers what went wrong, or null.</summary>
    protected abstract Task<string?> SaveChanges();

    protected override void OnDisplayStart(TArgs args)
    {
        ShowError("");
        base.OnDisplayStart(args);
    }

    protected void ShowError(string message)
    {
        _errorMessage.Text = message;
        _errorMessage.SceneObject.SetActive(message.Length > 0);
    }

    private void AskToDiscard()
    {
        _popupManager.SetupPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = Localization.ConfirmationTitle,
            Description = Localization.ConfirmationDesc,
            YesButtonText = Localization.ConfirmationPositive,
            YesButtonSetTextColorRed = true,
            OnYes = Manager.MoveBack,
            NoButtonText = Localization.ConfirmationNegative,
        });
        _popupManager.ShowPopup(PopupType.DialogDark);
    }
}
