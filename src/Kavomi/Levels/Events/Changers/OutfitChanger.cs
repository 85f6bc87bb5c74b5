using Extensions;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Gives a loaded character its body in another outfit.</summary>
internal sealed class OutfitChanger(CharacterViewContainer characterViewContainer) : BaseChanger
{
    private readonly Dictionary<long, object> _latestWishes = [];

    /// <param name="outfit">Null for the character's own clothes.</param>
    /// <returns>False when a later change of the same character has overtaken this one, or the character is gone.</returns>
    public async Task<bool> Run(ICharacterAsset characterAsset, OutfitFullInfo? outfit)
    {
        var wish = _latestWishes[characterAsset.Id] = new object();
        var view = await characterViewContainer.GetView(characterAsset.RepresentedModel, outfit);
        if (_latestWishes[characterAsset.Id] != wish || characterAsset.SceneObject == null)
        {
            if (characterAsset.View != view) view.Release();
            return false;
        }

        characterAsset.ChangeView(view);
        InvokeAssetUpdated(DbModelType.Outfit);
        return true;
    }
}
