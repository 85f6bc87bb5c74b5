using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Services.SelfieAvatar;

namespace Modules.UserScenarios.Implementation.CharacterCreation;

/// <summary>What the pages that make or change a character have learnt so far.</summary>
public interface ICharacterCreationContext : IExitContext
{
    bool IsNewCharacter { get; set; }

    /// <summary>The one that is edited, or the unsaved one that was made from a selfie.</summary>
    CharacterFullInfo? Character { get; set; }

    CharacterInfo? Style { get; set; }
    Race? Race { get; set; }
    Gender? Gender { get; set; }
    JSONSelfie? JsonSelfie { get; set; }
    CreateMode? SelectedCreateMode { get; set; }
    long? CategoryTypeId { get; set; }
    long? ThemeCollectionId { get; set; }

    /// <summary>The caller has named the race, so there is no page of races to go back to.</summary>
    bool RaceLocked { get; set; }

    Action? OnDisplayed { get; set; }
}

public class CharacterCreationContext : ICharacterCreationContext
{
    public bool IsNewCharacter { get; set; }
    public CharacterFullInfo? Character { get; set; }
    public CharacterInfo? Style { get; set; }
    public Race? Race { get; set; }
    public Gender? Gender { get; set; }
    public JSONSelfie? JsonSelfie { get; set; }
    public CreateMode? SelectedCreateMode { get; set; }
    public PageId OpenedFromPage { get; set; }
    public long? CategoryTypeId { get; set; }
    public long? ThemeCollectionId { get; set; }
    public bool RaceLocked { get; set; }
    public Action? OnDisplayed { get; set; }
}
