/*
 * Registers with the container what the classes of a rating round share, from the view model to
 * the analytics, and declares the two signals that pass between them.
 */
using UIManaging.Pages.RatingFeed.Analytics;

namespace UIManaging.Pages.RatingFeed;

public sealed class RatingFeedPageInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Signals.Declare<ScoreAnimationFinishedSignal>();
        Container.Signals.Declare<RatingVideoStartedPlayingSignal>();
        Container.Bind<RatingFeedViewModel>();
        Container.Bind<VideoRatingSender>();
        Container.Bind<RatingFeedFollowStatusCache>();
        Container.Bind<VideoRatingAmplitudeEventSignalEmitter>();
        Container.Bind<RatingVideoViewsTracker>();
    }
}
