/*
 * Hosts the tabs, search, sidebar and post panel around the user's crew. Load refreshes the
 * profile and CrewService, then leaves for the crew search, shows a failure or calls ShowCrew.
 * CrewService.Model is the shared source: tabs are filled from it when selected, and the visible
 * one again on CrewModelUpdated if it follows updates. The search is a mode of this page, kept in
 * _searchEnabled and in the SearchQuery of the page args, and the header, options button, chat
 * input and sliding all depend on it.
 */
using Engine.Tweens;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Crews;

/// <summary>The home of the user's own crew.</summary>
public sealed class CrewPage : GenericPage<CrewPageArgs>
{
    /// <summary>
    /// The distance by which the panels move left while the sidebar is open.
    /// </summary>
    private const float SIDEBAR_WIDTH = 978;

    /// <summary>For news of the crew, before the options open with what is known.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    [Expected] private Label _crewName = null!;
    [Expected] private Button _optionsButton = null!;
    [Expected] private TabsManagerView _tabsManagerView = null!;
    [Expected] private List<CrewTabContent> _tabs = [];
    [Expected] private CrewsPanel _crewsPanel = null!;
    [Expected] private PostTypeSelectionPanel _postTypeSelectionPanel = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private RectTransform _panels = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    /// <summary>
    /// An index into _tabs. It outlives a reload, so ShowCrew returns to the tab that was open.
    /// </summary>
    private int _selectedTab;
    private bool _searchEnabled;
    /// <summary>
    /// The latest slide, kept so that the next one can stop it.
    /// </summary>
    private Motion? _slide;

    public override PageId Id => PageId.CrewPage;

    private bool IsCrewShown => _states.State == ContentState.Content;

    public void GoBack()
    {
        if (_searchEnabled) ToggleSearch();
        else Manager.MoveNext(new HomePageArgs());
    }

    /// <summary>By the time the crew has come, the user may be somewhere else.</summary>
    public void OpenOptions() => _optionsButton.Run(async () =>
    {
        var args = OpenPageArgs;
        // Whichever ends first lets the sidebar open: a refresh of 1 second opens it after 1, one
        // of 10 seconds after 3 with the data at hand. The slower refresh is not cancelled and can
        // still bring its update later.
        await Task.WhenAny(_crewService.RefreshCrewDataAsync(), Task.Delay(PATIENCE));
        if (IsShowing(args) && !Manager.IsChangingPage && !_searchEnabled) _crewService.OpenCrewSidebar();
    });

    public void ToggleSearch()
    {
        // Cleared before ShowSearch, which reads the query from the args and would otherwise open
        // the panel with the old words.
        OpenPageArgs.SearchQuery = "";
        ShowSearch(!_searchEnabled);
        if (_searchEnabled) _crewsPanel.Select();
    }

    protected override void OnInit(PageManager pageManager)
    {
        _states.RetryRequested += Load;
        _tabsManagerView.TabSelectionCompleted += OnTabSelectionCompleted;
        // Kept in the args so that OnDisplayStart can open the search again with the same words
        // when these args are displayed once more.
        _crewsPanel.QueryChanged += query => OpenPageArgs.SearchQuery = query;
    }

    protected override void OnDisplayStart(CrewPageArgs args)
    {
        base.OnDisplayStart(args);
        // Has to come before Load: the state may still be Content from an earlier display, in
        // which case ShowSearch can reveal the options button, and Load then hides it.
        ShowSearch(!string.IsNullOrEmpty(args.SearchQuery));
        Load();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        foreach (var tab in _tabs) tab.CleanUp();
        _postTypeSelectionPanel.Hide(immediate: true);
        base.OnHidingBegin(onComplete);
    }

    protected override void OnEnabled()
    {
        // Each handler added here is removed in OnDisabled. A new subscription needs its
        // counterpart there, or the service would go on calling a disabled page and call it twice
        // once it is enabled again.
        _crewService.CrewModelUpdated += OnCrewModelUpdated;
        _crewService.MembershipLost += OnMembershipLost;
        _crewService.SidebarActivated += MakeRoomForSidebar;
        _crewService.SidebarDisabled += SlideBack;
    }

    protected override void OnDisabled()
    {
        _crewService.SidebarDisabled -= SlideBack;
        _crewService.SidebarActivated -= MakeRoomForSidebar;
        _crewService.MembershipLost -= OnMembershipLost;
        _crewService.CrewModelUpdated -= OnCrewModelUpdated;
    }

