/*
 * Runs the search from the first tap or typed text to its cancelling, with one panel visible at a
 * time. The open tab is kept in the SearchState of the page's arguments, which decides where
 * Place, Search and SwitchTab turn to, so Init must come before any of them. Show opens the
 * content on a tab, and Hide stores the text and closes it. Since Hide leaves SearchState alone
 * and only Cancel disables it, a page that is shown again with the same arguments reopens its
 * search.
 */
using System.Numerics;
using Engine.Tweens;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.InputFields;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.Pages.Crews;

namespace UIManaging.Pages.Discovery;

/// <summary>
/// The search that lies over the page once its field is tapped or typed into: people, templates, hashtags and crews, each on a tab.
/// </summary>
public sealed class DiscoverySearchView : Component
{
    private const double BAR_SECONDS = 0.15;
    private const float BAR_SHORTENING = 80;
    private const float BAR_SHIFT = 120;

    [Expected] private SceneObject _content = null!;
    [Expected] private SearchPanelView _searchPanel = null!;
    [Expected] private TabsManagerView _tabsManagerView = null!;
    [Expected] private SearchHandler _creatorsPanel = null!;
    [Expected] private TemplatesGrid _templatesPanel = null!;
    [Expected] private HashtagsPanel _hashtagsPanel = null!;
    [Expected] private CrewsPanel _crewsPanel = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private SceneObject _backButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PersonalTemplates _personalTemplates = null!;
    [Inject] private DiscoveryPageLocalization _localization = null!;

    private DiscoveryPageArgs _pageArgs = null!;
    /// <summary>
    /// The size and position of the bar at rest, taken once on creation. MoveBar reckons from these
    /// and not from the current values, so repeated moves don't add up.
    /// </summary>
    private Vector2 _barSize;
    private Vector2 _barPosition;
    /// <summary>
    /// 0 is the bar at rest, 1 the bar beside the open search.
    /// </summary>
    private float _barProgress;

    public event Action<HashtagInfo?>? HashtagClicked;

    /// <summary>How far is scrolled what was found.</summary>
    public float Place
    {
        // The hashtags have no place of their own here, so they give 0 and the setter passes over
        // them, as both do for a disabled search.
        get => _pageArgs.SearchState switch
        {
            DiscoverySearchState.Users => _creatorsPanel.Place,
            DiscoverySearchState.Templates => _templatesPanel.Place,
            DiscoverySearchState.Crews => _crewsPanel.Place,
            _ => 0,
        };
        private set
        {
            if (_pageArgs.SearchState == DiscoverySearchState.Users) _creatorsPanel.Place = value;
            if (_pageArgs.SearchState == DiscoverySearchState.Templates) _templatesPanel.Place = value;
            if (_pageArgs.SearchState == DiscoverySearchState.Crews) _crewsPanel.Place = value;
        }
    }

    private RectTransform Bar => (RectTransform)_searchPanel.Transform;

    public void Init(DiscoveryPageArgs args)
    {
        _pageArgs = args;
        if (args.SearchState == DiscoverySearchState.Disabled) WaitForInput();
        else Show(args.SearchState, args.SearchText);
        // Comes after Show, because the panel has to be set up before it can be scrolled. Without
        // an open tab this does nothing.
        Place = args.Place;
    }

    public void Show(DiscoverySearchState state, string searchText)
    {
        // Must come before SwitchTab: that may call Search, which opens the Users tab for any text
        // as long as the content is inactive.
        ShowContent(true);
        _tabsManagerView.TabsManagerArgs!.SetSelectedTabIndex((int)state);
        // Set before SwitchTab, which reads the text back from the field to fill the panel.
        // Without notifying, the text starts no second search.
        _searchPanel.SetTextWithoutNotify(searchText);
        // Forced, because on the way back SearchState already equals the tab to be opened, and
        // SwitchTab would otherwise return before any panel is shown.
        SwitchTab(state, force: true);
        MoveBar(1);
    }

    /// <summary>The text stays in the arguments of the page.</summary>
    public void Hide()
    {
        // Read before the field is cleared, or an empty text would be kept.
        _pageArgs.SearchText = _searchPanel.Text;
        _searchPanel.ClearWithoutNotify();
        _searchPanel.Deselect();
        ShowContent(false);
        MoveBar(0);
        _searchPanel.PlaceholderText = _localization.DefaultSearchInputPlaceholder;
    }

