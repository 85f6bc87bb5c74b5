/*
 * Loads the character configuration and two collider settings from fixed resource paths while
 * binding, then binds the character services by type. Both collider settings have the same type,
 * so here only their paths tell them apart.
 */
using Configs;
using Engine.Files;
using Engine.Injection;
using Modules.CharacterManagement;
using Modules.KavomiUMA.ViewManagement;

namespace Installers;

internal static class CharacterServicesBinder
{
    public static void BindCharacterServices(Container container)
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
