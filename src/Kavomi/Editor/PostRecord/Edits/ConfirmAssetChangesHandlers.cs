/*
 * Brings the recorded camera move in line with an edit once the selector has closed.
 * EventEditReactions asks the provider for the handler of the page's current asset type and runs
 * it with the checker that holds the earlier settings. The base handler regenerates the whole
 * move; the handlers for place and camera build on it with a step of their own.
 */
using Extensions;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>What must follow a change of one kind of asset when its selector closes.</summary>
public abstract class ConfirmAssetChangesHandler
{
    public abstract DbModelType Type { get; }

    /// <param name="changes">Holds the event's settings from when the selector opened.</param>
    public abstract void Run(EventSettingsStateChecker changes);
}

public class GenerateCameraAnimOnConfirmAssetChangesHandler(DbModelType type, ICameraAnimationRegenerator generator)
    : ConfirmAssetChangesHandler
{
    public override DbModelType Type => type;

    protected ICameraAnimationRegenerator CameraAnimationGenerator => generator;

    public override void Run(EventSettingsStateChecker changes) => generator.ReGenerateAnimationForTargetEvent();
}

/// <summary>Also unpacks the new place, so that rendering finds it ready.</summary>
public sealed class ConfirmSetLocationChangesHandler(
    ICameraAnimationRegenerator generator, UncompressedBundlesManager bundlesManager, PostRecordEditorPageModel pageModel)
    : GenerateCameraAnimOnConfirmAssetChangesHandler(DbModelType.SetLocation, generator)
{
    public override void Run(EventSettingsStateChecker changes)
    {
        base.Run(changes);
        DecompressSetLocationBundle();
    }

    /// <summary>
    /// Run starts this and returns without waiting for the bundle.
    /// </summary>
    private async void DecompressSetLocationBundle()
    {
        var ev = pageModel.PostRecordEventsTimelineModel.SelectedEvent!.Event;
        // Compared with the event as it was originally, not as it was when the selector opened.
        // Going back to the original place therefore unpacks nothing, while without an original
        // event any place with an id counts as new.
        if (ev.GetSetLocationId() != pageModel.TargetEventOriginal?.GetSetLocationId())
            await bundlesManager.DecompressBundle(ev.GetSetLocationBundle());
    }
}

/// <summary>A change of blur alone leaves the recorded path as it is.</summary>
public sealed class ConfirmCameraChangesHandler(ICameraAnimationRegenerator generator, ICameraSystem cameraSystem,
    ILevelManager levelManager)
    : GenerateCameraAnimOnConfirmAssetChangesHandler(DbModelType.CameraAnimation, generator)
{
    public override void Run(EventSettingsStateChecker changes)
    {
        // This checks the event anew, so it relies on the settings stored when the selector
        // opened.
        if (changes.HasAnyChangeWhichAffectCameraAnimationPath(levelManager.GetRequiredTargetEvent())) base.Run(changes);
        else CameraAnimationGenerator.ReGenerateAnimationProperties([CameraAnimationProperty.DepthOfField]);

        // Comes after the regeneration, so that the rig is put on the first frame of the new move
        // and not of the old one.
        cameraSystem.PutRigToState(levelManager.GetCurrentCameraAnimationFirstFrame());
    }
}

public sealed class ConfirmAssetChangesHandlerProvider(
    ICameraAnimationRegenerator generator,
    PostRecordEditorPageModel pageModel,
    UncompressedBundlesManager bundlesManager,
    ICameraSystem cameraSystem,
    ILevelManager levelManager)
{
    private readonly ConfirmAssetChangesHandler[] _handlers =
    [
        new GenerateCameraAnimOnConfirmAssetChangesHandler(DbModelType.BodyAnimation, generator),
        new ConfirmSetLocationChangesHandler(generator, bundlesManager, pageModel),
        new ConfirmCameraChangesHandler(generator, cameraSystem, levelManager),
    ];

    /// <summary>
    /// Null for a type without a handler, in which case the caller does nothing. The first match
    /// wins, so a second handler for the same type would never run.
    /// </summary>
    public ConfirmAssetChangesHandler? GetHandler(DbModelType type) => Array.Find(_handlers, handler => handler.Type == type);
}