    /// <summary>
    /// Wires the field, the cancel button and the tabs to the methods below. Each tab gets its enum
    /// value as index, so the index that comes back on selection can be cast straight to
    /// DiscoverySearchState.
    /// </summary>
    protected override void OnCreated()
    {
        (_barSize, _barPosition) = (Bar.SizeDelta, Bar.AnchoredPosition);
        _searchPanel.Tapped += () => OpenFromField("");
        _searchPanel.InputCompleted += Search;
        _searchPanel.InputCleared += () => Search("");
        _cancelButton.OnClick += Cancel;
        _hashtagsPanel.HashtagItemClicked += hashtag => HashtagClicked?.Invoke(hashtag);
        _tabsManagerView.Init(new TabsManagerArgs(
        [
            new TabModel((int)DiscoverySearchState.Users, _localization.UsersSearchTab),
            new TabModel((int)DiscoverySearchState.Templates, _localization.SoundsSearchTab),
            new TabModel((int)DiscoverySearchState.Hashtags, _localization.HashtagsSearchTab),
            new TabModel((int)DiscoverySearchState.Crews, _localization.CrewsSearchTab),
        ]));
        _tabsManagerView.TabSelectionCompleted += index => SwitchTab((DiscoverySearchState)index, force: false);
    }

    /// <summary>Whoever types at once begins to search.</summary>
    private void WaitForInput()
    {
        _searchPanel.PlaceholderText = _localization.DefaultSearchInputPlaceholder;
        _searchPanel.Select();
    }

    private void OpenFromField(string text)
    {
        // Only a closed search is opened, always on Users. With the content open, a tap or further
        // typing leaves the user on the current tab.
        if (!_content.IsActive) Show(DiscoverySearchState.Users, text);
    }

    private void Cancel()
    {
        // Disabled before the page is left, so that its place is read from the page's own scroller
        // again and the search doesn't reopen on the way back.
        _pageArgs.SearchState = DiscoverySearchState.Disabled;
        Hide();
        WaitForInput();
    }

    private void ShowContent(bool isShown)
    {
        _content.SetActive(isShown);
        _cancelButton.SceneObject.SetActive(isShown);
        _backButton.SetActive(!isShown);
    }

    private void SwitchTab(DiscoverySearchState tab, bool force)
    {
        if (!force && tab == _pageArgs.SearchState) return;

        _pageArgs.SearchState = tab;
        // All panels are put away first, whichever was open, so the old tab needn't be known.
        // Search handling of the people goes off too, so that a hidden panel doesn't follow the
        // field.
        _creatorsPanel.SceneObject.SetActive(false);
        _creatorsPanel.SetSearchHandling(false);
        _templatesPanel.SceneObject.SetActive(false);
        _hashtagsPanel.Hide();
        _crewsPanel.Hide();
        _searchPanel.PlaceholderText = tab switch
        {
            DiscoverySearchState.Users => _localization.UsersSearchInputPlaceholder,
            DiscoverySearchState.Templates => _localization.SoundsSearchInputPlaceholder,
            DiscoverySearchState.Hashtags => _localization.HashtagsSearchInputPlaceholder,
            DiscoverySearchState.Crews => _localization.CrewsSearchInputPlaceholder,
            _ => _localization.DefaultSearchInputPlaceholder,
        };

        switch (tab)
        {
            case DiscoverySearchState.Users:
                _creatorsPanel.SceneObject.SetActive(true);
                _creatorsPanel.SetSearchHandling(true);
                break;
            case DiscoverySearchState.Crews:
                _crewsPanel.Show(_searchPanel.Text, isBacked: false);
                break;
            // Templates and hashtags don't listen to the field, so they are filled from its
            // present text here, even when it is empty.
            default:
                Search(_searchPanel.Text);
                break;
        }
    }

    /// <summary>People and crews follow the field by themselves.</summary>
    private void Search(string text)
    {
        // Typing "cat" into a closed search opens Users with that text, which sets SearchState to
        // Users, so neither check below applies. An empty text opens nothing, but it does reload
        // the templates or hashtags if their tab is open.
        if (text.Length > 0) OpenFromField(text);
        if (_pageArgs.SearchState == DiscoverySearchState.Hashtags) _hashtagsPanel.Show(text);
        if (_pageArgs.SearchState != DiscoverySearchState.Templates) return;

        _templatesPanel.SceneObject.SetActive(true);
        // A new loader for each text, as the text is fixed when the loader is made.
        _templatesPanel.Initialize(new TemplatesLoader(_ravura, _personalTemplates, text));
    }

    /// <summary>The field makes room for the cancel button, and takes that of the back button.</summary>
    private void MoveBar(float goal)
    {
        // A running move is stopped first, or two would set the bar at once. The new one starts
        // from the progress reached, so a bar turned back halfway doesn't jump.
        MotionRunner.KillAllOf(this);
        Tween.To(() => _barProgress, Place, goal, BAR_SECONDS).For(this).Play();

        void Place(float progress)
        {
            _barProgress = progress;
            // At a progress of 0.5 the bar is 40 narrower and stands 60 further left than at rest;
            // at 1 it is 80 and 120.
            Bar.SizeDelta = _barSize - new Vector2(BAR_SHORTENING * progress, 0);
            Bar.AnchoredPosition = _barPosition - new Vector2(BAR_SHIFT * progress, 0);
        }
    }
}
