/*
 * Registers the provider of wardrobes not owned and the scene's editor room for injection.
 */
namespace UIManaging.Pages.UmaEditorPage.Ui;

public sealed class UmaEditorPageInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<NotOwnedWardrobesProvider>();
        Container.Bind<UMACharacterEditorRoom>().FromScene();
    }
}
