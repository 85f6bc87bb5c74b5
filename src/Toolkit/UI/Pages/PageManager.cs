using Modules.Amplitude;
using Navigation.Args;

namespace Navigation.Core;

/// <summary>Leads from page to page, and back. Every page is opened through it.</summary>
public sealed class PageManager : Component, IUserDataOwner
{
    [Expected] private PageInfo[] _pageInfo = [];

    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private readonly List<Page> _loadedPages = [];
    private readonly PageNavigationHistory _pageHistory = new();
    private PageData? _currentPageData;
    private Switch? _switch;
    private Func<PageId, PageArgs> _chooseWayOut = null!;

    /// <summary>Tells the page that is left, if any, and the one to come. Nothing has been hidden or shown yet.</summary>
    public event Action<PageId?, PageData>? PageSwitchingBegan;

    public event Action<PageData>? PageDisplayed;

    /// <summary>A page broke off while it was being filled. The user is about to be led back.</summary>
    public event Action? OpeningFailed;

    public event Action<bool>? ApplicationFocus;

    public Page? CurrentPage { get; private set; }

    /// <summary>While a page is on its way, user input that would open another is ignored.</summary>
    public bool IsChangingPage => _switch is not null || PageScenes.IsLoading;

    public bool KeepsScreenFree => CurrentPage != null && CurrentPage.KeepsScreenFree;

    public bool HoldsUnsavedWork => CurrentPage != null && CurrentPage.IsDisplayed
        && (CurrentPage.HoldsUnsavedWork || _currentPageData?.PageArgs is { ReturnsToOpener: true });

    private static PageSceneLoader PageScenes => World.Current.Get<PageSceneLoader>();

    /// <param name="chooseWayOut">Where the user gets when a page has broken off and there is none to go back to.</param>
    public void Init(Func<PageId, PageArgs> chooseWayOut)
    {
        _chooseWayOut = chooseWayOut;
        new GarbageManager(this).Run();
    }

    /// <summary>Has the page built while the user waits for something else.</summary>
    public void Prepare(PageId pageId)
    {
        if (FindGroup(pageId) is { } group) PageScenes.Prepare(group.ScenePath);
    }

    public void MoveNext(PageArgs pageArgs, bool savePrevPageToHistory = true) =>
        MoveNext(pageArgs.TargetPage, pageArgs, savePrevPageToHistory);

    public void MoveNext(PageId pageId, PageArgs pageArgs, bool savePrevPageToHistory = true) =>
        MoveNext(pageId, pageArgs, new PageTransitionArgs { SaveCurrentPageToHistory = savePrevPageToHistory });

    public void MoveNext(PageArgs pageArgs, PageTransitionArgs transitionArgs) => MoveNext(pageArgs.TargetPage, pageArgs, transitionArgs);

    public void MoveNext(PageId pageId, PageArgs pageArgs, PageTransitionArgs transitionArgs)
    {
        if (IsLoadingGroup() || !pageArgs.ReturnsToOpener && IsKeptAtWork(pageId)) return;

        if (CurrentPage != null && _currentPageData is not null && transitionArgs.SaveCurrentPageToHistory)
            _pageHistory.Add(new PageData(CurrentPage.Id, transitionArgs.CurrentPageArgs ?? CurrentPage.GetBackToPageArgs()));

        MoveToPage(new PageData(WithFeedChosen(pageId), pageArgs), transitionArgs);
    }

    public void MoveBack() => MoveBack(PageTransitionArgs.Default());

    public void MoveBack(PageTransitionArgs transitionArgs)
    {
        if (!IsLoadingGroup()) ReturnTo(_pageHistory.Pop(), transitionArgs);
    }

    /// <summary>Returns to the last showing of a page and forgets all that came after it.</summary>
    public void MoveBackTo(PageId pageId, PageArgs? pageArgs = null)
    {
        if (IsLoadingGroup() || IsKeptAtWork(pageId)) return;

        pageId = WithFeedChosen(pageId);
        if (!_pageHistory.Contains(pageId))
            throw new InvalidOperationException($"Page navigation does not have {pageId} in navigation history");

        var entry = _pageHistory.Pop();
        while (entry.PageId != pageId) entry = _pageHistory.Pop();
        ReturnTo(pageArgs is null ? entry : new PageData(pageId, pageArgs), PageTransitionArgs.Default());
    }

