/*
 * Defines what is sent to analytics for the guided flow. Each event class supplies a Name, and all
 * but the click event fill Properties in the constructor, so the values are fixed when an emitter
 * creates the event. The extension methods at the end translate check list types into the button
 * names that the emitters pass in. Names, keys and page names are plain strings seen by whoever
 * reads the reports, so changing one changes the reported data.
 */
using Modules.Amplitude;
using Modules.LevelManaging.Editing;

namespace UIManaging.Pages.LevelEditor;

public sealed class SelectionButtonClickedAmplitudeEvent(string buttonName) : BaseAmplitudeEvent
{
    public override string Name => $"{buttonName}_clicked";
}

public sealed class TemplateSetupProgressChangedAmplitudeEvent : BaseAmplitudeEvent
{
    /// <summary>
    /// The flag is sent as text, "True" or "False" with a capital, not as a boolean.
    /// </summary>
    public TemplateSetupProgressChangedAmplitudeEvent(string buttonName, bool isCompleted) =>
        (Properties["Button Name"], Properties["Status Approved"]) = (buttonName, isCompleted.ToString());

    public override string Name => "create_challenge_status_changed";
}

public sealed class DressUpProgressChangedAmplitudeEvent : BaseAmplitudeEvent
{
    public DressUpProgressChangedAmplitudeEvent(string buttonName, bool isCompleted) =>
        (Properties["Button Name"], Properties["Status Approved"]) = (buttonName, isCompleted.ToString());

    public override string Name => "dress_up_status_changed";
}

public sealed class EditingFlowStepChangeAmplitudeEvent : BaseAmplitudeEvent
{
    /// <summary>
    /// The flow type is sent under its enum member's name, so renaming a member of EditingFlowType
    /// changes the reported value.
    /// </summary>
    public EditingFlowStepChangeAmplitudeEvent(LevelEditorState state, EditingFlowType flowType) =>
        (Properties["Page Name"], Properties["Flow Type"]) = (GetPageName(state), flowType.ToString());

    public override string Name => "page_change";

    /// <summary>
    /// A state without a page name, such as AssetSelection, is reported as "Unknown" and does not
    /// throw.
    /// </summary>
    private static string GetPageName(LevelEditorState state) => state switch
    {
        LevelEditorState.TemplateSetup => "CreateChallenge",
        LevelEditorState.Dressing => "DressUpPreview",
        LevelEditorState.Default => "Recording",
        LevelEditorState.PurchasableAssetSelection => "DressUpWardrobe",
        _ => "Unknown",
    };
}

public sealed class EditingFlowTemplateAppliedAmplitudeEvent : BaseAmplitudeEvent
{
    public EditingFlowTemplateAppliedAmplitudeEvent(ApplyingTemplateArgs args)
    {
        Properties["Template ID"] = args.Template.Id;
        // Without replacement data the property is an empty array, not a missing key. ToArray runs
        // the query at once, so the ids are those of the replacing characters at the time of the
        // event.
        Properties["Character IDs"] = (args.ReplaceCharactersData ?? []).Select(data => data.ReplaceByCharacter.Id).ToArray();
    }

    public override string Name => "template_used";
}

/// <summary>What analytics calls the buttons of the check lists. Nails and whole outfits have no name, and are not reported.</summary>
public static class ProgressTrackingAmplitudeExtensions
{
    private static readonly Dictionary<AssetSelectionProgressStepType, string> ASSET_SELECTION_BUTTON_NAMES = new()
    {
        [AssetSelectionProgressStepType.SetLocation] = "set_location_button",
        [AssetSelectionProgressStepType.Vfx] = "vfx_button",
        [AssetSelectionProgressStepType.Sound] = "sound_button",
        [AssetSelectionProgressStepType.Character] = "character_button",
        [AssetSelectionProgressStepType.CameraAnimation] = "camera_animation_button",
        [AssetSelectionProgressStepType.BodyAnimation] = "body_animation_button",
    };

    private static readonly Dictionary<WardrobeSelectionProgressStepType, string> WARDROBE_SELECTION_BUTTON_NAMES = new()
    {
        [WardrobeSelectionProgressStepType.Hair] = "hair_button",
        [WardrobeSelectionProgressStepType.Clothes] = "clothes_button",
        [WardrobeSelectionProgressStepType.MakeUp] = "makeup_button",
    };

    /// <summary>
    /// The indexer throws KeyNotFoundException for a type without an entry, so a new member of the
    /// enum needs a name in the table before its button or item can be reported.
    /// </summary>
    public static string GetAssetSelectionButtonName(this AssetSelectionProgressStepType stepType) =>
        ASSET_SELECTION_BUTTON_NAMES[stepType];

    /// <summary>
    /// Unlike the lookup above, a missing entry gives null, which callers take as a sign to send
    /// nothing.
    /// </summary>
    public static string? GetWardrobeSelectionButtonName(this WardrobeSelectionProgressStepType stepType) =>
        WARDROBE_SELECTION_BUTTON_NAMES.GetValueOrDefault(stepType);
}
