/*
 * Ranks the crews of the current or the previous week and shows the user's own crew in a row below
 * the list. Configuring the popup or switching the week runs ShowWeek, which empties the list and
 * calls InitList for the request. InitList fills the list, the bottom row and the footer, or
 * schedules a retry of itself. The rows, the bottom one included, are CrewTopListItem views, which
 * close the popup and open the page of the crew that was tapped.
 */
using System.Globalization;
using Extensions;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using Ravura.Services.Crews;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

/// <summary>Without a place the crew is not among the listed ones.</summary>
public sealed record CrewTopListItemModel(CrewTopInfo Crew, int? Place);

public sealed class CrewTopList : BaseRecyclingScrollerView<CrewTopListItem, CrewTopListItemModel>;

public sealed class CrewTopListItem : BaseContextDataView<CrewTopListItemModel>
{
    [Expected] private Label _place = null!;
    [Expected] private Label _crewName = null!;
    [Expected] private Label _score = null!;
    [Expected] private ThumbnailLoader _portrait = null!;
    [Expected] private SceneObject _localUserCrewHighlight = null!;
    [Expected] private Button _button = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;
    /// <summary>
    /// Optional, so it may be null. A tap then closes the popup without opening a page.
    /// </summary>
    [Inject(IsOptional = true)] private PageManager? _pageManager;

    /// <summary>
    /// False for each row while the service holds no crew, since an id does not equal null.
    /// </summary>
    private bool IsOwn => ContextData!.Crew.Id == _crewService.Model?.Id;

    /// <summary>The row below the list stands there before its crew is known.</summary>
    public void Open()
    {
        if (ContextData is not null && !IsOwn) _button.Run(OpenInfoPage);
    }

    protected override void OnInitialized()
    {
        // Rows are reused while scrolling, so the button must not keep the work that was begun for
        // the previous crew.
        _button.ForgetWork();
        var (crew, place) = ContextData!;
        _place.Text = place?.ToString() ?? "--";
        _crewName.Text = crew.Name;
        _score.Text = crew.TrophyScore.ToString();
        _portrait.Initialize(crew);
        _localUserCrewHighlight.SetActive(IsOwn);
    }

    private async Task OpenInfoPage()
    {
        var row = ContextData!;
        var result = await _ravura.GetCrew(row.Crew.Id);
        // During the request the row may have been given another crew or the popup closed, and the
        // user would be taken to a page he no longer expects.
        if (!IsShowing(row) || !_popupManager.IsPopupOpen(PopupType.CrewTopList)) return;

        _snackBarHelper.ShowIfFailed(result, "Failed to open a crew: ", _texts.RequestFailedSnackbarMessage);
        if (!result.IsSuccess) return;

        _popupManager.ClosePopupByType(PopupType.CrewTopList);
        // Built from the crew just read, which may be newer than the row.
        _pageManager?.MoveNext(new CrewInfoPageArgs(result.Model.ToCrewShortInfo()));
    }
}

/// <summary>The best crews of this week or the last.</summary>
public sealed class CrewTopPopup : BasePopup<CrewTopPopupConfiguration>
{
    private const int LISTED_CREWS = 50;
    private const int DAYS_IN_WEEK = 7;

    [Expected] private CrewTopList _crewTopList = null!;
    [Expected] private CrewTopListItem _currentCrewBottomItem = null!;
    [Expected] private Label _footerText = null!;
    [Expected] private Toggle _thisWeek = null!;
    [Expected] private Toggle _lastWeek = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _loading = new();

    /// <summary>
    /// The week is read when the retry fires, so it loads whichever week is selected then.
    /// </summary>
    public CrewTopPopup() => _retry = new DelayedRetry(this, () => InitList(_lastWeek.IsOn));

    /// <summary>
    /// Listening to one toggle is enough, as its value tells both cases: true for the last week,
    /// false for this one.
    /// </summary>
    protected override void OnCreated() => _lastWeek.OnValueChanged += ShowWeek;

    protected override void OnConfigure(CrewTopPopupConfiguration configuration)
    {
        // Set without notification, or a toggle left on from the last time would start a load of
        // its own besides the one below.
        _lastWeek.SetIsOnWithoutNotify(false);
        _thisWeek.SetIsOnWithoutNotify(true);
        ShowWeek(isLastWeek: false);
    }

    /// <summary>
    /// Cancels the load in progress, so that its answer neither fills a hidden popup nor schedules
    /// a retry.
    /// </summary>
    protected override void OnDisabled() => _loading.Cancel();

    /// <summary>The crews of one week never stand below the name of the other.</summary>
    private void ShowWeek(bool isLastWeek)
    {
        _crewTopList.CleanUp();
        _footerText.Text = _texts.JoinStateLoadingButton;
        InitList(isLastWeek);
    }

    private async void InitList(bool isLastWeek)
    {
        // A retry still waiting from an earlier failure would start a second load beside this one.
        _retry.Cancel();
        var token = _loading.Begin();
        var end = Config!.CompetitionTime;
        // If the competition ends on the 20th, the last week is asked for by the 13th, while null
        // asks for the current one. The invariant culture keeps the user's own calendar and digits
        // out of the request.
        var date = isLastWeek ? end.AddDays(-DAYS_IN_WEEK).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) : null;
        var result = await _ravura.GetCrewsTopList("", LISTED_CREWS, 0, date, token: token);
        // Stands before the failure branch on purpose: a cancelled load must neither report an
        // error nor schedule a retry.
        if (token.IsCancellationRequested) return;

        // The own crew is as necessary as the list, for the bottom row is made from it. If either
        // is missing, the footer tells so and the load is repeated later.
        if (!result.IsSuccess || _crewService.Model is not { } own)
        {
            _footerText.Text = _texts.RequestFailedSnackbarMessage;
            _retry.Schedule();
            return;
        }

        _retry.Reset();

        // The server's order is the ranking, so the crew at index 0 gets place 1.
        var rows = result.Models.Select((crew, index) => new CrewTopListItemModel(crew, index + 1)).ToList();
        // The own crew's listed row is used if there is one, with its place. Otherwise a row is
        // made from the service's model and its place appears as "--". The score in that model is
        // used for this week alone, and the last week shows 0.
        _currentCrewBottomItem.Initialize(rows.Find(row => row.Crew.Id == own.Id) ?? new CrewTopListItemModel(new CrewTopInfo
        {
            Id = own.Id, Name = own.Name, TrophyScore = isLastWeek ? 0 : own.Competition.TrophyScore, Files = own.Files,
        }, Place: null));
        _crewTopList.CleanUp();
        _crewTopList.Initialize(new BaseRecyclingScroller<CrewTopListItemModel>(rows));
        _footerText.Text = isLastWeek
            ? string.Format(_texts.LastUpdatedTimeFormat, date)
            : string.Format(_texts.TrophyHuntTimeLeftFormat, end.GetFormattedTimeLeft());
    }
}
