using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Tests.Levels;

public sealed class ChoicesTests : IDisposable
{
    private readonly AppWorld _app = AppWorld.WithDocuments();
    private readonly StandIn<ILevelManager> _levels = StandIn<ILevelManager>.Create();
    private bool _isChanging = true;
    private bool _isSeeking = true;
    /// <summary>
    /// Holds the handlers now subscribed to AssetUpdateFailed. Removing the last one turns it back
    /// into null, so a null here after the wait proves that the wait has unsubscribed.
    /// </summary>
    private Action<DbModelType>? _failed;

    public ChoicesTests()
    {
        var place = StandIn<ISetLocationAsset>.Create().OnGet(nameof(ISetLocationAsset.IsVideoSeeking), () => _isSeeking);
        _levels.OnGet(nameof(ILevelManager.IsChangingAsset), () => _isChanging)
            .On(nameof(ILevelManager.GetTargetEventSetLocationAsset), _ => place.Object)
            .OnAdd(nameof(ILevelManager.AssetUpdateFailed), call => _failed += (Action<DbModelType>)call[0]!)
            .OnRemove(nameof(ILevelManager.AssetUpdateFailed), call => _failed -= (Action<DbModelType>)call[0]!);
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Choices_are_there_once_the_film_on_the_wall_has_its_picture_too()
    {
        var preparation = new TaskCompletionSource();
        var wait = _levels.Object.WaitForChoices(CancellationToken.None, preparation.Task);

        // Each pass first shows that the wait is still pending, then lifts one obstacle, so the
        // wait has to outlast two lifted obstacles and end only after the third.
        foreach (var goOn in new Action[] { () => _isChanging = false, preparation.SetResult, () => _isSeeking = false })
        {
            _app.Step(3);
            Assert.False(wait.IsCompleted);
            goOn();
        }

        _app.Step(3);
        Assert.True(wait is { IsCompletedSuccessfully: true, Result: true });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_choice_that_fails_ends_the_wait_for_all(bool isPrepared)
    {
        var preparation = new TaskCompletionSource();
        var wait = _levels.Object.WaitForChoices(CancellationToken.None, preparation.Task);

        // Both kinds of failure must give the result false; the exception of the preparation must
        // not come out of the wait.
        if (isPrepared) _failed!(DbModelType.BodyAnimation);
        else preparation.SetException(new IOException());
        _app.Step(3);

        Assert.True(wait is { IsCompletedSuccessfully: true, Result: false });
        Assert.Null(_failed);
    }
}
