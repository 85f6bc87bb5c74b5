using Common.Permissions;
using Extensions;
using Kavomi.Tests.Levels;
using Models;
using Modules.FaceAndVoice.Face.Facade;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Editor;

/// <summary>The record button and its service, over a level manager that only notes what it is asked.</summary>
public sealed class RecordingTests : IDisposable
{
    private readonly AppWorld _app = AppWorld.WithDocuments(
        ("app/scenes/Record", """<scene name="Record"><rect active="false" is="StopRecordingButton" /></scene>"""));

    private readonly StandIn<ILevelManager> _levels = StandIn<ILevelManager>.Create();
    private readonly AudioRecordingStateHolder _sound = new();
    private readonly VoiceRecorder _voice = new();
    private readonly PointerData _finger = new() { Id = 1 };
    private readonly EventRecordingService _service;
    private readonly StopRecordingButton _button;

    /// <summary>
    /// Holds the handler last subscribed to RecordingStarted; calling it tells the service that the
    /// recorders now run.
    /// </summary>
    private Action? _startRecorders;
    /// <summary>
    /// While true, a start is logged but RecordingStarted stays silent, as with a take whose assets
    /// are still loading.
    /// </summary>
    private bool _isLoading;
    private float _levelSeconds;
    /// <summary>
    /// Handed out at each stop, so a faulted task put here makes the next stop fail.
    /// </summary>
    private Task _stopping = Task.CompletedTask;

    public RecordingTests()
    {
        _levels.OnGet(nameof(ILevelManager.LevelDurationSeconds), () => _levelSeconds)
            .OnGet(nameof(ILevelManager.MaxLevelDurationSec), () => 15f);
        _levels.OnGet(nameof(ILevelManager.MinEventDurationMs), () => 500f).OnGet(nameof(ILevelManager.IsSongSelected), () => false)
            .OnGet(nameof(ILevelManager.TargetEvent), () => new Event());
        _levels.On(nameof(ILevelManager.StopRecordingEventAsync), _ => _stopping);
        string[] withoutAnswer =
        [
            nameof(ILevelManager.CancelRecordingEvent), nameof(ILevelManager.SaveRecordedEvent),
            nameof(ILevelManager.StopCurrentPlayMode), nameof(ILevelManager.PlayEvent),
        ];
        foreach (var operation in withoutAnswer) _levels.On(operation, _ => null);
        _levels.On(nameof(ILevelManager.StartRecordingEvent), _ =>
        {
            if (!_isLoading) _startRecorders!();
            return null;
        });
        // The subscription has to be caught before the service and its controller are built. Were
        // it missed, the answer to StartRecordingEvent above would call a null delegate.
        _levels.OnRemove(nameof(ILevelManager.RecordingStarted), _ => null).OnAdd(nameof(ILevelManager.RecordingStarted), args =>
        {
            _startRecorders = (Action)args[0]!;
            return null;
        });
        foreach (var name in new[] { nameof(ILevelManager.EventDeleted), nameof(ILevelManager.EventSaved) })
            _levels.OnAdd(name, _ => null).OnRemove(name, _ => null);

        var face = StandIn<IArSessionManager>.Create().OnAdd(nameof(IArSessionManager.StateSwitched), _ => null)
            .OnRemove(nameof(IArSessionManager.StateSwitched), _ => null);
        _service = new EventRecordingService(new EventRecordingStateController(_levels.Object, face.Object), _levels.Object, null!);
        _service.Activate();
        // The service is built by hand and is no part of the scene, so its Tick is hooked to the
        // frame here; stepping the app then advances it together with the button.
        World.Current.Frame.Add(FramePhase.Tick, _service.Tick);

        var services = World.Current.Get<ProgramContainer>().Value;
        services.BindInstance(_service);
        services.BindInstance(new AudioRecordingStateController(null!, _sound));
        services.BindInstance(_voice);
        var page = new LevelEditorPageModel(_levels.Object, null!, null!);
        services.BindInstance(new MicrophonePermissionHelper(new AndroidPermissionsHelper(), page, _voice, null!)).AsSelf();
        services.BindInstance(new SnackBarHelper(new SnackBarManager()));
        services.Bind<LevelEditorCameraSettingsLocalization>();
        _button = World.Current.Scenes.Load("app/scenes/Record").Roots[0].GetComponent<StopRecordingButton>()!;
        // The scene declares the button inactive; it is switched on only after the bindings above
        // are in place.
        _button.SceneObject.SetActive(true);
    }

    /// <summary>
    /// Counts requests to start, whether or not the recorders then ran.
    /// </summary>
    private int Started => _levels.Calls.Count(call => call == nameof(ILevelManager.StartRecordingEvent));

