/*
 * Carries the input and the callbacks of the pages on which characters are chosen and made. Each
 * PageArgs class names the page it opens through TargetPage, and the interfaces describe the part
 * that a single step needs. CharacterStyleSelectionArgs implements three of them, so one object
 * can serve the choice of style, gender and create mode. The classes hold values only and have no
 * logic of their own.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Services.SelfieAvatar;

namespace Navigation.Args;

/// <summary>
/// Selfie is 0 and so the default of the enum. SelectedCreateMode is nullable to tell "nothing
/// chosen yet" from Selfie.
/// </summary>
public enum CreateMode
{
    Selfie = 0,
    Preset = 1,
}

public interface IAvatarSelfieArgs
{
    Action? BackButtonClicked { get; set; }
    Action<JSONSelfie>? OnSelfieTaken { get; set; }
    Gender? Gender { get; set; }
}

public interface IStyleSelectionArgs
{
    long? SelectedStyle { get; set; }
}

public interface IGenderSelectionArgs
{
    Action<Gender>? GenderSelectedAction { get; set; }
    Action? OnPageDispayed { get; set; }
    bool ShowBackButton { get; set; }
    Gender? SelectedGender { get; set; }
    Race? Race { get; set; }
}

public interface ICreateKavomiArgs
{
    Action? SelfieModeSelected { get; set; }
    Action? PresetModeSelected { get; set; }
    Action? BackButtonClick { get; set; }
    CreateMode? SelectedCreateMode { get; set; }
}

/// <summary>Opens the carousel of the user's characters.</summary>
public sealed class UmaAvatarArgs : PageArgs
{
    public override PageId TargetPage => PageId.AvatarPage;

    /// <summary>
    /// Gender ids to which the page limits the characters it lists. Null and an empty array both
    /// mean no limit; with [2] only characters whose GenderId is 2 appear.
    /// </summary>
    public long[]? TargetGenders { get; set; }
}

public sealed class AvatarCreationArgs : PageArgs
{
    public override PageId TargetPage => PageId.AvatarCreation;
}

public sealed class AvatarSelfieArgs : PageArgs, IAvatarSelfieArgs
{
    public override PageId TargetPage => PageId.AvatarSelfie;

    public Action? BackButtonClicked { get; set; }
    public Action<JSONSelfie>? OnSelfieTaken { get; set; }
    public Gender? Gender { get; set; }
}

public sealed class AvatarPreviewArgs : PageArgs
{
    public override PageId TargetPage => PageId.AvatarPreview;

    public JSONSelfie Json { get; set; }
    public Gender? Gender { get; set; }
    public Action? OnBackButtonClicked { get; set; }
    public Action<CharacterFullInfo>? OnCharacterConfirmed { get; set; }
}

public sealed class RaceSelectionPageArs : PageArgs
{
    public override PageId TargetPage => PageId.RaceSelection;

    public Action<Race>? RaceSelected { get; set; }
    /// <summary>
    /// Null hides the back button of the page, as there would be nothing to call.
    /// </summary>
    public Action? MoveBackRequested { get; set; }
}

public sealed class CharacterStyleSelectionArgs : PageArgs, IStyleSelectionArgs, IGenderSelectionArgs, ICreateKavomiArgs
{
    public override PageId TargetPage => PageId.CharacterStyleSelection;

    public long? SelectedStyle { get; set; }
    public Action<CharacterInfo, Gender>? OnStyleSelected { get; set; }
    public Action<Gender>? OnSelfieButtonClicked { get; set; }
    /// <summary>
    /// Not to be confused with BackButtonClick below, which comes from ICreateKavomiArgs and
    /// carries nothing. This one passes a character and a gender, and either may be null.
    /// </summary>
    public Action<CharacterInfo?, Gender?>? OnBackButtonClicked { get; set; }
    public Action<Gender>? GenderSelectedAction { get; set; }
    public Action? OnPageDispayed { get; set; }
    public bool ShowBackButton { get; set; }
    public Gender? SelectedGender { get; set; }
    public Race? Race { get; set; }
    public Action? SelfieModeSelected { get; set; }
    public Action? PresetModeSelected { get; set; }
    public Action? BackButtonClick { get; set; }
    public CreateMode? SelectedCreateMode { get; set; }
}
