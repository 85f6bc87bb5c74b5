using Common;
using Extensions;
using Navigation.Core;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.PopupSystem;

/// <summary>Shows every popup of the program, keeps them for the next time, and lets some wait for their turn.</summary>
public sealed class PopupManager : Component, IUserDataOwner
{
    private const int POOL_LIMIT = 3;
    private const double HASTY_TAP_SECONDS = 0.25;

    [Expected] private PopupFactory _factory = null!;
    [Expected] private Canvas _canvas = null!;

    private readonly List<BasePopup> _popupsPool = [];
    private readonly List<BasePopup> _openedPopups = [];
    private readonly List<RectTransform> _popupParentsByType = [];
    private readonly Queue<(PopupConfiguration Configuration, RectTransform? Parent)> _popupQueue = new();

    private long _lastCoveredFrame = -1;

    public event Action<PopupType>? PopupShown;

    public event Action<PopupType>? PopupHidden;

    /// <summary>Small panels that only stand beside the page don't count.</summary>
    public bool IsPageCovered => _openedPopups.Exists(popup => popup.CoversPage);

    public bool IsPageHidden => _openedPopups.Exists(popup => popup.HidesPage);

    private bool CanShowQueued => UnsavedWork.Current.AllowsInterruptions && _openedPopups.TrueForAll(popup => popup.NonBlockingQueue);

    /// <summary>Makes a popup ready; <see cref="ShowPopup"/> with its type then shows it.</summary>
    public void SetupPopup(PopupConfiguration popupConfiguration, RectTransform? popupParent = null)
    {
        if (IsDestroyed) return; // the program has begun anew

        var type = popupConfiguration.PopupType;
        var pooled = _popupsPool.FindAll(popup => popup.Type == type);
        var popup = pooled.Find(popup => !popup.IsTaken)
            ?? (pooled.Count < POOL_LIMIT ? CreatePopup(popupConfiguration, popupParent) : TakeOver(pooled[^1]));
        popup.Configure(popupConfiguration);
        _canvas.OverridesSorting = true;
        _canvas.SortingOrder = Constants.POPUPS_SORTING_LAYER;
    }

    /// <summary>
    /// Comes before a popup that covers the page: which of the two kinds was shown first in this run must not hide it. On top
    /// puts it also before those that only stand beside the page.
    /// </summary>
    public void ShowPopup(PopupType popupType, bool onTop = false)
    {
        if (IsDestroyed) return;

        var popup = _popupsPool.Find(popup => popup.Type == popupType && !popup.IsTaken)
            ?? throw new InvalidOperationException("Popup should be setuped before show");
        BringForward(popup, onTop);
        popup.Hidden += OnPopupHidden;
        popup.Show();
        if (popup.CoversPage) EventSystem.Current.IgnorePresses(HASTY_TAP_SECONDS);
        _openedPopups.Add(popup);
        PopupShown?.Invoke(popupType);
        popup.HideIfAskedEarly();
    }

    public void ShowPopup(PopupConfiguration configuration, bool onTop = false)
    {
        if (_openedPopups.Find(popup => popup.TakesOver(configuration)) is { } shown)
        {
            BringForward(shown, onTop);
            return;
        }

        SetupPopup(configuration);
        ShowPopup(configuration.PopupType, onTop);
    }

