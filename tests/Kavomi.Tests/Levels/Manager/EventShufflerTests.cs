using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Results;

namespace Kavomi.Tests.Levels.Manager;

public sealed class EventShufflerTests : IDisposable
{
    private readonly AppWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_failure_of_a_shuffle_that_was_overtaken_is_not_the_newer_one_s()
    {
        var (proposals, failures) = (new Queue<TaskCompletionSource<Result<LevelShuffleResult>>>(), 0);
        var editor = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => TestEvents.Of(cast: (1, null)));
        var backend = StandIn<ILevelRavura>.Create().On(nameof(ILevelRavura.GetShuffledLevel), _ =>
        {
            proposals.Enqueue(new());
            // Last is the source just queued for this call, while Dequeue below takes the oldest,
            // which belongs to the overtaken run.
            return proposals.Last().Task;
        });
        var scene = new TargetEventScene(editor.Object, null!, null!, null!, null!);
        var shuffler = new EventShuffler(scene, null!, null!, null!, null!, null!, null!, backend.Object, null!);
        shuffler.Failed += () => failures++;
        shuffler.Run(new ShuffleModel(ShuffleAssets.SetLocation), prompt: null, callback: null);
        shuffler.Run(new ShuffleModel(ShuffleAssets.SetLocation), prompt: null, callback: null);

        proposals.Dequeue().SetException(new IOException());
        _world.Step(5);
        // The older run has failed, yet the shuffler is still busy with the newer one and reports
        // nothing. Only the second failure ends the shuffling and counts, giving (false, 1).
        Assert.Equal((true, 0), (shuffler.IsShuffling, failures));

        proposals.Dequeue().SetException(new IOException());
        _world.Step(5);
        Assert.Equal((false, 1), (shuffler.IsShuffling, failures));
    }
}
