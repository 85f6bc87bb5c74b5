/*
 * Changes what surrounds the characters in the target event, mostly by handing the call to
 * surroundings; only the time of day goes to scene. Changes that need an asset take a callback,
 * which surroundings receives and calls. SetLocationChangeFinished and PhotoOnSetLocationChanged
 * repeat events of surroundings for outside listeners.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// What the target event shows around its characters: place, background, filter, effect and captions.
internal sealed partial class LevelManager
{
    public event Action<ISetLocationAsset>? SetLocationChangeFinished;
    public event Action? PhotoOnSetLocationChanged;

    /// <summary>
    /// T is inferred from next, so the static type of the argument, not its runtime type, is what
    /// surroundings.Change receives.
    /// </summary>
    public void Change<T>(T next, Action<IAsset?>? onCompleted = null) where T : class, IEntity => surroundings.Change(next, onCompleted);

    /// <summary>
    /// The parameters are passed on in another order, with onCompleted last; mind this when adding
    /// one.
    /// </summary>
    public void ChangeSetLocation(
        SetLocationFullInfo setLocation, Action<ISetLocationAsset, DbModelType[]>? onCompleted = null, long? spawnPositionId = null,
        bool allowChangingAnimations = true) =>
        surroundings.ChangeSetLocation(setLocation, spawnPositionId, allowChangingAnimations, onCompleted);

    /// <summary>
    /// The three overloads differ only in the kind of background, and all end in ShowBackground,
    /// which ResetSetLocationBackground undoes.
    /// </summary>
    public void ApplySetLocationBackground(PhotoFullInfo photo) => surroundings.ShowBackground(photo);

    public void ApplySetLocationBackground(SetLocationBackground background) => surroundings.ShowBackground(background);

    public void ApplySetLocationBackground(VideoClipFullInfo videoClip) => surroundings.ShowBackground(videoClip);

    public void ResetSetLocationBackground() => surroundings.ResetBackground();

    public void SaveDayNightControllerValues() => scene.StoreTimeOfDay();

    public void ChangeCameraFilter(CameraFilterInfo cameraFilter, long variantId, Action<IAsset?>? onCompleted = null) =>
        surroundings.ChangeCameraFilter(cameraFilter, variantId, onCompleted);

    public void RemoveCameraFilter(Action? onRemoved) => surroundings.RemoveCameraFilter(onRemoved);

    public void SetFilterValue(float value) => surroundings.SetCameraFilterStrength(value);

    public void RemoveAllVfx() => surroundings.RemoveVfx();

    public void AddCaption(CaptionFullInfo caption) => surroundings.AddCaption(caption);

    public void RemoveCaption(long captionId) => surroundings.RemoveCaption(captionId);

    public void RefreshCaption(CaptionFullInfo caption) => surroundings.RefreshCaption(caption);
}
