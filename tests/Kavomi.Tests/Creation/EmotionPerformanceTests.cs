using Engine;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.VideoMessage;

namespace Kavomi.Tests.Creation;

public sealed class EmotionPerformanceTests : IDisposable
{
    private readonly AppWorld _app = AppWorld.WithDocuments();
    private readonly StandIn<ILevelManager> _levels = StandIn<ILevelManager>.Create();
    /// <summary>
    /// Callbacks of ChangeBodyAnimation in the order of the calls. Calling one tells the
    /// performance that its move is in place.
    /// </summary>
    private readonly Queue<Action> _moveChanged = new();
    private readonly Queue<Action<IAsset?>> _songChanged = new();
    private readonly EmotionPerformance _performance;
    /// <summary>
    /// The kind of asset that GetAssetAsync fails to deliver. While it is null no type equals it,
    /// so assets of both kinds load.
    /// </summary>
    private Type? _missing;
    /// <summary>
    /// Holds whoever listens to AssetUpdateFailed, kept up to date by the add and remove handlers
    /// below, so that a test can raise the event itself.
    /// </summary>
    private Action<DbModelType>? _failed;

    public EmotionPerformanceTests()
    {
        // The casts follow the parameter order of the level manager's methods: the callback is the
        // second argument for a move and the third for a song.
        _levels.OnAdd(nameof(ILevelManager.AssetUpdateFailed), call => _failed += (Action<DbModelType>)call[0]!)
            .OnRemove(nameof(ILevelManager.AssetUpdateFailed), call => _failed -= (Action<DbModelType>)call[0]!)
            .On(nameof(ILevelManager.ChangeBodyAnimation), call => Enqueue(_moveChanged, (Action)call[1]!))
            .On(nameof(ILevelManager.ChangeSong), call => Enqueue(_songChanged, (Action<IAsset?>)call[2]!));

        // Each emotion has a move of its id.
        var backend = StandIn<IRavura>.Create()
            .On(nameof(IRavura.GetEmotionAssetsSetupAsync), call => Task.FromResult(Result<EmotionAssetsSetup>.Success(
                new EmotionAssetsSetup { BodyAnimation = new BodyAnimationInfo { Id = (long)call[0]! }, Song = new SongInfo { Id = 1 } })))
            .On(nameof(IRavura.GetBodyAnimationAsync), call => Task.FromResult(Result<BodyAnimationInfo>.Success(
                new BodyAnimationInfo { Id = (long)call[0]! })))
            .On(nameof(IRavura.GetSongsAsync), _ => Task.FromResult(ArrayResult<SongInfo>.Success([new SongInfo { Id = 1 }])))
            .On(nameof(IRavura.GetAssetAsync), call => Task.FromResult(
                call[0]!.GetType() == _missing ? new GetAssetResult("offline") : new GetAssetResult(new object(), null, null, null)));
        _performance = new EmotionPerformance(_levels.Object, backend.Object, new ActedEmotions(new TempFileManager()));
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(typeof(SongInfo))]
    [InlineData(typeof(BodyAnimationInfo))]
    public async Task An_emotion_that_comes_only_in_part_changes_nothing(Type missing)
    {
        _missing = missing;

        await Assert.ThrowsAsync<IOException>(() => _performance.Choose(1));

        // With either asset missing, no call may have reached the level manager. So both must be
        // fetched before the first is put in, or the level would be left with half an emotion.
        Assert.Empty(_levels.Calls);
    }

    [Fact]
    public async Task A_second_emotion_is_ready_only_once_its_own_move_has_come()
    {
        var (first, second) = (_performance.Choose(1), _performance.Choose(2));
        // Answers the waiting song changes, so that only the moves are left to decide the outcome.
        foreach (var onChanged in _songChanged) onChanged(null);
        _moveChanged.Dequeue(); // the second move has dropped the first, and nobody is told of that

        // Being replaced is no failure: the first task ends with false and does not throw.
        Assert.False(await first);
        Assert.False(second.IsCompleted);
        // This is the callback of the second move, as the first was taken out above without being
        // called.
        _moveChanged.Dequeue()();
        Assert.True(await second);
    }

    [Fact]
    public async Task An_emotion_whose_move_cannot_be_used_is_said_to_have_failed()
    {
        var choice = _performance.Choose(1);
        _songChanged.Dequeue()(null);

        // The move's own callback stays uncalled. The event alone has to end the choice, which
        // would otherwise wait for ever.
        _failed!(DbModelType.BodyAnimation);

        await Assert.ThrowsAsync<IOException>(() => choice);
    }

    [Fact]
    public void The_song_of_an_emotion_gets_its_volume_once_it_is_in_the_event()
    {
        var hasVolume = false;
        _performance.SongChosen += () => hasVolume = true;

        // Not awaited, because no move is ever reported here and the task would not end. The
        // song's callback alone must be enough to raise SongChosen.
        _ = _performance.Choose(1);
        Assert.False(hasVolume);
        _songChanged.Dequeue()(null);

        Assert.True(hasVolume);
    }

    private static object? Enqueue<T>(Queue<T> calls, T callback)
    {
        calls.Enqueue(callback);
        return null;
    }
}
