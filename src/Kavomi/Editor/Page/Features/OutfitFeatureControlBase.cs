using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The outfit rules of both editors: the server allows stars, friends and the user's own characters separately.</summary>
public abstract class OutfitFeatureControlBase<TFeatureType>(LocalUserDataHolder userData, ILevelManager levelManager)
    : FeatureControlBase<OutfitSettings, TFeatureType>, IOutfitFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };

    public bool CreationOutfitAllowed => Settings is { AllowCreateNew: true };

    public bool CanChangeOutfit(CharacterFullInfo character) => FindRefusal(character.GroupId, character.IsKavomiStar) is null;

    public bool CanChangeOutfit(CharacterInfo character) => FindRefusal(character.GroupId, character.IsKavomiStar) is null;

    public bool CanChangeOutfit(CharacterFullInfo character, ref string reason) =>
        Answer(FindRefusal(character.GroupId, character.IsKavomiStar), ref reason);

    public bool CanChangeOutfit(CharacterInfo character, ref string reason) =>
        Answer(FindRefusal(character.GroupId, character.IsKavomiStar), ref reason);

    public bool CanChangeOutfitForTargetCharacter() => FindRefusalForTargetCharacter() is null;

    public bool CanChangeOutfitForTargetCharacter(ref string reason) => Answer(FindRefusalForTargetCharacter(), ref reason);

    private static bool Answer(string? refusal, ref string reason)
    {
        reason = refusal ?? reason;
        return refusal is null;
    }

    private string? FindRefusalForTargetCharacter() =>
        levelManager.TargetEvent?.GetCharacterControllerBySequenceNumber(levelManager.EditingCharacterSequenceNumber) is { } controller
            ? FindRefusal(controller.Character.GroupId, controller.Character.IsKavomiStar)
            : "Select one of your characters to change";

    private string? FindRefusal(long ownerGroupId, bool isKavomiStar)
    {
        if (Settings is not { AllowEditing: true }) return "Can't change outfit";
        if (isKavomiStar) return Settings.AllowForKavomiStars ? null : "Can't change Kavomi Star's outfit";
        if (ownerGroupId != userData.GroupId) return Settings.AllowForFriendCharacters ? null : "Can't change friend's outfit";

        return Settings.AllowForOwnCharacters ? null : "Can't change yours outfit";
    }
}

public sealed class OutfitFeatureControl(LocalUserDataHolder userData, ILevelManager levelManager)
    : OutfitFeatureControlBase<LevelEditorFeatureType>(userData, levelManager), ILevelEditorFeatureControl
{
    public override LevelEditorFeatureType FeatureType => LevelEditorFeatureType.OutfitSelection;
}
