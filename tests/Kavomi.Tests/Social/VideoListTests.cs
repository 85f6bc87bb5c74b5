/*
 * Checks how the video loaders page through a list, what they keep and what they report when the
 * server gives no answer. Calls of the loaders end in Answer, which logs the request, waits for
 * _delay and then cuts its reply out of _onServer, or fails while that is null. Load asks the
 * featured loader once and turns the result into a line of ids to compare. The fields are the
 * server's state; xUnit makes a new instance for each test case, so a change to them ends with the
 * case.
 */
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Kavomi.Tests.Social;

public sealed class VideoListTests
{
    private readonly List<(string? Key, int Count)> _requests = [];
    private readonly BlockedAccountsManager _blocked;
    private readonly FeaturedFeedVideoLoader _loader;
    private List<Video> _onServer = [.. Enumerable.Range(1, 20).Select(MakeVideo)];
    private string _failure = "no connection";
    private Task _delay = Task.CompletedTask;

    public VideoListTests()
    {
        _blocked = new BlockedAccountsManager(
            StandIn<ISocialRavura>.Create().On(nameof(ISocialRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult())).Object);
        _loader = new FeaturedFeedVideoLoader(StandIn<IVideoRavura>.Create()
            .On(nameof(IVideoRavura.GetFeaturedVideoListAsync), args => Answer((string?)args[0], (int)args[1]!)).Object, _blocked);
    }

    [Fact]
    public async Task Only_what_is_missing_at_the_end_is_asked_for()
    {
        await Load(next: 10);

        // TakeNext counts the target itself: 2 and 3 lie before it, and 4 to 8 make five. The
        // first ten are known already, so no second request goes out.
        Assert.Equal("2 3 4 5 6 7 8", await Load(target: 4, next: 5, previous: 2));
        Assert.Equal([(null, 10)], _requests);

        // Videos 11 to 13 are missing, yet four are asked for: the reply to a key begins with the
        // video that has this key, so 10 comes a second time.
        Assert.Equal("2 3 4 5 6 7 8 9 10 11 12 13", await Load(target: 4, next: 10, previous: 2));
        Assert.Equal([(null, 10), ("key-10", 4)], _requests);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_list_goes_on_by_its_own_keys_although_its_videos_have_come_with_others_since(bool isForgotten)
    {
        var known = (await _loader.GetVideoAsync(new VideoLoadArgs { TakeNext = 10 })).Video!;
        foreach (var video in known) video.Key = "place in another list";
        if (isForgotten) _loader.ClearCache();

        await Load(target: 10, next: 4);

        Assert.Equal("key-10", _requests[^1].Key);
    }

    [Fact]
    public async Task A_list_that_was_asked_for_twice_at_once_leads_on()
    {
        var delays = new[] { new TaskCompletionSource(), new TaskCompletionSource() };
        // ToArray starts both loads before either answer is released. A load that gets to Answer
        // at once waits on the delay that was set just before it.
        var requests = delays.Select(delay =>
        {
            _delay = delay.Task;
            return Load(next: 3);
        }).ToArray();
        for (var i = 0; i < requests.Length; i++)
        {
            delays[i].SetResult();
            await requests[i]; // one after the other, as on the program's main thread
        }

        Assert.Equal("3 4 5", await Load(target: 3, next: 3));
    }

    [Fact]
    public async Task Videos_of_blocked_users_disappear_at_once()
    {
        await Load(next: 10);

        // MakeVideo adds 100 to the id, so group 101 owns video 1.
        await _blocked.BlockAccount(new Profile { MainGroupId = 101 });

        Assert.Equal("2 3", await Load(next: 2));
    }

    [Fact]
    public async Task Without_an_answer_the_known_part_is_shown_and_asked_for_again_later()
    {
        await Load(next: 3);
        var all = _onServer;
        _onServer = null!;

        Assert.Equal("1 2 3", await Load(next: 5));

        _onServer = all;
        Assert.Equal("1 2 3 4 5", await Load(next: 5));
    }

    [Fact]
    public async Task Who_asks_for_the_next_page_hears_that_it_did_not_come()
    {
        await Load(next: 3);
        _onServer = null!;

        // Video 3 is known, but it is the end of the known part. The page behind it is what was
        // wanted, so the failure is reported here and not covered by known videos.
        Assert.True((await _loader.GetVideoAsync(new VideoLoadArgs { TargetVideoId = 3, TakeNext = 4 })).IsError);
    }

    [Theory]
    [InlineData("no connection")]
    [InlineData("")]
    public async Task A_list_that_did_not_come_is_a_failure(string message)
    {
        (_onServer, _failure) = (null!, message);

        Assert.True((await _loader.GetVideoAsync(new VideoLoadArgs { TakeNext = 3 })).IsError);
    }

    [Fact]
    public async Task A_list_begins_behind_what_was_seen_when_that_is_cleared()
    {
        await Load(next: 10);

        _loader.ClearAllBefore(6, includingTarget: true);

        Assert.Equal("7 8", await Load(next: 2));
    }

    [Fact]
    public async Task A_new_video_stands_once_at_the_head_of_its_templates_known_list()
    {
        var loader = new TemplateVideoLoader(StandIn<IVideoRavura>.Create()
            .On(nameof(IVideoRavura.GetVideoForTemplate), args => Answer((string?)args[1], (int)args[2]!)).Object, _blocked);
        await loader.GetVideoAsync(new TemplateVideoLoadArgs(7) { TakeNext = 3 });

        // The second upload of the same id must not add it again. TakeNext counts the new video
        // too, so video 3 drops out of the page of three.
        for (var i = 0; i < 2; i++) loader.OnVideoUploaded(new Video { Id = 50, TemplateIds = [7] });

        var list = await loader.GetVideoAsync(new TemplateVideoLoadArgs(7) { TakeNext = 3 });
        Assert.Equal([50, 1, 2], list.Video!.Select(video => video.Id));
    }

    private static Video MakeVideo(int id) => new() { Id = id, Key = $"key-{id}", GroupId = 100 + id };

    private async Task<string> Load(long? target = null, int next = 0, int previous = 0) =>
        string.Join(' ', (await _loader.GetVideoAsync(new VideoLoadArgs { TargetVideoId = target, TakeNext = next, TakePrevious = previous })).Video!.Select(video => video.Id));

    private async Task<EntitiesResult<Video>> Answer(string? key, int count)
    {
        _requests.Add((key, count));
        await _delay;
        // A null key skips nothing, and a key that no video has skips the whole list, which gives
        // an empty success. _onServer is read after the wait, so its state at that moment decides.
        return _onServer is null
            ? new EntitiesResult<Video>(_failure)
            : new EntitiesResult<Video>([.. _onServer.SkipWhile(video => key is not null && video.Key != key).Take(count)]);
    }
}
