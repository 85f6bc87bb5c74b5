/*
 * Changes the camera animation of the target event, by an asset or by a template. An animation is
 * loaded from its record or from text, and the former one is unloaded; a template needs no asset
 * and goes through the templates manager. The event's record of its animation is read here but not
 * set.
 */
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

internal sealed class CameraAnimationChanger(EventChanges changes, IAssetManager assetManager)
{
    /// <summary>
    /// The caller cannot await this, so onCompleted is its sign of success; it is not called when
    /// the change was not written.
    /// </summary>
    public async void Run(CameraAnimationFullInfo target, Action<IAsset?>? onCompleted)
    {
        IAsset? shown = null;
        var isWritten = await changes.Run(
            DbModelType.CameraAnimation, target.Id, change => change.Load(target, new CameraAnimLoadArgs()), asset =>
            {
                // With the same id, unloading the former one would take away the asset that was
                // just loaded.
                if (changes.Target!.GetCameraAnimation() is { } former && former.Id != target.Id) assetManager.Unload(former);
                (shown = asset).SetActive(true);
            });
        if (isWritten) onCompleted?.Invoke(shown);
    }

    /// <summary>Takes the animation from its text, without a file.</summary>
    public void Run(CameraAnimationFullInfo target, string animationText) => changes.Run(DbModelType.CameraAnimation, target.Id, () =>
    {
        if (changes.Target!.GetCameraAnimation() is { } former) assetManager.Unload(former);
        var args = new CameraAnimLoadArgs { AnimationString = animationText, LoadFromMemoryImmediate = true };
        assetManager.Load(target, args, null, message => throw new InvalidDataException(message));
    });
}

internal sealed class CameraAnimationTemplateChanger(EventChanges changes, ICameraTemplatesManager templatesManager)
{
    public void Run(CameraAnimationTemplate target, Action<IAsset?>? onCompleted) =>
        changes.Run(DbModelType.CameraAnimationTemplate, target.Id, () =>
        {
            // The clip gets its start position before the change to it.
            templatesManager.UpdateStartPositionForTemplate(templatesManager.GetTemplateClipById(target.Id));
            templatesManager.ChangeTemplateAnimation(target.Id);
            onCompleted?.Invoke(null);
        });
}
