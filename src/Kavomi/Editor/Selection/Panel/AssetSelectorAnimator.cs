/*
 * Animates the selector panel between a low strip and a tall grid. Expanding and shrinking set
 * _form and go through Resize, which moves the height and, through MoveHeader, the header.
 * MoveHeader works out from the flags what the header should show, and LayOutHeader places its
 * parts for any state in between, kept in _shown. Not-found view and scrollers are faded
 * separately. SetShrinkedAndExpandedSizes has to come before the first shrinking, which would
 * otherwise head for height 0.
 */
using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Moves the selector panel between its strip and its grid, and keeps search field, tabs and buttons in step.</summary>
public sealed class AssetSelectorAnimator : Component
{
    private const double MOVE_SECONDS = 0.25;
    private const double FADE_SECONDS = 0.15;
    private const float EXPANDED_HEIGHT = 1400;

    [Expected] private RectTransform _animationTarget = null!;
    [Expected] private CanvasGroup _searchLine = null!;
    [Expected] private CanvasGroup _categoryPanel = null!;
    [Expected] private CanvasGroup _cancelChangesButton = null!;
    [Expected] private RectTransform _body = null!;
    [Expected] private ExpandSelectionViewButton _expandButton = null!;
    [Expected] private CanvasGroup _notFoundView = null!;
    [Expected] private Label _notFoundText = null!;
    [Expected] private CanvasGroup _collapsedScrollerCanvasGroup = null!;
    [Expected] private CanvasGroup _expandedScrollerCanvasGroup = null!;

    /// <summary>Of a line of the header, and of the square buttons in it.</summary>
    [Expected] private float _lineHeight;

    /// <summary>Above the first line.</summary>
    [Expected] private float _headerTop;
    [Expected] private float _edge;

    /// <summary>
    /// Starts as Shrinked, the first value. The two resting states are set only when a resize
    /// completes.
    /// </summary>
    private Form _form;
    private float _shrinkedHeight;
    private bool _isCategoryTabExpanded = true;
    private bool _isCancelButtonExpanded;

    /// <summary>How far search field (X), tabs (Y) and revert button (Z) are shown, each from 0 to 1.</summary>
    private Vector3 _shown = Vector3.UnitY;
    private Motion? _resizing;
    private Motion? _headerMotion;

    public event Action? OnShrinkAnimationStartedEvent;

    public event Action? OnShrinkAnimationCompletedEvent;

    public event Action? OnExpandAnimationStartedEvent;

    public event Action? OnExpandAnimationCompletedEvent;

    private enum Form
    {
        Shrinked,
        Shrinking,
        Expanded,
        Expanding,
    }

    public bool IsExpanded => _form == Form.Expanded;

    public bool IsExpanding => _form == Form.Expanding;

    public bool IsShrinking => _form == Form.Shrinking;

    /// <summary>The header jumps to its states.</summary>
    public bool AlwaysInstantAnimations { get; set; }

    /// <summary>
    /// Has no effect on the header until something moves it next, such as expanding.
    /// </summary>
    public bool SearchPanelEnabled { get; set; }

    private bool IsTall => IsExpanded || IsExpanding;

    public void SetShrinkedAndExpandedSizes(float shrinkSize)
    {
        _shrinkedHeight = shrinkSize;
        // Sets the height directly, without a motion or an event.
        _animationTarget.SetHeight(_form == Form.Shrinked ? shrinkSize : EXPANDED_HEIGHT);
    }

    public void PlayExpandAnimation(bool instant = false)
    {
        // Set before Resize, because MoveHeader reads it through IsTall to decide on the search
        // field.
        _form = Form.Expanding;
        Resize(EXPANDED_HEIGHT, instant, Form.Expanded, () => OnExpandAnimationCompletedEvent?.Invoke());
        // Raised after Resize returns, so with instant the motion has been completed by then.
        OnExpandAnimationStartedEvent?.Invoke();
    }

    public void PlayShrinkAnimation(bool instant = false)
    {
        _form = Form.Shrinking;
        Resize(_shrinkedHeight, instant, Form.Shrinked, () => OnShrinkAnimationCompletedEvent?.Invoke());
        OnShrinkAnimationStartedEvent?.Invoke();
    }

    public void ChangeRevertButtonState(bool state)
    {
        // A repeated state would only restart the header's motion.
        if (_isCancelButtonExpanded == state) return;

        _isCancelButtonExpanded = state;
        MoveHeader(instant: false);
    }

    /// <summary>The search field takes the place of hidden tabs.</summary>
    public void PlayCategoryTabState(bool state)
    {
        _isCategoryTabExpanded = state;
        MoveHeader(instant: false);
    }

    public void PlayNotFoundScreenState(bool state, string message, bool instant = false)
    {
        // The old message stays while the view fades out, so the text doesn't change before the
        // user's eyes.
        if (state) _notFoundText.Text = message;
        Fade(_notFoundView, state, instant);
    }

    public void PlayScrollersVisibilityState(bool isExpanded)
    {
        // The two scrollers cross-fade, and touches pass to the new one at once.
        Fade(_expandedScrollerCanvasGroup, isExpanded, instant: false);
        Fade(_collapsedScrollerCanvasGroup, !isExpanded, instant: false);
    }

