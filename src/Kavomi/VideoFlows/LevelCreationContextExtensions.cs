using Engine.Files;
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.UserScenarios.Implementation.LevelCreation;

public static class LevelCreationContextExtensions
{
    /// <summary>Fills the only role of the flow's template.</summary>
    public static void CastInTemplate(this ILevelCreationScenarioContext context, long role, CharacterFullInfo character) =>
        context.LevelEditor.CharactersToUseInTemplate = context.CharacterSelection.PickedCharacters = new() { [role] = character };

    /// <summary>Makes the level the one that is edited, with copies of it to compare with and to start over from.</summary>
    public static Task BeginEditing(this ILevelCreationScenarioContext context, Level level)
    {
        context.LevelData = level;
        context.FollowRemixedVideo();
        return context.History.Open(level);
    }

    /// <summary>
    /// Remembers which video was remixed. The level itself only knows from which other level it was, and the server tells the video only of
    /// remixes that are published.
    /// </summary>
    public static void FollowRemixedVideo(this ILevelCreationScenarioContext context)
    {
        if (context.LevelData?.RemixedFromLevelId is not { } source) return;

        var key = $"RemixedVideo{source}";
        if (context.VideoId is { } video) Preferences.Current.Set(key, video);
        else context.VideoId = Preferences.Current.GetLong(key);
    }

    /// <summary>The first clip's picture stands for the whole video. Who acts in it may have changed clothes since it was taken.</summary>
    public static Task BeginEditingDraft(this ILevelCreationScenarioContext context, Level draft)
    {
        draft.GetFirstEvent()?.HasActualThumbnail = false;
        draft.RenewDraftKey();
        context.SavedAsDraft = true; // as long as it is only being opened
        return context.BeginEditing(draft);
    }
}
