/*
 * Registers the states provider of the level-creation flows and the helpers they use, so that the
 * container can supply them by type.
 */
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation;

namespace Installers;

internal sealed class LevelFlowsBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<LevelCreationStatesSetupProvider>();
        container.Bind<AppCacheForceResetHelper>();
        container.Bind<LevelVideoUpload>();
        container.Bind<GivenUpDraft>();
    }
}
