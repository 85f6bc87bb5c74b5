using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>A line or mark that fades in while it has something to tell about the caption's place.</summary>
public abstract class FadingGuide : Component
{
    [Expected] private Image _image = null!;
    [Optional] private float _appearingDuration = 0.2f;
    [Optional] private float _showAlpha = 1;

    private Motion? _fade;

    public bool IsShown { get; private set; }

    public void Switch(bool isShown)
    {
        if (isShown == IsShown) return;

        IsShown = isShown;
        _fade?.Kill();
        _fade = _image.FadeTo(isShown ? _showAlpha : 0, _appearingDuration).Play();
    }

    public void HideImmediate()
    {
        IsShown = false;
        _fade?.Kill();
        _image.SetAlpha(0);
    }

    protected override void OnEnabled() => HideImmediate();
}

/// <summary>Marks a border that the feed's controls will cover, while the caption reaches into it.</summary>
public sealed class CaptionPositioningHint : FadingGuide
{
    [Expected] private RectTransform _caption = null!;

    protected override void OnLateUpdate() => Switch(SceneObject.Rect!.Overlaps(_caption));
}
