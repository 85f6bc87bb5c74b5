using Navigation.Args;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.EditProfile;

/// <summary>An editor that saves by itself.</summary>
public abstract class ProfileEditor<TArgs> : EditorPage<TArgs> where TArgs : PageArgs
{
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected abstract string SavedMessage { get; }

    public override async void Save()
    {
        var args = OpenPageArgs;
        ShowError("");
        ActionButton.IsBusy = true;
        var error = await SaveChanges();
        ActionButton.IsBusy = false;
        if (error is null) _snackBarHelper.ShowSuccessDarkSnackBar(SavedMessage, SnackBarHelper.BRIEF_TIME);

        // The user may have left meanwhile.
        if (IsDestroyed || !IsDisplayed || OpenPageArgs != args) return;

        if (error is null) Manager.MoveBack();
        else ShowError(error);
    }

    /// <summary>Answers what went wrong, or null.</summary>
    protected abstract Task<string?> SaveChanges();
}
