/*
 * Builds the fixed list of ready-made camera moves, each a clip class combined with curves loaded
 * from a resource. The clips exist before their ids are known: SetIdsForTemplates hands these out
 * by position, and looking a clip up by id makes sense only after that.
 */
using Engine.Files;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>The ready-made moves. The server's records are matched to them by position, so their order must never change.</summary>
internal sealed class CameraAnimationHolder
{
    private const string RESOURCES_PATH = "ScriptableObjects/TemplateCameraAnimations/";

    /// <summary>
    /// Several entries load the same asset, such as "Pan Up" in third and seventh place, where only
    /// IsReversible differs. Each is still a clip of its own with its own id, so an apparent
    /// duplicate cannot be dropped without shifting the ids of all that follow.
    /// </summary>
    public IReadOnlyList<TemplateCameraAnimationClip> Clips { get; } =
    [
        new SteadyAnimation(Load("Still")) { IsLoopable = true, SpeedIsAdjustable = false },
        new CircularAnimation(Load("Circular Right")),
        new PanVerticallyAnimation(Load("Pan Up")),
        new ZoomAnimation(Load("Zoom In")),
        new SpiralAnimation(Load("Spiral")),
        new DownwardSpiralAnimation(Load("Downward Spiral")),
        new PanVerticallyAnimation(Load("Pan Up")) { IsReversible = true },
        new ZoomAnimation(Load("Zoom In")) { IsReversible = true },
        new SpiralAnimation(Load("Spiral")) { IsReversible = true },
        new DownwardSpiralAnimation(Load("Downward Spiral")) { IsReversible = true },
        new ZoomOutAnimation(Load("Zoom Out")),
        new ZoomOutAnimation(Load("Zoom Out")) { IsReversible = true },
        new ZoomOutSpinSpiralAnimation(Load("Zoom Out Spin Spiral")),
        new ZoomOutSpinSpiralAnimation(Load("Zoom Out Spin Spiral")) { IsReversible = true },
        new PanDownSpinSpiralAnimation(Load("Pan Down Spin Spiral")),
        new PanDownSpinSpiralAnimation(Load("Pan Down Spin Spiral")) { IsReversible = true },
        new ZoomInSpinAnimation(Load("Zoom In Spin")),
        new ZoomInSpinAnimation(Load("Zoom In Spin")) { IsReversible = true },
        new CircularAnimation(Load("Circular Left")),
        new PanVerticallyAnimation(Load("Pan Down")),
        new SpinAnimation(Load("Spin Right")),
        new SpinAnimation(Load("Spin Left")),
        new SlideSpin(Load("Circular Left Spin Left")),
        new SlideSpin(Load("Circular Left Spin Right")),
        new SlideSpin(Load("Circular Right Spin Right")),
        new SlideSpin(Load("Circular Right Spin Left")),
        new ZoomAnimation(Load("Zoom In FishEye")),
        new SlideSpin(Load("Circular Left Pan Up Spin Right")),
        new SlideSpin(Load("Circular Right Pan Up Spin Left")),
        new SlideSpin(Load("Circular Left Pan Down Spin Left")),
        new SlideSpin(Load("Circular Right Pan Down Spin Right")),
        new ZoomOutAnimation(Load("Zoom Out Fast Spin Right")),
        new ZoomOutAnimation(Load("Zoom Out Fast Spin Left")),
        new ZoomAnimation(Load("Zoom In Pan Down")),
        new ZoomAnimation(Load("Zoom In Circular Right")),
        new ZoomAnimation(Load("Zoom In Circular Left")),
        new ZoomOutAnimation(Load("Zoom Out Pan Up")),
    ];

    public void SetIdsForTemplates(IEnumerable<CameraAnimationTemplate> models)
    {
        // Ids are sorted, so the order in which the models arrive does not matter: 30, 10 and 20
        // give 10 to the first clip, 20 to the second and 30 to the third. A new id of 5 would
        // move each of these on by one clip, so additions fit only with a higher id and a clip at
        // the end. Zip stops at the shorter list, and clips beyond it keep the id they had.
        foreach (var (clip, id) in Clips.Zip(models.Select(model => model.Id).Order())) clip.Id = id;
    }

    /// <summary>
    /// The name is part of the resource path, so it has to match the asset's name, spaces included.
    /// </summary>
    private static CameraAnimationTemplateData Load(string name) => Resources.Load<CameraAnimationTemplateData>(RESOURCES_PATH + name);
}
