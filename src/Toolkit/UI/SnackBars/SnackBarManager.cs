/*
 * Turns a configuration into a bar and leads it through its life. Show takes a bar from the pool
 * or creates one, configures it and queues it; ShowNextIfReady moves the first permitted bar into
 * _currentSnackBar and plays its entrance; OnCurrentShown starts the timer; Disappear and
 * OnCurrentHidden take it out and call the next. _currentSnackBar stays set until the exit is
 * over, which keeps a second bar out. A hide request cuts this path short, or removes a bar that
 * still waits.
 */
using System.Collections;
using Common;
using Common.Pools;
using Engine.Documents;
using Engine.Input;
using Navigation.Core;
using UI.UIAnimators;

namespace UIManaging.SnackBarSystem;

/// <summary>Shows snack bars one at a time; a few can wait for their turn.</summary>
public sealed class SnackBarManager : Component, IUserDataOwner
{
    [Expected] private RectTransform _parent = null!;
    [Expected] private CanvasGroup _touches = null!;
    [Expected] private SequentialUiAnimationPlayer _animationPlayer = null!;
    [Expected] private MoveUiAnimator _moveUiAnimator = null!;
    [Expected] private ColorUiAnimator _colorAnimationPlayer = null!;
    [Expected] private Canvas _canvas = null!;
    [Optional] private float _showTimeInSeconds = 3f;
    [Optional] private int _queueLimit = 3;

    private readonly List<SnackBar> _queue = [];
    private readonly ManualPool<SnackBar> _pool = new(static bar =>
    {
        if (bar != null) bar.SceneObject.Destroy();
    });
    private SnackBar? _currentSnackBar;
    private Routine? _showingRoutine;

    /// <summary>Null when there is no bar of this kind, or the program has begun anew.</summary>
    public SnackBarToken? Show(SnackBarConfiguration configuration)
    {
        if (IsDestroyed) return null;

        var bar = _pool.Get(bar => bar.Type == configuration.Type) ?? Create(configuration.Type);
        if (bar is null) return null;

        bar.Configure(configuration);
        // Only bars that might be shown now count towards the limit; those held back by MayShow do
        // not. With a limit of 3 and three such bars waiting, the oldest gives way and the new one
        // makes three again.
        var waiting = _queue.FindAll(MayShow);
        if (waiting.Count >= _queueLimit)
        {
            _queue.Remove(waiting[0]);
            PutAway(waiting[0]);
        }

        _queue.Add(bar);
        ShowNextIfReady();
        return bar.Token;
    }

    /// <summary>One that is on its way out no longer counts: what it says can be asked for again.</summary>
    public bool IsShowing(SnackBarType type) =>
        _currentSnackBar is { State: not (SnackBarState.Disappearing or SnackBarState.Hidden) } bar && bar.Type == type;

    /// <summary>Somebody has just been told the same.</summary>
    public bool IsSaying(SnackBarConfiguration message) => IsShowing(message.Type) && _currentSnackBar!.Title == message.Title;

    public void PlayBlinking() => _colorAnimationPlayer.PlayBlinkAnimation();

    public void CancelAutoHiding()
    {
        _showingRoutine?.Stop();
        _showingRoutine = null;
    }

    /// <summary>Their buttons lead to pages that need a user.</summary>
    public void ClearUserData()
    {
        // A copy, since RequestHide takes the bar out of _queue through OnHideRequested. The
        // waiting ones go first, so that none of them can follow the current bar.
        foreach (var bar in _queue.ToArray()) bar.RequestHide();
        _currentSnackBar?.RequestHide();
    }

    protected override void OnCreated()
    {
        _canvas.OverridesSorting = true;
        _canvas.SortingOrder = Constants.SNACKBAR_SORTING_LAYER;
        UnsavedWork.Current.Eased += ShowNextIfReady;
    }