    public void TryMoveBackTo(PageId pageId, PageArgs pageArgs)
    {
        if (HistoryContains(pageId)) MoveBackTo(pageId, pageArgs);
        else MoveNext(pageId, pageArgs, savePrevPageToHistory: false);
    }

    public bool HistoryContains(PageId pageId) => _pageHistory.Contains(WithFeedChosen(pageId));

    /// <summary>
    /// The answer tells later whether the user is still where he is now, and not on his way. The same page with other arguments is another
    /// place: it shows another challenge, say.
    /// </summary>
    public Func<bool> RememberPlace()
    {
        var (page, args) = (CurrentPage, _currentPageData?.PageArgs);
        return () => CurrentPage == page && _currentPageData?.PageArgs == args && !IsChangingPage;
    }

    public bool IsCurrentPage(PageId id) => CurrentPage != null && CurrentPage.Id == WithFeedChosen(id);

    public bool IsPreviousPage(PageId id) => _pageHistory.Peek().PageId == id;

    public PageArgs? GetLastArgsForPage(PageId targetPage) => _pageHistory.GetLastPageArgs(WithFeedChosen(targetPage));

    /// <summary>A page that its user has given up while it was opening may never tell that it is ready.</summary>
    public void StopWaitingFor(PageArgs pageArgs)
    {
        if (_switch is { } opening && opening.Target.PageArgs == pageArgs) EndSwitch(opening);
    }

    public void ClearUserData()
    {
        _pageHistory.Clear();
        UnsavedWork.Current.Release();
    }

    /// <summary>What is only half filled can't be used: the page goes, and its user is led back, unless he has gone elsewhere.</summary>
    internal void GiveUp(Page page)
    {
        var isOpening = _switch?.Page == page;
        var args = isOpening ? _switch!.Target.PageArgs : _currentPageData?.PageArgs;
        var isWanted = isOpening || _switch is null && CurrentPage == page;
        if (isOpening) _switch = null;
        if (page.IsDisplayed) page.Hide();
        if (!isWanted) return;

        // The page before is hidden already. A flow that took it for the one on the screen would leave its user without any.
        if (CurrentPage != null && !CurrentPage.IsDisplayed) (CurrentPage, _currentPageData) = (null, null);

        var isStillThere = RememberPlace();
        World.Current.MainThread.Post(() =>
        {
            if (IsDestroyed || !isStillThere()) return;

            Guarded.RunAll(OpeningFailed);
            LeadBack(page.Id, args);
        });
    }

    protected override void OnCreated() => UnsavedWork.Current.Follow(this);

    protected override void OnApplicationFocus(bool hasFocus) => ApplicationFocus?.Invoke(hasFocus);

    private PageId WithFeedChosen(PageId pageId) =>
        pageId == PageId.Feed && _amplitudeManager.IsGamifiedFeedEnabled() ? PageId.GamifiedFeed : pageId;

    /// <summary>The two feeds are one page, which goes by the name of the one that this user gets.</summary>
    private PageInfo? FindGroup(PageId pageId) =>
        Array.Find(_pageInfo, info => info.Holds(pageId == PageId.GamifiedFeed ? PageId.Feed : pageId));

    /// <summary>
    /// A move that is asked for meanwhile is dropped, before it has changed the history. So is one that comes too late: the program
    /// has begun anew.
    /// </summary>
    private bool IsLoadingGroup()
    {
        if (IsDestroyed) return true;
        if (PageScenes.IsLoading) Log.Warning("Already loading another scene. Attempt to change the page ignored.");
        return PageScenes.IsLoading;
    }

    private bool IsKeptAtWork(PageId target)
    {
        if (UnsavedWork.Current.AllowsLeaving) return false;

        Log.Info($"{target} does not open: {CurrentPage!.Id} holds unsaved work.");
        return true;
    }

