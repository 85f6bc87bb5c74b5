/*
 * Plays a title and subtitle as one timed sequence and then switches its object off. A new Show
 * replaces a caption that is still running.
 */
using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A caption that fades in, stays a few seconds and fades out.</summary>
public sealed class ShuffleText : Component
{
    [Expected] private Label _titleText = null!;
    [Expected] private Label _subtitleText = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Optional] private float _opaqueDuration = 4f;
    [Optional] private float _fadeDuration = 0.5f;
    [Optional] private float _showDelay = 0.5f;

    private Motion? _fades;

    public void Show(string title, string subtitle)
    {
        SceneObject.SetActive(true);
        _titleText.Text = title;
        _subtitleText.Text = subtitle;
        Reset();
        // Both times count from the start of the sequence. With the defaults the fade in runs from
        // 0.5 to 1 second and the fade out from 4.5 to 5, so the caption is fully opaque for 3.5
        // seconds.
        _fades = new Sequence()
            .Insert(_showDelay, _canvasGroup.FadeTo(1, _fadeDuration))
            .Insert(_showDelay + _opaqueDuration, _canvasGroup.FadeTo(0, _fadeDuration))
            .OnComplete(() => SceneObject.SetActive(false)).For(this).Play();
    }

    protected override void OnDisabled() => Reset();

    private void Reset()
    {
        _fades?.Kill();
        _canvasGroup.Alpha = 0;
    }
}
