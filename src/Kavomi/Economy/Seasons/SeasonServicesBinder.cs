using UIManaging.Common.Rewards;
using UIManaging.Pages.SeasonPage;

namespace Installers;

internal sealed class SeasonServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<SeasonRewardsHelper>();
        container.Bind<RewardEventModel>();
    }
}
