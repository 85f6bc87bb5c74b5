/*
 * Runs one rating round from loading to the point where the rating view takes over. While the
 * boarding view explains the rating, the view model loads the videos; the round starts once both
 * are done. Where to go afterwards is up to the callbacks in the page arguments. Disabling the
 * page cancels the token that Run checks between its steps.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.RatingFeed;

/// <summary>After publishing, the user rates a few videos of others. The page is made anew for each round.</summary>
public sealed class RatingFeedPage : GenericPage<RatingFeedPageArgs>
{
    [Expected] private RatingFeedBoardingView _boardingView = null!;
    [Expected] private RatingFeedView _ratingFeedView = null!;

    [Inject] private RatingFeedViewModel _viewModel = null!;
    [Inject] private VideoRatingStatusModel _videoRatingStatusModel = null!;

    private readonly LatestAttempt _boarding = new();

    public override PageId Id => PageId.RatingFeed;

    /// <summary>The stars still to be given: news would cover videos whose time runs.</summary>
    public override bool HoldsUnsavedWork => true;

    protected override void OnDisplayStart(RatingFeedPageArgs args)
    {
        base.OnDisplayStart(args);
        _ratingFeedView.SkipRequested += args.SkipRatingRequested;
        _ratingFeedView.MoveNextRequested += args.MoveNextRequested;
        _viewModel.RatingFeedProgress.Completed += () => _videoRatingStatusModel.IsCompleted = true;
        Run(args, _boarding.Begin());
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _ratingFeedView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    protected override void OnDisabled() => _boarding.Cancel();

    private async void Run(RatingFeedPageArgs args, CancellationToken token)
    {
        // On false the view model has already moved the flow on, or the page has been left.
        if (!await _viewModel.InitializeAsync(args, token)) return;

        _boardingView.AllowStart();
        // Returns at once if the countdown ran out while the videos were loading. The wait takes
        // no token, hence the check after it.
        await _boardingView.BoardingDone;
        if (token.IsCancellationRequested) return;

        (_videoRatingStatusModel.LevelId, _videoRatingStatusModel.IsCompleted) = (args.LevelData.Id, false);
        // RatingStarted goes out before the view gets the videos, so the analytics are listening
        // when the first score comes.
        _viewModel.StartRating();
        _ratingFeedView.Initialize(_viewModel);
        _boardingView.FadeOut();
    }
}