    private int Kept => _levels.Calls.Count(call => call == nameof(ILevelManager.SaveRecordedEvent));

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The minimum is 500 ms, yet a hold of 0.6 seconds (18 steps) is dropped and one of 0.9 (27
    /// steps) is saved: the time held is not the time recorded.
    /// </summary>
    [Theory]
    [InlineData(0.6, 0)]
    [InlineData(0.9, 1)]
    public void Holding_records_and_only_more_than_half_a_second_is_kept(double heldSeconds, int kept)
    {
        Press(heldSeconds);

        Assert.Equal((1, kept, false), (Started, Kept, _service.IsRecording));
    }

    [Fact]
    public void The_time_in_which_a_take_loads_is_none_of_it()
    {
        // The recorders never report a start, so two seconds of holding leave nothing long enough
        // to save.
        _isLoading = true;
        Press(2);

        Assert.Equal((1, 0, false), (Started, Kept, _service.IsRecording));
    }

    [Fact]
    public void A_scene_that_the_user_comes_back_to_still_answers_its_challenge()
    {
        var level = new Level();
        _levels.OnGet(nameof(ILevelManager.CurrentLevel), () => level).On(nameof(ILevelManager.SetTargetEvent), _ => null);

        new RecordingEventSetup(_levels.Object, null!, null!).SetupFirstEvent(new LevelEditorArgs
        {
            TaskFullInfo = new TaskFullInfo { Id = 7 }, DraftEventData = new DraftEventData(new Event(), null), CancelLoadingAction = () => { },
        });

        Assert.Equal(7, level.SchoolTaskId);
    }

    [Fact]
    public void A_tap_starts_a_take_and_the_next_tap_ends_it()
    {
        // Three steps down count as a tap, so the take runs on through the sixty steps of rest
        // after the release.
        Press(0.1);
        Rest(2);
        Assert.True(_service.IsRecording);

        Press(0.3);

        Assert.Equal((1, 1), (Started, Kept));
    }

    /// <summary>
    /// A tap of 0.1 seconds starts a take that is still running after the rest. A hold of 2 seconds
    /// outlasts the preparation, so its take starts and ends with the release. A hold of 0.5 is let
    /// go too early and must not start anything afterwards.
    /// </summary>
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(2, false)]
    [InlineData(0.5, false)]
    public void The_first_press_with_a_new_microphone_records_unless_it_ends_before_that_is_ready(double heldSeconds, bool isRecording)
    {
        _sound.UpdateState(AudioRecordingState.Voice);
        World.Current.Set(new MediaDevices([new FixedMicrophone("headset", [0.5f])]));

        Press(heldSeconds);
        Rest(2);

        Assert.Equal((heldSeconds == 0.5 ? 0 : 1, isRecording), (Started, _service.IsRecording));
    }

    [Fact]
    public void A_take_that_begins_while_the_microphone_is_still_tried_out_has_its_voice()
    {
        _sound.UpdateState(AudioRecordingState.Voice);
        World.Current.Set(new MediaDevices([new FixedMicrophone("headset", [0.5f])]));
        // Replaces the constructor's answer: the start now sets the voice recorder going and does
        // not raise RecordingStarted.
        _levels.On(nameof(ILevelManager.StartRecordingEvent), _ =>
        {
            _voice.StartRecording();
            return null;
        });

        _button.Toggle();
        Rest(0.3);
        _button.Toggle();
        // Leaves the trial time to end, so the assertion also shows that its end does not stop the
        // voice that is being recorded.
        Rest(2);

        Assert.Equal((1, true), (Started, _voice.IsRecording));
    }

    [Fact]
    public void A_muted_microphone_is_told_of_once_and_a_voice_that_breaks_off_each_time()
    {
        var microphone = new FixedMicrophone("headset", [0]);
        World.Current.Set(new MediaDevices([microphone]));
        _voice.SetMicrophone("headset");

        RecordVoice(seconds: 0);
        RecordVoice(seconds: 0);
        Assert.Single(_app.Errors); // each message is one here, having no template

        microphone.Sound = [0.5f];
        RecordVoice(seconds: 0.6);
        RecordVoice(seconds: 0.6);
        // One message from the two silent recordings together, plus one from each of the two that
        // broke off.
        Assert.Equal(3, _app.Errors.Count());

        void RecordVoice(double seconds)
        {
            _voice.StartRecording();
            // Real time has to pass here; Rest would only step frames.
            Thread.Sleep(TimeSpan.FromSeconds(seconds));
            _voice.StopRecording();
        }
    }

    [Fact]
    public void Minimising_ends_the_take()
    {
        _button.OnPointerDown(_finger);
        Rest(1);

        // The finger is still down and no frame follows, so losing the focus must itself end and
        // save the take.
        World.Current.SetFocus(false);

        Assert.Equal((1, false), (Kept, _service.IsRecording));
    }

