/*
 * Runs the top section of the home page. Initialize sets the race toggle, the thumbnail and the
 * season, and needs the start pack to be loaded. While the section is enabled it listens for a
 * fetched season and redraws only if the season is another one. The buttons lead to other pages or
 * to the character editor, which first has to fetch the full character. That fetch is held by an
 * attempt that is cancelled when the section is disabled or the character changes, so a late
 * answer opens nothing.
 */
using Common;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Home;

/// <summary>The top of the home page: the character, the season, and what the user can do with his looks and friends.</summary>
public sealed class ThumbnailSection : Component
{
    private const long FIRST_RACE = 1;

    [Expected] private HomepageThumbnail _homepageThumbnail = null!;
    [Expected] private Button _seasonButton = null!;
    [Expected] private Label _seasonName = null!;
    [Expected] private Label _userLevel = null!;
    [Expected] private SceneObject _rewardIndicator = null!;
    [Expected] private Label _rewardsCount = null!;
    [Expected] private Button _outfitButton = null!;
    [Expected] private Button _charactersButton = null!;
    [Expected] private Button _friendsButton = null!;
    [Expected] private Button _editCharacterButton = null!;
    [Expected] private Toggle _ipToggle = null!;

    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SeasonRewardsHelper _seasonRewardsHelper = null!;

    private readonly LatestAttempt _editorOpening = new();
    /// <summary>
    /// Null before the first showing and also when there is no season, so a fetch that again finds
    /// none changes nothing.
    /// </summary>
    private long? _shownSeasonId;

    /// <summary>The user wants his character of the other universe.</summary>
    public event Action<bool>? RaceToggled;

    private MetadataStartPack StartPack => _dataFetcher.MetadataStartPack!;

    private bool HasSeveralMainCharacters => _characterManager.RaceMainCharacters.Count > 1;

    public void Initialize()
    {
        ShowRace();
        _homepageThumbnail.Initialize();
        ShowSeason();
    }

    /// <summary>The user has chosen another character: the editor no longer opens with the former one.</summary>
    public void UpdateThumbnail()
    {
        _editorOpening.Cancel();
        _homepageThumbnail.UpdateImages();
    }

    /// <summary>The toggle stands at the race of the selected character.</summary>
    public void ShowRace()
    {
        // Both are needed: with two main characters but one active universe there is nothing to
        // switch to, and the toggle stays hidden.
        _ipToggle.SceneObject.SetActive(HasSeveralMainCharacters && StartPack.GetActiveUniversesCount() > 1);
        // The entries lead from race to character. If no entry holds the selected character, the
        // default entry gives race 0.
        var race = _characterManager.RaceMainCharacters.FirstOrDefault(entry => entry.Value == _characterManager.SelectedCharacterId).Key;
        // Race 1 and the missing race 0 turn the toggle off, race 2 turns it on. It is set without
        // notice, or RaceToggled would report a choice that the user has not made.
        _ipToggle.SetIsOnWithoutNotify(race != 0 && race != FIRST_RACE);
    }

    protected override void OnCreated()
    {
        // The outfit button opens the editor at the clothes; the edit button below passes null and
        // so names no category.
        _outfitButton.OnClick += () => _outfitButton.Run(() => OpenCharacterEditor(Constants.Wardrobes.CLOTHES_CATEGORY_TYPE_ID));
        _editCharacterButton.OnClick += () => _editCharacterButton.Run(() => OpenCharacterEditor(categoryTypeId: null));
        _charactersButton.OnClick += OpenCharacters;
        _friendsButton.OnClick += () => _pageManager.MoveNext(new UserFollowersPageArgs());
        _seasonButton.OnClick += () => _pageManager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        _ipToggle.OnValueChanged += isOn => RaceToggled?.Invoke(isOn);
    }

    /// <summary>
    /// Subscribed only while enabled; a season fetched in the meantime is not reported here later.
    /// </summary>
    protected override void OnEnabled() => _dataFetcher.OnSeasonFetched += OnSeasonFetched;

    protected override void OnDisabled()
    {
        _dataFetcher.OnSeasonFetched -= OnSeasonFetched;
        _editorOpening.Cancel();
    }

    private void OnSeasonFetched()
    {
        if (_dataFetcher.CurrentSeason?.Id != _shownSeasonId) ShowSeason();
    }

    private async void ShowSeason()
    {
        var season = _dataFetcher.CurrentSeason;
        // Noted before the wait below, so a second notice of the same season does not start
        // another request for rewards.
        _shownSeasonId = season?.Id;
        _seasonButton.SceneObject.SetActive(season is not null);
        if (season is null) return;

        _seasonName.Text = season.Title.Localized();
        _userLevel.Text = _userData.CurrentLevel.ToString();
        var rewards = await _seasonRewardsHelper.IsClaimableRewardAvailable(forceUpdate: true);
        // The section may have been destroyed during the request, and its labels must then be left
        // alone.
        if (IsDestroyed) return;

        // Written again because the level can have changed while the rewards were on their way.
        _userLevel.Text = _userData.CurrentLevel.ToString();
        // With 0 rewards the indicator is hidden; with 3 it shows and the label reads 3.
        _rewardIndicator.SetActive(rewards != 0);
        _rewardsCount.Text = rewards.ToString();
    }

    private async Task OpenCharacterEditor(long? categoryTypeId)
    {
        if (_characterManager.SelectedCharacter is null)
        {
            _popupManagerHelper.OpenMainCharacterIsNotSelectedPopup();
            return;
        }

        // Begun only after the check for a selected character, so the popup case leaves no attempt
        // behind.
        var token = _editorOpening.Begin();
        var character = await _characterManager.GetSelectedCharacterFullInfo();
        // A late answer is dropped without a message if the attempt was cancelled or the user is
        // already on the way to another page.
        if (token.IsCancellationRequested || _pageManager.IsChangingPage) return;

        if (character is null) _snackBarHelper.ShowCharacterLoadingFailedSnackBar();
        else _scenarioManager.ExecuteCharacterEditing(character, categoryTypeId);
    }

    private void OpenCharacters()
    {
        // With exactly one active universe the choice is skipped and the race of its first entry
        // is used. None or several lead to the selection page, which calls OpenAvatarPage with the
        // chosen race.
        if (StartPack.GetActiveUniverses().ToArray() is [var only])
        {
            OpenAvatarPage(StartPack.GetRace(only.Races[0].RaceId)!);
            return;
        }

        _pageManager.MoveNext(new RaceSelectionPageArs { RaceSelected = OpenAvatarPage, MoveBackRequested = _pageManager.MoveBack });
    }

    private void OpenAvatarPage(Race race) =>
        _pageManager.MoveNext(new UmaAvatarArgs { TargetGenders = [.. race.Genders.Select(gender => gender.Id)] });
}
