/*
 * Copies the anchors, position, size and aspect ratio of the level's picture each time
 * LevelViewPort raises Initialized, and shortens the result when the picture is full screen.
 */
namespace Modules.LevelViewPort;

/// <summary>Lays its rectangle over the level's picture, short of the controls at the bottom of a full screen.</summary>
public sealed class LevelViewPortTransformSync : Component
{
    private const float BOTTOM_UI_OFFSET = 250;

    private LevelViewPort? _levelViewPort;

    [Inject]
    public void Construct(LevelViewPort levelViewPort)
    {
        _levelViewPort = levelViewPort;
        // An Init that ran before this subscription is not made up for; the copy waits for the
        // next one.
        levelViewPort.Initialized += Sync;
    }

    protected override void OnDestroyed() => _levelViewPort?.Initialized -= Sync;

    private void Sync()
    {
        var (own, source) = (SceneObject.Rect!, _levelViewPort!.RectTransform);
        var fitter = SceneObject.GetOrAddComponent<AspectFitter>();
        (own.AnchorMin, own.AnchorMax) = (source.AnchorMin, source.AnchorMax);
        (own.AnchoredPosition, own.SizeDelta) = (source.AnchoredPosition, source.SizeDelta);
        fitter.AspectRatio = _levelViewPort.AspectRatioFitter.AspectRatio;
        if (!_levelViewPort.IsFullScreen) return;

        // With a height of 1250, 1000 remain and Y becomes (250 - 1000) / 2 = -375; a width of 500
        // then gives a ratio of 0.5.
        var height = own.Height - BOTTOM_UI_OFFSET;
        own.LocalPosition = own.LocalPosition with { Y = (BOTTOM_UI_OFFSET - height) / 2 };
        fitter.AspectRatio = own.Width / height;
    }
}
