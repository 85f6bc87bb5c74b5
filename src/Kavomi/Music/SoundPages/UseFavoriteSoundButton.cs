using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Begins a level with a sound. A favourite whose record cannot be fetched begins one without it.</summary>
public sealed class UseFavoriteSoundButton : BaseContextDataButton<IPlayableMusic>
{
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IMusicRavura _ravura = null!;

    private FavoriteSoundAdapter? _favoriteSoundAdapter;

    protected override void OnInitialized() =>
        _favoriteSoundAdapter = ContextData is FavouriteMusicInfo favourite ? new FavoriteSoundAdapter(_ravura, favourite) : null;

    protected override void BeforeCleanup() => _favoriteSoundAdapter?.Dispose();

    protected override async void OnUIInteracted()
    {
        var (shown, adapter) = (ContextData, _favoriteSoundAdapter);
        if (adapter is not null)
        {
            _button.Interactable = false;
            await adapter.GetTargetSoundAsync();
            _button.Interactable = true;
        }

        if (shown is not null && shown == ContextData) OpenLevelEditor(adapter is null ? shown : adapter.TargetSound);
    }

    private void OpenLevelEditor(IPlayableMusic? sound) => _universeManager.SelectUniverse(universe =>
    {
        if (sound is null) _scenarioManager.ExecuteNewLevelCreation(universe);
        else _scenarioManager.ExecuteNewLevelCreation(universe, sound);
    });
}
