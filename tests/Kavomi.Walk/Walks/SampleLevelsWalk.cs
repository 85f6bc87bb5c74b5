/*
 * Plays the sample world's levels, then the server's drafts, and last builds an event from each
 * template, all in one visit as sunny. Level and template ids come from JSON tables in the content
 * folder, while drafts are asked from the server. Play lets the preview run and looks at the
 * current event between steps; StartFrom replaces a template's characters and plays the new event
 * alone. Both work on the LevelStage that Run creates first, so neither can be called before it.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.Template;

namespace Kavomi.Walk;

/// <summary>Loads and plays every level, template and draft of the sample world, in long steps.</summary>
internal sealed class SampleLevelsWalk : Walk
{
    /// <summary>
    /// Seconds of play per step. Play multiplies its frame count by this to get the time gone by,
    /// so it must be the number handed to LevelStage.StepBy.
    /// </summary>
    private const double STEP = 0.33;
    private const int ALL = 100;

    /// <summary>The share of an event after which its picture is taken: faces blink where they change, often half-way.</summary>
    private const double PICTURE_AT = 0.6;

    private LevelStage _stage = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        _stage = new LevelStage(user, "sample-levels");
        LevelStage.StepBy(STEP);
        // A missing or null flag counts as not premium, because only true passes.
        var templatesOfPass = Read("templates").Where(template => (bool?)template["IsForPremium"] is true);
        var scenesOfPass = templatesOfPass.Select(template => (long)template["LevelId"]!);
        // Except also drops repeated ids, so a level listed in both tables is played once.
        foreach (var id in IdsIn("levels").Concat(IdsIn("video-levels")).Except(scenesOfPass)) Play(_stage.Open(id), keepsPictures: true);
        foreach (var draft in user.Await(_stage.Server.GetLevelDrafts(ALL, 0)).Models) Play(_stage.Open(draft.Id), keepsPictures: false);
        foreach (var id in IdsIn("templates")) StartFrom(id);
    });

    private static IEnumerable<long> IdsIn(string table) => Read(table).Select(record => (long)record["Id"]!);

    private static JArray Read(string table) =>
        JArray.Parse(File.ReadAllText(Path.Combine(WorldSettings.FindContent(), "world/levels", table + ".json")));

    private void Play(Level level, bool keepsPictures)
    {
        var control = _stage.User.Get<ILevelPlayControl>();
        var (played, frames, isDone) = (new List<Event>(), 0, false);
        // Counting starts before the preview does, so that no step is missed, and ends with the
        // level.
        control.Tick += Count;
        _stage.Previews.PlayLevelPreview(
            level, 0, MemoryConsumingMode.UseFullMemory, PreviewCleanMode.KeepAll, _stage.Screen, null, () => isDone = true);
        _stage.User.WaitUntil(LookAndGoOn, $"the end of level {level.Id}");
        control.Tick -= Count;

        // LookAndGoOn adds each event once, so an event that was skipped or came too early breaks
        // the equality.
        Expect(played.SequenceEqual(level.GetOrderedEvents()), $"all events of level {level.Id}, in their order");
        // Less than one step of difference is allowed. For 3 seconds, 10 frames (3.3) pass, while
        // 11 (3.63) and 8 (2.64) fail.
        Expect(Math.Abs(frames * STEP - level.GetEventsDurationSec()) < STEP, $"that level {level.Id} plays for its length");

        void Count(float seconds) => frames++;

        // Runs as the condition of WaitUntil and does its checks on the side. Only isDone ends the
        // wait, so every other path returns false.
        bool LookAndGoOn()
        {
            var ev = _stage.Editor.TargetEvent!;
            if (isDone || frames == 0 || played.Contains(ev)) return isDone;

            var pictureAt = level.GetEventsDurationSecBeforeEvent(ev.LevelSequence, false) + ev.Length / 1000.0 * PICTURE_AT;
            // Goes on once the next step would pass the mark. An event that begins at 2 s and
            // lasts 3000 ms has its mark at 3.8 s, so it is looked at from frame 11, as 12 * 0.33
            // = 3.96.
            if ((frames + 1) * STEP <= pictureAt) return false;

            // Eyes are open again a step later, and hair has swung on.
            var isLastStep = (frames + 2) * STEP > level.GetEventsDurationSecBeforeEvent(ev.LevelSequence, false) + ev.Length / 1000.0;
            // A bad moment is put off by a step, but not past the end of the event, or it would be
            // missing from the played ones. If it ends at 5 s, frame 14 is the last chance, as 16
            // * 0.33 = 5.28.
            if (keepsPictures && !isLastStep && (_stage.HasClosedEyes(ev) || _stage.HasHairOnFace(ev))) return false;

            played.Add(ev);
            _stage.ExpectSceneOf(ev);
            _stage.ExpectSomebodyInPicture(ev);
            if (keepsPictures) _stage.TakePicture($"event-{ev.Id}");
            return false;
        }
    }

    private void StartFrom(long templateId)
    {
        var user = _stage.User;
        // The continuation turns a failed fetch into a plain result, so awaiting it does not
        // throw; whether it worked is read from the container below.
        user.Await(user.Get<ITemplatesContainer>().FetchFromServer(templateId).ContinueWith(fetch => fetch.Exception));
        if (!user.Get<ITemplatesContainer>().Contains(templateId))
        {
            var refusal = user.Await(_stage.Server.GetEventForEventTemplate(templateId));
            Expect(refusal.HttpStatusCode == 403, $"that template {templateId} is at worst forbidden: {refusal.ErrorMessage}");
            return;
        }

        var cast = user.Await(_stage.Server.GetCharacters([1002, 1004, 1005])).Models!;
        var original = user.Get<ITemplateProvider>().GetTemplateEventFromCache(templateId).GetUniqueCharacterIds();
        var isSetUp = false;
        // Zip pairs by position and stops at the shorter list: a template with two characters uses
        // the first two of the cast.
        var replacements = original.Zip(cast, (id, by) => new ReplaceCharacterData(id, by)).ToArray();
        // The task is not awaited; the callback tells when the event is ready.
        _ = _stage.Editor.CreateFreshEventBasedOnTemplate(new(new TemplateInfo { Id = templateId }, replacements, () => isSetUp = true));
        user.WaitUntil(() => isSetUp, $"the event of template {templateId}");

        var ev = _stage.Editor.TargetEvent!;
        _stage.Play(ev, PlayMode.PreRecording);
        user.Watch(1);
        _stage.ExpectSceneOf(ev);
        if (templateId < 100) _stage.TakePicture($"template-{templateId}");
        _stage.ExpectSomebodyInPicture(ev);
    }
}
