using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Gives a player what it needs to play its asset in one event.</summary>
internal interface IPlayerSetup
{
    void Setup(IAssetPlayer assetPlayer, Event ev);
}

internal interface IPlayerSetupProvider
{
    IPlayerSetup GetSetup(DbModelType type);
}

internal abstract class GenericSetup<TPlayer> : IPlayerSetup where TPlayer : IAssetPlayer
{
    public void Setup(IAssetPlayer assetPlayer, Event ev)
    {
        ArgumentNullException.ThrowIfNull(assetPlayer);
        if (assetPlayer is not TPlayer player)
        {
            throw new InvalidOperationException("Wrong player is passed to player setup. "
                + $"Player type: {assetPlayer.GetType().Name}. Supposed type: {typeof(TPlayer).Name}");
        }

        SetupPlayer(player, ev);
    }

    protected abstract void SetupPlayer(TPlayer player, Event ev);
}

/// <summary>For players that find all they need in their asset.</summary>
internal sealed class NoPlayerSetup : IPlayerSetup
{
    public void Setup(IAssetPlayer assetPlayer, Event ev) { }
}
