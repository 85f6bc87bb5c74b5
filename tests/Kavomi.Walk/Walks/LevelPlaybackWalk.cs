/*
 * Plays levels and single events through the preview and checks what is reported, heard, shown and
 * kept in memory. Listen subscribes once and turns each report of the player into a word in
 * _heard. Each part then starts something and calls ExpectHeard, which compares the words with the
 * expected order and empties the list for the next part. Time moves in steps of STEP, from which
 * the tolerances are derived.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Walk;

/// <summary>Plays a level of three takes in each way, and interrupts it at each step.</summary>
internal sealed class LevelPlaybackWalk : Walk
{
    /// <summary>
    /// THREE_TAKES is the id of the level to open. MISSING is an id that is given to assets to make
    /// their loading fail.
    /// </summary>
    private const long THREE_TAKES = 9, MISSING = 999_999;
    private const double STEP = 0.1;

    private readonly List<string> _heard = [];
    private LevelStage _stage = null!;
    private User _user = null!;
    private ILevelPlayControl _control = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _stage, _control) = (user, new LevelStage(user, "level-playback"), user.Get<ILevelPlayControl>());
        // Announced up front for the whole visit; PlayWithMissingFiles brings these errors about.
        user.ExpectErrors($"{MISSING}", "no bundle", "could not be built");
        LevelStage.StepBy(STEP);
        Listen();

        PlayInPieces(_stage.Open(THREE_TAKES));
        PlayInOnePiece(_stage.Open(THREE_TAKES));
        StartAgainWhileLoading(_stage.Open(8));
        ShowEventInstead(_stage.Open(8));
        PlayWithMissingFiles(_stage.Open(THREE_TAKES));
        PlayEachMode(_stage.Open(2).Event.First());
    });

    private void Listen()
    {
        _control.LevelPreviewStarted += () => _heard.Add("started");
        _control.PlayingEventSwitched += () => _heard.Add($"{_stage.Editor.TargetEvent!.LevelSequence}");
        // Runs at the moment of the switch, so the scene must already be that of the new event and
        // not catch up later.
        _control.PlayingEventSwitched += () => _stage.ExpectSceneOf(_stage.Editor.TargetEvent!);
        _control.LevelPiecePlayingCompleted += () => _heard.Add("pause");
        _control.NextLevelPiecePlayingStarted += () => _heard.Add("next");
        _control.LevelPreviewEnded += () => _heard.Add("ended");
        _control.LevelPreviewCancelled += () => _heard.Add("cancelled");
        _stage.Previews.LevelPreviewFailed += () => _heard.Add("failed");
    }

    private void PlayInPieces(Level level)
    {
        var (song, played, lag) = (_user.Get<AudioSourceManager>().SongAudioSource, 0f, 0f);
        // Subscribed only while this level plays, since _control is used by the later parts too
        // and their ticks would be added to played.
        _control.Tick += Compare;
        Start(level, MemoryConsumingMode.SafeMemory, PreviewCleanMode.ReleaseAll);
        // With safe memory the level comes in two pieces, events 1 and 2 and then event 3, with a
        // pause between them.
        ExpectHeard("started 1 2 pause next 3 ended");
        _control.Tick -= Compare;

        // The ticks together must give the level's length to within half a step, 0.05 s.
        Expect(Math.Abs(played - level.GetEventsDurationSec()) < STEP / 2, $"the level's length, not {played} s");
        Expect(lag <= STEP * 1.01, $"the song in step with the frames across events and pieces, not {lag} s apart");
        Expect(_stage.Assets.GetAllLoadedAssets() is [], "nothing left in memory");

        // Adds the tick to the time played and keeps the largest distance to the song. After three
        // ticks of 0.1 s, a song at 0.2 s is 0.1 s behind, which the limit of 0.101 s just allows.
        void Compare(float seconds) => lag = Math.Max(lag, Math.Abs(song.Position - (played += seconds)));
    }

    /// <summary>One character wears two outfits here, and each event must still stand in the frame in which it begins.</summary>
    private void PlayInOnePiece(Level level)
    {
        var (beginnings, mouths) = (new List<double>(), new HashSet<int>());
        _control.PlayingEventSwitched += Note;
        _control.Tick += WatchMouth;
        Start(level, MemoryConsumingMode.UseFullMemory, PreviewCleanMode.KeepLastEvent);
        ExpectHeard("started 1 2 3 ended");
        _control.Tick -= WatchMouth;
        _control.PlayingEventSwitched -= Note;

        // Pairs each beginning with the next one, which must come 5 s later. Beginnings at 0, 5
        // and 10 pass; 0, 5.1 and 10.1 don't, as 0.1 is more than half a step.
        Expect(beginnings.Zip(beginnings.Skip(1)).All(pair => Math.Abs(pair.Second - pair.First - 5) < STEP / 2), "no gap between events");
        Expect(mouths.Count > 10, "a mouth that moves with the voice");
        // All events shared the memory, but KeepLastEvent must have let go of the set locations
        // that only earlier ones used.
        Expect(_stage.Assets.GetAllLoadedAssets(DbModelType.SetLocation) is [{ Id: 2 }], "only the last event's set location");

        void Note() => beginnings.Add(Time.Now);

        void WatchMouth(float seconds)
        {
            var face = _stage.Character(level.Event.First().GetCharacterController(0)!).SkinnedMeshRenderer!;
            // Cut to whole numbers, so 12.2 and 12.9 count as one position. More than ten
            // different ones are needed above.
            mouths.Add((int)face.GetBlendShapeWeight(face.Mesh!.FindBlendShape("blendShape1.jawOpen")));
        }
    }

    private void StartAgainWhileLoading(Level level)
    {
        Start(level, MemoryConsumingMode.SafeMemory);
        // One step is not enough to load, so the second start meets the first one still loading.
        // Only one "started" may be heard, and no "cancelled".
        _user.Step();
        Start(level, MemoryConsumingMode.SafeMemory);
        ExpectHeard("started 1 pause");

        _stage.Previews.CancelLevelPreview(PreviewCleanMode.KeepAll);
        // Events are counted from 0 here, so 1 begins with the event whose LevelSequence is 2. The
        // cancel before it came during the pause and must not be heard, unlike the one below,
        // which comes while the level plays.
        _stage.Previews.PlayLevelPreview(level, 1, MemoryConsumingMode.SafeMemory, PreviewCleanMode.KeepAll, _stage.Screen);
        ExpectHeard("started 2");

        _stage.Previews.CancelLevelPreview(PreviewCleanMode.KeepAll);
        // Long enough for a level that went on playing to add further words after "cancelled".
        _user.Watch(10);
        ExpectHeard("cancelled");
        Expect(!_user.Get<AudioSourceManager>().SongAudioSource.IsPlaying, "silence after a cancel");
    }

    private void ShowEventInstead(Level level)
    {
        Start(level, MemoryConsumingMode.UseFullMemory);
        ExpectHeard("started 1");

        var last = level.GetLastEvent()!;
        // Showing a single event must cancel the level's preview by itself, and the scene must
        // still be that event's ten seconds later.
        _stage.Play(last, PlayMode.PreRecording);
        _user.Watch(10);
        ExpectHeard("cancelled");
        _stage.ExpectSceneOf(last);
    }

    private void PlayWithMissingFiles(Level level)
    {
        var last = level.GetLastEvent()!;
        // A missing effect must not stop the level: all three events are still heard.
        last.SetVfx(new VfxInfo { Id = MISSING, Files = [] });
        Start(level, MemoryConsumingMode.UseFullMemory);
        ExpectHeard("started 1 2 3 ended");

        // A missing set location does stop it. The first piece plays to its pause, and the failure
        // comes with the second, to which the last event belongs.
        last.SetSetLocation(LevelStage.WithoutFile(last.GetSetLocation(), MISSING));
        Start(level, MemoryConsumingMode.SafeMemory);
        ExpectHeard("started 1 2 pause cancelled failed");
    }

    private void PlayEachMode(Event ev)
    {
        var sounds = _user.Get<AudioSourceManager>();
        foreach (var mode in Enum.GetValues<PlayMode>())
        {
            var ends = 0;
            _stage.Play(ev, mode, () => ends++);
            _user.Watch(1);
            // The three previews play both song and voice. Recording plays the song only, and the
            // remaining modes play neither.
            var isPreview = mode is PlayMode.Preview or PlayMode.PreviewWithCameraTemplate or PlayMode.PreviewLoop;
            Expect(sounds.SongAudioSource.IsPlaying == (isPreview || mode == PlayMode.Recording), $"the song as {mode} has it");
            Expect(sounds.CharacterAudioSource.IsPlaying == isPreview, $"the voice as {mode} has it");

            // Length is in milliseconds. With the second above, an event of 5000 is watched for 6
            // s, so an end that is due has come by now.
            _user.Watch(ev.Length / 1000.0);
            // A preview ends once, but PreviewLoop goes round without an end, and the modes that
            // are no preview report none.
            Expect(ends == (isPreview && mode != PlayMode.PreviewLoop ? 1 : 0), $"that {mode} ends as often as it should");
        }

        // The preview is laid over PreRecording and cancelled at once. Its callback fails the walk
        // if it is called, so the wait goes a second beyond the event's length.
        _stage.Play(ev, PlayMode.PreRecording);
        _stage.Play(ev, PlayMode.Preview, () => Expect(false, "no end of a cancelled preview"));
        _stage.Previews.CancelTargetEventPreview();
        _user.Watch(ev.Length / 1000.0 + 1);
        Expect(_stage.Previews.PlayMode == PlayMode.PreRecording, "the mode before a cancelled preview");
    }

    private void Start(Level level, MemoryConsumingMode mode, PreviewCleanMode cleanMode = PreviewCleanMode.KeepAll) =>
        _stage.Previews.PlayLevelPreview(level, 0, mode, cleanMode, _stage.Screen);

    private void ExpectHeard(string words)
    {
        // Waits for as many words as expected, three for "started 1 pause". A failure ends the
        // wait early, so that the message below shows what was heard instead of the wait going on.
        _user.WaitUntil(() => _heard.Count >= words.Split(' ').Length || _heard.Contains("failed"), words);
        // Compares the whole list, so a word too many or in another place fails as well.
        Expect(string.Join(' ', _heard) == words, $"\"{words}\", not \"{string.Join(' ', _heard)}\"");
        _heard.Clear();
    }
}
