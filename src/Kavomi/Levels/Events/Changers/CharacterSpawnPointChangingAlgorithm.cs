using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;

namespace Modules.LevelManaging.Editing;

/// <summary>Moves the characters of an event to another spawn position, and with them its effect, its captions and the camera.</summary>
internal sealed class CharacterSpawnPointChangingAlgorithm(
    EventAssetsProvider eventAssetsProvider, IAssetManager assetManager, ICameraSystem cameraSystem,
    CharacterSpawnFormationChanger formationChanger, SpawnFormationProvider formationProvider,
    BodyAnimationForSpawnPositionLoader animationLoader, BodyAnimationChanger bodyAnimationChanger) : BaseChanger
{
    /// <param name="animations">Null leaves all body animations as they are.</param>
    /// <param name="keepFormation">Keeps all characters on the one spawn position, even where it has a group to spread over.</param>
    /// <param name="callback">Gets the kinds of assets that were changed too.</param>
    /// <returns>False when it has failed or was overtaken; the callback is not called then.</returns>
    public async Task<bool> RunAsync(
        CharacterSpawnPositionInfo nextMainSpawnPosition, Event ev, SelectedAnimations? animations, bool keepFormation,
        Action<DbModelType[]>? callback = null)
    {
        if (eventAssetsProvider.GetSetLocation(ev) is not { } setLocation)
        {
            Log.Warning($"Set location {ev.GetSetLocationId()} is not loaded.");
            return false;
        }

        CancelAll();
        var token = MakeCancellable(nextMainSpawnPosition.Id);
        InvokeAssetStartedUpdating(DbModelType.CharacterSpawnPosition, nextMainSpawnPosition.Id);
        var previousId = ev.CharacterSpawnPositionId;
        var changesAnimations = animations?.CharacterToBodyAnimation.Count > 0;
        try
        {
            ev.CharacterSpawnPositionId = nextMainSpawnPosition.Id;
            if (changesAnimations) await LoadAnimations(ev, animations!.CharacterToBodyAnimation, token);
            token.ThrowIfCancellationRequested();
            UpdateSpawnPositions(setLocation, nextMainSpawnPosition, ev, keepFormation);
        }
        catch (Exception exception)
        {
            if (token.IsCancellationRequested) return false;

            ev.CharacterSpawnPositionId = previousId;
            OnFail(exception.Message, nextMainSpawnPosition.Id, DbModelType.CharacterSpawnPosition);
            return false;
        }

        callback?.Invoke(changesAnimations ? [DbModelType.BodyAnimation] : []);
        InvokeAssetUpdated(DbModelType.CharacterSpawnPosition);
        return true;
    }

    private async Task LoadAnimations(Event ev, Dictionary<long, long> characterToAnimation, CancellationToken token)
    {
        var animations = await animationLoader.LoadAnimations(characterToAnimation.Values, token);
        var requests = ev.CharacterController
            .Where(controller => characterToAnimation.ContainsKey(controller.CharacterId))
            .GroupBy(controller => characterToAnimation[controller.CharacterId])
            .Select(group => new BodyAnimLoadArgs(animations.First(animation => animation.Id == group.Key), [.. group]))
            .ToArray();
        if (requests.Length > 0) await bodyAnimationChanger.Run(ev, requests);
    }

    private void UpdateSpawnPositions(ISetLocationAsset setLocation, CharacterSpawnPositionInfo spawnPosition, Event ev, bool keepFormation)
    {
        var controllers = ev.GetOrderedCharacterControllers();
        var group = setLocation.RepresentedModel.GetGroupOf(spawnPosition);
        var maySpread = spawnPosition.AllowUsingSubSpawnPositions && group.Length >= controllers.Length;
        var staysTogether = !maySpread || keepFormation || ev.HasSetupMultiCharacterAnimation();
        foreach (var (index, controller) in controllers.Index())
        {
            controller.CharacterSpawnPositionId = staysTogether ? spawnPosition.Id : group[index].Id;
        }

        var characters = eventAssetsProvider.GetCharacters(ev);
        IAttachableAsset[] others =
            [.. eventAssetsProvider.GetLoadedAssets(ev, DbModelType.Vfx, DbModelType.Caption).Cast<IAttachableAsset>()];
        assetManager.DetachFromOtherSetLocations(setLocation, [.. characters, .. others]);
        setLocation.PlaceEach(ev, characters);
        setLocation.Attach(spawnPosition, others);

        MoveCamera(setLocation.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid));
        if (staysTogether) formationChanger.Run(GetSpawnFormationForEvent(ev), ev);
    }

    private void MoveCamera(Transform spawnPoint)
    {
        cameraSystem.UpdateFollowingState();
        cameraSystem.SetHeadingBias(spawnPoint.EulerAngles.Y);
        cameraSystem.SetCameraAnchor(spawnPoint);
        cameraSystem.RecenterFocus();
    }

    private long GetSpawnFormationForEvent(Event ev)
    {
        var stored = ev.CharacterSpawnPositionFormationId is { } id ? formationProvider.GetSpawnPositionFormation(id) : null;
        return stored?.CharacterCount == ev.GetUniqueCharactersCount() ? stored.Id : formationProvider.GetDefaultSpawnFormationId(ev);
    }
}
