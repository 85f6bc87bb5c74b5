/*
 * Makes captions from a template rather than a download. LoadAsset reports completion right away,
 * and InitAsset copies the template, binds the copy's view to the model and moves the asset to the
 * persistent scene.
 */
using Engine.Documents;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class CaptionLoadProfile(ISceneObjectHelper sceneObjectHelper) : AssetLoadProfile<CaptionFullInfo, CaptionLoadArgs>
{
    public override AssetLoader<CaptionFullInfo, CaptionLoadArgs> GetAssetLoader() => new CaptionLoader(sceneObjectHelper);
}

/// <summary>A caption has no file, and is there at once.</summary>
public sealed class CaptionLoader(ISceneObjectHelper sceneObjectHelper) : AssetLoader<CaptionFullInfo, CaptionLoadArgs>
{
    private const string TEMPLATE = "EventCaption";

    private SceneObject? _canvas;

    protected override Task LoadAsset(CaptionLoadArgs args)
    {
        Complete();
        return Task.CompletedTask;
    }

    protected override void InitAsset()
    {
        // Each caption gets its own copy, so changing one leaves the template and the others
        // alone.
        _canvas = World.Current.Get<DocumentStore>().GetTemplate(TEMPLATE).Copy();
        var asset = new CaptionAsset();
        // The template must hold a CaptionView somewhere below its root.
        asset.Init(Model, _canvas.GetComponentInChildren<CaptionView>()!);
        sceneObjectHelper.MoveAssetToPersistantScene(asset);
        Asset = asset;
    }

    /// <summary>
    /// Does nothing when no canvas was made yet.
    /// </summary>
    protected override void ReleaseResources() => _canvas?.Destroy();
}
