/*
 * Registers in the container the two file handlers of the rating analytics and the service that
 * claims the raters' coins.
 */
using UIManaging.Pages.RatingFeed;
using UIManaging.Pages.RatingFeed.Analytics;

namespace Installers;

internal sealed class VideoRatingBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<VideoRatingAmplitudeEventsFileHandler>();
        container.Bind<RatingVideoViewsFileHandler>();
        container.Bind<RaterRewards>();
    }
}
