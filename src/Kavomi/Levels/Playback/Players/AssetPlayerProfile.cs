using Extensions;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>All that playback knows of one kind of asset.</summary>
internal interface IAssetPlayerProfile
{
    DbModelType AssetType { get; }

    IAssetPlayer GetPlayer();

    IPlayerSetup GetPlayerSetup();

    IEventAssetsProvider GetAssetsProvider();
}

/// <summary>Makes players and set-ups only when asked: some need the event editor, which in turn needs the profiles.</summary>
internal sealed class GenericAssetPlayerProfile<TPlayer, TSetup, TProvider>(Container container) : IAssetPlayerProfile
    where TPlayer : IAssetPlayer where TSetup : IPlayerSetup where TProvider : IEventAssetsProvider
{
    private readonly TProvider _provider = container.Create<TProvider>();

    public DbModelType AssetType => _provider.TargetType;

    public IAssetPlayer GetPlayer() => container.Create<TPlayer>();

    public IPlayerSetup GetPlayerSetup() => container.Create<TSetup>();

    public IEventAssetsProvider GetAssetsProvider() => _provider;
}
