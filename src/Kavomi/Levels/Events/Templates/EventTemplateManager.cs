using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;

namespace Modules.LevelManaging.Editing;

/// <summary>Who takes the place of a template's character, and in which outfit.</summary>
public readonly record struct ReplaceCharacterData(
    long OriginCharacterId, CharacterFullInfo ReplaceByCharacter, OutfitFullInfo? ChangedOutfit = null);

public readonly record struct ApplyingTemplateArgs(
    TemplateInfo Template, ReplaceCharacterData[] ReplaceCharactersData, Action? OnEventSetupCallback = null);

public sealed class UniqueCharacterMismatchTemplateValidationException()
    : InvalidOperationException("Template and destination events must have the same unique characters count");

public interface IEventTemplateManager
{
    Event? LastMadeEvent { get; }

    /// <exception cref="UniqueCharacterMismatchTemplateValidationException">Too few or too many different characters.</exception>
    Event CreateFreshEventBasedOnTemplate(Event template, ReplaceCharacterData[] characters);
}

/// <summary>Makes an unsaved event with the scene, music and choreography of a template and the user's own characters.</summary>
public sealed class EventTemplateManager(IEventBuildStep[] buildSteps) : IEventTemplateManager
{
    public Event? LastMadeEvent { get; private set; }

    public Event CreateFreshEventBasedOnTemplate(Event template, ReplaceCharacterData[] characters)
    {
        var replacements = GiveLeadToFirstReplacement(template, characters);
        if (replacements.DistinctBy(entry => entry.ReplaceByCharacter.Id).Count() != template.GetUniqueCharactersCount())
        {
            throw new UniqueCharacterMismatchTemplateValidationException();
        }

        var args = new BuildStepArgs(template, replacements, new Event());
        foreach (var step in buildSteps) step.Run(args);
        return LastMadeEvent = args.TargetEvent;
    }

    /// <summary>The first replacement is the user's main character, and it belongs where the camera looks.</summary>
    private static ReplaceCharacterData[] GiveLeadToFirstReplacement(Event template, ReplaceCharacterData[] characters)
    {
        var lead = template.TargetCharacterSequenceNumber;
        if (lead <= 0) return characters;

        var entries = template.CharacterController
            .Select(controller => characters.First(entry => entry.OriginCharacterId == controller.CharacterId))
            .ToArray();
        var (first, target) = (entries[0], entries[lead]);
        entries[0] = target with { OriginCharacterId = first.OriginCharacterId };
        entries[lead] = first with { OriginCharacterId = target.OriginCharacterId };
        return entries;
    }
}