    [Fact]
    public void Letting_go_after_the_take_has_filled_the_level_starts_no_other()
    {
        // Of the 15 seconds allowed one is left, so the take ends by itself while the finger is
        // down. The release two seconds later must not pass for a new tap.
        _levelSeconds = 14;

        Press(3);

        Assert.Equal((1, 1, false), (Started, Kept, _service.IsRecording));
    }

    [Fact]
    public void A_second_finger_does_not_end_the_take()
    {
        _button.OnPointerDown(_finger);
        Rest(1);

        // The button has to remember which pointer began the press: Id 2 goes down and up while Id
        // 1 still holds.
        _button.OnPointerDown(new PointerData { Id = 2 });
        _button.OnPointerUp(new PointerData { Id = 2 });

        Assert.True(_service.IsRecording);
    }

    [Fact]
    public void A_finger_that_the_system_takes_away_at_once_starts_no_take()
    {
        // With the click disallowed, even a release after three steps does not count as a tap.
        _finger.IsClickAllowed = false;

        Press(0.1);

        Assert.Equal(0, Started);
    }

    [Fact]
    public void The_button_rests_half_a_second_after_a_take_even_when_it_is_hidden_meanwhile()
    {
        Press(1);
        Press(0.1);
        Assert.Equal(1, Started);

        // The pause has to run out although the button is inactive for these thirty steps; a
        // countdown kept only by the active button would still block the next tap.
        _button.SceneObject.SetActive(false);
        Rest(1);
        _button.SceneObject.SetActive(true);
        Press(0.1);

        Assert.Equal(2, Started);
    }

    [Fact]
    public void A_take_that_cannot_be_written_is_dropped_and_the_next_one_works()
    {
        _stopping = Task.FromException(new IOException("disk full"));
        Press(1);
        // Gives the failed stop time to be handled and the button's pause time to pass before the
        // next press.
        Rest(1);
        Assert.Contains(nameof(ILevelManager.CancelRecordingEvent), _levels.Calls);

        _stopping = Task.CompletedTask;
        Press(1);

        Assert.Equal((2, 1), (Started, Kept));
    }

    [Fact]
    public void The_scene_goes_live_again_when_the_level_cannot_take_the_take()
    {
        // Here stopping succeeds and saving throws, so the cancel has to come from a later step
        // than in the test above.
        _levels.On(nameof(ILevelManager.SaveRecordedEvent), _ => throw new IOException("disk full"));

        Press(1);
        Rest(1);

        Assert.Contains(nameof(ILevelManager.CancelRecordingEvent), _levels.Calls);
    }

    /// <summary>
    /// The shortest event lasts 0.5 seconds: 14.5 + 0.5 just fills the 15 allowed, while 14.6 + 0.5
    /// exceeds them.
    /// </summary>
    [Theory]
    [InlineData(14.5f, true)]
    [InlineData(14.6f, false)]
    public void A_take_starts_only_when_the_shortest_one_fits(float levelSeconds, bool starts)
    {
        _levelSeconds = levelSeconds;
        _service.Activate();

        _service.StartRecording();

        Assert.Equal(starts, _service.IsRecording);
    }

    /// <summary>
    /// The level has 15 - 5 = 10 seconds left. An own song of 3 seconds limits the take to 3000 ms,
    /// one of 60 to the remaining 10,000. For an external track the level manager's 7 seconds
    /// count, even though the track lasts only 3.
    /// </summary>
    [Theory]
    [InlineData(false, 3f, 3000)]
    [InlineData(false, 60f, 10_000)]
    [InlineData(true, 3f, 7000)]
    public void A_song_limits_the_take_by_its_length_or_by_its_licence(bool isLicensed, float songSeconds, long limit)
    {
        _levelSeconds = 5;
        _levels.On(nameof(ILevelManager.GetAllowedDurationForNextRecordingInSec), _ => 7f);
        var song = StandIn<IAudioAsset>.Create().OnGet(nameof(IAudioAsset.Id), () => 1L)
            .OnGet(nameof(IAudioAsset.TotalLength), () => songSeconds)
            .OnGet(nameof(IAudioAsset.MusicModel), () => isLicensed ? new ExternalTrackInfo() : new SongInfo());

        Assert.Equal(limit, _service.GetMaxRecordingLength(song.Object));
    }

    private void Press(double seconds)
    {
        _button.OnPointerDown(_finger);
        Rest(seconds);
        _button.OnPointerUp(_finger);
    }

    /// <summary>
    /// Thirty steps stand for one second; rounding keeps a product that falls just under a whole
    /// number from losing a step.
    /// </summary>
    private void Rest(double seconds) => _app.Step((int)Math.Round(seconds * 30));
}
