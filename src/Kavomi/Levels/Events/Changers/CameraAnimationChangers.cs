using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

internal sealed class CameraAnimationChanger(IAssetManager assetManager) : BaseChanger
{
    public async void Run(CameraAnimationFullInfo target, Action<IAsset?>? onCompleted)
    {
        if (await StartAndLoad(assetManager, target) is not { } asset) return;

        InvokeAssetUpdated(DbModelType.CameraAnimation);
        onCompleted?.Invoke(asset);
    }

    /// <summary>Takes the animation from its text, without a file.</summary>
    public void Run(CameraAnimationFullInfo model, string animationString) => assetManager.Load(
        model,
        new CameraAnimLoadArgs { AnimationString = animationString, LoadFromMemoryImmediate = true },
        _ => InvokeAssetUpdated(DbModelType.CameraAnimation),
        message => OnFail(message, model.Id, DbModelType.CameraAnimation));

    public void Unload(CameraAnimationFullInfo? model)
    {
        if (model is not null) assetManager.Unload(model);
    }
}

internal sealed class CameraAnimationTemplateChanger(ICameraTemplatesManager templatesManager) : BaseChanger
{
    public void Run(CameraAnimationTemplate target, Action<IAsset?>? onCompleted)
    {
        var clip = templatesManager.GetTemplateClipById(target.Id);
        InvokeAssetStartedUpdating(DbModelType.CameraAnimationTemplate, target.Id);
        templatesManager.UpdateStartPositionForTemplate(clip);
        templatesManager.ChangeTemplateAnimation(target.Id);
        onCompleted?.Invoke(null);
        InvokeAssetUpdated(DbModelType.CameraAnimationTemplate);
    }
}
