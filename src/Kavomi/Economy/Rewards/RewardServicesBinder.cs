/*
 * Registers RewardClaimer with the container, so that other classes can receive it.
 */
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace Installers;

internal sealed class RewardServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<RewardClaimer>();
}
