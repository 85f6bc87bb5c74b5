using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Changes what the target event shows around its characters: place, background, filter, effect and captions.
internal sealed partial class LevelManager
{
    public event Action<ISetLocationAsset>? SetLocationChangeFinished;
    public event Action? SpawnPositionChanged;
    public event Action? PhotoOnSetLocationChanged;

    public void Change<T>(T next, Action<IAsset?>? onCompleted = null) where T : class, IEntity
    {
        eventEditor.Change(next, OnChanged);

        void OnChanged(IAsset? asset)
        {
            scene.Refresh(next.GetModelType());
            onCompleted?.Invoke(asset);
        }
    }

    public void ChangeSetLocation(
        SetLocationFullInfo setLocation, Action<ISetLocationAsset, DbModelType[]>? onCompleted = null, long? spawnPositionId = null,
        bool allowChangingAnimations = true)
    {
        eventEditor.ChangeSetLocation(setLocation, spawnPositionId, OnChanged, allowChangingAnimations);

        void OnChanged(ISetLocationAsset? asset, DbModelType[] otherChangedTypes)
        {
            onCompleted?.Invoke(asset!, otherChangedTypes);
            scene.Refresh([DbModelType.SetLocation, .. otherChangedTypes]);
            SetLocationChangeFinished?.Invoke(asset!);
        }
    }

    public void ChangeCharacterSpawnPosition(CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations) =>
        eventEditor.ChangeCharacterSpawnPosition(spawnPosition, allowChangingAnimations, otherChangedTypes =>
        {
            scene.Refresh([DbModelType.SetLocation, .. otherChangedTypes]);
            SpawnPositionChanged?.Invoke();
        });

    public void ApplySetLocationBackground(PhotoFullInfo photo) => eventEditor.ApplySetLocationBackground(photo, () =>
    {
        scene.Refresh(DbModelType.UserPhoto);
        PhotoOnSetLocationChanged?.Invoke();
    });

    public void ApplySetLocationBackground(SetLocationBackground background) =>
        eventEditor.ApplySetLocationBackground(background, () => scene.Refresh(DbModelType.SetLocationBackground));

    public void ApplySetLocationBackground(VideoClipFullInfo videoClip) => eventEditor.ApplySetLocationBackground(videoClip);

    public void ResetSetLocationBackground() => eventEditor.ResetSetLocationBackground();

    public void SaveDayNightControllerValues() => scene.StoreTimeOfDay();

    public void ChangeCameraFilter(CameraFilterInfo cameraFilter, long variantId, Action<IAsset?>? onCompleted = null) =>
        eventEditor.ChangeCameraFilter(cameraFilter, variantId, onCompleted);

    public void RemoveCameraFilter(Action? onRemoved) => eventEditor.RemoveCameraFilter(onRemoved);

    public void SetFilterValue(float value) => eventEditor.SetFilterValue(value);

    public void RemoveAllVfx() => eventEditor.RemoveVfx();

    public void AddCaption(CaptionFullInfo caption)
    {
        var owner = scene.Event;
        owner.Caption.Add(caption);
        assetManager.Load(caption, asset =>
        {
            if (owner != scene.Event || !owner.Caption.Contains(caption)) return;

            GetTargetEventSetLocationAsset()?.Attach(owner.CharacterSpawnPositionId, (ICaptionAsset)asset);
            scene.Refresh(DbModelType.Caption);
        });
    }

    public void RemoveCaption(long captionId)
    {
        if (scene.Event.Caption?.FirstOrDefault(caption => caption.Id == captionId) is not { } removed) return;

        scene.Event.Caption.Remove(removed);
        scene.Refresh(DbModelType.Caption);
    }

    public void RefreshCaption(CaptionFullInfo caption) =>
        Array.Find(assetManager.GetAllLoadedAssets<ICaptionAsset>(), asset => asset.Id == caption.Id)?.ForceRefresh();
}
