/*
 * Binds the stage's set, takes and catalogue, so that the container can supply them.
 */
namespace Kavomi.Stage;

public sealed class StageInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<StageSet>();
        Container.Bind<StageTakes>();
        Container.Bind<StageCatalogue>();
    }
}