    /// <summary>What is made from this page goes there, so it must be known from the start.</summary>
    private static ChatInfo DescribeChat(CrewModel crew) =>
        new() { Id = crew.ChatId, Type = ChatType.Crew, Title = crew.Name, Members = crew.Members!.ConvertAll(member => member.Group) };

    private async void Load()
    {
        var args = OpenPageArgs;
        _states.Show(ContentState.Loading);
        _optionsButton.SceneObject.SetActive(false); // without a crew there is nothing to open
        var isProfileKnown = await _localUser.DownloadProfile(refreshUserInfo: true);
        await _crewService.RefreshCrewDataAsync();
        if (!IsShowing(args)) return;

        // Having no crew is believed only from a profile that was really downloaded. If the
        // download failed, the page goes on with the crew in the service, if there is one.
        if (isProfileKnown && _localUser.UserProfile is { CrewProfile: null })
            Manager.MoveNext(new CrewSearchPageArgs(), savePrevPageToHistory: false);
        else if (_crewService.Model is null) _states.Show(ContentState.Failed);
        else ShowCrew(args);
    }

    private void ShowCrew(CrewPageArgs args)
    {
        _states.Show(ContentState.Content);
        SlideBack();
        _optionsButton.SceneObject.SetActive(!_searchEnabled);
        // The tab bar is built on the first successful load and kept for later ones.
        if (_tabsManagerView.TabsManagerArgs is null)
            _tabsManagerView.Init(new TabsManagerArgs([.. _tabs.Select((tab, index) => new TabModel(index, tab.Title))], _selectedTab));
        // Called directly because later loads skip Init, yet the selected tab still has to receive
        // the crew that was just read.
        OnTabSelectionCompleted(_selectedTab);
        _postTypeSelectionPanel.Init(DescribeChat(_crewService.Model!));
        // Backed is checked so that returning to this page does not open the requests a second
        // time.
        if (args.OpenJoinRequests && !args.Backed) _crewService.OpenJoinRequests();
    }

    private void OnTabSelectionCompleted(int tabIndex)
    {
        _selectedTab = tabIndex;
        var selected = _tabs[tabIndex];
        foreach (var tab in _tabs.Where(tab => tab != selected)) tab.Hide();
        selected.Show();
        // A tab that follows updates is filled at each selection, as it may have missed some while
        // hidden. Another is filled only when it holds a different crew or none: with crew 5 in
        // both places it keeps its present state.
        if (_crewService.Model is { } crew && (selected.FollowsUpdates || selected.ContextData?.Id != crew.Id)) selected.Initialize(crew);
    }

    private void OnCrewModelUpdated(CrewModel crew)
    {
        // During a search the header carries the search title, and ShowSearch puts the crew's name
        // back afterwards.
        if (!_searchEnabled) _crewName.Text = crew.Name;
        if (IsCrewShown && _tabs[_selectedTab].FollowsUpdates) _tabs[_selectedTab].Initialize(crew);
    }

    /// <summary>The search takes the chat's input away like the sidebar does, but lies over the page.</summary>
    private void MakeRoomForSidebar()
    {
        if (!_searchEnabled) Slide(-SIDEBAR_WIDTH);
    }

    private void SlideBack() => Slide(0);

    private void Slide(float x)
    {
        // The running slide is stopped first, or two of them would pull the same panels to
        // different places. The new one starts from wherever they are now.
        _slide?.Kill();
        _slide = _panels.AnchoredMoveTo(_panels.AnchoredPosition with { X = x }, Look.Current.GetNumber("usual"))
            .With(Look.Current.GetEase("enter")).For(this).Play();
    }

    private void OnMembershipLost()
    {
        if (!IsCrewShown) return; // it is loading, and finds out by itself

        // Popups about the lost crew would otherwise stay open above the search page.
        _popupManager.CloseAllPopups();
        Manager.MoveNext(new CrewSearchPageArgs(), savePrevPageToHistory: false);
    }

    private void ShowSearch(bool isOn)
    {
        // Set before the chat input is switched below, since MakeRoomForSidebar reads it to decide
        // whether the panels move.
        _searchEnabled = isOn;
        // The second argument is true only when the user comes back to a query that is not empty.
        if (isOn) _crewsPanel.Show(OpenPageArgs.SearchQuery ?? "", OpenPageArgs.Backed && OpenPageArgs.SearchQuery is { Length: > 0 });
        else _crewsPanel.Hide();
        _optionsButton.SceneObject.SetActive(!isOn && IsCrewShown);
        _crewName.Text = isOn ? _texts.SearchHeader : _crewService.Model?.Name ?? "";
        _crewService.EnableChatInput(!isOn);
    }
}
