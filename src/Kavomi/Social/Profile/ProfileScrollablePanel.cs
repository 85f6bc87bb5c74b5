using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.UserProfile;

/// <summary>
/// Moves the profile under the finger: up until only its videos are left, down past its place to have a look at the cover.
/// Let go, it glides to one of its two places.
/// </summary>
public sealed class ProfileScrollablePanel : Component, IBeginDragHandler, IPullDownHandler, IEndDragHandler, IWheelHandler
{
    [Expected] private RectTransform _scrollablePart = null!;

    /// <summary>How far from a place it must be let go to leave for the other.</summary>
    [Optional] private float _scrollThreshold = 50f;

    /// <summary>In units a second.</summary>
    [Optional] private float _tweenToPosSpeed = 2000f;

    /// <summary>How far it can be pulled down.</summary>
    [Optional] private float _maxOffset = 400f;

    private Motion? _autoScrollTween;
    private float _initialScrollablePartOffset;

    public event Action? OnIsScrollablePartOnTopChangedEvent;

    /// <summary>Told how far the part has been moved up; less than 0 while it is pulled down.</summary>
    public event Action<float>? OnDragEvent;

    public bool IsExpanded { get; private set; }

    /// <summary>How far up it goes.</summary>
    public float TopYPosition { get; set; }

    private float Offset
    {
        get => _initialScrollablePartOffset - _scrollablePart.GetTop();
        set
        {
            _scrollablePart.SetTop(_initialScrollablePartOffset - value);
            OnDragEvent?.Invoke(value);
        }
    }

    public void ResetToInitialState()
    {
        _autoScrollTween?.Kill();
        Offset = 0f;
        SetIsScrollablePartOnTop(false);
    }

    public void OnBeginDrag(PointerData pointer) => _autoScrollTween?.Kill();

    public void OnDrag(PointerData pointer) => Offset = Math.Clamp(Offset + pointer.Delta.Y, -_maxOffset, TopYPosition);

    public void OnEndDrag(PointerData pointer)
    {
        if (IsExpanded && Offset < TopYPosition - _scrollThreshold) Snap(isExpanded: false);
        else Snap(IsExpanded || Offset > _scrollThreshold);
    }

    public void OnWheel(PointerData pointer)
    {
        if (pointer.WheelNotches.Y != 0f) Snap(isExpanded: pointer.WheelNotches.Y < 0f);
    }

    protected override void OnCreated() => _initialScrollablePartOffset = _scrollablePart.GetTop();

    private void Snap(bool isExpanded)
    {
        var goal = isExpanded ? TopYPosition : 0f;
        _autoScrollTween?.Kill();
        _autoScrollTween = Tween.To(() => Offset, value => Offset = value, goal, Math.Abs(goal - Offset) / _tweenToPosSpeed)
            .With(Ease.OutQuad).For(this).OnComplete(() => SetIsScrollablePartOnTop(isExpanded)).Play();
        IsExpanded = isExpanded;
    }

    private void SetIsScrollablePartOnTop(bool value)
    {
        IsExpanded = value;
        OnIsScrollablePartOnTopChangedEvent?.Invoke();
    }
}

/// <summary>Holds a list of videos still until the profile above it has made way. Drags move the profile until then.</summary>
public sealed class UserProfileVideosGrid : Component
{
    [Expected] private ScrollView _scroll = null!;
    [Expected] private ProfileScrollablePanel _scrollablePanel = null!;

    protected override void OnEnabled()
    {
        _scrollablePanel.OnIsScrollablePartOnTopChangedEvent += FollowPanel;
        FollowPanel();
    }

    protected override void OnDisabled() => _scrollablePanel.OnIsScrollablePartOnTopChangedEvent -= FollowPanel;

    private void FollowPanel() => _scroll.Enabled = _scrollablePanel.IsExpanded;
}

/// <summary>The cover grows while the profile is pulled down. While it leaves, the bar above gets a ground of its own.</summary>
public sealed class ProfileCoverPhotoAnimator : Component
{
    [Expected] private ProfileScrollablePanel _scrollablePanel = null!;
    [Expected] private RectTransform _coverPhoto = null!;
    [Expected] private CanvasGroup _barGround = null!;

    private float _startTop;

    protected override void OnCreated() => _startTop = _coverPhoto.GetTop();

    protected override void OnEnabled() => _scrollablePanel.OnDragEvent += Follow;

    protected override void OnDisabled() => _scrollablePanel.OnDragEvent -= Follow;

    private void Follow(float offset)
    {
        _coverPhoto.SetTop(_startTop + Math.Min(offset, 0f));
        _barGround.Alpha = Math.Clamp(offset / _coverPhoto.Height, 0f, 1f);
    }
}
