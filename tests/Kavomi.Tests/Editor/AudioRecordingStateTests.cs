/*
 * Checks the order and the limits of state changes in AudioRecordingStateController. Triggers are
 * fired without awaiting them, and the transitions then run as the app is stepped frame by frame.
 * The constructor writes both events of the controller into one list, "to" for a start and "in"
 * for an arrival, so that the tests can compare the whole sequence.
 */
using Engine.Files;
using Modules.LevelManaging.Editing;
using UIManaging.Pages.LevelEditor;
using static UIManaging.Pages.LevelEditor.AudioRecordingTrigger;

namespace Kavomi.Tests.Editor;

public sealed class AudioRecordingStateTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly AudioRecordingStateHolder _holder = new();
    private readonly AudioRecordingStateController _audio;
    private readonly List<string> _heard = [];

    public AudioRecordingStateTests()
    {
        _audio = new(Resources.Load<AudioRecordingStateTransitionsProvider>("Editor/AudioRecordingTransitions"), _holder);
        _audio.TransitionStarted += (_, destination) => _heard.Add($"to {destination}");
        _audio.RecordingStateChanged += (_, destination) => _heard.Add($"in {destination}");
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Changes_that_overtake_each_other_are_announced_in_their_order()
    {
        // All four triggers are fired before a single step. Each is judged against the state that
        // the one before leads to, so the state is MusicActivated at once while the transitions
        // are still to be played.
        foreach (var trigger in new[] { SelectMusic, StartMusicPreview, StopMusicPreview, ActivateMusic }) _audio.FireAsync(trigger);
        Assert.Equal((AudioRecordingState.MusicActivated, true), (_audio.State, _audio.IsTransitioning));
        Assert.Equal(AudioRecordingState.MusicActivated, _holder.State);

        _app.Step(60);

        string[] states = ["MusicSelected", "MusicPreviewed", "MusicSelected", "MusicActivated"];
        Assert.Equal(states.SelectMany(state => new[] { $"to {state}", $"in {state}" }), _heard);
        Assert.Empty(_app.Logged);
    }

    [Fact]
    public void A_trigger_that_the_state_does_not_permit_changes_nothing()
    {
        _audio.FireAsync(ActiveVoice);
        // The state is already Voice here, though its transition has not run. The trigger is
        // refused with one log entry and leaves no trace in the list.
        _audio.FireAsync(StopMusicPreview);
        _app.Step(30);

        Assert.Equal(["to Voice", "in Voice"], _heard);
        Assert.Contains("Can't fire StopMusicPreview trigger # current state: Voice", Assert.Single(_app.Logged).Text);
    }

    [Fact]
    public void A_change_that_is_under_way_when_the_editor_closes_never_ends()
    {
        _audio.FireAsync(ActiveVoice);
        _app.Step(10);
        _audio.FireAsync(SelectMusic);
        // Two steps let the second change begin without reaching its end, so that closing hits it
        // midway.
        _app.Step(2);

        _audio.Dispose();
        _app.Step(30);

        Assert.DoesNotContain("in MusicSelected", _heard);
        // Disposing also puts the shared holder back to None, so it doesn't keep a state of the
        // closed editor.
        Assert.Equal(AudioRecordingState.None, _holder.State);
    }
}
