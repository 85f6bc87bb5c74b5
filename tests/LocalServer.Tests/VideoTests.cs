/*
 * Checks what different users see of videos over HTTP: lists and their paging, likes and views,
 * tags, mentions, blocking and access. Each test starts a server of its own with the sample world,
 * signs in one or more accounts and compares what they read before and after an action. Many tests
 * rest on fixed ids of that world, such as group 3 for robin, who is tagged and mentioned by it.
 * The two helpers at the end read the "fyp" list as ids and report a view at a moved clock, which
 * the tests on watched videos combine.
 */
using System.Net;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;

namespace LocalServer.Tests;

public class VideoTests
{
    [Theory]
    [InlineData("new")]
    [InlineData("fyp")]
    [InlineData("trending")]
    [InlineData("my-following")]
    public async Task Walking_through_a_list_shows_every_video_once(string list)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // The whole list in one request is the yardstick for both walks, so 1000 has to stay above
        // the number of videos in the sample world.
        var all = (await ReadAsync($"&$takeNext=1000")).Select(video => video.Key).ToArray();

        // Each page begins with the video that the last one ended with.
        var forwards = (await ReadAsync("&$takeNext=7")).Select(video => video.Key).ToList();
        // The target counts as the first of the seven, so a full page brings six new videos and
        // Skip(1) drops the repeated one. A page with the target alone means the end of the list.
        while (await ReadAsync($"&$targetVideo={forwards[^1]}&$takeNext=7&$takePrevious=0") is { Count: > 1 } page)
            forwards.AddRange(page.Skip(1).Select(video => video.Key));
        var backwards = new List<string> { all[^1] };
        // Backwards the target isn't part of the page, so whole pages go in front and the end
        // shows as an empty page, not as a page of one.
        while (await ReadAsync($"&$targetVideo={backwards[0]}&$takeNext=0&$takePrevious=7") is { Count: > 0 } page)
            backwards.InsertRange(0, page.Select(video => video.Key));

        // Guards against a walk that proves nothing: with at least 21 videos, pages of 7, 6 and 6
        // new ones reach only 19, so going forwards takes four or more pages.
        Assert.True(all.Length > 20);
        Assert.Equal(all, forwards);
        Assert.Equal(all, backwards);
        // With nothing asked for on either side, the target alone comes back.
        Assert.Equal([all[3]], (await ReadAsync($"&$targetVideo={all[3]}&$takeNext=0&$takePrevious=0")).Select(video => video.Key));

