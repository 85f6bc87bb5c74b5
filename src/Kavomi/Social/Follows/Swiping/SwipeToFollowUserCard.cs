/*
 * Shows one profile as a card that can be dragged or swiped out by a button. The popup places it
 * with MoveTo, and only a card that has arrived at depth 0 reacts to input. A drag moves it
 * through GlideTo, and letting go either sends it to FlyOff or glides it back to the middle.
 * FlyOff reports Chosen at once and Released after the flight, so the choice is made before the
 * next card moves up. Place is the one spot that turns a drag or flight position into tilt and
 * marks.
 */
using System.Numerics;
using Engine.Tweens;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using Resolution = Ravura.Models.Common.Resolution;

namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>A person on a card. The topmost card follows the finger, tilts, and flies off when it is let go far or fast enough.</summary>
public sealed class SwipeToFollowUserCard : BaseContextDataView<Profile>, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>
    /// In the units of the pointer's position, as is MIN_DRAG_SPEED, which counts them per second.
    /// </summary>
    private const float MIN_DRAG_DISTANCE = 300;
    private const float MIN_DRAG_SPEED = 1500;
    private const float FARTHEST = 1400;
    private const float TILT_DEGREES = 18;
    private const double FLY_SECONDS = 0.35;
    private const double FOLLOW_SECONDS = 0.2;
    private const double MOVE_SECONDS = 0.25;

    private const int VISIBLE_CARDS = 3;
    private const float DEPTH_OFFSET = 80;
    private const float DEPTH_SCALE = 0.05f;
    private const float DEPTH_SHADE = 0.2f;
    private const double DEPTH_DELAY = 0.2;

    [Expected] private UserPortrait _userCoverPortrait = null!;
    [Expected] private RankBadgeView _rankBadgeView = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private Label _bioText = null!;
    [Expected] private SceneObject _bioTextPlaceholder = null!;
    [Expected] private ProfileKPIView _profileKPIView = null!;

    /// <summary>Darkens the cards behind the topmost.</summary>
    [Expected] private CanvasGroup _overlay = null!;
    [Expected] private CanvasGroup _followMark = null!;
    [Expected] private CanvasGroup _ignoreMark = null!;

    /// <summary>
    /// Set for an animated card only when its move has completed; until then drags and buttons are
    /// ignored.
    /// </summary>
    private bool _isOnTop;
    /// <summary>
    /// Set as the flight starts and reset only by OnInitialized, so a card can be decided on once
    /// per profile.
    /// </summary>
    private bool _isLeaving;
    private double _dragStart;

    /// <summary>The user has chosen; true when the person is to be followed.</summary>
    public Action<Profile, bool>? Chosen { get; set; }

    /// <summary>The card has gone.</summary>
    public Action? Released { get; set; }

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>
    /// A card that comes to the top can be swiped when it has arrived, so that a double tap doesn't decide on two people.
    /// </summary>
    public void MoveTo(int depth, bool isAnimated)
    {
        SceneObject.SetActive(depth < VISIBLE_CARDS);
        // Depth 2, for example, stands 160 off the top card's place at a scale of 0.9.
        var (place, scale) = (new Vector2(0, depth * DEPTH_OFFSET), 1 - depth * DEPTH_SCALE);
        // The first card behind the top already gets 0.4 and the next 0.6, while the top one stays
        // clear.
        var shade = depth == 0 ? 0 : DEPTH_SHADE * (depth + 1);
        if (isAnimated)
        {
            // Deeper cards start later, 0.2 seconds per step, so the stack moves up one card after
            // another.
            var delay = DEPTH_DELAY * depth;
            Rect.AnchoredMoveTo(place, MOVE_SECONDS).With(Ease.InOutQuad).After(delay).OnComplete(() => _isOnTop = depth == 0).Play();
            Rect.ScaleTo(scale, MOVE_SECONDS).With(Ease.InOutQuad).After(delay).Play();
            _overlay.FadeTo(shade, MOVE_SECONDS).After(delay).Play();
            return;
        }

        _isOnTop = depth == 0;
        (Rect.AnchoredPosition, Rect.LocalScale, _overlay.Alpha) = (place, new Vector3(scale), shade);
    }

    public void SwipeOut(bool follows)
    {
        if (_isOnTop && !_isLeaving) FlyOff(new Vector2(follows ? 1 : -1, 0), follows);
    }

    public void OnBeginDrag(PointerData pointer)
    {
        if (!_isOnTop || _isLeaving) return;

        // Stops a glide back that is still running, which would otherwise pull against the finger.
        MotionRunner.KillAllOf(Rect);
        _dragStart = Time.UnscaledNow;
    }

    public void OnDrag(PointerData pointer)
    {
        if (_isOnTop && !_isLeaving) GlideTo(pointer.Position - pointer.PressPosition, FOLLOW_SECONDS);
    }

    public void OnEndDrag(PointerData pointer)
    {
        if (!_isOnTop || _isLeaving) return;

        // A cancelled drag counts as no way at all, so it meets neither threshold and the card
        // glides back.
        var way = pointer.IsCanceled ? Vector2.Zero : pointer.Position - pointer.PressPosition;
        var seconds = Time.UnscaledNow - _dragStart;
        // The average speed over the drag: 200 units in 0.1 seconds make 2000, enough although the
        // distance is below 300. The check for zero keeps the division meaningful.
        var isFast = seconds > 0 && way.Length() / seconds >= MIN_DRAG_SPEED;
        // Left must outweigh up and down: (-200, 100) ignores the person, but (-100, 300) follows.
        var isToTheLeft = Math.Abs(way.X) > Math.Abs(way.Y) && way.X < 0;
        // Either condition means that way is longer than zero, which Normalize needs to give a
        // usable direction.
        if (way.Length() >= MIN_DRAG_DISTANCE || isFast) FlyOff(Vector2.Normalize(way), follows: !isToTheLeft);
        else GlideTo(Vector2.Zero, MOVE_SECONDS);
    }

    protected override void OnInitialized()
    {
        var user = ContextData!;
        // Together with Place, undoes what an earlier flight left behind, so that the view can
        // take another profile.
        _isLeaving = false;
        Place(Vector2.Zero);
        _nameText.Text = user.NickName;
        _bioText.Text = user.Bio ?? "";
        _bioText.SceneObject.SetActive(!string.IsNullOrWhiteSpace(user.Bio));
        _bioTextPlaceholder.SetActive(string.IsNullOrWhiteSpace(user.Bio));
        _rankBadgeView.Initialize(user.CreatorScoreBadge);
        _profileKPIView.Initialize(user.KPI ?? new ProfileKPI());
        // Without a main character there is no portrait to load, and the rest of the card is
        // already filled.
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
        // Set before Chosen is invoked, so no input during the callback can choose a second time.
        _isLeaving = true;
        Chosen?.Invoke(ContextData!, follows);
        // GlideTo ends the drag's motion first, so the flight starts from where the card is now.
        GlideTo(direction * FARTHEST, FLY_SECONDS).OnComplete(() =>
        {
            SceneObject.SetActive(false);
            Released?.Invoke();
        });
    }

    /// <summary>Turns towards a new goal from wherever the card is.</summary>
    private Motion GlideTo(Vector2 goal, double seconds)
    {
        MotionRunner.KillAllOf(Rect);
        // Place serves as the setter, so tilt and marks change with each step of the motion and
        // not just at its end.
        return Tween.To(() => Rect.AnchoredPosition, Place, goal, seconds).With(Ease.OutQuad).For(Rect).Play();
    }

    /// <summary>The farther to a side, the more it tilts, and the clearer it says what that side means.</summary>
    private void Place(Vector2 position)
    {
        Rect.AnchoredPosition = position;
        // Runs from -1 to 1 and is full at the distance that decides a swipe. At x = -150 it is
        // -0.5, which tilts the card by 9 degrees and shows the ignore mark at half strength.
        var progress = Math.Clamp(position.X / MIN_DRAG_DISTANCE, -1, 1);
        Rect.LocalEulerAngles = new Vector3(0, 0, -TILT_DEGREES * progress);
        (_followMark.Alpha, _ignoreMark.Alpha) = (Math.Max(progress, 0), Math.Max(-progress, 0));
    }
}
