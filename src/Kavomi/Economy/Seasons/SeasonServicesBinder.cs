/*
 * Registers the season's services with the container; the preview model's factory is bound as a
 * ready instance because it takes the container itself.
 */
using UIManaging.Common.Rewards;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.SeasonPage;

namespace Installers;

internal sealed class SeasonServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<SeasonRewardsHelper>();
        container.Bind<RewardEventModel>();
        container.Bind<FeedPopupHelper>();
        container.Bind<SeasonLikesNotificationHelper>();
        container.BindInstance(new SeasonRewardPreviewModel.Factory(container));
    }
}
