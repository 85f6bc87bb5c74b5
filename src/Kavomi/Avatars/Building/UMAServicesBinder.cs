/*
 * Registers the avatar services and their settings with the container, which hands them to whoever
 * needs them.
 */
using Configs;
using Engine.Files;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;

namespace Installers;

/// <summary>What builds, dresses and edits avatars.</summary>
internal sealed class UMAServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        // The three settings are loaded while binding, so their resources must exist under these
        // paths.
        container.BindInstance(Resources.Load<DefaultSubCategoryColors>("Avatars/DefaultSubCategoryColors"));
        container.BindInstance(Resources.Load<DNASlidersGroupingSettings>("Avatars/DNASlidersGroupingSettings"));
        container.BindInstance(Resources.Load<ColorPalletHidingConfiguration>("Avatars/ColorPalletHidingConfiguration"));
        container.Bind<ClothesCabinet>();
        container.Bind<WardrobeStore>();
        // A scene component, so it is looked up in the loaded scenes; one of them must hold it.
        container.Bind<UMACharacterSource>().From(_ => World.Current.Scenes.FindComponent<UMACharacterSource>()!);
        container.Bind<UmaBundleHelper>();
        container.Bind<AvatarHelper>();
        container.Bind<ClothesCombiner>();
        container.Bind<CharacterSlotEditCommand.Factory>().AsSelf();
        container.Bind<UMACharacterEditor>();
    }
}
