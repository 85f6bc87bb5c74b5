/*
 * Runs the server's sample people against real accounts and checks what they do while time passes.
 * Each test starts its own server with a fixed seed, signs somebody in, sets a scene through HTTP
 * calls or directly in the server's stores, lets simulated time go by with LiveAsync, and then
 * reads the outcome. The seed and the order of calls belong together: what is published, sent or
 * inserted must be there before time moves, since the sample people act only on what exists by
 * then.
 */
using LocalServer.Life;
using LocalServer.Storage;
using LocalServer.Videos;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;

namespace LocalServer.Tests;

public class LifeTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task People_of_the_sample_world_come_to_a_newcomer_when_they_are_let(bool active)
    {
        // The false case is the control: the same hour of life, with sample users switched off,
        // must leave nothing behind. That shows the followers, chats, comments and likes of the
        // true case come from the sample people.
        await using var server =
            await TestServer.StartAsync(settings =>
                (settings.SampleUsers.Active, settings.SampleUsers.Seed, settings.SampleUsers.Pace) = (active, 7, 4));
        var token = await server.MakeAccountAsync();
        var video = await server.PublishAsync(token);

        // Twelve rounds of five minutes make an hour. The online status is sent again before each
        // round, so the newcomer is never silent for longer than five minutes.
        for (var i = 0; i < 12; i++)
        {
            await server.AskAsync("POST", "client/api/me/status/online", credential: token);
            await server.LiveAsync(TimeSpan.FromMinutes(5));
        }

        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        var followers = (await server.ReadAsync<PublicProfile>($"client/api/group/public/{me.Nickname}", token)).FollowersCount;
        var chats = await server.ReadAsync<List<ChatShortInfo>>("chats/api/chat/my?skip=0&take=10", token) ?? [];
        var comments = await server.ReadAsync<List<CommentInfo>>($"videos/video/{video}/comment/root?takeNewer=0&takeOlder=10", token)
            ?? [];
        var likes = (await server.ReadAsync<Video>($"videos/video/{video}", token)).KPI.Likes;

        // Compares four answers at once with the one flag, so a single kind of visit that is
        // missing, or that happens despite the switch, fails the case.
        Assert.Equal((active, active, active, active), (followers > 0, chats.Count > 0, comments.Count > 0, likes > 0));
    }

    [Fact]
    public async Task Passers_by_give_stars_to_whatever_everybody_may_see()
    {
        const int visitors = 40;
        await using var server = await TestServer.StartAsync(settings =>
            (settings.SampleUsers.Active, settings.SampleUsers.Seed, settings.SampleUsers.Pace) = (true, 3, 4));
        var token = await server.MakeAccountAsync();
        var withoutComments = await server.PublishAsync(token, new { AllowComment = false });
        var hidden = await server.PublishAsync(token, new { Access = VideoAccess.Private });

        // The video without comments still has to get a rating from all 40 visitors, while the
        // private one gets none from the same visits.
        Assert.Equal((visitors, 0), (await CountStarsAsync(withoutComments), await CountStarsAsync(hidden)));

        async Task<int> CountStarsAsync(long video)
        {
            // Visitors are the ids 4 to 43. Their visits are finished directly instead of waiting
            // for the clock, so the count doesn't depend on who happens to come by.
            foreach (var visitor in Enumerable.Range(4, visitors))
                await server.ChangeAsync<SampleActor>(actor => actor.Finish(new SampleAction(visitor, SampleDeed.Watch, video)));
            // The callback hands its result out through this captured variable, which is set once
            // ChangeAsync has been awaited.
            var count = 0;
            await server.ChangeAsync<VideoScores>(scores => count = scores.CountRatings(video));
            return count;
        }
    }

    [Fact]
    public async Task A_video_from_a_busy_hour_gets_its_stars()
    {
        await using var server =
            await TestServer.StartAsync(settings => (settings.SampleUsers.Active, settings.SampleUsers.Seed) = (true, 3));
        var token = await server.MakeAccountAsync();
        var video = await server.PublishAsync(token);
        await server.ChangeAsync<Session>(session =>
        {
            // All 30 rows carry the same moment, the server's present one, and are in place before
            // time moves. The video must get its stars although so many actions have just been
            // recorded.
            for (var i = 0; i < 30; i++) session.Run($"insert into sample_actions values ({server.Clock.GetUtcNow()})");
        });

        await server.LiveAsync(TimeSpan.FromMinutes(15));

        // RatingResult may be null. The comparison then yields null, which Assert.True also treats
        // as a failure.
        Assert.True((await server.ReadAsync<Video>($"videos/video/{video}", token)).RatingResult?.IsCompleted);
    }

    [Fact]
    public async Task A_video_that_everybody_may_see_only_later_gets_its_missing_stars()
    {
        await using var server = await TestServer.StartAsync(settings =>
            (settings.SampleUsers.Active, settings.SampleUsers.Seed, settings.SampleUsers.Pace) = (true, 3, 4));
        var token = await server.SignInSampleUserAsync();
        // The order makes the case: five minutes pass while the video is private, then it is
        // opened, and one rating is already there before anybody can add the rest.
        var video = await server.PublishAsync(token, new { Access = VideoAccess.Private });
        await server.LiveAsync(TimeSpan.FromMinutes(5));
        await server.AskAsync("POST", $"videos/video/{video}/access", new { Access = VideoAccess.Public }, token);
        await server.ChangeAsync<Session>(session => session.Run($"insert into ratings values (-3, {video}, 5)"));
        await server.PublishAsync(token);

        // 24 rounds of five minutes give the sample people two hours to complete the rating.
        for (var i = 0; i < 24; i++)
        {
            await server.AskAsync("POST", "client/api/me/status/online", credential: token);
            await server.LiveAsync(TimeSpan.FromMinutes(5));
        }

        Assert.True((await server.ReadAsync<Video>($"videos/video/{video}", token)).RatingResult?.IsCompleted);
    }

    [Fact]
    public async Task Somebody_who_is_written_to_answers_several_messages_at_once()
    {
        await using var server =
            await TestServer.StartAsync(settings => (settings.SampleUsers.Active, settings.SampleUsers.Seed) = (true, 3));
        var token = await server.SignInSampleUserAsync();

        var messages = await WriteAsync(times: 40);
        // The newest message comes first. Forty messages were sent before time moved, yet only the
        // top one is from group 3 and the next two are the sender's own, so one answer served them
        // all.
        Assert.Equal([3L, 2L, 2L], messages.Select(message => message.Group.Id));
        Assert.NotEqual("", messages[0].Text);
        // A single further message must get an answer of its own, so having answered once doesn't
        // silence group 3.
        Assert.Equal(3L, (await WriteAsync(times: 1))[0].Group.Id);

        async Task<List<ChatMessage>> WriteAsync(int times)
        {
            for (var i = 0; i < times; i++)
                await server.AskAsync("POST", "chats/api/chat/201/message", new { Text = "are you there?" }, token);
            await server.LiveAsync(TimeSpan.FromMinutes(2));
            return await server.ReadAsync<List<ChatMessage>>("chats/api/chat/201/message?takeOlder=3", token);
        }
    }

    [Fact]
    public async Task Nobody_writes_in_the_name_of_somebody_who_is_signed_in()
    {
        await using var server =
            await TestServer.StartAsync(settings => (settings.SampleUsers.Active, settings.SampleUsers.Seed) = (true, 3));
        var (sunny, robin) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        await server.AskAsync("POST", "client/api/me/status/online", credential: robin);

        // The newest message is still the sender's own, because robin has just been reported
        // online.
        Assert.Equal("are you there?", await WriteAsync("are you there?"));
        // Nothing but time changes for robin here. After a day without a sign of presence, the
        // next message is answered although robin never signed out.
        await server.LiveAsync(TimeSpan.FromDays(1));
        Assert.NotEqual("and now?", await WriteAsync("and now?"));

        async Task<string> WriteAsync(string text)
        {
            await server.AskAsync("POST", "chats/api/chat/201/message", new { Text = text }, sunny);
            await server.LiveAsync(TimeSpan.FromMinutes(2));
            return (await server.ReadAsync<List<ChatMessage>>("chats/api/chat/201/message?takeOlder=1", sunny))[0].Text;
        }
    }
}
