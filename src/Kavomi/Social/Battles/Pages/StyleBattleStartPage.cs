/*
 * Presents the task of a style battle and lets the user start it. Continue runs the args' MoveNext
 * and keeps the button busy until that reports a failure or another page takes over.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;

namespace UIManaging.Pages.StyleBattle;

public sealed class StyleBattleStartPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.StyleBattleStart;

    public required TaskFullInfo Task { get; init; }

    /// <summary>Take the place of the task's description.</summary>
    public List<string> DressCodes { get; init; } = [];

    public Action? MoveBack { get; init; }

    /// <summary>False when the next step can't begin.</summary>
    public Func<Task<bool>>? MoveNext { get; init; }
}

/// <summary>What a style battle is about.</summary>
public sealed class StyleBattleStartPage : GenericPage<StyleBattleStartPageArgs>
{
    [Expected] private TaskText _taskText = null!;
    [Expected] private ProgressButton _continueButton = null!;

    public override PageId Id => PageId.StyleBattleStart;

    public void GoBack() => OpenPageArgs.MoveBack?.Invoke();

    public async void Continue()
    {
        if (OpenPageArgs.MoveNext is not { } moveNext) return;

        // Remembered because the page may be showing other args when the waiting ends. Their
        // button must not be freed by this call.
        var args = OpenPageArgs;
        _continueButton.IsBusy = true; // also while the next page loads
        var isOnItsWay = await moveNext();
        if (!isOnItsWay && IsShowing(args)) _continueButton.IsBusy = false;
    }

    protected override void OnDisplayStart(StyleBattleStartPageArgs args)
    {
        // After a successful start the button was left busy, so it has to be freed when the user
        // comes back.
        _continueButton.IsBusy = false;
        _taskText.Show(args.Task, args.DressCodes);
        base.OnDisplayStart(args);
    }
}
