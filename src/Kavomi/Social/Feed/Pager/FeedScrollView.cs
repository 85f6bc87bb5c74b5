/*
 * Moves a short row of views with finger, wheel or keys, and lets the controller rotate the row
 * when a step is made. A drag is claimed by one pointer and goes either to the pages or to the
 * refresh indicator until it ends. On release the row steps if the way was long enough, and then
 * glides to rest. All movement passes through one offset, from which each view's position is
 * computed.
 */
using System.Numerics;
using Engine.Input;
using Engine.Tweens;
using Engine.Windowing;
using SDL;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Turns drags into steps from video to video. Pulled down at the first one, it asks for new videos.</summary>
public sealed class FeedScrollView : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IWheelHandler
{
    private const float SNAP_DURATION = 0.3f;

    /// <summary>How much of a pull past the last video shows.</summary>
    private const float RESISTANCE = 0.35f;

    [Expected] private FeedRefreshIndicator _refreshIndicator = null!;
    [Optional] private float _scrollThreshold = 6f;
    [Optional] private float _refreshThreshold = 350f;

    private FeedScrollController? _controller;
    /// <summary>
    /// Distance of the row from rest; positive is upwards, towards the next video.
    /// </summary>
    private float _offset;
    private Motion? _snapping;
    private DragTarget _dragged;
    private long _draggedBy;
    private bool _isHeld;

    private enum DragTarget
    {
        None,
        Pages,
        RefreshIndicator,
    }

    public event Action? OnViewScrolledUpEvent;

    public event Action? OnViewScrolledDownEvent;

    public event Action? OnScrolledNextOnBottom;

    public event Action? OnRefreshDragPerformedEvent;

    private float Height => ((RectTransform)Transform).Height;

    public void Initialize(FeedScrollController controller)
    {
        _controller = controller;
        _snapping?.Kill();
        Place(0f);
    }

    /// <summary>A finger stops pages that are still moving.</summary>
    public void OnPotentialDrag(PointerData pointer)
    {
        if (_snapping is not { IsOver: false }) return;

        _snapping.Pause();
        // A touch that never becomes a drag gets no end event here, so OnUpdate watches for the
        // lift and lets the glide go on.
        _isHeld = true;
    }

    /// <summary>A second finger changes nothing.</summary>
    public void OnBeginDrag(PointerData pointer)
    {
        if (_dragged != DragTarget.None && pointer.Id != _draggedBy) return;

        var way = pointer.Position - pointer.PressPosition;
        // A mainly sideways movement is left alone: 30 across and 20 up is ignored.
        if (_controller is null || MathF.Abs(way.X) > MathF.Abs(way.Y)) return;

        var isBack = way.Y < 0f;
        var isAllowed = isBack ? _controller.AllowToScrollUp() : _controller.AllowToScrollDown();
        if (!isAllowed) return;

        // The offset stays as it is, so the drag takes over from where the glide was stopped.
        _snapping?.Kill();
        _draggedBy = pointer.Id;
        _dragged = isBack && _controller.IsTopPosition ? DragTarget.RefreshIndicator : DragTarget.Pages;
    }

    public void OnDrag(PointerData pointer)
    {
        if (pointer.Id != _draggedBy) return;

        if (_dragged == DragTarget.RefreshIndicator)
            _refreshIndicator.Pull(pointer.PressPosition.Y - pointer.Position.Y, _refreshThreshold);
        else if (_dragged == DragTarget.Pages) DragPages(pointer.Delta.Y);
    }

    public void OnEndDrag(PointerData pointer)
    {
        if (pointer.Id != _draggedBy) return;

        // A cancelled drag counts as no way at all, so the pages glide back and no refresh is
        // asked for.
        var (dragged, way) = (_dragged, pointer.IsCanceled ? 0f : pointer.Position.Y - pointer.PressPosition.Y);
        _dragged = DragTarget.None;
        if (dragged == DragTarget.RefreshIndicator) ReleaseRefreshIndicator(pulled: -way);
        else if (dragged == DragTarget.Pages) ReleasePages(way);
    }

    public void OnWheel(PointerData pointer)
    {
        if (pointer.WheelNotches.Y != 0f) StepByOne(isDown: pointer.WheelNotches.Y < 0f);
    }

    protected override void OnEnabled() => InputQueue.Current.KeyPressed += OnKeyPressed;