    /// <summary>Covers the page with a title and a wheel until the work has ended, in whatever way, or the user no longer waits.</summary>
    /// <param name="title">Says what is being done.</param>
    /// <param name="work">
    /// Its token is cancelled when the user no longer waits. What only fetches something ends with it; a deed goes on, and whoever asked
    /// for it tells how it has ended.
    /// </param>
    /// <param name="onTop">Comes before what only stands beside the page.</param>
    public async Task<T> ShowLoadingWhile<T>(string title, Func<CancellationToken, Task<T>> work, bool onTop = false)
    {
        var waiting = new LatestAttempt();
        var token = waiting.Begin();
        ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = title, OnClose = _ => waiting.Cancel() }, onTop);
        try
        {
            return await work(token);
        }
        finally
        {
            // Who has left may be waiting for something else by now.
            if (!token.IsCancellationRequested) ClosePopupByType(PopupType.Loading);
        }
    }

    /// <summary>
    /// For what the user has not just asked for: shows the popup when it disturbs neither another one nor unsaved work, in the order of
    /// asking.
    /// </summary>
    public void PushPopupToQueue(PopupConfiguration popupConfiguration, RectTransform? popupParent = null)
    {
        _popupQueue.Enqueue((popupConfiguration, popupParent));
        ShowNextQueued();
    }

    public void CloseAllPopups()
    {
        foreach (var popup in _openedPopups.ToArray()) popup.Hide();
    }

    /// <summary>One that still slides away has been closed before; a newer one of its kind may be open beside it.</summary>
    public void ClosePopupByType(PopupType popupType) =>
        _openedPopups.Find(popup => popup.Type == popupType && !popup.IsLeaving)?.Hide();

    /// <summary>
    /// Gives the back key to the popup that covers the page, if there is one. One that has only just gone was in sight when the key was
    /// pressed: the last frame may have been a long one.
    /// </summary>
    public bool GoBack()
    {
        if (_openedPopups.FindLast(popup => popup.CoversPage) is not { } popup)
            return World.Current.Clock.FrameCount <= _lastCoveredFrame + 1;

        popup.GoBack();
        return true;
    }

    /// <summary>
    /// For the Enter key, which cannot choose among several answers. Whoever else listens to it must still find the page covered, so this
    /// happens a little later.
    /// </summary>
    public void PressOnlyAnswer()
    {
        if (_openedPopups.FindLast(popup => popup.CoversPage)?.OnlyAnswer is { } answer) World.Current.MainThread.Post(answer.Click);
    }

    public bool IsAnyPopupOpen() => _openedPopups.Count > 0;

    public bool IsPopupOpen(PopupType popupType) => _openedPopups.Exists(popup => popup.Type == popupType);

    /// <summary>For screens that host a popup in their own layout, when they go.</summary>
    public void RemoveAllFromPool(PopupType popupType) => _popupsPool.RemoveAll(popup => popup.Type == popupType);

    /// <summary>What still waits was meant for the user who has gone.</summary>
    public void ClearUserData() => _popupQueue.Clear();

    protected override void OnCreated() => UnsavedWork.Current.Eased += ShowNextQueued;

    protected override void OnDestroyed()
    {
        UnsavedWork.Current.Eased -= ShowNextQueued;
        _openedPopups.Clear();
        _popupQueue.Clear();
    }

    private void BringForward(BasePopup popup, bool onTop)
    {
        if (onTop || IsPageCovered) popup.Transform.Parent!.SetAsLastSibling();
    }

    private void ShowNextQueued()
    {
        if (_popupQueue.Count == 0 || !CanShowQueued) return;

        // Nobody has asked for it while writing: Enter would send a text behind it, and the back key would only leave the field.
        EventSystem.Current.Select(null);
        var (configuration, parent) = _popupQueue.Dequeue();
        SetupPopup(configuration, parent);
        ShowPopup(configuration.PopupType, onTop: true);
    }

    private BasePopup CreatePopup(PopupConfiguration configuration, RectTransform? parent)
    {
        var container = parent ?? GetContainer(configuration.PopupType);
        var popup = _factory.CreatePopup(configuration, container);
        if (popup.SortOrder > 0)
        {
            var canvas = container.SceneObject.GetOrAddComponent<Canvas>();
            canvas.OverridesSorting = true;
            canvas.SortingOrder = popup.SortOrder + Constants.POPUPS_SORTING_LAYER;
        }

        popup.SilentHide();
        _popupsPool.Add(popup);
        return popup;
    }

    private RectTransform GetContainer(PopupType type)
    {
        var name = type.ToString();
        if (_popupParentsByType.Find(parent => parent.SceneObject.Name == name) is { } known) return known;

        var container = SceneObject.CreateRect(name, Transform).Rect!;
        container.Stretch();
        _popupParentsByType.Add(container);
        return container;
    }

    /// <summary>Too many of a kind are open: the newest one is used again.</summary>
    private BasePopup TakeOver(BasePopup popup)
    {
        popup.Hidden -= OnPopupHidden;
        _openedPopups.Remove(popup);
        popup.Abandon();
        return popup;
    }

    private void OnPopupHidden(BasePopup popup)
    {
        popup.Hidden -= OnPopupHidden;
        _openedPopups.Remove(popup);
        if (popup.CoversPage) _lastCoveredFrame = World.Current.Clock.FrameCount;
        PopupHidden?.Invoke(popup.Type);
        if (!_popupsPool.Contains(popup)) popup.SceneObject.Destroy();
        ShowNextQueued();
    }
}
