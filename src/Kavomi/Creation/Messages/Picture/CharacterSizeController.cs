/*
 * Keeps a frame around the character's picture and turns drags on its corners into a new scale and
 * position. At rest the picture leads: its change events call Refresh, which lays the frame around
 * it. During a drag the frame leads: ResizeBorder sizes it from the finger, and ScalePicture
 * derives the picture and the event's settings from it. BeginDrag stores the starting values, and
 * each step computes from these and not from the step before, so rounding errors do not add up.
 */
using System.Numerics;
using Common;
using Engine.Tweens;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A frame around the character. Dragging one of its corners scales the picture, while the opposite corner stays.</summary>
public sealed class CharacterSizeController : Component
{
    /// <summary>
    /// Ratios closer than this count as equal, so that rounding alone does not lead to a
    /// correction.
    /// </summary>
    private const float SAME_RATIO = 0.00001f;

    [Expected] private RectTransform _border = null!;
    [Expected] private CharacterViewPortCorner[] _corners = [];
    [Expected] private CharacterViewProjection _characterViewProjection = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private RectTransform _renderViewPort = null!;
    [Optional] private float _extendBoxX = 1.15f;
    [Optional] private float _extendBoxY = 1.15f;
    [Optional] private float _fadeDuration = 0.15f;

    [Inject] private ILevelManager _levelManager = null!;

    private ISetLocationAsset? _setLocationAsset;
    private Motion? _currentAnimation;
    private Vector2 _initialBorderSize;
    private Vector2 _initialPicturePosition;
    private float _initialPictureInPictureScale;

    public bool IsShown { get; private set; }

    public bool IsChanging { get; private set; }

    public RectTransform BorderRectTransform => _border;

    private PictureInPictureController Picture =>
        (_setLocationAsset ??= _levelManager.GetCurrentActiveSetLocationAsset())!.PictureInPictureController!;

    private RectTransform BorderParentRect => (RectTransform)_border.Parent!;

    /// <summary>
    /// The frame's size at the smallest scale, valid once a drag has begun. A frame of 300 by 600
    /// at scale 1.5 measures 200 by 400 per unit of scale, which is then multiplied by SCALE_MIN.
    /// </summary>
    private Vector2 BorderMinSize => _initialBorderSize / _initialPictureInPictureScale * Constants.VideoMessage.SCALE_MIN;

    public void Show()
    {
        if (IsShown) return;

        // While hidden, the frame did not follow the picture, so it is placed anew before it
        // becomes visible.
        Refresh();
        FollowPicture(true);
        IsShown = true;
        SceneObject.SetActive(true);
        _canvasGroup.Alpha = 0;
        FadeTo(1);
    }

    public void Hide()
    {
        if (!IsShown) return;

        IsShown = false;
        FollowPicture(false);
        // The object stays active until the fade has ended, or the fade would not be seen.
        FadeTo(0).OnComplete(() => SceneObject.SetActive(false));
    }

    public void HideImmediate()
    {
        _currentAnimation?.Kill();
        _currentAnimation = null;
        // During a fade-out IsShown is already false and Hide has ended the following, so only the
        // motion and the object are left to deal with.
        if (IsShown) FollowPicture(false);
        IsShown = false;
        SceneObject.SetActive(false);
    }

    protected override void OnCreated()
    {
        foreach (var corner in _corners) corner.Dragging += OnDragging;
    }

    /// <summary>
    /// The end of the drag may not arrive once the component is disabled. With the flag cleared,
    /// further moves are ignored until a new drag begins.
    /// </summary>
    protected override void OnDisabled() => IsChanging = false;

    protected override void OnDestroyed()
    {
        // Reads the field and not Picture, which could ask the level manager for a set location
        // during the teardown.
        if (IsShown && _setLocationAsset?.PictureInPictureController != null) FollowPicture(false);
    }

    private static CornerType OppositeOf(CornerType corner) => corner switch
    {
        CornerType.UpperLeft => CornerType.BottomRight,
        CornerType.UpperRight => CornerType.BottomLeft,
        CornerType.BottomLeft => CornerType.UpperRight,
        _ => CornerType.UpperLeft,
    };

    /// <summary>
    /// Gives the corner as a pivot, in shares of the rectangle counted from the bottom left:
    /// UpperRight is (1, 1), BottomRight is (1, 0).
    /// </summary>
    private static Vector2 PlaceOf(CornerType corner) => new(
        corner is CornerType.UpperRight or CornerType.BottomRight ? 1 : 0, corner is CornerType.UpperLeft or CornerType.UpperRight ? 1 : 0);

    private Motion FadeTo(float alpha)
    {
        _currentAnimation?.Kill();
        return _currentAnimation = _canvasGroup.FadeTo(alpha, _fadeDuration).Play();
    }

    private void FollowPicture(bool isOn)
    {
        // Twice in a row must not count twice.
        Picture.PositionChanged -= OnPictureMoved;
        Picture.RotationChanged -= OnPictureChanged;
        Picture.SizeChanged -= OnPictureChanged;
        if (!isOn) return;

        Picture.PositionChanged += OnPictureMoved;
        Picture.RotationChanged += OnPictureChanged;
        Picture.SizeChanged += OnPictureChanged;
    }

    private void OnPictureMoved(Vector2 from, Vector2 to) => Refresh();

    private void OnPictureChanged(float value) => Refresh();

