/*
 * Shows the search tabs and, below them, the one result list that belongs to the selected tab. The
 * provider holds the list models and maps each search type to its own; the view binds them to the
 * lists in OnInitialized and builds the tabs in OnShow. A tab carries the number of its
 * MusicSearchType, which SearchType casts back. ShowResults then reads that type and the query of
 * its model to choose between a list and the invitation.
 */
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>
/// The numbers serve as tab indexes, so each value has to stay distinct.
/// </summary>
public enum MusicSearchType
{
    /// <summary>Licensed tracks.</summary>
    Music = 0,

    /// <summary>Songs of the catalogue.</summary>
    Moods = 1,
    TrendingUserSounds = 2,
    CommercialSongs = 3,
}

/// <summary>A list model for each kind of search.</summary>
public sealed class MusicSearchListModelsProvider(IMusicRavura ravura) : IDisposable
{
    public TrackSearchListModel Tracks { get; } = new(ravura);

    public SongSearchListModel Songs { get; } = new(ravura, commercialOnly: false);

    public SongSearchListModel CommercialSongs { get; } = new(ravura, commercialOnly: true);

    public TrendingUserSoundsSearchListModel UserSounds { get; } = new(ravura);

    /// <summary>
    /// Forget calls this for every value of the enum, so a new search type without a case here
    /// makes both Forget and Dispose throw.
    /// </summary>
    public ISearchListModel GetListModel(MusicSearchType musicSearchType) => musicSearchType switch
    {
        MusicSearchType.Music => Tracks,
        MusicSearchType.Moods => Songs,
        MusicSearchType.TrendingUserSounds => UserSounds,
        MusicSearchType.CommercialSongs => CommercialSongs,
        _ => throw new ArgumentOutOfRangeException(nameof(musicSearchType)),
    };

    public void Forget()
    {
        foreach (var type in Enum.GetValues<MusicSearchType>()) GetListModel(type).Forget();
    }

    public void Dispose() => Forget();
}

/// <summary>The tabs of the search, and the results of the selected one.</summary>
public sealed class MusicSearchView : BaseContextView<MusicSearchListModelsProvider>
{
    [Expected] private TabsManagerView _tabsManagerView = null!;
    [Expected] private TrackList _trackList = null!;
    [Expected] private SongList _songList = null!;
    [Expected] private TrendingUserSoundsList _userSoundList = null!;
    [Expected] private SceneObject _invitation = null!;

    [Inject] private MusicLicenseManager _musicLicenseManager = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    public event Action? TabSelectionChanged;

    /// <summary>
    /// Can be read only once OnShow has given the tab manager its arguments.
    /// </summary>
    public MusicSearchType SearchType => (MusicSearchType)_tabsManagerView.TabsManagerArgs!.SelectedTabIndex;

    /// <summary>Shows the list of the selected tab, or the invitation to search while it has no query.</summary>
    public void ShowResults()
    {
        var hasQuery = ContextData!.GetListModel(SearchType).SearchQuery.Length > 0;
        _invitation.SetActive(!hasQuery);
        _trackList.SceneObject.SetActive(hasQuery && SearchType == MusicSearchType.Music);
        // The pattern covers both kinds of song search, so hasQuery applies to either. They share
        // one list because only one of them is ever offered.
        _songList.SceneObject.SetActive(hasQuery && SearchType is MusicSearchType.Moods or MusicSearchType.CommercialSongs);
        _userSoundList.SceneObject.SetActive(hasQuery && SearchType == MusicSearchType.TrendingUserSounds);
    }

    protected override void OnCreated() => _tabsManagerView.TabSelectionCompleted += _ =>
    {
        // Raised before the results are shown, so that a handler which starts a search has already
        // set the query when ShowResults reads it.
        TabSelectionChanged?.Invoke();
        ShowResults();
    };

    protected override void OnInitialized()
    {
        _trackList.Initialize(ContextData!.Tracks);
        // Has to follow the same condition as GetTabs, or the song list would be bound to a model
        // other than the one its tab searches.
        _songList.Initialize(_musicLicenseManager.IsCommercialOnly ? ContextData.CommercialSongs : ContextData.Songs);
        _userSoundList.Initialize(ContextData.UserSounds);
    }

    protected override void OnShow()
    {
        // GetTabs yields at least one tab in every case, so the first can be selected without a
        // check.
        var tabs = GetTabs().ToArray();
        _tabsManagerView.Init(new TabsManagerArgs(tabs, tabs[0].Index));
        ShowResults();
    }

    private IEnumerable<TabModel> GetTabs()
    {
        // With a commercial-only licence the single tab is CommercialSongs. Otherwise Moods and
        // TrendingUserSounds are there, and Music comes before them if premium sounds are enabled.
        if (_musicLicenseManager.IsCommercialOnly)
        {
            yield return new TabModel((int)MusicSearchType.CommercialSongs, _localization.SearchCommercialTab);
            yield break;
        }

        if (_musicLicenseManager.PremiumSoundsEnabled)
            yield return new TabModel((int)MusicSearchType.Music, _localization.SearchTrendingTab);
        yield return new TabModel((int)MusicSearchType.Moods, _localization.SearchMoodTab);
        yield return new TabModel((int)MusicSearchType.TrendingUserSounds, _localization.SearchUserSoundsTab);
    }
}