    protected override void OnUpdate()
    {
        if (!_isHeld || InputQueue.Current.Touches.Any(touch => !touch.IsOver)) return;

        _isHeld = false;
        if (_snapping is { IsOver: false }) _snapping.Play();
    }

    protected override void OnDisabled()
    {
        InputQueue.Current.KeyPressed -= OnKeyPressed;
        // The end of a drag may not arrive while disabled; a leftover target would turn other
        // fingers, wheel and keys away.
        _dragged = DragTarget.None;
    }

    /// <summary>
    /// Positions depend on the height, so they are computed anew with the same offset.
    /// </summary>
    protected override void OnRectSizeChanged() => Place(_offset);

    private void DragPages(float way)
    {
        // Past the last video the row follows at 0.35 of the finger's way: 100 up moves it 35.
        var isPastEnd = _controller!.IsBottomPosition && _offset >= 0f && way > 0f;
        var offset = _offset + way * (isPastEnd ? RESISTANCE : 1f);
        // Nothing stands above the first video, so the row can't be dragged below its rest
        // position there.
        Place(_controller.IsTopPosition ? MathF.Max(offset, 0f) : offset);
    }

    private void ReleasePages(float way)
    {
        // With the default threshold, a way of 7 steps and one of 6 doesn't. Snap follows in
        // either case, also when the step is refused.
        if (way > _scrollThreshold) StepDown();
        else if (way < -_scrollThreshold) StepUp();
        Snap();
    }

    private void ReleaseRefreshIndicator(float pulled)
    {
        _refreshIndicator.ResetToInitialPosition();
        if (pulled >= _refreshThreshold) OnRefreshDragPerformedEvent?.Invoke();
    }

    /// <summary>
    /// A key has no position, so the middle of the screen serves as one: the topmost object there
    /// must lead wheel input to this very view.
    /// </summary>
    private void OnKeyPressed(KeyDown key)
    {
        // Sheets and popups may lie above the videos.
        if (EventSystem.Current.HitsAt(Screen.SIZE / 2f) is not [var top, ..]
            || EventSystem.FindHandler<IWheelHandler>(top.SceneObject) != SceneObject) return;

        if (key.Key is SDL_Keycode.SDLK_DOWN or SDL_Keycode.SDLK_PAGEDOWN) StepByOne(isDown: true);
        else if (key.Key is SDL_Keycode.SDLK_UP or SDL_Keycode.SDLK_PAGEUP) StepByOne(isDown: false);
    }

    /// <summary>One video at a time, however fast the wheel turns.</summary>
    private void StepByOne(bool isDown)
    {
        // A step is refused until the glide of the last one is over, and during a drag.
        if (_controller is null || _snapping is { IsOver: false } || _dragged != DragTarget.None) return;

        if (isDown) StepDown();
        else StepUp();
        Snap();
    }

    private void StepDown()
    {
        if (_controller!.IsBottomPosition) OnScrolledNextOnBottom?.Invoke();
        else if (_controller.AllowToScrollDown())
        {
            _controller.StepDown();
            // The step shifts each view by one slot, and the offset makes up for it. At height
            // 1000 and offset 200 the next view stands at -800; after the step it has the visible
            // slot and the offset is -800, so nothing jumps. Listeners are told last, when index
            // and views agree.
            Place(_offset - Height);
            OnViewScrolledDownEvent?.Invoke();
        }
    }

    private void StepUp()
    {
        if (_controller!.IsTopPosition || !_controller.AllowToScrollUp()) return;

        _controller.StepUp();
        Place(_offset + Height);
        OnViewScrolledUpEvent?.Invoke();
    }

    private void Snap()
    {
        _snapping?.Kill();
        // Runs from the present offset to zero, which after a step brings the new video into
        // place.
        _snapping = Tween.To(() => _offset, Place, 0f, SNAP_DURATION).With(Ease.OutQuad).For(this).Play();
    }

    private void Place(float offset)
    {
        _offset = offset;
        // At offset 0 and height 1000 the slots stand at 1000, 0, -1000 and so on. Without a
        // controller the comparison with null is false and just the offset is kept.
        for (var slot = 0; slot < _controller?.VideoViews.Count; slot++)
            _controller.VideoViews[slot].Rect.AnchoredPosition = new Vector2(
                0f, (FeedScrollController.VISIBLE_POSITION - slot) * Height + offset);
    }
}
