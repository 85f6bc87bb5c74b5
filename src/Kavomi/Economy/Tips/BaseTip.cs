using System.Collections;
using System.Numerics;
using Engine.Input;
using Ravura.Results;
using TipsManagment.Args;
using UIManaging.PopupSystem;

namespace TipsManagment;

/// <summary>
/// Finds its target, waits until that can be seen, and shows until it is completed or dismissed. It only watches touches.
/// </summary>
public abstract class BaseTip : Component
{
    private const double SEARCH_SECONDS = 0.25;

    [Inject] private PopupManager _popupManager = null!;

    private bool _isDiscarded;

    public event Action<BaseTip>? TipDone;

    public event Action<BaseTip>? TipIgnored;

    public TipId Id => Args.Id;

    public TipType CurrentType => Args.Type;

    public int PromptAgain => Args.PromptAgain;

    public bool IsShown { get; private set; }

    public RectTransform? TargetTransform { get; protected set; }

    protected TipArgs Args { get; private set; } = null!;

    protected RectTransform RTransform => (RectTransform)Transform;

    /// <summary>Made for each showing; true means completed.</summary>
    protected TaskCompletionSource<bool>? TaskSource { get; private set; }

    /// <summary>The tip or its page is no more; it neither shows nor reports then.</summary>
    protected bool IsGone => _isDiscarded || IsDestroyed || Args.PageTransform == null;

    public virtual void Init(TipArgs args) => Args = args;

    public virtual async Task Activate()
    {
        while (!IsGone && (TargetTransform = FindTargetTransform()) == null) await WaitFor(Wait.RealSeconds(SEARCH_SECONDS));
    }

    public void Dismiss() => TaskSource?.TrySetResult(false);

    public void Discard()
    {
        _isDiscarded = true;
        SceneObject.Destroy();
    }

    protected override void OnUpdate()
    {
        if (!IsShown) return;

        if (IsGone || !Args.PageTransform.SceneObject.IsActiveInHierarchy) Dismiss();
        else if (!_popupManager.IsPageCovered) CheckClickPosition(); // a tap on a popup above it says nothing about the tip
    }

    protected override void OnLateUpdate()
    {
        if (IsShown && !IsGone) PositionateTip();
    }

    protected async void StartTip()
    {
        await WaitFor(Wait.RealSeconds(Args.TriggerWaitTime / 1000.0));
        await WaitFor(Wait.Until(() => IsGone || (IsTargetInView() && !_popupManager.IsAnyPopupOpen())));
        if (!IsGone) Show();
    }

    protected virtual async void Show()
    {
        var source = TaskSource = new TaskCompletionSource<bool>();
        IsShown = true;
        SceneObject.SetActive(true);
        PositionateTip();

        var end = Args.Duration > 0 ? Time.UnscaledNow + Args.Duration / 1000.0 : double.PositiveInfinity;
        await WaitFor(Wait.Until(() => source.Task.IsCompleted || IsGone || Time.UnscaledNow >= end));
        if (!_isDiscarded && !IsDestroyed) Hide();
    }

    /// <summary>A tip that was completed counts also when that has led away from its page.</summary>
    protected virtual void Hide()
    {
        IsShown = false;
        SceneObject.SetActive(false);
        if (TaskSource?.Task is { IsCompleted: true, Result: true }) RaiseTipDone();
        else if (!IsGone) TipIgnored?.Invoke(this);
    }

    protected void RaiseTipDone() => TipDone?.Invoke(this);

    protected virtual void PositionateTip() { }

    protected virtual void CheckClickPosition()
    {
        if (InputQueue.Current.Touches is [{ IsOver: false } touch, ..] && !ClickOnTarget(touch.Position)) Dismiss();
    }

    protected virtual bool ClickOnTarget(Vector2 clickPosition) =>
        TargetTransform != null && TargetTransform.GetWorldRect().Contains(clickPosition);

    protected virtual bool TargetOnScreen() => TargetTransform.IsInView();

    /// <summary>A waiting tip is inactive, and cannot run routines itself.</summary>
    private static Routine WaitFor(Wait wait)
    {
        return RoutineSource.Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return wait;
        }
    }

    protected virtual void OnTargetChanged() { }

    /// <summary>Of several controls with the tip's id, another one may have come into view since.</summary>
    private bool IsTargetInView()
    {
        if (!TargetOnScreen() && FindTargetTransform() is { } other && other != TargetTransform)
        {
            TargetTransform = other;
            OnTargetChanged();
        }

        return TargetOnScreen();
    }

    private RectTransform? FindTargetTransform()
    {
        if (Args.Target is { } registered) return registered.TargetTransform;

        var path = Args.TargetElementName;
        var slash = path.LastIndexOf('/');
        var parent = slash < 1 ? Args.PageTransform : Args.PageTransform.Find(path[..slash]);
        return parent?.Children.Where(child => child.SceneObject.Name == path[(slash + 1)..])
            .ElementAtOrDefault(Args.ItemIndex) as RectTransform;
    }
}