    private void OnDragging(ViewPortDragData drag)
    {
        if (drag.State == GestureState.Began) BeginDrag();
        if (!IsChanging) return;

        if (drag.State != GestureState.Ended)
        {
            var opposite = OppositeOf(drag.Corner.CornerType);
            ResizeBorder(opposite, drag.CurrentPosition);
            ScalePicture(Array.Find(_corners, corner => corner.CornerType == opposite)!);
            return;
        }

        IsChanging = false;
        FollowPicture(true);
        // The picture's scale was clamped and its position kept inside the view during the drag,
        // so the frame may have run ahead of it and is laid around it again.
        Refresh();
    }

    private void BeginDrag()
    {
        (_initialBorderSize, _initialPictureInPictureScale, _initialPicturePosition) =
            (_border.Size, Picture.PictureSize, Picture.PictureLocalPosition);
        // ScalePicture changes the picture at each step; if the frame still followed, Refresh
        // would reset it under the finger.
        FollowPicture(false);
        IsChanging = true;
    }

    private void ResizeBorder(CornerType fixedCorner, Vector2 finger)
    {
        // With the pivot in the fixed corner, a new size moves the other edges and leaves this
        // corner in place.
        _border.ChangePivotWithKeepingPosition(PlaceOf(fixedCorner));
        var size = Vector2.Abs(_border.ToLocal(finger)); // the pivot is the fixed corner
        // The side that is too short for the initial ratio is lengthened. From 200 by 400 (ratio
        // 0.5), a finger at 100 by 400 gives 200 by 400, and one at 300 by 400 gives 300 by 600.
        // The lower bound of 1 avoids a division by zero when the finger is level with the fixed
        // corner.
        var (ratio, initialRatio) = (size.X / MathF.Max(size.Y, 1), _initialBorderSize.X / _initialBorderSize.Y);
        if (initialRatio - ratio > SAME_RATIO) size.X = size.Y * initialRatio;
        else if (ratio - initialRatio > SAME_RATIO) size.Y = size.X / initialRatio;
        // Comparing the widths is enough, because both sizes have the same ratio.
        _border.SetSize(size.X < BorderMinSize.X ? BorderMinSize : size);
    }

    private void ScalePicture(CharacterViewPortCorner fixedCorner)
    {
        // The scale grows with the frame's height: from 400 to 600 at an initial scale of 1 it
        // becomes 1.5, if the limits allow that.
        var scale = Math.Clamp(
            _initialPictureInPictureScale * _border.Height / _initialBorderSize.Y, Constants.VideoMessage.SCALE_MIN,
            Constants.VideoMessage.SCALE_MAX);
        Picture.PictureSize = scale;

        // The fixed corner's place, carried over as a share of the view port to the same share of
        // the picture's canvas.
        var anchor = Picture.PictureCanvas.Rect.FromShare(_renderViewPort.ToShare(fixedCorner.Transform.Position.AsVector2()));
        // The distance to the anchor grows with the scale, which keeps the fixed corner in place.
        // On one axis, with the anchor at 40, the picture at 100 and the scale doubled, the new
        // position is 40 + 60 * 2 = 160.
        Picture.PictureLocalPosition = anchor + (_initialPicturePosition - anchor) * (scale / _initialPictureInPictureScale);

        // An event stores positions inside the view only. What the user sees must be what the event will show.
        Picture.PictureNormalizedPosition = Picture.PictureNormalizedPosition;
        // Written at each step, so the event is up to date even if the drag is cut off. The
        // position is read back after the assignment above, so that the event gets the value the
        // picture really has.
        var settings = _levelManager.GetRequiredTargetEvent().GetPictureInPictureSettings();
        settings.Scale = scale;
        settings.SetPosition(Picture.PictureNormalizedPosition);
    }

    /// <summary>Places the frame around the character: from the picture's canvas over the view port into the frame's parent.</summary>
    private void Refresh()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        _characterViewProjection.RectTransform.GetWorldCorners(corners);
        var bottomLeft = ToBorderParent(corners[0]);
        var upperRight = ToBorderParent(corners[2]);
        // Corner 1 is the upper left and corner 3 the bottom right. The sides are measured as
        // distances because a turned picture's edges do not run along the axes.
        var size = new Vector2(
            Vector2.Distance(ToBorderParent(corners[1]), upperRight), Vector2.Distance(upperRight, ToBorderParent(corners[3])));

        var extension = new Vector2(_extendBoxX, _extendBoxY);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(Picture.Rotation));
        // Half of the added size, turned with the picture, so the margin is equal on opposite
        // sides. A picture of 200 by 400 with factors of 1.15 gains 30 by 60, and its bottom left
        // moves out by 15 and 30.
        var offset = Vector2.Transform(size * (extension - Vector2.One) / 2, turn);
        // The position set below is that of the pivot, which a drag may have left in another
        // corner.
        _border.ChangePivotWithKeepingPosition(Vector2.Zero);
        _border.SetSize(size * extension);
        _border.LocalPosition = new Vector3(bottomLeft - offset, 0);
        _border.LocalRotation = turn;
    }

    private Vector2 ToBorderParent(Vector3 pointOnCanvas)
    {
        // The canvas and the view port can differ in size, so the point travels as a share: a
        // quarter of the canvas's width becomes a quarter of the view port's.
        var share = Picture.PictureCanvas.Rect.ToShare(pointOnCanvas.AsVector2());
        var onScreen = _renderViewPort.TransformPoint(new Vector3(_renderViewPort.FromShare(share), 0));
        return BorderParentRect.ToLocal(onScreen.AsVector2());
    }
}
