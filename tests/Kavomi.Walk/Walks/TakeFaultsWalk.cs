/*
 * Puts one level through a series of faults and checks after each that its takes and the editor's
 * state are still right. The steps share one LevelStudio, and their order counts: each leaves the
 * level with the takes that the next one expects, and most end with GoLive so that recording can
 * go on. One take is left before the last Record, which makes the two that SaveOverStoppedServer
 * saves; Remix and DeleteTakeOfDraft then work on that saved level. Finish, Fails and Staging turn
 * tasks, disk or network errors and the event's staging into something to check.
 */
using Extensions;
using Models;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>Dressing, deleting, a full disk and a stopped server: no take is lost, and the level can still be saved and remixed.</summary>
internal sealed class TakeFaultsWalk : Walk
{
    private const double TAKE_SECONDS = 0.6;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var studio = new LevelStudio(user, width: 180, height: 320);
        studio.SetStage(characters: 2);
        DressUp(user, studio);
        studio.Record(TAKE_SECONDS);
        LoseTakeToFullDisk(user, studio);
        DeleteLastTake(user, studio);
        DeleteTakeAtSongsEnd(user, studio);
        DeleteTakeWithoutItsPlace(user, studio);
        FailToDelete(studio);
        Shuffle(studio);
        studio.Record(TAKE_SECONDS);
        var saved = SaveOverStoppedServer(user, studio);
        Remix(user, studio, saved);
        DeleteTakeOfDraft(user, studio, saved.Id);
    });

    private static void DressUp(User user, LevelStudio studio)
    {
        var levels = studio.Levels;
        var before = Staging(levels.GetRequiredTargetEvent());
        levels.EditingCharacterSequenceNumber = 0;
        // Not awaited, so that the dressing room is left while it is still being set up.
        _ = levels.SetupCharactersForEditing();
        Finish(user, levels.StopCharacterEditingMode());
        Expect(Staging(levels.GetRequiredTargetEvent()) == before, "the event as it was after a dressing room that was left at once");

        var actor = levels.EditingCharacterController!;
        var item = actor.Character.Wardrobes.First(worn => worn.IsHair());
        Finish(user, levels.SetupCharactersForEditing());
        Expect(Staging(levels.GetRequiredTargetEvent()) != before, "the poses of the dressing room");
        Finish(user, levels.SwitchWardrobe(actor.CharacterId, item));
        // SwitchWardrobe toggles: the hair is worn, so the first call takes it off and the next
        // puts it on again. A negative id marks an outfit that exists only locally.
        Expect(!Wears() && actor.OutfitId < 0, "a new outfit without the item");
        Finish(user, levels.SwitchWardrobe(actor.CharacterId, item));
        // Adds a step of its own to the history, so the first undo must take back just the dye and
        // the second the item.
        Finish(user, levels.EditCharacterColor("a dye that was never set", default));
        levels.UndoLastCharacterOutfitChange();
        // Checked without waiting, since undoing the dye must not start a change of clothes; the
        // second undo does, and is waited for.
        Expect(Wears() && !levels.IsChangingWardrobe, "the item on again, and only the dye undone");
        levels.UndoLastCharacterOutfitChange();
        user.WaitUntil(() => !Wears(), "the item off again after undo");
        Expect(levels.EditingTargetCharacterAsset!.OutfitId == actor.OutfitId, "the same record on the body");
        UndoWithoutFile(user, levels, actor, item);
        user.Watch(0.5);
        Finish(user, levels.StopCharacterEditingMode());
        // Staging holds no outfit, so it must match again although the clothes have changed in the
        // meantime.
        Expect(Staging(levels.GetRequiredTargetEvent()) == before, "the event as it was after the dressing room");
        levels.EditingCharacterSequenceNumber = -1;

        bool Wears() => actor.GetUsedWardrobes().Any(worn => worn.Id == item.Id);
    }

    /// <summary>Neither the record nor the body wears what cannot be had.</summary>
    private static void UndoWithoutFile(User user, ILevelManager levels, CharacterController actor, WardrobeFullInfo item)
    {
        // Called with the item off. It is put on and taken off once more, so that the next undo
        // has to put it on, which is the step that will fail.
        user.ExpectErrors("cannot be worn", "its file is missing");
        Finish(user, levels.SwitchWardrobe(actor.CharacterId, item));
        Finish(user, levels.SwitchWardrobe(actor.CharacterId, item));
        var without = actor.Outfit;
        var bundle = user.Await(user.Get<AvatarHelper>().PrepareUmaBundleForWardrobe(item.Id));
        // Unloaded first, so that the undo has to fetch the bundle again, and then renamed, so
        // that it finds no file. The right name is put back once the undo is over.
        levels.UnloadUmaBundles();
        (var name, bundle.Name) = (bundle.Name, "a bundle that nobody has");
        var isOver = false;
        // Subscribed before the undo, or an update that comes at once would be missed.
        levels.OnOutfitUpdated += _ => isOver = true;
        levels.UndoLastCharacterOutfitChange();
        user.WaitUntil(() => isOver, "the end of an undo that cannot come about");
        bundle.Name = name;
        Expect(actor.Outfit == without && levels.EditingTargetCharacterAsset!.OutfitId == without!.Id, "body and record without the item");
    }

    private static void LoseTakeToFullDisk(User user, LevelStudio studio)
    {
        var level = studio.Levels.GetRequiredLevel();
        // Local ids count downwards: after a last take with id -3 the next folder is the one for
        // -4. A file at that path keeps the folder from being made, as a full disk would.
        var nextFolder = LocalStorageManager.GetEventPath(level.Id, level.GetLastEvent()!.Id - 1);
        File.WriteAllText(nextFolder, "no folder can be made here");
        Expect(Fails(() => studio.Record(TAKE_SECONDS)), "that the take cannot be kept");
        Expect(level.Event.Count == 1, "the level without that take");

        // The failed take may leave playback or recording half done, so the stage is brought back
        // to live before the next one.
        studio.Levels.StopCurrentPlayMode();
        studio.GoLive();
        studio.Record(TAKE_SECONDS);
        Expect(level.Event.Count == 2, "that the next take works");
    }

    private static void DeleteLastTake(User user, LevelStudio studio)
    {
        var levels = studio.Levels;
        var first = levels.GetRequiredLevel().GetFirstEvent();
        _ = levels.DeleteLastEvent();

        // With all assets at hand the first has ended by now, and a second one would rightly take another event.
        if (levels.IsDeletingEvent) _ = levels.DeleteLastEvent();
        user.WaitUntil(() => !levels.IsDeletingEvent, "the deletion");
        // Single throws unless exactly one take is left, so a second deletion that slipped through
        // is noticed as well.
        Expect(levels.GetRequiredLevel().Event.Single() == first, "one deletion for two quick presses");
        // Id 0 belongs to a take that isn't recorded yet; its sequence is 2 because one take
        // remains before it.
        Expect(levels.TargetEvent is { Id: 0, LevelSequence: 2 }, "a fresh second take");
        studio.GoLive();
    }

    private static void DeleteTakeAtSongsEnd(User user, LevelStudio studio)
    {
        // A song that an earlier take has would go on from there.
        var levels = studio.Levels;
        var song = user.Await(studio.Backend.GetSongsAsync(9, 0)).Models!
            .First(song => levels.GetRequiredLevel().Event.All(take => take.GetSong()?.Id != song.Id));
        // Starts one second before the end: a song of 30000 ms begins at 29000. The take of 0.6 s
        // uses up most of that, so too little is left for another.
        studio.Do("the song's last second", done => levels.ChangeSong(song, song.Duration - 1000, _ => done()));
        studio.Record(TAKE_SECONDS);
        Expect(!levels.GetRequiredTargetEvent().HasMusic(), "no music after the song's end");
        _ = levels.DeleteLastEvent();
        user.WaitUntil(() => !levels.IsDeletingEvent, "the deletion");
        // Deleting the take gives its music back, though the song had been dropped after
        // recording.
        Expect(levels.GetRequiredTargetEvent().GetSong()?.Id == song.Id, "the song once more for the next take");
        // Clears the song again, so that the later takes don't depend on what is left of it.
        studio.Do("a take without music", done => levels.ChangeSong(null, 0, _ => done()));
        studio.GoLive();
    }

    private static void DeleteTakeWithoutItsPlace(User user, LevelStudio studio)
    {
        const long MISSING = 999_999;
        user.ExpectErrors($"{MISSING}", "no bundle");
        var (levels, take) = (studio.Levels, studio.Record(TAKE_SECONDS));
        // Kept so that the prepared take can get a place that loads, after the deletion has run
        // into the missing one.
        var place = take.GetSetLocation();
        take.SetSetLocation(LevelStage.WithoutFile(place, MISSING));
        _ = levels.DeleteLastEvent();
        user.WaitUntil(() => !levels.IsDeletingEvent, "the end of a deletion that cannot show its event");

        Expect(!levels.GetRequiredLevel().Event.Contains(take) && levels.GetRequiredTargetEvent().Id == 0, "the take deleted and the next one prepared");
        levels.GetRequiredTargetEvent().SetSetLocation(place);
        studio.GoLive();
    }

    /// <summary>
    /// A handler that throws makes the deletion fail at its very start. The result is checked
    /// without waiting, so the task must already be faulted when the call returns, and the handler
    /// can be removed right away.
    /// </summary>
    private static void FailToDelete(LevelStudio studio)
    {
        var levels = studio.Levels;
        levels.EventDeletionStarted += Fail;
        var deletion = levels.DeleteLastEvent();
        levels.EventDeletionStarted -= Fail;
        Expect(deletion.IsFaulted && !levels.IsDeletingEvent, "that the user can record after a deletion that failed");
        studio.GoLive();

        static void Fail() => throw new IOException("the deletion was to fail");
    }

    private static void Shuffle(LevelStudio studio)
    {
        studio.Do("the shuffle", done => studio.Levels.Shuffle(new(ShuffleAssets.SetLocation | ShuffleAssets.BodyAnimation), done));
        Expect(!studio.Levels.IsShuffling, "the end of the shuffle");
        studio.GoLive();
    }

    private static Level SaveOverStoppedServer(User user, LevelStudio studio)
    {
        user.ExpectErrors("Failed to save outfit", "Failed to shuffle event");
        user.StopServer();
        studio.Do("the failed shuffle", done =>
        {
            // Hooked up before the shuffle starts; here the failure, not a success, is what ends
            // the step.
            studio.Levels.ShufflingFailed += done;
            studio.Levels.Shuffle(new(ShuffleAssets.SetLocation));
        });
        // Negative ids show that nothing has reached the server yet, so the save below has to send
        // both takes.
        Expect(studio.Levels.GetRequiredLevel().Event.All(ev => ev.Id < 0), "the takes with their local ids");

        Level? saved = null;
        // Tries the save again as long as it ends in an IOException; other exceptions end the
        // walk.
        user.WaitUntil(() => !Fails(() => saved = studio.Save()), "a save once the server is back");
        // An outfit id above 0 was given by the server, so the outfit made in DressUp must have
        // been stored with both takes.
        Expect(saved!.Event.Count == 2 && saved.Event.All(ev => ev.GetOutfitIds().Any(id => id > 0)), "both takes in the new outfit");
        return saved;
    }

    private static void Remix(User user, LevelStudio studio, Level original)
    {
        // Fetched anew, so that preparing the remix doesn't alter the level that the ids are
        // compared with afterwards.
        var remix = user.Await(user.Get<ILevelService>().GetLevelAsync(original.Id)).Level!;
        Expect(!user.Await(studio.Levels.IsLevelModified(remix, remix.Clone())), "no difference to a copy");
        Finish(user, user.Get<ILevelHelper>().PrepareLevelForRemix(remix));
        studio.Levels.CurrentLevel = remix;
        var saved = studio.Save();

        Expect(saved.Id != original.Id && saved.RemixedFromLevelId == original.Id, "a new level that names its source");
        studio.Do("the remix's first take", done => studio.Levels.PlayEventPreview(saved.GetFirstEvent(), onCompleted: done));
    }

    /// <summary>Whoever saves the draft while a file of the take still loads doesn't find the take in it again.</summary>
    private static void DeleteTakeOfDraft(User user, LevelStudio studio, long draftId)
    {
        var draft = user.Await(user.Get<ILevelService>().GetLevelAsync(draftId)).Level!;
        studio.Levels.CurrentLevel = draft;
        // Not awaited, because the next check is about the moment in which the deletion still runs
        // and the take must already be gone.
        _ = studio.Levels.DeleteLastEvent();
        Expect(studio.Levels.IsDeletingEvent && draft.Event.Count == 1, "the take out of the draft at once");
        user.WaitUntil(() => !studio.Levels.IsDeletingEvent, "the deletion");
    }

    /// <summary>
    /// Sums up formation, position and each character's animation and place in one text, so that
    /// two moments can be compared with a single ==.
    /// </summary>
    private static string Staging(Event ev) =>
        $"{ev.CharacterSpawnPositionFormationId} {ev.CharacterSpawnPositionId} "
        + string.Join(' ', ev.CharacterController.Select(actor => (actor.GetBodyAnimationId(), actor.CharacterSpawnPositionId)));

    private static void Finish(User user, Task task)
    {
        user.WaitUntil(() => task.IsCompleted, "a change");
        // Throws the task's own exception; without it a failed change would pass as a completed
        // one.
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Only an IOException counts as the expected failure. Others pass through, so that a different
    /// fault isn't taken for a full disk or a stopped server.
    /// </summary>
    private static bool Fails(Action action)
    {
        try
        {
            action();
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }
}
