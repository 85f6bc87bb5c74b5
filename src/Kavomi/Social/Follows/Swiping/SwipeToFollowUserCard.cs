using System.Numerics;
using Engine.Tweens;
using Extensions;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using Resolution = Ravura.Models.Common.Resolution;

namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>A person on a card. The topmost card follows the finger, tilts, and flies off when it is let go far or fast enough.</summary>
public sealed class SwipeToFollowUserCard : BaseContextDataView<Profile>, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private const float MIN_DRAG_DISTANCE = 300;
    private const float MIN_DRAG_SPEED = 1500;
    private const float FARTHEST = 1400;
    private const float TILT_DEGREES = 18;
    private const double FLY_SECONDS = 0.35;
    private const double MOVE_SECONDS = 0.25;

    private const int VISIBLE_CARDS = 3;
    private const float DEPTH_OFFSET = 56;
    private const float DEPTH_SCALE = 0.05f;
    private const float DEPTH_SHADE = 0.3f;

    [Expected] private UserPortrait _userCoverPortrait = null!;
    [Expected] private RankBadgeView _rankBadgeView = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private Label _bioText = null!;
    [Expected] private Label _followersText = null!;

    /// <summary>Darkens the cards behind the topmost.</summary>
    [Expected] private CanvasGroup _overlay = null!;
    [Expected] private CanvasGroup _followMark = null!;
    [Expected] private CanvasGroup _ignoreMark = null!;

    [Inject] private UserListItemLocalization _localization = null!;

    private bool _isOnTop;
    private bool _isLeaving;
    private double _dragStart;

    /// <summary>The card has gone; true when the user is to be followed.</summary>
    public Action<Profile, bool>? Swiped { get; set; }

    private RectTransform Rect => (RectTransform)Transform;

    public void MoveTo(int depth, bool isAnimated)
    {
        _isOnTop = depth == 0;
        SceneObject.SetActive(depth < VISIBLE_CARDS);
        var (place, scale, shade) = (new Vector2(0, depth * DEPTH_OFFSET), 1 - depth * DEPTH_SCALE, depth * DEPTH_SHADE);
        if (isAnimated)
        {
            Rect.AnchoredMoveTo(place, MOVE_SECONDS).With(Ease.InOutQuad).Play();
            Rect.ScaleTo(scale, MOVE_SECONDS).With(Ease.InOutQuad).Play();
            _overlay.FadeTo(shade, MOVE_SECONDS).Play();
            return;
        }

        (Rect.AnchoredPosition, Rect.LocalScale, _overlay.Alpha) = (place, new Vector3(scale), shade);
    }

    public void SwipeOut(bool follows)
    {
        if (_isOnTop && !_isLeaving) FlyOff(new Vector2(follows ? 1 : -1, 0), follows);
    }

    public void OnBeginDrag(PointerData pointer)
    {
        if (!_isOnTop || _isLeaving) return;

        MotionRunner.KillAllOf(Rect);
        _dragStart = Time.UnscaledNow;
    }

    public void OnDrag(PointerData pointer)
    {
        if (_isOnTop && !_isLeaving) Place(pointer.Position - pointer.PressPosition);
    }

    public void OnEndDrag(PointerData pointer)
    {
        if (!_isOnTop || _isLeaving) return;

        var way = pointer.Position - pointer.PressPosition;
        var seconds = Time.UnscaledNow - _dragStart;
        var isFast = seconds > 0 && way.Length() / seconds >= MIN_DRAG_SPEED;
        var isToTheLeft = Math.Abs(way.X) > Math.Abs(way.Y) && way.X < 0;
        if (way.Length() >= MIN_DRAG_DISTANCE || isFast) FlyOff(Vector2.Normalize(way), follows: !isToTheLeft);
        else Glide(Vector2.Zero, MOVE_SECONDS).Play();
    }

    protected override void OnInitialized()
    {
        var user = ContextData!;
        _isLeaving = false;
        Place(Vector2.Zero);
        _nameText.Text = user.NickName;
        _bioText.Text = user.Bio ?? "";
        _rankBadgeView.Initialize(user.CreatorScoreBadge);
        _followersText.Text = string.Format(_localization.FollowersCounterTextFormat, (user.KPI?.FollowersCount ?? 0).ToShortenedString());
        if (user.MainCharacter is null) return;

        _ = _userCoverPortrait.InitializeAsync(user, Resolution._256x256, canReinitialize: true);
        _userCoverPortrait.ShowContent();
    }

    protected override void BeforeCleanup()
    {
        if (_userCoverPortrait == null) return;

        MotionRunner.KillAllOf(Rect);
        _userCoverPortrait.CleanUp();
    }

    private void FlyOff(Vector2 direction, bool follows)
    {
        _isLeaving = true;
        Glide(direction * FARTHEST, FLY_SECONDS).OnComplete(() =>
        {
            SceneObject.SetActive(false);
            if (ContextData is { } user) Swiped?.Invoke(user, follows);
        }).Play();
    }

    private Motion Glide(Vector2 goal, double seconds) =>
        Tween.To(() => Rect.AnchoredPosition, Place, goal, seconds).With(Ease.OutQuad).For(Rect);

    /// <summary>The farther to a side, the more it tilts, and the clearer it says what that side means.</summary>
    private void Place(Vector2 position)
    {
        Rect.AnchoredPosition = position;
        var progress = Math.Clamp(position.X / MIN_DRAG_DISTANCE, -1, 1);
        Rect.LocalEulerAngles = new Vector3(0, 0, -TILT_DEGREES * progress);
        (_followMark.Alpha, _ignoreMark.Alpha) = (Math.Max(progress, 0), Math.Max(-progress, 0));
    }
}