    private static void Show(CanvasGroup group, float amount, Padding margin)
    {
        group.Alpha = amount;
        // During a motion, a part takes touches only once it is more than half shown.
        group.BlocksTouches = group.Interactable = amount > 0.5f;
        var rect = group.SceneObject.Rect!;
        // Both vertical offsets count downwards from the top, so this needs a rect anchored to the
        // upper edge. Bottom is the distance of the lower edge from there, not from the panel's
        // bottom.
        rect.OffsetMin = new Vector2(margin.Left, -margin.Bottom);
        rect.OffsetMax = new Vector2(-margin.Right, -margin.Top);
    }

    private void Fade(CanvasGroup group, bool isShown, bool instant)
    {
        // An earlier fade would keep changing the alpha that is set here.
        MotionRunner.KillAllOf(group);
        group.BlocksTouches = group.Interactable = isShown;
        if (instant || AlwaysInstantAnimations) group.Alpha = isShown ? 1 : 0;
        else group.FadeTo(isShown ? 1 : 0, FADE_SECONDS).InRealTime().Play();
    }

    private void Resize(float height, bool instant, Form goal, Action onCompleted)
    {
        MoveHeader(instant);
        // Stops a resize in the other direction before its completion can set the wrong form.
        _resizing?.Kill();
        _resizing = Move(Tween.To(() => _animationTarget.Height, _animationTarget.SetHeight, height, MOVE_SECONDS)).OnComplete(() =>
        {
            _form = goal;
            onCompleted();
        });
        // Completing goes the way of a normal end, so form and event are handled in one place.
        if (instant) _resizing.Complete();
    }

    private void MoveHeader(bool instant)
    {
        // Hidden tabs bring up the search field in any form, even when SearchPanelEnabled is
        // false; beside the tabs it needs both that flag and a tall panel.
        var showsSearch = !_isCategoryTabExpanded || SearchPanelEnabled && IsTall;
        var goal = new Vector3(showsSearch ? 1 : 0, _isCategoryTabExpanded ? 1 : 0, _isCancelButtonExpanded ? 1 : 0);
        // The magnifier shows only while a search field is available but not yet visible.
        _expandButton.Show(IsTall, useSearchIcon: SearchPanelEnabled && !showsSearch);
        _headerMotion?.Kill();
        // The motion sets out from _shown, so a header interrupted halfway goes on from where it
        // stands.
        if (instant || AlwaysInstantAnimations) LayOutHeader(goal);
        else _headerMotion = Move(Tween.To(() => _shown, LayOutHeader, goal, MOVE_SECONDS));
    }

    private Motion Move(Motion motion) => motion.With(Ease.InOutQuad).For(this).InRealTime().Play();

    /// <summary>The search field stands above the tabs; the revert button keeps to the tabs while there are any.</summary>
    private void LayOutHeader(Vector3 shown)
    {
        _shown = shown;
        var (search, tabs, revert) = (shown.X, shown.Y, shown.Z);
        // The product moves the tabs down only if both lines show. With a top of 20 and lines of
        // 100 it gives 120 for both, and 20 if either is hidden.
        var tabsTop = _headerTop + search * tabs * _lineHeight;
        var width = _animationTarget.Width;
        // Leaves a button's width free on the right, and on the left only as the revert button
        // shows without tabs.
        Show(_searchLine, search, Line(_headerTop, _edge + revert * (1 - tabs) * _lineHeight, _edge + _lineHeight));
        // Once the search field has its own line above, the tabs no longer need the free space on
        // the right.
        Show(_categoryPanel, tabs, Line(tabsTop, revert * (_edge + _lineHeight), (1 - search) * (_edge + _lineHeight)));
        // The right margin leaves exactly _lineHeight of width, which makes the button square.
        Show(_cancelChangesButton, revert, Line(tabsTop, _edge, width - _edge - _lineHeight));
        // The content begins below the last header line: with tabs at 120 and lines of 100, at
        // -220.
        _body.OffsetMax = _body.OffsetMax with { Y = -tabsTop - _lineHeight };
    }

    private Padding Line(float top, float left, float right) => new(left, top, right, top + _lineHeight);
}

/// <summary>Unfolds and folds the panel. It shows a magnifier while unfolding is the way to the search field.</summary>
public sealed class ExpandSelectionViewButton : Component
{
    private const double FLIP_SECONDS = 0.25;

    [Expected] private Icon _searchIcon = null!;
    [Expected] private Icon _expandIcon = null!;

    [Expected] public Button Button { get; private set; } = null!;

    /// <summary>
    /// Called at each header move. The arrow turns even while hidden, so it points the right way
    /// when it replaces the magnifier.
    /// </summary>
    public void Show(bool isExpanded, bool useSearchIcon)
    {
        _searchIcon.SceneObject.SetActive(useSearchIcon);
        _expandIcon.SceneObject.SetActive(!useSearchIcon);
        // Keeps an unfinished turn from pulling against the new one.
        MotionRunner.KillAllOf(_expandIcon.Transform);
        _expandIcon.Transform.TurnTo(new Vector3(0, 0, isExpanded ? 180 : 0), FLIP_SECONDS).With(Ease.InOutQuad).InRealTime().Play();
    }
}
