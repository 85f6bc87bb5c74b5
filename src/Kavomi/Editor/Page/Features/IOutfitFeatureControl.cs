using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Whose clothes the user may change. A refusal writes its text into <c>reason</c>; a yes leaves it alone.</summary>
public interface IOutfitFeatureControl : IFeatureControl
{
    bool CreationOutfitAllowed { get; }

    bool CanChangeOutfit(CharacterFullInfo character);

    bool CanChangeOutfit(CharacterInfo character);

    bool CanChangeOutfit(CharacterFullInfo character, ref string reason);

    bool CanChangeOutfit(CharacterInfo character, ref string reason);

    bool CanChangeOutfitForTargetCharacter();

    bool CanChangeOutfitForTargetCharacter(ref string reason);
}
