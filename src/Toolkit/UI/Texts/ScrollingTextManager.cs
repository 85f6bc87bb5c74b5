using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>A line that moves along for ever when it is too long for its place. A copy follows it, so that there is no seam.</summary>
public sealed class ScrollingTextManager : Component
{
    private const float PAUSE_SECONDS = 2f;
    private const float GAP = 60f;
    private const float FADE = 36f;

    [Expected] private Mask _mask = null!;
    [Expected] private RectTransform _textRect = null!;
    [Expected] private Label _text = null!;
    [Expected] private Label _textLooped = null!;

    /// <summary>Units a second for a text that is hardly too long, and for one of twice the room or more.</summary>
    [Optional] private Vector2 _scrollSpeedRange = new(40f, 75f);

    private Motion? _scrolling;

    /// <summary>From one copy of the text to the next; 0 while the text fits.</summary>
    private float _way;

    public void Show(string text)
    {
        _text.Text = _textLooped.Text = text;
        StartScrolling();
    }

    public void StopScrolling() => _scrolling?.Kill();

    /// <summary>Begins anew, with the pause.</summary>
    public void StartScrolling()
    {
        _scrolling?.Kill();
        _textRect.AnchoredPosition = Vector2.Zero;
        var (width, room) = (_text.GetPreferredSize().X, ((RectTransform)Transform).Width);
        var isTooLong = IsActiveAndEnabled && room > 0f && width > room;
        _textLooped.SceneObject.SetActive(isTooLong);
        _way = isTooLong ? width + GAP : 0f;
        if (!isTooLong) return;

        var speed = float.Lerp(_scrollSpeedRange.X, _scrollSpeedRange.Y, MathF.Min((width - room) / room, 1f));
        _textLooped.Rect.AnchoredPosition = new Vector2(_way, 0f);
        _scrolling = new Sequence().AppendInterval(PAUSE_SECONDS).Append(_textRect.AnchoredMoveToX(-_way, _way / speed)).Repeat().For(this)
            .Play();
    }

    protected override void OnEnabled() => StartScrolling();

    /// <summary>At the left only what has begun to leave fades.</summary>
    protected override void OnLateUpdate()
    {
        var passed = -_textRect.AnchoredPosition.X;
        _mask.SideFades = (Math.Clamp(MathF.Min(passed, _way - passed), 0f, FADE), _way > 0f ? FADE : 0f);
    }

    protected override void OnRectSizeChanged() => StartScrolling();

    protected override void OnDisabled() => StopScrolling();
}
