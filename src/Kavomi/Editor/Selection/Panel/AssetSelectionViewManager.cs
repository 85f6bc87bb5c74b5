/*
 * Ties the selector panel to the data of an AssetSelectorsHolder. Initializing it shows the
 * selected tab, fills the tab bar and registers the back key; from then on tab changes go to the
 * holder. A tap outside and the back key both end in OnTapOutsideView, which folds an unfolded
 * panel and closes a folded one. Close cleans up the view, raises Closed and switches the object
 * off.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>
/// Opens the selector panel for a holder's selectors, and closes it at a tap outside or the back key. Each editor puts its own kind on
/// the template "AssetSelectionPanel".
/// </summary>
public abstract class AssetSelectionViewManager : BaseContextDataView<AssetSelectorsHolder>
{
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private readonly TapGestureRecognizer _outsideTap = new();

    public event Action? Opened;

    public event Action? Closed;

    public bool IsOpened => SceneObject.IsActiveInHierarchy;

    /// <summary>
    /// False keeps the panel open at taps and the back key, though it can still be folded by them.
    /// </summary>
    protected virtual bool CanClose => true;

    /// <summary>
    /// Looked up on first use and then kept; inactive children count, because the panel may be
    /// hidden at that time.
    /// </summary>
    protected AssetSelectorView AssetSelectorView => field ??= GetComponentInChildren<AssetSelectorView>(includeInactive: true)!;

    private TabsManagerView SelectorTabs => field ??= GetComponentInChildren<TabsManagerView>(includeInactive: true)!;

    public void SetSelectedItemScrollPositions(MainAssetSelectorModel? model) =>
        model?.SetTabToSelection(allowAutoSwitchToRecommended: true);

    /// <summary>An unfolded panel folds first.</summary>
    public void OnTapOutsideView()
    {
        // The recognizer can be active before there is data and after cleanup.
        if (!IsInitialized) return;

        if (AssetSelectorView.IsExpandedOrExpanding())
        {
            AssetSelectorView.PlayShrinkAnimation();
            return;
        }

        if (!CanClose) return;

        // Done before Close, so the camera returns to its start only when the panel is left this
        // way and not through Dismiss.
        _cameraSystem.StopAnimation(returnToStartPosition: true);
        AssetSelectorView.HideAdvancedAssetSettingsView();
        Close();
    }

    protected override void OnCreated()
    {
        // ContextData is read at the moment of the event, so one subscription serves each holder
        // that is shown later.
        SelectorTabs.TabSelectionCompleted += tabIndex => ContextData?.OnTabSelected(AssetSelectorView, tabIndex);

        // Taps that a control takes reach no recognizer of the whole screen.
        _outsideTap.StateUpdated += tap =>
        {
            if (tap.State == GestureState.Ended) OnTapOutsideView();
        };
    }

    /// <summary>
    /// Paired with OnDisabled, so that taps are followed only while the panel is enabled.
    /// </summary>
    protected override void OnEnabled() => GestureDispatcher.Current.Add(_outsideTap);

    protected override void OnDisabled() => GestureDispatcher.Current.Remove(_outsideTap);

    protected override void OnInitialized()
    {
        var tabs = ContextData!.TabsManagerArgs;
        // Clears what the previous holder left before the selected tab fills the view.
        AssetSelectorView.CleanUp();
        ContextData.OnTabSelected(AssetSelectorView, tabs.SelectedTabIndex);
        // A single tab needs no bar. The bar is made active before Init, and Init is skipped when
        // it is hidden.
        SelectorTabs.SceneObject.SetActive(tabs.Tabs.Length > 1);
        if (tabs.Tabs.Length > 1) SelectorTabs.Init(tabs);
        _backButtonEventHandler.AddButton(SceneObject, OnTapOutsideView, persistent: true);
        Opened?.Invoke();
    }

    protected override void BeforeCleanup()
    {
        // Undoes AddButton of OnInitialized; without data no button was registered.
        if (ContextData is not null) _backButtonEventHandler.RemoveButton(SceneObject);
    }

    protected virtual void Close()
    {
        Entrance.LeaveAll(SceneObject);
        CleanUp();
        AssetSelectorView.CleanUp();
        // Raised after both cleanups but before the object is switched off, so handlers must not
        // rely on IsOpened being false.
        Closed?.Invoke();
        SceneObject.SetActive(false);
    }
}

/// <summary>The level editor's page follows <see cref="AssetSelectionViewManager.Closed"/> itself.</summary>
public sealed class LevelEditorAssetSelectionManager : AssetSelectionViewManager
{
    /// <summary>
    /// Closes at once: it neither folds the panel first nor asks CanClose, and does nothing if the
    /// panel holds no data.
    /// </summary>
    public void Dismiss()
    {
        if (IsInitialized) Close();
    }
}
