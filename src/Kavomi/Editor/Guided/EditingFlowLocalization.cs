/*
 * Maps a guided step to its header, and a check list item to its description. The public methods
 * switch on the enum value and read the matching private property, whose text comes from the base
 * class. A value without a case gives an empty string, not an exception or null, so callers need
 * no check of their own.
 */
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The titles of the guided steps, and what each one asks of the user.</summary>
public sealed class EditingFlowLocalization : LocalizedTexts
{
    private string TemplateSetupHeader => Text();
    private string DressUpHeader => Text();
    private string SetLocationDescription => Text();
    private string SoundDescription => Text();
    private string EffectDescription => Text();
    private string ClothesDescription => Text();
    private string NailsDescription => Text();
    private string MakeUpDescription => Text();

    /// <summary>
    /// Only the two steps before recording have a header; Default and the selector states give an
    /// empty string.
    /// </summary>
    public string GetHeader(LevelEditorState levelEditorState) => levelEditorState switch
    {
        LevelEditorState.Dressing => DressUpHeader,
        LevelEditorState.TemplateSetup => TemplateSetupHeader,
        _ => "",
    };

    public string GetTemplateSetupStepDescription(AssetSelectionProgressStepType stepType) => stepType switch
    {
        AssetSelectionProgressStepType.SetLocation => SetLocationDescription,
        AssetSelectionProgressStepType.Vfx => EffectDescription,
        AssetSelectionProgressStepType.Sound => SoundDescription,
        _ => "",
    };

    /// <summary>
    /// A type without a case, Hair among them, gives an empty string.
    /// </summary>
    public string GetDressUpStepDescription(WardrobeSelectionProgressStepType type) => type switch
    {
        WardrobeSelectionProgressStepType.Clothes => ClothesDescription,
        WardrobeSelectionProgressStepType.Nails => NailsDescription,
        WardrobeSelectionProgressStepType.MakeUp => MakeUpDescription,
        _ => "",
    };
}
