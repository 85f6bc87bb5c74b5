/*
 * Turns a remixed level into one the user can edit, by recasting and stripping it, having it
 * prepared as a remix, opening it for editing and reporting the start to analytics.
 */
using Extensions;
using Modules.Amplitude;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>Makes the remixed level the user's own: their characters, no foreign outfits or templates, new ids.</summary>
public sealed class RemixCharacterSelectionToPostRecordEditorTransition(ILevelHelper levelHelper, AmplitudeManager amplitude)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.PostRecordEditor;

    protected override async Task UpdateContext()
    {
        var (level, picked) = (Context.LevelData!, Context.CharacterSelection.PickedCharacters!);
        level.ReplaceCharacters(picked);
        level.RemoveAllOutfits();
        level.UnlinkTemplates();
        // Comes after the changes above, so the level is prepared in its final form, and before
        // BeginEditing, so editing starts from the prepared level.
        await levelHelper.PrepareLevelForRemix(level);
        await Context.BeginEditing(level);
        Context.History.NoteChange();
        // Logged last, so the level id is the one after preparation. VideoId must be set by then.
        amplitude.LogEventWithEventProperties("start_remix", new Dictionary<string, object>
        {
            ["Level ID"] = level.Id,
            ["Video ID"] = Context.VideoId!.Value,
            ["Character IDs"] = picked.Values.Select(character => character.Id).ToArray(),
        });
    }
}
