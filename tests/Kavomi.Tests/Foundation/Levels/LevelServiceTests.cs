using Common.ModelsMapping;
using Common.RavuraAdapter;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Results;

namespace Kavomi.Tests.Foundation.Levels;

public class LevelServiceTests
{
    private readonly StandIn<ILevelRavura> _backend = StandIn<ILevelRavura>.Create();
    private readonly LevelService _levels;

    public LevelServiceTests() =>
        _levels = new LevelService(_backend.Object, new Mapper(new LevelToLevelFullInfoMapper(), new LevelFullDataToLevelMapper()));

    [Fact]
    public async Task Small_captions_are_read_in_thousandths()
    {
        _backend.On(nameof(ILevelRavura.GetLevel), _ => Answer(Result<LevelFullData>.Success(SampleLevel.Create())));

        var result = await _levels.GetLevelAsync(7);

        Assert.True(result.IsSuccess);
        // The sample has the sizes 12 and 1500. The small one is multiplied by 1000, and the large
        // one is taken to be in thousandths already.
        Assert.Equal([12_000, 1500], result.Level!.Event.First().Caption.Select(caption => caption.FontSize));
    }

    [Fact]
    public async Task Every_video_message_begins_with_the_level_as_it_was_loaded()
    {
        _backend.On(nameof(ILevelRavura.GetLevelTemplateForVideoMessage), _ => Answer(Result<LevelFullData>.Success(SampleLevel.Create())));

        for (var i = 0; i < 3; i++)
        {
            // Each round must get its own copy. The changes at the end of a round go deep into the
            // event, so a shared file list, caption or camera animation would show up in the next
            // round.
            var level = (await _levels.GetLevelForVideoMessageAsync()).Level!;
            var ev = level.Event.First();
            Assert.Equal(
                (100, "v1", 120, 12_000), (ev.Id, ev.Files[0].Version, ev.CameraController.First().Id, ev.Caption.First().FontSize));
            Assert.Equal(122, ev.CameraController.First().CameraAnimation.Id);

            // As the editor does with a level that it copies.
            ev.Id = 0;
            ev.Files.Clear();
            ev.Caption.First().FontSize = 1;
            ev.CameraController.First().CameraAnimation.Id = -1;
        }

        // Three levels, but one request: the first answer is kept and serves the later calls.
        Assert.Single(_backend.Calls);
    }

    [Fact]
    public async Task A_failed_load_is_tried_again()
    {
        _backend.On(nameof(ILevelRavura.GetLevelTemplateForVideoMessage), _ => Answer(Result<LevelFullData>.Error("no network")));
        var failed = await _levels.GetLevelForVideoMessageAsync();
        // Replaces the failing answer. The second call succeeds only if the service did not keep
        // the failure.
        _backend.On(nameof(ILevelRavura.GetLevelTemplateForVideoMessage), _ => Answer(Result<LevelFullData>.Success(SampleLevel.Create())));

        Assert.Equal((false, "no network"), (failed.IsSuccess, failed.ErrorMessage));
        Assert.True((await _levels.GetLevelForVideoMessageAsync()).IsSuccess);
    }

    [Fact]
    public void Loading_ahead_disturbs_nobody_when_it_fails()
    {
        using var app = new AppWorld();
        var incomplete = SampleLevel.Create();
        // The events still refer to set location 30, which is now missing, so the answer arrives
        // well but cannot be mapped.
        incomplete.SetLocations = [];
        _backend.On(nameof(ILevelRavura.GetLevelTemplateForVideoMessage), _ => Answer(Result<LevelFullData>.Success(incomplete)));

        _levels.FetchLevelForVideoMessage();
        // Lets the world run once, so that a failure left over from the loading would reach the
        // log before it is checked.
        app.Step();

        Assert.DoesNotContain(app.Logged, entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public async Task Drafts_are_listed_with_their_first_event()
    {
        // Sends the two arguments back as ids. That the draft has id 10 and its event id 20 proves
        // that take is passed first and skip second.
        _backend.On(nameof(ILevelRavura.GetLevelDrafts), arguments => Answer(ArrayResult<LevelShortInfo>.Success(
            [new LevelShortInfo { Id = (int)arguments[0]!, FirstEventId = (int)arguments[1]! }])));

        var result = await _levels.GetLevelDraftsAsync(take: 10, skip: 20);

        var draft = Assert.Single(result.Levels!);
        Assert.Equal((10, 20), (draft.Id, Assert.Single(draft.Event).Id));
    }

    [Fact]
    public async Task A_cancelled_request_is_no_error()
    {
        _backend.On(nameof(ILevelRavura.GetLevelDrafts), _ => Answer(ArrayResult<LevelShortInfo>.Cancelled()));

        var result = await _levels.GetLevelDraftsAsync(10, 0);

        // Cancelling is a third outcome: no success, yet no message to show either.
        Assert.True(result.IsCancelled);
        Assert.False(result.IsSuccess);
        Assert.Null(result.Levels);
        Assert.Null(result.ErrorMessage);
    }

    /// <summary>
    /// Wraps the answer in a finished task, so the service does not have to wait for it.
    /// </summary>
    private static Task<T> Answer<T>(T result) => Task.FromResult(result);
}
