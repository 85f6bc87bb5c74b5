using Filtering;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;

namespace Navigation.Args;

public enum CharacterEditorConfirmActionType
{
    SaveCharacter = 0,
    SaveOutfitAsAutomatic = 1,
    Onboarding = 2,
}

/// <summary>What the editor saved: the character, or in outfit mode only the outfit.</summary>
public struct CharacterEditorOutput
{
    public CharacterFullInfo? Character { get; set; }
    public OutfitFullInfo? Outfit { get; set; }
}

/// <summary>A character as it is seen, before it is saved.</summary>
public sealed record CharacterLook(string Recipe, WardrobeFullInfo[] Wardrobes);

/// <summary>Opens the character editor on a character, or on a style to make a new one from.</summary>
public class UmaEditorArgs : PageArgs
{
    public override PageId TargetPage => PageId.UmaEditorNew;

    public override Action? WayBack => LoadingCancellationRequested ?? BackButtonAction;

    public Action? BackButtonAction { get; set; }
    public Action? ConfirmButtonAction { get; set; }
    public Action? ClickedOutside { get; set; }
    public Action? LoadingCancellationRequested { get; set; }
    public Action<CharacterEditorOutput>? ConfirmAction { get; set; }
    public Action? SaveOutfitAsFavouriteAction { get; set; }
    public Action? LoadCompleteAction { get; set; }
    public Action? WelcomeGiftReceivedAction { get; set; }
    public Action? HideLoadingPopup { get; set; }

    /// <summary>Called after each change; without a look when there is nothing to save.</summary>
    public Action<CharacterLook?>? LookChanged { get; set; }

    /// <summary>What an earlier visit has made of the character without saving it.</summary>
    public CharacterLook? UnsavedLook { get; set; }

    public bool IsNewCharacter { get; set; } = true;
    public Gender? Gender { get; set; }
    public CharacterInfo? Style { get; set; }
    public CharacterFullInfo? Character { get; set; }
    public OutfitFullInfo? Outfit { get; set; }
    public CharacterEditorSettings? CharacterEditorSettings { get; set; }
    public TaskFullInfo? TaskFullInfo { get; set; }
    public bool ShowTaskInfo { get; set; }
    public CharacterEditorConfirmActionType ConfirmActionType { get; set; }
    public long CategoryTypeId { get; set; }
    public long? CategoryId { get; set; }
    public long? SubCategoryId { get; set; }
    public long? ThemeCollectionId { get; set; }
    public FilteringSetting DefaultFilteringSetting { get; set; }
    public bool EnableStoreButton { get; set; } = true;
    public HashSet<long?>? OutfitsUsedInLevel { get; set; }

    /// <summary>The one that a save changes. Null when it makes a new one.</summary>
    public CharacterFullInfo? ExistingCharacter => IsNewCharacter ? null : Character;

    public long? TaskId => TaskFullInfo?.Id;

    public void OnCancelLoadingRequested() => WayBack?.Invoke();
}
