/*
 * Loads the avatar settings from Resources during binding and registers them as finished
 * instances, while the character services are registered by type only, which leaves their
 * construction to the container.
 */
using Configs;
using Engine.Files;
using Modules.CharacterManagement;
using Modules.KavomiUMA.ViewManagement;

namespace Installers;

internal sealed class CharacterServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.BindInstance(Resources.Load<CharacterManagerConfig>("Avatars/CharacterManagerConfig"));
        container.BindInstance(Resources.Load<BoneColliderSettings>("Avatars/KavomiColliders"));
        container.BindInstance(Resources.Load<BoneColliderSettings>("Avatars/PebbleColliders"));
        container.Bind<CharacterManager>();
        container.Bind<OutfitsManager>();
        container.Bind<CharacterPrefetch>();
        container.Bind<CharacterViewContainer>();
    }
}