        Task<List<Video>> ReadAsync(string query) => server.ReadAsync<List<Video>>($"videos/video/{list}?{query}", token);
    }

    [Fact]
    public async Task Liking_twice_counts_once_and_both_sides_gain()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var before = await server.ReadAsync<Video>("videos/video/1", token);
        var owner = await server.ReadAsync<Profile>($"client/api/group/{before.GroupId}", token);

        await server.AskAsync("POST", "videos/video/1/like", credential: token);
        await server.AskAsync("POST", "videos/video/1/like", credential: token);
        // These three reads must lie between the second like and the unlike, as they record the
        // state in which the like counts.
        var liked = await server.ReadAsync<Video>("videos/video/1", token);
        var likedOwner = await server.ReadAsync<Profile>($"client/api/group/{before.GroupId}", token);
        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        await server.AskAsync("POST", "videos/video/1/unlike", credential: token);
        var unliked = await server.ReadAsync<Video>("videos/video/1", token);

        Assert.Equal((before.KPI.Likes + 1, true), (liked.KPI.Likes, liked.LikedByCurrentUser));
        Assert.Equal(owner.KPI.VideoLikesCount + 1, likedOwner.KPI.VideoLikesCount);
        // The quest of the one who likes stands at 1 after two requests, so the repeated like adds
        // nothing there either.
        Assert.Equal(1, me.LevelingProgress.OnboardingQuestCompletion.Single(quest => quest.OnboardingQuestId == 2).CurrentProgress);
        Assert.Equal((before.KPI.Likes, false), (unliked.KPI.Likes, unliked.LikedByCurrentUser));
    }

    [Fact]
    public async Task A_view_and_a_liked_comment_count_once_however_often_they_are_sent()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var views = (await server.ReadAsync<Video>("videos/video/1", token)).KPI.Views;
        // One view with one date is built here and sent twice unchanged, as a client does that
        // repeats a request.
        var seen = new[] { new VideoView { VideoId = 1, ViewDate = server.Clock.GetUtcNow().UtcDateTime } };
        var comment = (await server.AskAsync("POST", "videos/video/1/comment", new { Text = "Hi" }, token))["Id"];

        await AskTwiceAsync("POST", "videos/video/views", seen);
        await AskTwiceAsync("PUT", $"videos/video/1/comment/{comment}/like");
        // Kept in a variable because the DELETE that follows changes the count; the assertion then
        // compares 1 from here with 0 read afterwards.
        var likes = await CountLikesAsync();
        await AskTwiceAsync("DELETE", $"videos/video/1/comment/{comment}/like");

        Assert.Equal(views + 1, (await server.ReadAsync<Video>("videos/video/1", token)).KPI.Views);
        Assert.Equal((1, 0), (likes, await CountLikesAsync()));

        async Task<long> CountLikesAsync() =>
            (await server.ReadAsync<CommentInfo>($"videos/video/1/comment/by-id/{comment}", token)).LikeCount;

        async Task AskTwiceAsync(string method, string path, object? body = null)
        {
            for (var i = 0; i < 2; i++) await server.AskAsync(method, path, body, token);
        }
    }

    [Fact]
    public async Task Whoever_returns_begins_with_a_video_that_is_new_to_him_and_his_quest_counts_each_once()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var first = await ReadForYouAsync(server, token, "&$takeNext=1000");

        // WatchAsync moves the clock each time, so the two views carry different dates. The quest
        // must still count the video once.
        for (var time = 0; time < 2; time++) await WatchAsync(server, token, first[0]);

        // Asks for a page of the walk that began before the views. It must follow the old order:
        // the target and two more, which are first[4], first[5] and first[6].
        var nextPage = await ReadForYouAsync(server, token, $"&$targetVideo={first[4]}&$takeNext=3");
        // Without a target a new walk begins, in which the watched video has moved from the first
        // place to the last.
        var second = await ReadForYouAsync(server, token, "&$takeNext=1000");

        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        Assert.Equal(1, me.LevelingProgress.OnboardingQuestCompletion.Single(quest => quest.OnboardingQuestId == 1).CurrentProgress);
        Assert.Equal(first[4..7], nextPage);
        Assert.Equal(first[0], second[^1]);
    }

    [Fact]
    public async Task Whoever_has_seen_all_that_came_gets_more_after_the_server_has_died()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var seen = await ReadForYouAsync(server, token, "&$takeNext=5");
        foreach (var id in seen) await WatchAsync(server, token, id);

        // The walk has to go on from the last seen video although the server was restarted in
        // between.
        await server.RestartAsync();
        var more = await ReadForYouAsync(server, token, $"&$targetVideo={seen[^1]}&$takeNext=5");

        Assert.Equal(seen[^1], more[0]);
        // The target fills one of the five places, which leaves four, and Except counts only ids
        // that weren't among the five already watched.
        Assert.Equal(4, more[1..].Except(seen).Count());
    }

    [Fact]
    public async Task A_profile_counts_the_videos_that_its_lists_show()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var tagged = await server.ReadAsync<List<Video>>("videos/video/tagged/22?&$takeNext=1000", token);
        var ofFriend = await server.ReadAsync<List<Video>>("videos/video/by-group/13?&$takeNext=1000", token);

        Assert.NotEmpty(tagged);
        // Makes sure that the list holds a video meant for friends only; otherwise the comparison
        // of counts would say nothing about such videos.
        Assert.Contains(ofFriend, video => video.Access == VideoAccess.ForFriends);
        Assert.Equal(tagged.Count, (await server.ReadAsync<Profile>("client/api/group/22", token)).KPI.TaggedInVideoCount);
        // The count is read by the same user as the list, since both depend on who asks. The list
        // is asked for with 1000 so that no page limit shortens it.
        Assert.Equal(ofFriend.Count, (await server.ReadAsync<Profile>("client/api/group/13", token)).KPI.PublishedVideoCount);
    }

    [Fact]
    public async Task Nobody_finds_the_video_of_a_blocked_user_on_the_profile_of_who_blocked_him()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, robin, viewer) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"), await server.MakeAccountAsync());
        var video = await server.PublishAsync(owner, new { TaggedFriendIds = new[] { 3 } });
        // Shows that the video is listed before the block, without which its absence later would
        // prove nothing.
        Assert.Contains(await OfRobinAsync(), listed => listed.Id == video);

        // Robin blocks the owner, while the list is read by a third account that has no part in
        // the block. The video must vanish from robin's profile for that reader too.
        await server.AskAsync("POST", "client/api/group/block/2", credential: robin);

        Assert.DoesNotContain(await OfRobinAsync(), listed => listed.Id == video);

        Task<List<Video>> OfRobinAsync() => server.ReadAsync<List<Video>>("videos/video/tagged/3?&$takeNext=1000", viewer);
    }

    [Fact]
    public async Task Texts_name_nobody_who_is_gone_for_their_reader()
    {
        await using var server = await TestServer.StartAsync();
        var (reader, robin) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var friend = await server.MakeAccountAsync();
        var video = $"videos/video/{await server.PublishAsync(friend, new { Description = "With @3" })}";
        var comment = await server.ReadAsync<CommentInfo>($"{video}/comment", friend, new { Text = "Look @3" });
        Assert.Equal(("robin", "robin"), await NamesForAsync(reader));

        await server.AskAsync("POST", "client/api/group/block/2", credential: robin);
        // The block concerns only robin and the reader, so the friend who wrote the texts still
        // gets the name. Once robin's account is deleted, the friend loses it as well.
        Assert.Equal((null, null), await NamesForAsync(reader));
        Assert.Equal(("robin", "robin"), await NamesForAsync(friend));

        await server.AskAsync("DELETE", "client/api/me", credential: robin);
        Assert.Equal((null, null), await NamesForAsync(friend));

        // Assert.Single demands that the mention itself stays in the answer; only its name may
        // become null.
        async Task<(string?, string?)> NamesForAsync(string token) => (
            Assert.Single((await server.ReadAsync<Video>(video, token)).Mentions).GroupNickname,
            Assert.Single((await server.ReadAsync<CommentInfo>($"{video}/comment/by-id/{comment.Id}", token)).Mentions).Nickname);
    }

    /// <summary>
    /// In the first case the access itself narrows. In the second it stays the same and only the
    /// list of tagged people is emptied, which shuts robin out just as well.
    /// </summary>
    [Theory]
    [InlineData(VideoAccess.Public, VideoAccess.Private)]
    [InlineData(VideoAccess.ForTaggedGroups, VideoAccess.ForTaggedGroups)]
    public async Task The_address_of_a_film_ends_when_fewer_people_may_see_it(VideoAccess before, VideoAccess after)
    {
        await using var server = await TestServer.StartAsync();
        var (owner, friend) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var id = await server.PublishAsync(owner, new { Access = before, TaggedFriendIds = new[] { 3 } });
        // Robin reads the video while he may, and so holds the addresses that must stop working.
        var known = await server.ReadAsync<Video>($"videos/video/{id}", friend);

        await server.AskAsync("POST", $"videos/video/{id}/access", new { Access = after, TaggedFriendIds = Array.Empty<long>() }, owner);
        // Read again after the change, because the owner's film has to be reachable at the address
        // that is handed out now.
        var own = await server.ReadAsync<Video>($"videos/video/{id}", owner);

        // The film and its picture are asked for without a token, so the address alone decides
        // whether they open.
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", known.RedirectUrl));
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", known.ThumbnailUrl));
        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("GET", own.RedirectUrl));
    }

    [Fact]
    public async Task A_private_video_that_was_sent_to_a_chat_is_seen_there_and_listed_nowhere()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, friend) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var video = await server.PublishAsync(owner, new { IsPublic = false });

        // Sending the video to group 3 is what opens it to robin; the lists below must not take
        // that as a reason to show it.
        await server.AskAsync("POST", "chats/api/chat/message", new { GroupIds = new[] { 3 }, VideoId = video }, owner);

        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("GET", $"videos/video/{video}", null, friend));
        foreach (var list in new[] { "new", "fyp", "my-friends-videos", "by-group/2" })
        {
            var videos = await server.ReadAsync<List<Video>>($"videos/video/{list}?&$takeNext=1000", friend);
            Assert.DoesNotContain(videos, listed => listed.Id == video);
        }
    }

    [Fact]
    public async Task A_video_is_seen_only_by_those_it_is_for()
    {
        await using var server = await TestServer.StartAsync();
        var owner = await server.SignInSampleUserAsync();
        var stranger = await server.MakeAccountAsync();
        // The page of 100 must hold the whole list for both users, or the subtraction below
        // wouldn't add up.
        var everything = await server.ReadAsync<List<Video>>("videos/video/new?&$takeNext=100", owner);
        var hidden = everything.Where(video => video.Access != VideoAccess.Public).ToArray();

        var seen = await server.ReadAsync<List<Video>>("videos/video/new?&$takeNext=100", stranger);

        // The fixed number keeps the loop below from passing with nothing to check, and it changes
        // with the sample world's videos that aren't public.
        Assert.Equal(4, hidden.Length);
        Assert.Equal(everything.Count - hidden.Length, seen.Count);
        foreach (var video in hidden)
        {
            // Not found, rather than forbidden, is expected for reading and liking alike, so the
            // answer doesn't tell a stranger that the video exists.
            using var answer = await server.SendAsync("GET", $"videos/video/{video.Id}", credential: stranger);
            using var like = await server.SendAsync("POST", $"videos/video/{video.Id}/like", credential: stranger);
            Assert.Equal([HttpStatusCode.NotFound, HttpStatusCode.NotFound], [answer.StatusCode, like.StatusCode]);
        }
    }

    private static async Task<long[]> ReadForYouAsync(TestServer server, string token, string query) =>
        [.. (await server.ReadAsync<List<Video>>("videos/video/fyp?" + query, token)).Select(video => video.Id)];

    private static Task WatchAsync(TestServer server, string token, long video)
    {
        // The clock moves before the view is made, so each view is a minute later than the one
        // before and never bears the same date twice.
        server.Clock.Move(TimeSpan.FromMinutes(1));
        var view = new VideoView { VideoId = video, ViewDate = server.Clock.GetUtcNow().UtcDateTime };
        return server.AskAsync("POST", "videos/video/views", new[] { view }, token);
    }
}
