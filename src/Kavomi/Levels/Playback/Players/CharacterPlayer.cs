/*
 * Switches a character on for playing or simulating, after the setup has put it on the layer given
 * by its controller's sequence number in the event.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class CharacterPlayer(ILayerManager layerManager) : AssetPlayerBase<ICharacterAsset>
{
    /// <summary>
    /// The event must have a controller for this character, as the lookup result is used without a
    /// null check.
    /// </summary>
    public void PrepareCharacter(Event ev) =>
        Target.SetLayer(layerManager.GetCharacterLayer(ev.GetCharacterControllerByCharacterId(AssetId)!.ControllerSequenceNumber));

    protected override void OnSimulate(float time) => OnPlay();

    protected override void OnPlay() => Target.SetActive(true);
}

internal sealed class CharacterPlayerSetup : GenericSetup<CharacterPlayer>
{
    protected override void SetupPlayer(CharacterPlayer player, Event ev) => player.PrepareCharacter(ev);
}
