/*
 * Adds, replaces, removes and swaps characters of the target event, and keeps the numbers that say
 * which of them is in focus. CharactersChanger does each change and reports whether it went
 * through; only then are the scene and the face mirror refreshed and the events raised. The focus
 * numbers live in IEventEditor, not here, and a group focus also switches on shared moves and
 * faces.
 */
using Extensions;
using Modules.Amplitude;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Who acts in the target event, and who of them is in focus.</summary>
internal sealed class EventCast(
    TargetEventScene scene, IEventEditor eventEditor, CharactersChanger characters, FaceMirror faceMirror, AmplitudeManager amplitudeManager)
{
    /// <summary>
    /// A count and not a flag, since a second replacement can begin before the first has ended.
    /// </summary>
    private int _replacementsUnderWay;

    public event Action? SpawnStarted;
    public event Action<ICharacterAsset>? Spawned;
    public event Action<CharacterFullInfo, CharacterFullInfo>? ReplacementStarted;
    public event Action<ICharacterAsset>? Replaced;
    public event Action? Destroyed;
    public event Action? PositionsSwapped;
    public event Action? TargetNumberChanged;
    public event Action? EditingNumberChanged;

    public int TargetNumber
    {
        get => eventEditor.TargetCharacterSequenceNumber;
        set
        {
            // Setting the same number does nothing at all, so ShareWithinGroup and the event are
            // skipped too.
            if (value == TargetNumber) return;

            eventEditor.TargetCharacterSequenceNumber = value;
            // The editing number follows the target, but is written to the editor directly, so
            // EditingNumberChanged is not raised by this.
            eventEditor.EditingCharacterSequenceNumber = value;
            ShareWithinGroup();
            TargetNumberChanged?.Invoke();
        }
    }

    public int EditingNumber
    {
        get => eventEditor.EditingCharacterSequenceNumber;
        set
        {
            eventEditor.EditingCharacterSequenceNumber = value;
            EditingNumberChanged?.Invoke();
        }
    }

    public bool IsReplacing => _replacementsUnderWay > 0;

    public async void Spawn(Chosen<CharacterFullInfo> character, Action<ICharacterAsset>? onSuccess)
    {
        SpawnStarted?.Invoke();
        if (await characters.SpawnCharacter(character) is not { } asset) return;

        // From the second character on, a spawn moves the focus to the whole group. EditingNumber
        // is set as well because only its own setter raises EditingNumberChanged.
        if (scene.Event.CharacterController.Count > 1)
        {
            TargetNumber = EventExtensions.GROUP;
            EditingNumber = EventExtensions.GROUP;
        }

        scene.Refresh(DbModelType.Character);
        faceMirror.Refresh();
        onSuccess?.Invoke(asset);
        Spawned?.Invoke(asset);
    }

    public void Replace(
        CharacterFullInfo oldCharacter, Chosen<CharacterFullInfo> chosen, bool unloadOld, Action<ICharacterAsset>? onSuccess)
    {
        // Checked before the asynchronous part starts, so that the exception reaches the caller of
        // Replace.
        if (scene.Event.GetCharacterControllerByCharacterId(oldCharacter.Id) is null)
            throw new ArgumentException($"Character {oldCharacter.Id} is not in the event", nameof(oldCharacter));

        var hasBegun = false;
        Run();

        async void Run()
        {
            var asset = await characters.ReplaceCharacter(oldCharacter, new Chosen<CharacterFullInfo>(chosen.Id, Begin), unloadOld);
            // Only a replacement that got as far as Begin was counted. It is taken off before the
            // callbacks, so IsReplacing no longer includes it when they run.
            if (hasBegun) _replacementsUnderWay--;
            if (asset is null) return;

            onSuccess?.Invoke(asset);
            Replaced?.Invoke(asset);
            faceMirror.Refresh();
        }

        // Until the newcomer is known, the user can still choose somebody else.
        async Task<CharacterFullInfo?> Begin(CancellationToken token)
        {
            // If the fetch throws or is cancelled, nothing has been counted or announced yet, and
            // hasBegun stays false.
            var newCharacter = await chosen.Fetch(token);
            hasBegun = true;
            _replacementsUnderWay++;
            ReplacementStarted?.Invoke(oldCharacter, newCharacter);
            return newCharacter;
        }
    }

    /// <summary>The last character of an event stays, and nobody is called back.</summary>
    public async void Destroy(CharacterFullInfo target, Action? onSuccess)
    {
        if (!await characters.RemoveCharacter(target)) return;

        // The remembered single target may have been the removed character, so it is taken again
        // from the event after the removal.
        eventEditor.LastNonGroupTargetCharacterSequenceNumber = scene.Event.TargetCharacterSequenceNumber;
        scene.Refresh(DbModelType.Character, DbModelType.BodyAnimation);
        onSuccess?.Invoke();
        faceMirror.Refresh();
        Destroyed?.Invoke();
    }

    public async void SwapPositions()
    {
        if (!await characters.SwapCharacters()) return;

        // The moves are refreshed only when the characters act together.
        if (CharacterSpawnFormationChanger.ActTogether(scene.Event)) scene.Refresh(DbModelType.BodyAnimation);
        faceMirror.Refresh();
        amplitudeManager.LogEvent("characters_swapped_position");
        PositionsSwapped?.Invoke();
    }

    public void ApplyFormation(CharacterSpawnPositionFormation formation)
    {
        // The editor applies the formation; here it is only logged, and no event of this class is
        // raised.
        eventEditor.ApplyCharacterSpawnFormation(formation);
        var properties = new Dictionary<string, object> { ["Formation ID"] = formation.Id };
        amplitudeManager.LogEventWithEventProperties("characters_formation_changed", properties);
    }

    /// <summary>With all in focus, moves and faces are those of one.</summary>
    public void ShareWithinGroup() =>
        eventEditor.UseSameBodyAnimation = faceMirror.IsSharedByAll = scene.Event.IsGroupFocus();
}
