/*
 * Fills the home page and keeps its scroll position, header and selected race in step. The base
 * class calls ShowContent on display; it fills each section separately, then rebuilds the layout
 * and restores the scroll place from the page arguments. Scrolling drives UpdateOverlays, which
 * fades the header's ground and shows the button back to the top. Toggling the race selects the
 * user's other main character and reloads what depends on it.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.ThemeCollection;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Home;

/// <summary>Greets the user with his character and all that waits for him, and leads to every part of the program.</summary>
public sealed class HomePage : BaseHomePage<HomePageArgs>
{
    /// <summary>In heights of the page.</summary>
    private const float SCROLL_BACK_BUTTON_DELTA = 0.1f;

    private const double SCROLL_BACK_SECONDS = 0.5;

    [Expected] private ThumbnailSection _thumbnailSection = null!;
    [Expected] private FriendsRowView _friendsRow = null!;
    [Expected] private SocialActionSection _socialActionSection = null!;
    [Expected] private CollectionsSectionView _collectionsSection = null!;
    [Expected] private ScrollView _scroller = null!;
    [Expected] private Button _scrollBackButton = null!;
    [Expected] private RectTransform _header = null!;
    [Expected] private CanvasGroup _headerGround = null!;

    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private IThemeCollectionService _collectionService = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private UsersManager _usersManager = null!;

    public override PageId Id => PageId.HomePage;

    /// <summary>
    /// The counterpart of OpenPageArgs.Place, from which ShowContent restores the position.
    /// </summary>
    protected override float Place => _scroller.Position.Y;

    protected override void OnInit(PageManager pageManager)
    {
        _scrollBackButton.OnClick += AnimateScroll;
        _scroller.OnScrolled += _ => UpdateOverlays();
    }

    /// <summary>
    /// Paired with OnDisabled, so repeated enabling doesn't add the handler twice.
    /// </summary>
    protected override void OnEnabled() => _thumbnailSection.RaceToggled += OnRaceToggled;

    protected override void OnDisabled() => _thumbnailSection.RaceToggled -= OnRaceToggled;

    protected override bool ShowsPopups(HomePageArgs args) => args.ShowHomePagePopups;

    /// <summary>A section that fails leaves the others standing.</summary>
    protected override void ShowContent()
    {
        Guarded.Run(_thumbnailSection.Initialize);
        Guarded.Run(() => _friendsRow.Initialize(LocalUser.GroupId));
        Guarded.Run(_socialActionSection.RefreshSocialActionList);
        Guarded.Run(ShowCollections);
        // Not awaited: the page goes on being laid out while the season is fetched.
        FetchSeason();

        LayoutQueue.RebuildAll(); // else there is no way to scroll yet
        // A scroll still running from before would carry the page away from the place set next.
        _scroller.Stop();
        // The content may be shorter than when the place was noted: 1200 in a range of 900 becomes
        // 900.
        _scroller.Position = new Vector2(0, Math.Clamp(OpenPageArgs.Place, 0, _scroller.Range.Y));
        // Called directly, so the overlays fit the restored place without relying on a scroll
        // event.
        UpdateOverlays();
    }

    private void ShowCollections() => _collectionsSection.Initialize(new CollectionSectionModel(_collectionService.ThemeCollections));

    /// <summary>Sections that show the season hear of a new one by themselves.</summary>
    private async void FetchSeason()
    {
        try
        {
            await _dataFetcher.FetchSeason();
        }
        catch (InvalidOperationException exception)
        {
            // An InvalidOperationException is only logged, and the page goes on with the season
            // data it has.
            Log.Warning(exception.Message);
        }
    }

    private void OnRaceToggled(bool _)
    {
        // Takes the first race whose main character isn't selected. If there is none, the pair is
        // all zeros, and the switch fails unless a character has id 0.
        var other = _characterManager.RaceMainCharacters.FirstOrDefault(entry => entry.Value != _characterManager.SelectedCharacterId);
        // When the switch fails, the selection is as before, so the section is asked to show the
        // race again.
        if (!TrySwitchRace(other.Key, other.Value)) _thumbnailSection.ShowRace();
    }

    private bool TrySwitchRace(long raceId, long characterId)
    {
        var character = _characterManager.UserCharacters?.FirstOrDefault(known => known.Id == characterId);
        var universe = _dataFetcher.MetadataStartPack?.GetUniverseByRaceId(raceId);
        // Both lookups are checked before anything changes, so a failed switch leaves no
        // half-changed state.
        if (character is null || universe is null) return false;

        LocalUser.SetMainCharacter(character);
        _characterManager.SelectCharacter(character);
        _usersManager.UpdateMainCharacterIdForLocalUserOnServer(characterId, universe.Id);
        // Has to follow SelectCharacter, because the collections belong to the selected
        // character's universe.
        ShowCollections();
        _thumbnailSection.UpdateThumbnail();
        return true;
    }

    /// <summary>The header stands free over the picture, and on a ground of its own once something scrolls behind it.</summary>
    private void UpdateOverlays()
    {
        // Grows with the way scrolled: with a header 200 high, 50 give 0.25 and 200 give full
        // strength.
        _headerGround.Alpha = _scroller.Position.Y / _header.Height;
        // In a view 2000 high the button appears beyond 200.
        var isAway = _scroller.Position.Y > SCROLL_BACK_BUTTON_DELTA * _scroller.SceneObject.Rect!.Height;
        // Runs at every scroll step, so the button is touched only when its state really changes.
        if (_scrollBackButton.SceneObject.IsActive != isAway) _scrollBackButton.SceneObject.SetActive(isAway);
    }

    private void AnimateScroll()
    {
        // Ends the momentum of a flick, which would otherwise work against the animation.
        _scroller.Velocity = Vector2.Zero;
        Tween.To(() => _scroller.Position.Y, y => _scroller.Position = new Vector2(0, y), 0f, SCROLL_BACK_SECONDS)
            .With(Ease.InOutCubic).For(this).Play();
    }
}
