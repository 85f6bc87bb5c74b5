/*
 * Shows the crew in tabs, one panel at a time. The configuration picks the first tab, ShowTabs
 * builds the tab bar, and ShowPanel hands the crew to the chosen panel alone. While enabled, the
 * popup listens to CrewService, so a new crew model refreshes the open panel.
 */
using Modules.Crew;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews.Sidebar;

/// <summary>Where the crew is run: its members, its message, its settings and who asks to join.</summary>
public sealed class CrewSidebarPopup : BasePopup<CrewSidebarPopupConfiguration>
{
    private const int MEMBERS_TAB = 0;
    /// <summary>
    /// Doubles as the number of tabs when requests are hidden, so this panel must stay last in
    /// _panels, at index 3.
    /// </summary>
    private const int REQUESTS_TAB = 3;

    [Expected] private TabsManagerView _tabs = null!;
    [Expected] private List<CrewTabContent> _panels = [];

    [Inject] private CrewService _crewService = null!;

    private int _selectedTab;

    /// <summary>
    /// The service drops its model when membership is lost; the crew the popup opened with then
    /// stands in.
    /// </summary>
    private CrewModel Crew => _crewService.Model ?? Config!.Model;

    protected override void OnConfigure(CrewSidebarPopupConfiguration configuration) =>
        _selectedTab = configuration.ShowRequests ? REQUESTS_TAB : MEMBERS_TAB;

    protected override void OnCreated() => _tabs.TabSelectionCompleted += ShowPanel;

    protected override void OnEnabled()
    {
        _crewService.CrewModelUpdated += OnCrewModelUpdated;
        if (Config is not null) ShowTabs();
    }

    protected override void OnDisabled() => _crewService.CrewModelUpdated -= OnCrewModelUpdated;

    protected override void OnHidden() => Config?.OnSlideOutStarted?.Invoke();

    /// <summary>Nobody has to ask to join a public crew, and only admins may answer.</summary>
    private int CountTabs() => !Crew.IsPublic && _crewService.LocalUserIsAdmin ? _panels.Count : REQUESTS_TAB;

    private void ShowTabs()
    {
        // Opened at the requests of a public crew, tab 3 meets a count of 3, so the members are
        // shown instead.
        if (_selectedTab >= CountTabs()) _selectedTab = MEMBERS_TAB;
        _tabs.Init(
            new TabsManagerArgs([.. _panels.Take(CountTabs()).Select((panel, index) => new TabModel(index, panel.Title))], _selectedTab));
        ShowPanel(_selectedTab);
    }

    private void ShowPanel(int tab)
    {
        _selectedTab = tab;
        foreach (var (index, panel) in _panels.Index()) panel.SceneObject.SetActive(index == tab);
        _panels[tab].Initialize(Crew);
    }

    private void OnCrewModelUpdated(CrewModel crew)
    {
        // The count differs once a change of rank or privacy adds or removes the requests tab.
        if (_tabs.TabViews.Count != CountTabs()) ShowTabs();
        else ShowPanel(_selectedTab);
    }
}