    private void ReturnTo(PageData entry, PageTransitionArgs transitionArgs)
    {
        if (entry.PageArgs is not null) entry.PageArgs.Backed = true;
        MoveToPage(entry, transitionArgs);
    }

    private void MoveToPage(PageData target, PageTransitionArgs transitionArgs)
    {
        if (_loadedPages.Exists(page => page.Id == target.PageId))
        {
            SwitchPage(target, transitionArgs);
            return;
        }

        if (FindGroup(target.PageId) is not { } group)
        {
            Log.Error($"No scene holds the page {target.PageId}.");
            return;
        }

        foreach (var page in _loadedPages) Guarded.Run(page, static page => page.CleanUp());
        _loadedPages.Clear();
        PageScenes.LoadSceneIfNeeded(group.ScenePath, () =>
        {
            TakePages(group.ScenePath);
            SwitchPage(target, transitionArgs);
        }, !group.LoadSceneSynchronously, () => transitionArgs.HidePreviousPageOnOpen && _switch?.Target == target);
    }

    private void TakePages(string scenePath)
    {
        var scene = World.Current.Scenes.All.First(scene => scene.Path.Equals(scenePath, StringComparison.OrdinalIgnoreCase));
        _loadedPages.Clear();
        _loadedPages.AddRange(scene.Find<ScenePagesRegister>()!.Pages);
        foreach (var page in _loadedPages)
        {
            page.Init(this);
            page.SceneObject.SetActive(false);
        }
    }

    private void SwitchPage(PageData target, PageTransitionArgs transitionArgs)
    {
        var next = _loadedPages.Find(page => page.Id == target.PageId)!;
        var current = new Switch(next, target, transitionArgs);
        _switch = current;
        Guarded.Run(() => PageSwitchingBegan?.Invoke(CurrentPage != null ? CurrentPage.Id : null, target));
        Guarded.RunAll(transitionArgs.TransitionStartedCallback);
        if (!next.CheckArgs(target.PageArgs))
        {
            Log.Error($"The page {target.PageId} cannot be opened with {target.PageArgs?.GetType().Name ?? "nothing"}.");
            EndSwitch(current);
            return;
        }

        if (!transitionArgs.HidePreviousPageOnOpen) HideCurrentPage(next);
        try
        {
            next.Display(target.PageArgs, () => OnDisplayed(current), () => EndSwitch(current));
        }
        catch (Exception exception)
        {
            Log.Exception(exception, next);
            GiveUp(next);
        }
    }

    private void LeadBack(PageId failed, PageArgs? args)
    {
        if (args?.WayBack is { } wayBack) wayBack();
        else if (!_pageHistory.IsEmpty()) MoveBack();
        else if (_chooseWayOut(failed) is var other && other.TargetPage != failed) MoveNext(other, savePrevPageToHistory: false);
    }

    private void OnDisplayed(Switch finished)
    {
        if (_switch != finished)
        {
            HideOvertaken(finished.Page);
            return;
        }

        if (finished.Transition is { HidePreviousPageOnOpen: true, LeavePreviousPageOpenOnTransitionFinished: false })
            HideCurrentPage(finished.Page);
        (CurrentPage, _currentPageData) = (finished.Page, finished.Target);
        _switch = null;
        Guarded.RunAll(PageDisplayed, finished.Target);
        Guarded.RunAll(finished.Transition.TransitionFinishedCallback);
    }

    /// <summary>The user has moved on before this page was ready; it must not stay above the one that he chose.</summary>
    private void HideOvertaken(Page page)
    {
        if (page != null && page != CurrentPage && page != _switch?.Page && page.IsDisplayed) page.Hide();
    }

    private void HideCurrentPage(Page next)
    {
        if (CurrentPage != null && CurrentPage != next && CurrentPage.IsDisplayed) CurrentPage.Hide();
    }

    private void EndSwitch(Switch ended)
    {
        if (_switch == ended) _switch = null;
    }

    private sealed class Switch(Page page, PageData target, PageTransitionArgs transition)
    {
        public Page Page => page;

        public PageData Target => target;

        public PageTransitionArgs Transition => transition;
    }
}
