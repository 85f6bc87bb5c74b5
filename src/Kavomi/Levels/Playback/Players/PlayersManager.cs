/*
 * Finds the player, the setup and the assets provider for a kind of asset in the profiles it was
 * given. These lookups go through GetProfile, which throws for a type without a profile, so
 * callers that are not sure ask IsSupported first.
 */
using Extensions;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal interface IPlayersManager : IAssetPlayersProvider, IPlayableTypesProvider, IPlayerSetupProvider, IProviderAssetProviders
{
    IReadOnlyCollection<DbModelType> AudioTypes { get; }
}

/// <summary>Knows which kinds of assets can be played, and by what.</summary>
internal sealed class PlayersManager(IAssetPlayerProfile[] profiles) : IPlayersManager
{
    /// <summary>
    /// Read from the profiles once, at construction. If two profiles had the same type it would be
    /// listed once, and GetProfile would use the first of them.
    /// </summary>
    public IReadOnlyCollection<DbModelType> PlayableTypes { get; } = [.. profiles.Select(profile => profile.AssetType).Distinct()];

    /// <summary>
    /// Worked out at the first read and then kept, which is sound because PlayableTypes does not
    /// change.
    /// </summary>
    public IReadOnlyCollection<DbModelType> AudioTypes => field ??= [.. PlayableTypes.Where(type => type.IsAudioType())];

    public bool IsSupported(DbModelType assetType) => PlayableTypes.Contains(assetType);

    public IAssetPlayer CreateAssetPlayer(IAsset targetAsset)
    {
        var player = GetProfile(targetAsset.AssetType).GetPlayer();
        // The target is set before the player is handed out, because setups read the player's
        // asset id.
        player.SetTarget(targetAsset);
        return player;
    }

    public IPlayerSetup GetSetup(DbModelType type) => GetProfile(type).GetPlayerSetup();

    public IEventAssetsProvider GetAssetsProvider(DbModelType targetType) => GetProfile(targetType).GetAssetsProvider();

    private IAssetPlayerProfile GetProfile(DbModelType type) =>
        profiles.FirstOrDefault(profile => profile.AssetType == type)
        ?? throw new InvalidOperationException($"Type is not supported: {type}");
}
