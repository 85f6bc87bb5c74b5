/*
 * Registers the manager of voting battle results with the container.
 */
using Modules.VotingBattles;

namespace Installers;

internal sealed class BattlesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<VotingBattleResultManager>();
}
