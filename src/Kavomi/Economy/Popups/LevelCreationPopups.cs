/*
 * Pairs two popups about level creation with their configurations: one states a number of
 * challenges and leads to the tasks page, the other runs the callback that its configuration
 * carries. Both wire their buttons once in OnCreated, but ask for their background image on each
 * Show.
 */
using Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class CreationNewLevelLockedPopupConfig(int challengesCountToUnlockNewLevelCreation)
    : PopupConfiguration(PopupType.CreationNewLevelLockedPopup, null, null)
{
    public int ChallengesCountToUnlockNewLevelCreation => challengesCountToUnlockNewLevelCreation;
}

public sealed class CreationNewLevelUnLockedPopupConfig(Action? onExploreLevelEditorButtonClicked)
    : PopupConfiguration(PopupType.CreationNewLevelUnLockedPopup, null, null)
{
    public Action? OnExploreLevelEditorButtonClicked => onExploreLevelEditorButtonClicked;
}

/// <summary>Tells how many challenges stand between the user and the editor.</summary>
public sealed class CreationNewLevelLockedPopup : BasePopup<CreationNewLevelLockedPopupConfig>
{
    [Expected] private Label _description = null!;
    [Expected] private Button _exploreChallengesButton = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private ImageByKeyLoader _backgroundImageLoader = null!;

    /// <summary>
    /// May be null, as the injection is optional; the explore button then still answers, but no
    /// page change follows.
    /// </summary>
    [Inject(IsOptional = true)] private PageManager? _pageManager;

    public override void Show()
    {
        base.Show();
        _backgroundImageLoader.LoadImageAsync(Constants.FileKeys.LEVEL_CREATION_LOCKED_BG);
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        // The page change is handed to Answer as a callback rather than made here, so Answer
        // controls when it runs.
        _exploreChallengesButton.OnClick += () => Answer(() => _pageManager?.MoveNext(new TasksPageArgs()));
    }

    protected override void OnConfigure(CreationNewLevelLockedPopupConfig configuration)
    {
        var count = configuration.ChallengesCountToUnlockNewLevelCreation;
        // A count of 1 takes the singular term, any other count, 0 included, the format term: 3
        // fetches LEVEL_CREATION_LOCKED_FORMAT and fills in 3. string.Format ignores an unused
        // argument, so the singular text may leave the number out.
        _description.Text = string.Format(
            Terms.Current.Get(count == 1 ? "LEVEL_CREATION_LOCKED_ONE" : "LEVEL_CREATION_LOCKED_FORMAT"), count);
    }
}

/// <summary>Tells that the editor is open to the user now.</summary>
public sealed class CreationNewLevelUnLockedPopup : BasePopup<CreationNewLevelUnLockedPopupConfig>
{
    [Expected] private Button _exploreLevelEditorButton = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private ImageByKeyLoader _backgroundImageLoader = null!;

    public override void Show()
    {
        base.Show();
        _backgroundImageLoader.LoadImageAsync(Constants.FileKeys.LEVEL_CREATION_UNLOCKED_BG);
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        _exploreLevelEditorButton.OnClick += () => Answer(Config?.OnExploreLevelEditorButtonClicked);
    }

    /// <summary>
    /// Nothing to fill in: the only configured value is the callback, which is read at the click.
    /// </summary>
    protected override void OnConfigure(CreationNewLevelUnLockedPopupConfig configuration) { }
}
