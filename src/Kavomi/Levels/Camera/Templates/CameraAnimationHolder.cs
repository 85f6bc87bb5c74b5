using Engine.Files;
using Ravura.Models.ClientServer.StartPack.Metadata;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>The ready-made moves. The server's records are matched to them by position, so their order must never change.</summary>
internal sealed class CameraAnimationHolder
{
    private const string RESOURCES_PATH = "ScriptableObjects/TemplateCameraAnimations/";

    public IReadOnlyList<TemplateCameraAnimationClip> Clips { get; } =
    [
        new SteadyAnimation(Load("Still"), [AxisX]) { IsLoopable = true, SpeedIsAdjustable = false },
        new CircularAnimation(Load("Circular Right"), [AxisX]),
        new PanVerticallyAnimation(Load("Pan Up"), [AxisY]),
        new ZoomAnimation(Load("Zoom In"), [OrbitRadius, HeightRadius]),
        new SpiralAnimation(Load("Spiral"), [AxisX, OrbitRadius, HeightRadius]),
        new DownwardSpiralAnimation(Load("Downward Spiral"), [AxisY, AxisX, OrbitRadius, HeightRadius]),
        new PanVerticallyAnimation(Load("Pan Up"), [AxisY]) { IsReversible = true },
        new ZoomAnimation(Load("Zoom In"), [OrbitRadius, HeightRadius]) { IsReversible = true },
        new SpiralAnimation(Load("Spiral"), [AxisX, OrbitRadius, HeightRadius]) { IsReversible = true },
        new DownwardSpiralAnimation(Load("Downward Spiral"), [AxisY, AxisX, OrbitRadius, HeightRadius]) { IsReversible = true },
        new ZoomOutAnimation(Load("Zoom Out"), [OrbitRadius, HeightRadius]),
        new ZoomOutAnimation(Load("Zoom Out"), [OrbitRadius, HeightRadius]) { IsReversible = true },
        new ZoomOutSpinSpiralAnimation(Load("Zoom Out Spin Spiral"), [OrbitRadius, HeightRadius, Dutch, AxisX]),
        new ZoomOutSpinSpiralAnimation(Load("Zoom Out Spin Spiral"), [OrbitRadius, HeightRadius, Dutch, AxisX]) { IsReversible = true },
        new PanDownSpinSpiralAnimation(Load("Pan Down Spin Spiral"), [Dutch, AxisX, AxisY, OrbitRadius, HeightRadius]),
        new PanDownSpinSpiralAnimation(Load("Pan Down Spin Spiral"), [Dutch, AxisX, AxisY, OrbitRadius, HeightRadius])
        {
            IsReversible = true,
        },
        new ZoomInSpinAnimation(Load("Zoom In Spin"), [OrbitRadius, HeightRadius, Dutch]),
        new ZoomInSpinAnimation(Load("Zoom In Spin"), [OrbitRadius, HeightRadius, Dutch]) { IsReversible = true },
        new CircularAnimation(Load("Circular Left"), [AxisX]),
        new PanVerticallyAnimation(Load("Pan Down"), [AxisY]),
        new SpinAnimation(Load("Spin Right"), [Dutch]),
        new SpinAnimation(Load("Spin Left"), [Dutch]),
        new SlideSpin(Load("Circular Left Spin Left"), [Dutch, AxisX]),
        new SlideSpin(Load("Circular Left Spin Right"), [Dutch, AxisX]),
        new SlideSpin(Load("Circular Right Spin Right"), [Dutch, AxisX]),
        new SlideSpin(Load("Circular Right Spin Left"), [Dutch, AxisX]),
        new ZoomAnimation(Load("Zoom In FishEye"), [OrbitRadius, HeightRadius, FieldOfView]),
        new SlideSpin(Load("Circular Left Pan Up Spin Right"), [Dutch, AxisX, AxisY]),
        new SlideSpin(Load("Circular Right Pan Up Spin Left"), [Dutch, AxisX, AxisY]),
        new SlideSpin(Load("Circular Left Pan Down Spin Left"), [Dutch, AxisX, AxisY]),
        new SlideSpin(Load("Circular Right Pan Down Spin Right"), [Dutch, AxisX, AxisY]),
        new ZoomOutAnimation(Load("Zoom Out Fast Spin Right"), [OrbitRadius, HeightRadius, Dutch]),
        new ZoomOutAnimation(Load("Zoom Out Fast Spin Left"), [OrbitRadius, HeightRadius, Dutch]),
        new ZoomAnimation(Load("Zoom In Pan Down"), [OrbitRadius, HeightRadius, AxisY]),
        new ZoomAnimation(Load("Zoom In Circular Right"), [OrbitRadius, HeightRadius, AxisX]),
        new ZoomAnimation(Load("Zoom In Circular Left"), [OrbitRadius, HeightRadius, AxisX]),
        new ZoomOutAnimation(Load("Zoom Out Pan Up"), [OrbitRadius, HeightRadius, AxisY]),
    ];

    public void SetIdsForTemplates(IEnumerable<CameraAnimationTemplate> models)
    {
        foreach (var (clip, id) in Clips.Zip(models.Select(model => model.Id).Order())) clip.Id = id;
    }

    private static CameraAnimationTemplateData Load(string name) => Resources.Load<CameraAnimationTemplateData>(RESOURCES_PATH + name);
}
