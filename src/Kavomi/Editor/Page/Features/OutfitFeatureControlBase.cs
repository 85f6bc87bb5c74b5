/*
 * Decides whether a character's outfit may be changed, and why not. Every public question goes
 * through FindRefusal, which returns the localized refusal or null for a yes, so the answers with
 * and without a reason cannot differ. The target character is first looked up in the level
 * manager's target event by the sequence number being edited.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Localization;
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
        // On a yes the caller's text stays as it was.
        reason = refusal ?? reason;
        return refusal is null;
    }

    /// <summary>
    /// Without a target event, or without a character at that number, the answer is a refusal
    /// rather than an exception.
    /// </summary>
    private string? FindRefusalForTargetCharacter() =>
        levelManager.TargetEvent?.GetCharacterControllerBySequenceNumber(levelManager.EditingCharacterSequenceNumber) is { } controller
            ? FindRefusal(controller.Character.GroupId, controller.Character.IsKavomiStar)
            : Terms.Current.Get("OUTFIT_SELECT_OWN");

    /// <summary>
    /// The order matters: the general switch, then star, then foreign owner, then own. A star from
    /// another group is judged by AllowForKavomiStars alone, even if friends' characters are
    /// refused. The first check also makes sure that Settings is not null below.
    /// </summary>
    private string? FindRefusal(long ownerGroupId, bool isKavomiStar)
    {
        if (Settings is not { AllowEditing: true }) return Terms.Current.Get("OUTFIT_FIXED");
        if (isKavomiStar) return Settings.AllowForKavomiStars ? null : Terms.Current.Get("OUTFIT_FIXED_STAR");
        if (ownerGroupId != userData.GroupId) return Settings.AllowForFriendCharacters ? null : Terms.Current.Get("OUTFIT_FIXED_FRIEND");

        return Settings.AllowForOwnCharacters ? null : Terms.Current.Get("OUTFIT_FIXED_OWN");
    }
}

/// <summary>
/// Adds the feature type and the interface by which the level editor's setup takes it in.
/// </summary>
public sealed class OutfitFeatureControl(LocalUserDataHolder userData, ILevelManager levelManager)
    : OutfitFeatureControlBase<LevelEditorFeatureType>(userData, levelManager), ILevelEditorFeatureControl
{
    public override LevelEditorFeatureType FeatureType => LevelEditorFeatureType.OutfitSelection;
}
