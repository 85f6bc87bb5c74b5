/*
 * Starts the creation of a new level with the sound in its context. Initializing wraps a favourite
 * in an adapter, and a click waits for that adapter to get the target sound, while other sounds
 * are used directly. A universe is then selected and goes with the sound to the scenario manager.
 */
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Begins a level with a sound. That of a favourite has to be fetched first.</summary>
public sealed class UseFavoriteSoundButton : BaseContextDataButton<IPlayableMusic>
{
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IMusicRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    private FavoriteSoundAdapter? _favoriteSoundAdapter;

    protected override void OnInitialized() =>
        _favoriteSoundAdapter = ContextData is FavouriteMusicInfo favourite ? new FavoriteSoundAdapter(_ravura, favourite) : null;

    protected override void BeforeCleanup()
    {
        _favoriteSoundAdapter?.Dispose();
        _button.ForgetWork();
    }

    protected override void OnUIInteracted() => _button.Run(BeginLevel);

    private async Task BeginLevel()
    {
        // Both are taken before the wait, since the button may be showing another sound after it;
        // the check below then drops this click.
        var (shown, adapter) = (ContextData, _favoriteSoundAdapter);
        if (adapter is not null) await adapter.GetTargetSoundAsync();
        if (shown is null || !IsShowing(shown)) return;

        // Only the adapter can leave this null, as the shown sound has been checked above.
        if ((adapter is null ? shown : adapter.TargetSound) is { } sound)
            _universeManager.SelectUniverse(universe => _scenarioManager.ExecuteNewLevelCreation(universe, sound));
        else _snackBarHelper.ShowFailSnackBar(_localization.PlaybackFailedMessage);
    }
}
