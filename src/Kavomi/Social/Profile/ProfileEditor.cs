/*
 * Checks, stores and leaves an editor page. Save runs SaveAndLeave through ActionButton;
 * subclasses supply SaveChanges and may override FindMistake and Explain.
 */
using Navigation.Args;
using Ravura.Results;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.EditProfile;

/// <summary>An editor that saves by itself.</summary>
public abstract class ProfileEditor<TArgs> : EditorPage<TArgs> where TArgs : PageArgs
{
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected abstract string SavedMessage { get; }

    /// <summary>
    /// Includes inactive fields. The joined text is compared before and after saving.
    /// </summary>
    private string Typed => string.Join('\n', GetComponentsInChildren<InputField>(true).Select(input => input.Text));

    public override void Save() => ActionButton.Run(SaveAndLeave);

    /// <summary>Answers what is wrong with the input, or null.</summary>
    protected virtual string? FindMistake() => null;

    protected abstract Task<Result> SaveChanges();

    protected virtual string Explain(Result failure) => Localization.SavingFailed;

    private async Task SaveAndLeave()
    {
        // Taken before the wait, as page and input may change during it.
        var (args, typed, mistake) = (OpenPageArgs, Typed, FindMistake());
        ShowError(mistake ?? "");
        if (mistake is not null) return;

        var result = await SaveChanges();
        if (result.IsSuccess) _snackBarHelper.ShowSuccessDarkSnackBar(SavedMessage, SnackBarHelper.BRIEF_TIME);
        // A page that has been left gets its failure in a snack bar. If "Ann" was saved but "Anna"
        // stands there now, the page stays open, so the later typing isn't lost.
        if (!IsShowing(args)) _snackBarHelper.ShowIfFailed(result, "The profile was not saved: ", Explain(result));
        else if (result.IsError) ShowError(Explain(result));
        else if (result.IsSuccess && Typed == typed) Manager.MoveBack();
    }
}
