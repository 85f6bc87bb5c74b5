/*
 * Gives the editor's other classes one view of the target event and of the assets loaded for it.
 * Nothing is stored here: each property asks the event editor and the asset manager anew, so
 * results follow a change of target event at once. Event throws when there is none, while the
 * lookups give null or an empty array. The methods carry changes between event and scene: Refresh
 * restarts the players that a change touches, StoreTimeOfDay copies from scene to event, and
 * PutCharactersOnStartPositions goes from event to scene.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The target event, and what the scene has of it. All that dresses, films or plays it looks here.</summary>
public sealed class TargetEventScene(
    IEventEditor eventEditor, IAssetManager assetManager, EventAssetsProvider eventAssetsProvider, IPreviewManager previewManager,
    CharacterSpawnFormationChanger characterSpawnFormationChanger)
{
    public bool HasEvent => eventEditor.TargetEvent is not null;

    public Event Event => eventEditor.TargetEvent ?? throw new InvalidOperationException("There is no event to work on yet.");

    /// <summary>The one that is dressed and moved; none while that is done to all.</summary>
    public CharacterController? EditedActor =>
        eventEditor.TargetEvent?.GetCharacterController(eventEditor.EditingCharacterSequenceNumber);

    /// <summary>
    /// Throws without an event, unlike EditedActor, which is null then.
    /// </summary>
    public CharacterController[] EditedActors => Event.SelectActors(eventEditor.EditingCharacterSequenceNumber);

    public ICharacterAsset? EditedCharacter => FindLoaded<ICharacterAsset>(EditedActor?.CharacterId);

    public ISetLocationAsset? SetLocation => FindLoaded<ISetLocationAsset>(eventEditor.TargetEvent?.GetSetLocationId());

    public ICharacterAsset[] Characters => GetLoaded<ICharacterAsset>(DbModelType.Character);

    public ICaptionAsset[] Captions => GetLoaded<ICaptionAsset>(DbModelType.Caption);

    /// <summary>
    /// Searches all loaded assets of the type, not only those of the target event. A null id finds
    /// nothing, so callers can pass the id of a controller that may be absent.
    /// </summary>
    public T? FindLoaded<T>(long? id) where T : class, IAsset => Array.Find(assetManager.GetAllLoadedAssets<T>(), asset => asset.Id == id);

    /// <summary>Plays on with what has changed.</summary>
    public void Refresh(params DbModelType[] changedTypes)
    {
        if (eventEditor.TargetEvent is not { } ev) return;

        // Each type is refreshed by its own call, so two changed types give two refreshes.
        foreach (var type in changedTypes) previewManager.RefreshPlayers(ev, GetPlayersAffectedBy(type));
    }

    public void UnloadFaceAndVoice()
    {
        // Unloading comes first, so that the refreshed players no longer find the old face and
        // voice.
        eventEditor.UnloadFaceAndVoice();
        Refresh(DbModelType.FaceAnimation, DbModelType.VoiceTrack);
    }

    /// <summary>Writes into the event what its place shows now.</summary>
    public void StoreTimeOfDay()
    {
        // A place without day time control leaves the event's stored values untouched.
        if (SetLocation is not { IsDayTimeControlSupported: true, DayNightController: { } dayNight }) return;

        var controller = Event.GetSetLocationController()!;
        controller.TimeOfDay = dayNight.Time.ToNearestMilli();
        controller.TimelapseSpeed = dayNight.Speed.ToNearestMilli();
    }

    public void PutCharactersOnStartPositions()
    {
        if (SetLocation is not { } setLocation) return;

        var (ev, characters) = (Event, Characters);
        // Characters that share a spawn position are arranged by the event's formation; otherwise
        // the place resets each one by itself.
        if (ev.AreCharactersOnTheSameSpawnPosition())
        {
            CharacterController[] actors = [.. ev.CharacterController];
            characterSpawnFormationChanger.Run(
                ev.CharacterSpawnPositionFormationId, characters, actors, setLocation, ev.CurrentCharacterSpawnPosition());
            return;
        }

        foreach (var character in characters) setLocation.ResetPosition(character);
    }

    private T[] GetLoaded<T>(DbModelType type) =>
        eventEditor.TargetEvent is { } ev ? [.. eventAssetsProvider.GetLoadedAssets(ev, type).OfType<T>()] : [];

    /// <summary>
    /// Maps a changed type to the players to refresh. A new place also refreshes the video, photo
    /// and background shown in it. A changed character refreshes its body animation, voice and
    /// face, but no player of the character type itself.
    /// </summary>
    private static DbModelType[] GetPlayersAffectedBy(DbModelType type) => type switch
    {
        DbModelType.SetLocation => [type, DbModelType.VideoClip, DbModelType.UserPhoto, DbModelType.SetLocationBackground],
        DbModelType.Character => [DbModelType.BodyAnimation, DbModelType.VoiceTrack, DbModelType.FaceAnimation],
        _ => [type],
    };
}
