using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Swaps the set location of an event. The old one is shown until the new one has loaded and everybody has moved over.</summary>
internal sealed class SetLocationChangingAlgorithm(
    IAssetManager assetManager, ILayerManager layerManager, ICameraSystem cameraSystem, EventCameraSetup cameraSetup,
    BodyAnimationForSpawnPositionLoader animationLoader, CharacterSpawnPointChangingAlgorithm spawnPointChanger) : BaseChanger
{
    private SetLocationFullInfo? _targetSetLocation;

    /// <param name="selectAnimations">Null leaves all body animations as they are.</param>
    /// <returns>False when it has failed or was overtaken; the event then is as it was, and onCompleted is not called.</returns>
    public async Task<bool> Run(
        Event currentEvent, SetLocationFullInfo nextSetLocationModel, CharacterSpawnPositionInfo spawnPosition,
        Func<SelectedAnimations>? selectAnimations, bool keepFormation, SetLocationChanged onCompleted)
    {
        _targetSetLocation = nextSetLocationModel;
        CancelAll();
        var shown = assetManager.GetActiveAssets<ISetLocationAsset>().FirstOrDefault();
        if (shown?.Id == nextSetLocationModel.Id)
        {
            onCompleted(shown);
            return true;
        }

        var change = new Change(currentEvent, nextSetLocationModel, spawnPosition, selectAnimations, keepFormation);
        if (await TryChange(change) is not { } asset) return false;

        asset.SetActive(true);
        cameraSetup.TakeCamera(asset, spawnPosition);
        if (shown is not null) assetManager.Unload(shown.Entity);
        cameraSystem.RecenterFocus();
        InvokeAssetUpdated(DbModelType.SetLocation);
        onCompleted(asset, change.ChangesAnimations ? [DbModelType.BodyAnimation] : []);
        return true;
    }

    /// <summary>Drops a change that is under way, for the scene is about to show another event.</summary>
    public void Reset()
    {
        _targetSetLocation = null;
        CancelAll();
    }

    private async Task<ISetLocationAsset?> TryChange(Change change)
    {
        var id = change.SetLocation.Id;
        InvokeAssetStartedUpdating(DbModelType.SetLocation, id);
        var token = MakeCancellable(id);
        token.Register(() => GiveUp(change, "Operation canceled"));
        try
        {
            var asset = await Load(change, token);

            // Anew: somebody may have sat down while the set location was loading.
            var animations = change.SelectAnimations?.Invoke();
            change.ChangesAnimations = animations?.CharacterToBodyAnimation.Count > 0;
            change.WriteInto(asset);
            var hasMoved = await spawnPointChanger.RunAsync(change.SpawnPosition, change.Event, animations, change.KeepFormation);
            token.ThrowIfCancellationRequested();
            if (!hasMoved) throw new InvalidOperationException($"The characters could not move to {change.SetLocation.Name}.");

            CancellationSources.Remove(id);
            return asset;
        }
        catch (Exception exception)
        {
            if (!token.IsCancellationRequested)
            {
                _targetSetLocation = null;
                GiveUp(change, exception.Message);
            }

            return null;
        }
    }

    private async Task<ISetLocationAsset> Load(Change change, CancellationToken token)
    {
        var loading = assetManager.LoadAsync(change.SetLocation, new SetLocationLoadArgs
        {
            DeactivateOnLoad = true,
            CancellationToken = token,
            PictureInPictureLayerMask = layerManager.GetCharacterLayers(),
        });
        if (change.SelectAnimations?.Invoke() is { } expected)
            await animationLoader.LoadAnimations(expected.CharacterToBodyAnimation.Values, token);

        var (asset, error) = await loading;
        token.ThrowIfCancellationRequested();
        return asset as ISetLocationAsset ?? throw new InvalidOperationException(error ?? "Operation canceled");
    }

    private void GiveUp(Change change, string reason)
    {
        if (change.IsWritten)
        {
            spawnPointChanger.CancelAll();
            change.TakeBack();
        }

        if (_targetSetLocation?.Id != change.SetLocation.Id) assetManager.Unload(change.SetLocation);
        OnFail(reason, change.SetLocation.Id, DbModelType.SetLocation);
    }

    /// <summary>One wish for a set location, with what it has overwritten in the event.</summary>
    private sealed record Change(
        Event Event, SetLocationFullInfo SetLocation, CharacterSpawnPositionInfo SpawnPosition, Func<SelectedAnimations>? SelectAnimations,
        bool KeepFormation)
    {
        private Action? _takeBack;

        public bool ChangesAnimations { get; set; }

        public bool IsWritten => _takeBack is not null;

        public void WriteInto(ISetLocationAsset asset)
        {
            Remember();
            Event.SetSetLocation(SetLocation);
            Event.ResetSetLocationCue();
            if (!SetLocation.AllowPhoto) Event.SetPhoto(null);
            if (!SetLocation.AllowVideo) Event.SetVideo(null);
            if (!asset.IsDayTimeControlSupported) return;

            Event.GetSetLocationController()!.TimeOfDay = asset.DayNightController!.StartTime.ToNearestMilli();
        }

        public void TakeBack() => _takeBack?.Invoke();

        private void Remember()
        {
            var controller = Event.GetSetLocationController()!;
            var (setLocation, photo, video) = (controller.SetLocation, controller.Photo, controller.VideoClip);
            var (cue, timeOfDay, spawnPositionId) = (controller.ActivationCue, controller.TimeOfDay, Event.CharacterSpawnPositionId);
            _takeBack = () =>
            {
                Event.SetSetLocation(setLocation);
                Event.SetPhoto(photo);
                Event.SetVideo(video);
                (controller.ActivationCue, controller.TimeOfDay, Event.CharacterSpawnPositionId) = (cue, timeOfDay, spawnPositionId);
            };
        }
    }
}
