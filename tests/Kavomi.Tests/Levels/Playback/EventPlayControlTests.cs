using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Kavomi.Tests;

public class EventPlayControlTests
{
    [Fact]
    public void Who_hears_that_an_event_has_loaded_finds_the_mode_in_which_it_will_play()
    {
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => new Event())
            .On(nameof(IEventEditor.SetTargetEvent), args =>
            {
                ((Action)args[1]!)();
                return null;
            });
        // No playable types, so no asset players are needed and the mode alone is under test.
        var players = StandIn<IPlayersManager>.Create().OnGet(nameof(IPlayersManager.PlayableTypes), () => Array.Empty<DbModelType>()).Object;
        var control = new EventPlayControl(events.Object, null!, [new Algorithm(players, PlayMode.PreRecording), new Algorithm(players, PlayMode.Preview)]);
        List<PlayMode> heard = [];

        control.PlayEvent(PlayMode.Preview, new Event(), () => heard.Add(control.CurrentPlayMode));
        // A second call in another mode shows up a value left over from the first.
        control.PlayEvent(PlayMode.PreRecording, new Event(), () => heard.Add(control.CurrentPlayMode));

        Assert.Equal([PlayMode.Preview, PlayMode.PreRecording], heard);
    }

    private sealed class Algorithm(IPlayersManager players, PlayMode mode) : EventPlayingAlgorithm(players, new EventAssetsProvider(null!))
    {
        public override PlayMode Mode => mode;
    }
}
