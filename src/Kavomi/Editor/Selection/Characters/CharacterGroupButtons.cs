/*
 * Keeps the buttons for swapping characters and stepping through formations in line with the
 * level. While enabled, a button listens to the level manager: spawns, removals and the ends of
 * loads lead to Refresh, which shows or hides the body by IsShown, and the start of a load blocks
 * taps. Subclasses supply the click and may narrow IsShown or extend Refresh. The formation button
 * also remembers the formation last shown, from which the next tap counts on.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A button that is there for events with several characters, and rests while an asset loads.</summary>
public abstract class CharacterGroupButton : BaseButton
{
    [Expected] private CanvasGroup _bodyCanvasGroup = null!;

    [Inject] protected ILevelManager LevelManager = null!;

    /// <summary>
    /// Without a target event the count is 1, which hides the button.
    /// </summary>
    protected int CharacterCount => LevelManager.TargetEvent?.CharactersCount() ?? 1;

    protected virtual bool IsShown => CharacterCount >= 2;

    public void SetActive(bool value) => SceneObject.SetActive(value);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LevelManager.CharacterSpawned += OnCharacterSpawned;
        LevelManager.CharacterDestroyed += Refresh;
        LevelManager.EventLoadingCompleted += OnEventLoaded;
        LevelManager.StartUpdatingAsset += OnLoadStarted;
        LevelManager.StopUpdatingAsset += OnLoadStopped;
        LevelManager.AssetUpdateFailed += OnLoadEnded;
        LevelManager.AssetUpdateCancelled += OnLoadEnded;
        // A load that ended while the button was disabled went unheard, so a block left from then
        // is lifted here.
        Button.Interactable = true;
        Refresh();
    }

    protected override void OnDisabled()
    {
        LevelManager.CharacterSpawned -= OnCharacterSpawned;
        LevelManager.CharacterDestroyed -= Refresh;
        LevelManager.EventLoadingCompleted -= OnEventLoaded;
        LevelManager.StartUpdatingAsset -= OnLoadStarted;
        LevelManager.StopUpdatingAsset -= OnLoadStopped;
        LevelManager.AssetUpdateFailed -= OnLoadEnded;
        LevelManager.AssetUpdateCancelled -= OnLoadEnded;
        base.OnDisabled();
    }

    protected virtual void Refresh()
    {
        // Only the body is hidden; the scene object stays active, so the button still hears the
        // events that can bring it back.
        _bodyCanvasGroup.Alpha = IsShown ? 1 : 0;
        _bodyCanvasGroup.Interactable = _bodyCanvasGroup.BlocksTouches = IsShown;
    }

    private void OnCharacterSpawned(ICharacterAsset character) => Refresh();

    private void OnEventLoaded()
    {
        if (LevelManager.CurrentPlayMode != PlayMode.Preview) Refresh();
    }

    private void OnLoadStarted(DbModelType type, long id) => Button.Interactable = false;

    private void OnLoadStopped(DbModelType type, long id) => OnLoadEnded(type);

    private void OnLoadEnded(DbModelType type)
    {
        Button.Interactable = true;
        Refresh();
    }
}

/// <summary>Lets the characters change places.</summary>
public sealed class CharacterSwapButton : CharacterGroupButton
{
    protected override void OnClickHandler() => LevelManager.SwapCharacters();
}

/// <summary>Shows how the characters stand to each other, and steps to the next formation.</summary>
public sealed class CharacterFormationButton : CharacterGroupButton
{
    [Expected] private AssetThumbnail _thumbnail = null!;

    [Inject] private ISpawnFormationProvider _spawnFormationProvider = null!;

    private long? _currentFormationId;

    protected override bool IsShown => base.IsShown && LevelManager.TargetEvent is { } targetEvent
        && targetEvent.GetSetLocation().GetSpawnPosition(targetEvent.CharacterSpawnPositionId) is { SupportFormation: true };

    /// <summary>
    /// Sorted anew at each read, for the present number of characters.
    /// </summary>
    private List<CharacterSpawnPositionFormation> Formations =>
        [.. _spawnFormationProvider.GetSpawnPositionFormations(CharacterCount).OrderBy(formation => formation.SortOrder)];

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LevelManager.SpawnFormationSetup += ShowFormation;
    }

    protected override void OnDisabled()
    {
        LevelManager.SpawnFormationSetup -= ShowFormation;
        base.OnDisabled();
    }

    protected override void OnClickHandler()
    {
        var formations = Formations;
        if (formations.Count == 0) return;

        // FindIndex gives -1 for an unknown or missing current id, so the step lands on 0, the
        // first formation. With three formations, index 2 gives (2 + 1) % 3 = 0 and wraps round.
        // An empty list has returned above, as a remainder by zero would throw.
        var next = formations[(formations.FindIndex(formation => formation.Id == _currentFormationId) + 1) % formations.Count];
        ShowFormation(next.Id);
        LevelManager.ApplyFormation(next);
    }

    protected override void Refresh()
    {
        base.Refresh();
        // Runs also from base.OnEnabled, so the current formation is shown before the first
        // SpawnFormationSetup arrives.
        ShowFormation(LevelManager.TargetEvent?.CharacterSpawnPositionFormationId);
    }

    private void ShowFormation(long? formationId)
    {
        // A null id, or one that is not offered for this number of characters, leaves the
        // thumbnail and the remembered id as they were.
        if (Formations.Find(formation => formation.Id == formationId) is not { } shown) return;

        _currentFormationId = formationId;
        _thumbnail.Show(shown);
    }
}
