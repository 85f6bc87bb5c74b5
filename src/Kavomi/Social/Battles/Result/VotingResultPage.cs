/*
 * Shows who won a style battle and sees to the user's reward. Load takes the results from the
 * arguments or the result manager, sorts them by score, fills the video list and the rows, and
 * hands the user's own entry to Congratulate. That asks whether the reward is claimed already; if
 * so it only scrolls to the user's row, if not it claims, for the better places by way of a popup.
 * All this runs under a token from _loading, which is cancelled when the page is shown anew or
 * hidden, so the code tests it after its waits.
 */
using Engine.Files;
using Extensions;
using Modules.VideoStreaming.Feed;
using Modules.VotingBattles;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Battles;
using System.Globalization;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.VotingResult;

/// <summary>The ranking of a style battle. On the first visit the user is congratulated, and paid.</summary>
public sealed class VotingResultPage : GenericPage<VotingResultPageArgs>
{
    /// <summary>
    /// Places 1 to 3 get the popup with particles, 4 to 10 the popup without them, and from 11 on
    /// the reward is claimed with no popup.
    /// </summary>
    private const int PLAY_PARTICLES_PLACE_MAX = 3;
    private const int LAST_CONGRATULATED_PLACE = 10;
    /// <summary>
    /// Holds the number of the ISO week in which the user was last asked to rate the app.
    /// </summary>
    private const string LAST_ASKED_WEEK_KEY = "LastTimeRateAppAskedOnStyleChallenge";

    [Expected] private Label _taskName = null!;
    [Expected] private VideoList _videoList = null!;
    [Expected] private VotingResultListView _votingResultListView = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IVotingBattleResultManager _resultManager = null!;
    [Inject] private RewardClaimer _claimer = null!;

    private readonly LatestAttempt _loading = new();

    public override PageId Id => PageId.VotingResult;

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager) => _states.RetryRequested += () => Load(OpenPageArgs);

    protected override void OnDisplayStart(VotingResultPageArgs args)
    {
        base.OnDisplayStart(args);
        StopCongratulating();
        _taskName.Text = args.TaskName.Localized();
        // A claim that was cancelled midway returns without releasing the wallet, so it is made up
        // for here.
        _rewardFlowManager.ReleaseWallet();
        Load(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        StopCongratulating();
        _videoList.CleanUp();
        _votingResultListView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>The reward can be claimed at the next visit, which may come while the page is still shown.</summary>
    private void StopCongratulating()
    {
        // The token goes first: should closing the popup run its callback, ClaimReward, that
        // returns at its first test instead of claiming.
        _loading.Cancel();
        _popupManager.ClosePopupByType(PopupType.VotingResultCongrats);
        _rewardFlowManager.FlowCompleted = null;
    }

    private async void Load(VotingResultPageArgs args)
    {
        var token = _loading.Begin();
        _states.Show(ContentState.Loading);
        var results = args.BattleResults ?? await _resultManager.GetVotingBattleResult(args.TaskId, token);
        if (token.IsCancellationRequested) return;

        // A battle without entrants counts as failed, just like null; a retry goes through Load
        // again.
        _states.Show(results is null or [] ? ContentState.Failed : ContentState.Content);
        if (results is null or []) return;

        // A place is an index in this array plus one. Equal scores keep the order they came in and
        // still get different places: 9, 7, 7 become 1, 2, 3.
        BattleResult[] ranking = [.. results.OrderByDescending(result => result.Score)];
        ShowRanking(args.TaskId, ranking);
        // A user who didn't take part gives -1, hence place 0, and is not congratulated.
        var place = Array.FindIndex(ranking, result => result.Group?.Id == _localUser.GroupId) + 1;
        if (place > 0) await Congratulate(args.TaskId, ranking[place - 1], place, token);
    }

    private void ShowRanking(long taskId, BattleResult[] ranking)
    {
        // A video is listed only if its entry has a group too, while a row needs just the group:
        // an entrant without a video still has a row.
        _videoList.Initialize(new VotingTaskVideoListLoader(
            [.. ranking.Where(result => result is { Video: not null, Group: not null }).Select(result => result.Video)],
            taskId, _resultManager, _videoManager, Manager, _ravura));
        _votingResultListView.Initialize(ranking.Where(result => result.Group is not null));
    }

    private async Task Congratulate(long taskId, BattleResult own, int place, CancellationToken token)
    {
        // A status that can't be read also comes back as claimed, so the user is then neither
        // congratulated nor paid on this visit.
        var isClaimed = await _resultManager.IsClaimed(taskId, token);
        if (token.IsCancellationRequested) return;

        if (isClaimed) _votingResultListView.ScrollTo(own);
        else if (place > LAST_CONGRATULATED_PLACE) ClaimReward();
        else _popupManagerHelper.ShowVotingResultCongratsPopup(place, place <= PLAY_PARTICLES_PLACE_MAX, own.SoftCurrency, ClaimReward);

        async void ClaimReward()
        {
            if (token.IsCancellationRequested) return;

            _votingResultListView.ScrollTo(own);
            // Held before the claim goes out. An outcome other than Paid releases it below; a paid
            // one goes on to the animation.
            _rewardFlowManager.HoldWallet();
            var outcome = await _claimer.Claim(() => _resultManager.Claim(taskId));
            // The claim takes no token, so it may well be paid after the user has left. Nothing of
            // this page may be touched then.
            if (token.IsCancellationRequested)
            {
                if (outcome == ClaimOutcome.Paid) _ = _localUser.UpdateBalance(); // the next page may have read it before the payment
                return;
            }

            if (outcome != ClaimOutcome.Paid)
            {
                _rewardFlowManager.ReleaseWallet();
                return;
            }

            // Set before the animation starts, so that its end can't be missed.
            _rewardFlowManager.FlowCompleted = _ => OfferToRateApp(place);
            _rewardFlowManager.StartAnimation(0, own.SoftCurrency, 0);
        }
    }

    /// <summary>Winners are in the mood for it, but at most once a week.</summary>
    private void OfferToRateApp(int place)
    {
        var week = ISOWeek.GetWeekOfYear(Time.UtcNow);
        // No week has the number -1, so a winner who was never asked gets the question.
        if (place != 1 || Preferences.Current.GetInt(LAST_ASKED_WEEK_KEY, -1) == week) return;

        // Stored before the popup shows: being asked is what counts, whatever the answer.
        Preferences.Current.Set(LAST_ASKED_WEEK_KEY, week);
        _popupManagerHelper.ShowRateAppPopup();
    }
}
