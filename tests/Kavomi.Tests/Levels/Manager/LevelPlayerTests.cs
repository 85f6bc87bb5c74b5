using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Kavomi.Tests.Levels;

/// <summary>Over a preview manager whose scenes stand when the test says so.</summary>
public sealed class LevelPlayerTests
{
    private readonly Queue<Action?> _loads = [];
    private readonly List<string> _heard = [];
    private readonly LevelPlayer _player;

    public LevelPlayerTests()
    {
        var previews = StandIn<IPreviewManager>.Create().OnGet(nameof(IPreviewManager.PlayingType), () => PlayingType.SingleEvent)
            .On(nameof(IPreviewManager.CancelTargetEventPreview), _ => null).On(nameof(IPreviewManager.PlayEvent), args =>
            {
                _loads.Enqueue((Action?)args[3]);
                return null;
            });
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => new Event())
            .On(nameof(IEventEditor.ResetEventLoadingCallback), _ => null);
        var scene = new TargetEventScene(events.Object, null!, null!, previews.Object, null!);
        _player = new LevelPlayer(scene, null!, previews.Object, events.Object, null!, null!, null!, null!, null!);
        _player.EventStarted += () => _heard.Add("event");
        _player.LevelPreviewStarted += () => _heard.Add("preview");
        _player.PreviewCancelled += () => _heard.Add("cancelled");
    }

    [Fact]
    public void A_start_that_leads_to_another_one_is_told_once()
    {
        // The second start is made and loaded inside the callback of the first. When control
        // returns to the first, it has been overtaken and must not raise EventStarted again.
        _player.PlayEvent(PlayMode.PreRecording, onStartPlay: () =>
        {
            _player.PlayEvent(PlayMode.PreRecording);
            Load();
        });

        Load();

        Assert.Equal(["event"], _heard);
    }

    [Fact]
    public void A_preview_that_is_cancelled_by_who_hears_of_its_event_never_starts()
    {
        // This handler comes after the constructor's, so "event" is noted before "cancelled".
        // "preview" must not follow.
        _player.EventStarted += () => _player.CancelPreview(PreviewCleanMode.KeepAll);
        _player.PlayEventPreview(new Event(), null, null);

        Load();

        Assert.Equal(["event", "cancelled"], _heard);
    }

    /// <summary>
    /// Dequeue happens before the call, so a nested Load takes the next callback and not the same
    /// one again.
    /// </summary>
    private void Load() => _loads.Dequeue()!();
}
