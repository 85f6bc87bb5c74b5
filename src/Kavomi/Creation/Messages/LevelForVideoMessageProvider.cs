/*
 * Builds the first level of a video message in awaited steps: it fetches the template, has the
 * level helper prepare it, and gives each character controller the user's main character for the
 * race. When the service returns no level it throws, so the caller never receives null.
 */
using Extensions;
using Models;
using Modules.CharacterManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Makes the level with which a video message begins: the server's template, played by the user's main character.</summary>
public interface ILevelForVideoMessageProvider
{
    Task<Level> GetLevelForVideoMessage(Race race);
}

public sealed class LevelForVideoMessageProvider(ILevelService levelService, ILevelHelper levelHelper, CharacterManager characterManager)
    : ILevelForVideoMessageProvider
{
    public async Task<Level> GetLevelForVideoMessage(Race race)
    {
        var level = (await levelService.GetLevelForVideoMessageAsync()).Level
            ?? throw new InvalidOperationException("Failed to get video message template from server");
        await levelHelper.PrepareLevelForVideoMessage(level);

        var character = await characterManager.GetMainCharacter(race);
        foreach (var actor in level.AllCharacterControllers())
        {
            actor.SetCharacter(character);
            var faceAndVoice = actor.GetCharacterControllerFaceVoiceController()!;
            // Takes the template's own face animation and voice track out, so the message begins
            // without either. Each controller must have a face and voice controller.
            faceAndVoice.SetFaceAnimation(null);
            faceAndVoice.SetVoiceTrack(null);
        }

        return level;
    }
}
