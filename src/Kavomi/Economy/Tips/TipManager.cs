/*
 * Turns configured presets into live tips and runs them in sequence or all at once. A displayed
 * page or a request by id fills one of two lists through Prepare; Run activates a tip, and End
 * records its outcome and lets a sequence go on. The tips look up their targets here too, among
 * the controls that have registered themselves.
 */
using System.Diagnostics.CodeAnalysis;
using Navigation.Args;
using Navigation.Core;
using TipsManagment.Args;
using UIManaging.Pages.LevelEditor;

namespace TipsManagment;

/// <summary>Shows the tips of a page or of an id, and remembers which the user has finished with.</summary>
public sealed class TipManager : ITipTargetsProvider, ILevelEditorTips
{
    private readonly PageManager _pageManager;
    private readonly TutorialConfig _config;
    private readonly TutorialProgress _progress = new();
    private readonly List<BaseTip> _pageTips = [];
    private readonly List<BaseTip> _directTips = [];
    private readonly HashSet<TipId> _dismissedInThisRun = [];
    private readonly List<ITipTarget> _targets = [];

    private RectTransform? _hintHolder;

    public TipManager(PageManager pageManager, TutorialConfig config)
    {
        (_pageManager, _config) = (pageManager, config);
        // Loaded before the first page can arrive, since the filter for finished tips reads it.
        _progress.Load();
        pageManager.PageDisplayed += OnPageDisplayed;
    }

    /// <summary>Where several controls have the id, as those beside each video of the feed, only one in view counts.</summary>
    public bool TryGetTarget(TipId id, [NotNullWhen(true)] out ITipTarget? target)
    {
        // A single registered target is returned even when out of view, so a tip can wait for it;
        // of several, the first in view is taken, or none.
        var targets = _targets.FindAll(target => target.Id == id);
        target = targets is [var only] ? only : targets.Find(target => target.TargetTransform.IsInView());
        return target is not null;
    }

    public void AddTarget(TipId id, ITipTarget target) => _targets.Add(target);

    public void RemoveTarget(TipId id, ITipTarget? target = null) =>
        _targets.RemoveAll(known => known.Id == id && (target is null || known == target));

    public void SetHintHolder(RectTransform holderTransform) => _hintHolder = holderTransform;

    /// <summary>
    /// An id without presets counts as done, as TrueForAll is true for an empty list.
    /// </summary>
    public bool AreDirectTipsDone(TipId tipId) => _config.GetDirectTips(tipId).TrueForAll(IsDone);

    /// <summary>Also when they are done.</summary>
    public void ShowTipsById(TipId id)
    {
        Prepare(_config.GetDirectTips(id), TipType.Direct, _directTips);
        RunFirst(_directTips);
    }

    public void ShowTipsByPageId(PageId pageId, TipType pageType)
    {
        Prepare(_config.GetPageTips(pageId).Where(preset => !IsDone(preset)), TipType.Page, _pageTips);
        // The loop runs over a copy because a tip that ends removes itself from the list.
        if (pageType != TipType.PageParallel) RunFirst(_pageTips);
        else foreach (var tip in _pageTips.ToArray()) Run(tip, () => _pageTips.Remove(tip));
    }

    void ILevelEditorTips.ShowLevelEditorTips() => ShowTipsByPageId(PageId.LevelEditor, TipType.PageParallel);

    private void OnPageDisplayed(PageData page)
    {
        if (page.PageArgs is { ShowHintsOnDisplay: true }) ShowTipsByPageId(page.PageId, TipType.Page);
    }

    private bool IsDone(TipPreset preset) =>
        _progress.GetItem((long)preset.Settings.Id).Done || _dismissedInThisRun.Contains(preset.Settings.Id);

    private void Prepare(IEnumerable<TipPreset> presets, TipType type, List<BaseTip> tips)
    {
        // Discarding raises neither event, so a replaced tip is not counted as dismissed and its
        // sequence does not continue.
        foreach (var old in tips.Where(tip => tip != null)) old.Discard();
        tips.Clear();
        // With no page the list stays empty, and running it does nothing.
        if (_pageManager.CurrentPage == null) return;

        foreach (var preset in presets.OrderBy(preset => preset.Settings.HintSequenceOrder))
        {
            var tip = preset.TipPrefab.Copy(_hintHolder).GetComponent<BaseTip>()!;
            tips.Add(tip);
            tip.Init(new TipArgs(preset, type, _pageManager.CurrentPage.Transform, this));
            tip.SceneObject.SetActive(false);
        }
    }

    /// <summary>
    /// Each tip starts only once the one before it has ended, by completion or by dismissal.
    /// </summary>
    private void RunFirst(List<BaseTip> tips)
    {
        if (tips is not [var tip, ..]) return;

        Run(tip, () =>
        {
            tips.Remove(tip);
            RunFirst(tips);
        });
    }

    private async void Run(BaseTip tip, Action onEnded)
    {
        // Subscribed before the activation, so that no outcome can be missed.
        tip.TipDone += _ => End(tip, isDone: true, onEnded);
        tip.TipIgnored += _ => End(tip, isDone: false, onEnded);
        await tip.Activate();
    }

    /// <summary>
    /// The next tip is started before this outcome is saved. Id and PromptAgain can still be read
    /// after the discard, as they come from the tip's arguments.
    /// </summary>
    private void End(BaseTip tip, bool isDone, Action onEnded)
    {
        tip.Discard();
        onEnded();

        if (isDone) _progress.MarkTipAsDone((long)tip.Id);
        else CountDismissal(tip);
        _progress.Save();
    }

    private void CountDismissal(BaseTip tip)
    {
        // Keeps the tip from its page until the app restarts, even if it may be prompted again
        // later; a request by id still shows it.
        _dismissedInThisRun.Add(tip.Id);
        if (tip.PromptAgain < 0) return;

        _progress.MarkTipAsIgnored((long)tip.Id);
        // With PromptAgain 3 the third dismissal makes the tip done, with 0 the first one does.
        if (_progress.GetItem((long)tip.Id).IgnoreCount >= tip.PromptAgain) _progress.MarkTipAsDone((long)tip.Id);
    }
}