    protected override void OnDestroyed()
    {
        UnsavedWork.Current.Eased -= ShowNextIfReady;
        CancelAutoHiding();
        _animationPlayer.CancelCurrentAnimation();
        _queue.Clear();
        _pool.Clear();
    }

    /// <summary>Each kind has a template of its name, such as "FailSnackBar".</summary>
    private SnackBar? Create(SnackBarType type)
    {
        var templates = World.Current.Get<DocumentStore>();
        var name = $"{type}SnackBar";
        if (!templates.HasTemplate(name))
        {
            Log.Error($"SnackBar with {type} doesn't have a preset");
            return null;
        }

        var bar = templates.GetTemplate(name).Copy(_parent).GetComponent<SnackBar>()!;
        // Attached once per bar and not in Show, or a reused bar would call the handler several
        // times.
        bar.HideRequested += OnHideRequested;
        _pool.Add(bar, ready: false);
        return bar;
    }

    private void ShowNextIfReady()
    {
        // Bars that may not show yet are stepped over and keep their place, so a later one can
        // come first.
        if (_currentSnackBar is not null || _queue.Find(MayShow) is not { } next) return;

        _currentSnackBar = next;
        _queue.Remove(next);
        _moveUiAnimator.AnimationTarget = (RectTransform)_currentSnackBar.Transform;
        _colorAnimationPlayer.AnimationTarget = _currentSnackBar.GetComponentInChildren<Image>(true)!;
        _animationPlayer.PlayShowAnimation(OnCurrentShown);
        _currentSnackBar.OnAppearing();
    }

    private void OnCurrentShown()
    {
        _currentSnackBar!.OnShown();
        // The bar's own time wins over the common one, and it runs only once no finger is down.
        _showingRoutine = World.Current.Routines.Start(HideAfter(_currentSnackBar.Time ?? _showTimeInSeconds));

        IEnumerator HideAfter(float seconds)
        {
            // A finger that is down has pressed what lies below.
            while (InputQueue.Current.Touches.Count > 0) yield return Wait.Frames(1);

            _touches.BlocksTouches = true;
            yield return Wait.RealSeconds(seconds);
            Disappear();
        }
    }

    private void Disappear()
    {
        _touches.BlocksTouches = false; // a bar that glides over a button must not catch its tap
        _animationPlayer.PlayHideAnimation(OnCurrentHidden);
        _currentSnackBar!.OnDisappearing();
    }

    private void OnCurrentHidden()
    {
        PutAway(_currentSnackBar!);
        // Cleared only after PutAway, so a Show called from there just queues its bar.
        _currentSnackBar = null;
        ShowNextIfReady();
    }

    private void OnHideRequested(SnackBar bar)
    {
        if (bar == _currentSnackBar) ForceHideCurrent();
        else if (_queue.Remove(bar)) PutAway(bar);
    }

    private void ForceHideCurrent()
    {
        // In any other state the bar is already leaving, so a repeated request does nothing.
        switch (_currentSnackBar!.State)
        {
            case SnackBarState.Shown:
                // A timer left running would call Disappear again, on the next bar or on none.
                CancelAutoHiding();
                Disappear();
                break;
            case SnackBarState.Appearing:
                _animationPlayer.CancelCurrentAnimation();
                Disappear();
                break;
        }
    }

    /// <summary>
    /// LeadsElsewhere is asked first: a bar that is also advice still waits for
    /// AllowsInterruptions. Other advice passes at once.
    /// </summary>
    private static bool MayShow(SnackBar bar) =>
        bar.LeadsElsewhere ? UnsavedWork.Current.AllowsInterruptions : bar.IsAdvice || UnsavedWork.Current.AllowsMessages;

    /// <summary>
    /// OnHidden comes before MarkAsUsed, so that the bar is cleaned up before it is released for
    /// another request. It also runs for bars dropped from the queue without having been shown, so
    /// overrides have to cope with that.
    /// </summary>
    private static void PutAway(SnackBar bar)
    {
        bar.OnHidden();
        bar.MarkAsUsed();
    }
}
