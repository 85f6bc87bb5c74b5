/*
 * Exercises battles, challenges, crew rankings, rating rounds and purchases from the client's
 * side, mostly through HTTP requests whose JSON answers are checked. Every test starts its own
 * TestServer and disposes it at the end, so accounts, votes and balances don't leak from one test
 * to the next. Time passes only as far as a test needs, by moving server.Clock, so deadlines are
 * read from an answer before the clock is moved relative to them. Where no request fits, tests
 * reach into the running server with ChangeAsync or Service, for instance to hide a video or to
 * book money.
 */
using System.Net;
using LocalServer.Economy;
using LocalServer.Work;
using Newtonsoft.Json.Linq;
using Ravura;
using Ravura.Models.ClientServer.Crews;

namespace LocalServer.Tests;

public class CompetitionTests
{
    /// <summary>
    /// Asks for up to five tasks of type 4, of which the tests take the first. The challenge test
    /// asks for type 0 instead.
    /// </summary>
    private const string OPEN_BATTLES = "client/api/task?takeNext=5&type=4";

    [Fact]
    public async Task Everybody_votes_once_and_nobody_after_the_decision()
    {
        await using var server = await TestServer.StartAsync();
        var (early, late) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        // Only this account votes. The other one stays without a vote until the decision, so that
        // its refusal below can't come from having voted already.
        var battle = (await server.AskAsync("GET", OPEN_BATTLES, credential: early))[0]!;
        var path = $"videos/battle/{battle["Id"]}";
        var pairs = await server.AskAsync("GET", path, credential: early);
        // Votes for the first video of each pair. BattleId carries the Id of the pair, not the Id
        // of the battle, which stands in the path.
        var votes = pairs.Select(pair => new { BattleId = pair["Id"], VotedVideoId = pair.SelectToken("Videos[0].Video.Id") });
        await server.AskAsync("POST", $"{path}/vote", votes, early);
        // Without this check the next one would prove nothing, because a battle that had no pairs
        // to begin with would also give an empty list after the vote.
        Assert.NotEmpty(pairs);
        Assert.Empty(await server.AskAsync("GET", path, credential: early));

        // Move takes a span, not a point in time, so the current time is subtracted. With the
        // result due at 12:00 and the clock at 10:30, the clock moves 91 minutes and stands one
        // minute past the decision.
        server.Clock.Move((DateTime)battle["BattleResultReadyAt"]! - server.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromMinutes(1));
        // Publishing with the Id of a decided battle still yields a video Id. What must not happen
        // is that this video turns up in the result.
        var video = await server.PublishAsync(late, change: level => level.SchoolTaskId = (long)battle["Id"]!);

        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("GET", path, credential: late));
        Assert.DoesNotContain(
            await server.AskAsync("GET", $"{path}/result", credential: late), entry => (long)entry["Video"]!["Id"]! == video);
    }

    [Fact]
    public async Task What_comes_after_the_end_of_a_challenge_is_an_ordinary_video()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var task = (await server.AskAsync("GET", "client/api/task?takeNext=1&type=0", credential: token))[0]!;

        // Lands on the deadline itself, with no extra minute, so this pins down the boundary: a
        // video sent in at that very moment no longer belongs to the challenge.
        server.Clock.Move((DateTime)task["Deadline"]! - server.Clock.GetUtcNow().UtcDateTime);
        var video = await server.PublishAsync(token, change: level => level.SchoolTaskId = (long)task["Id"]!);

        // A missing or null TaskId counts the same as 0, since both mean that the video hangs on
        // no task.
        Assert.Equal(0, (long?)(await server.AskAsync("GET", $"videos/video/{video}", credential: token))["TaskId"] ?? 0);
    }

    [Fact]
    public async Task Whoever_sends_in_two_looks_is_ranked_and_paid_once()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var battle = (await server.AskAsync("GET", OPEN_BATTLES, credential: token))[0]!;
        await server.PublishAsync(token, change: EnterBattle);
        // Read between the two entries, so that any pay for the second one would show as a
        // difference. The check that coins is above zero rules out two equal readings of nothing.
        var coins = await ReadCoinsAsync();
        await server.PublishAsync(token, change: EnterBattle);
        var coinsAfterSecond = await ReadCoinsAsync();

        server.Clock.Move((DateTime)battle["BattleResultReadyAt"]! - server.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromMinutes(1));
        var entries = await server.AskAsync("GET", $"videos/battle/{battle["Id"]}/result", credential: token);

        Assert.True(coins > 0);
        Assert.Equal(coins, coinsAfterSecond);
        // Single with a condition fails on no match as well as on two, so the account must be
        // ranked, and only once.
        Assert.Single(entries, entry => (long)entry.SelectToken("Group.Id")! == server.OwnerOf(token));

        void EnterBattle(Ravura.Models.ClientServer.Level.Full.LevelFullInfo level) => level.SchoolTaskId = (long)battle["Id"]!;

        async Task<int> ReadCoinsAsync() =>
            (int)(await server.AskAsync("GET", "client/api/me/balance", credential: token))["SoftCurrencyAmount"]!;
    }

    [Fact]
    public async Task Ones_own_entry_stands_before_those_of_others()
    {
        await using var server = await TestServer.StartAsync();
        var tokens = new[] { await server.MakeAccountAsync(), await server.MakeAccountAsync() };
        var battle = (long)(await server.AskAsync("GET", OPEN_BATTLES, credential: tokens[0]))[0]!["Id"]!;

        // Both enter before either reads. Since the entries are the same for both readers, a fixed
        // order could put only one of them first, and the loop below would fail for the other.
        foreach (var token in tokens) await server.PublishAsync(token, change: level => level.SchoolTaskId = battle);

        foreach (var token in tokens)
        {
            // The dollar sign before takeNext is sent as part of the parameter name. Only the
            // braces are filled in.
            var entries = await server.AskAsync("GET", $"videos/video/by-task/{battle}?&$takeNext=9", credential: token);
            Assert.Equal(server.OwnerOf(token), entries[0]!["GroupId"]);
        }
    }

    [Fact]
    public async Task A_video_message_is_no_entry()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var battle = (await server.AskAsync("GET", OPEN_BATTLES, credential: token))[0]!;

        // The message names the battle just as a real entry would, so the publish type is what has
        // to keep it out.
        var message = await server.PublishAsync(token, new { PublishTypeId = 2 }, level => level.SchoolTaskId = (long)battle["Id"]!);
        server.Clock.Move((DateTime)battle["BattleResultReadyAt"]! - server.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromMinutes(1));
        var entries = await server.AskAsync("GET", $"videos/battle/{battle["Id"]}/result", credential: token);

        Assert.NotEmpty(entries);
        Assert.DoesNotContain(entries, entry => (long)entry["Video"]!["Id"]! == message);
    }

    [Fact]
    public async Task Nobody_votes_on_the_videos_of_somebody_they_have_blocked()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var path = $"videos/battle/{(await server.AskAsync("GET", OPEN_BATTLES, credential: token))[0]!["Id"]}";
        // Picks the owner of a video that this account is being offered right now, so the block
        // must change what the second request returns.
        var owner = (long)(await server.AskAsync("GET", path, credential: token)).SelectToken("[0].Videos[0].Video.GroupId")!;

        await server.AskAsync("POST", $"client/api/group/block/{owner}", credential: token);
        var pairs = await server.AskAsync("GET", path, credential: token);

        Assert.DoesNotContain(pairs.SelectTokens("[*].Videos[*].Video.GroupId"), id => (long)id == owner);
    }

    [Fact]
    public async Task The_result_of_a_battle_shows_no_video_of_somebody_who_is_blocked_and_moves_nobody_up()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var before = await ReadAsync();
        var first = before[0].Owner;

        await server.AskAsync("POST", $"client/api/group/block/{first}", credential: token);

        Assert.True(before.TrueForAll(entry => entry.HasVideo));
        // The blocked owner keeps the place but loses the video. With owners 7, 9, 4 before, the
        // second reading must be 7 without a video, then 9 and 4 with theirs, in that order.
        Assert.Equal(before.Select(entry => (entry.Owner, entry.Owner != first)), await ReadAsync());

        // A JSON null is read as a JValue and a missing property as null. Neither is a JObject, so
        // both count as having no video.
        async Task<List<(long Owner, bool HasVideo)>> ReadAsync() =>
        [
            .. (await server.AskAsync("GET", "videos/battle/43/result", credential: token))
                .Select(entry => ((long)entry.SelectToken("Group.Id")!, entry["Video"] is JObject)),
        ];
    }

    [Fact]
    public async Task Weeks_later_battles_still_have_pairs_in_the_right_clothes_and_crews_trophies()
    {
        await using var server = await TestServer.StartAsync(settings => settings.SampleUsers.Active = true);
        // The order matters: the clock moves first so that the restart happens at the later date,
        // then the worker runs what has fallen due, and only then does the client sign in and ask.
        server.Clock.Move(TimeSpan.FromDays(43));
        await server.RestartAsync();
        server.Clock.Move(TimeSpan.FromSeconds(5));
        await server.Service<Worker>().RunDueAsync();
        var token = await server.SignInSampleUserAsync();

        var battle = (await server.AskAsync("GET", OPEN_BATTLES, credential: token))[0]!;
        var crews = await server.AskAsync("GET", "client/api/crew/top?take=3&skip=0", credential: token);
        var pairs = await server.AskAsync("GET", $"videos/battle/{battle["Id"]}", credential: token);
        // Battle Ids are folded back onto the first round by the remainder. If ROUND were 100,
        // battle 205 would have to show films made for task 5.
        var madeForFirstRound = server.Service<World.WorldTables>().All<Videos.SampleVideo>(Videos.SampleVideo.TABLE)
            .Where(film => film.TaskId == (long)battle["Id"]! % TaskBook.ROUND).Select(film => film.LevelId);

        Assert.Equal(3, pairs.Count());
        Assert.All(pairs.SelectMany(pair => pair["Videos"]!), entry => Assert.Contains((long)entry.SelectToken("Video.LevelId")!, madeForFirstRound));
        Assert.All(crews, crew => Assert.True((int)crew["TrophyScore"]! > 0));
        var winners = (await server.ReadAsync<CrewModel>("client/api/crew/1", token)).Members.FindAll(member => member.Trophies > 0);
        Assert.NotEmpty(winners);
        // The clock is 43 days on, so login times left over from the first start would fall
        // outside these last seven days.
        Assert.All(winners, winner => Assert.InRange(
            winner.LastLoginTime, server.Clock.GetUtcNow().UtcDateTime.AddDays(-7), server.Clock.GetUtcNow().UtcDateTime));
    }

    [Fact]
    public async Task Last_weeks_crews_are_found_by_the_day_on_which_their_week_ended()
    {
        await using var server = await TestServer.StartAsync();
        var before = await ReadTopAsync("");

        server.Clock.Move(TimeSpan.FromDays(7));
        var own = await server.AskAsync("GET", "client/api/crew/1", credential: await server.SignInSampleUserAsync());
        // After the move, the crew's current competition ends one week later than the one read at
        // first. If it now ends on the 15th, the earlier one is asked for by the 8th.
        var lastEnd = ((DateTime)own.SelectToken("Competition.EndDate")!).AddDays(-7);

        Assert.Equal(before, await ReadTopAsync($"{lastEnd:yyyy-MM-dd}"));

        async Task<List<(long Id, int Score)>> ReadTopAsync(string date)
        {
            var token = await server.SignInSampleUserAsync();
            var crews = await server.AskAsync("GET", $"client/api/crew/top?take=5&skip=0&date={date}", credential: token);
            return [.. crews.Select(crew => ((long)crew["Id"]!, (int)crew["TrophyScore"]!))];
        }
    }

    [Fact]
    public async Task Liking_again_and_again_brings_one_trophy()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var owner = (long)(await server.AskAsync("GET", "videos/video/1", credential: token))["GroupId"]!;
        var scores = new List<int>();
        var points = new List<(int, int)>();

        // Each reading is taken after a like and its withdrawal, so the first already includes
        // whatever the first like brought. Readings of 11, 11, 11 pass, while 11, 12, 13 would
        // mean that repeating pays.
        for (var i = 0; i < 3; i++)
        {
            await server.AskAsync("POST", "videos/video/1/like", credential: token);
            await server.AskAsync("POST", "videos/video/1/unlike", credential: token);
            scores.Add((int)(await server.AskAsync("GET", "client/api/crew/1", credential: token)).SelectToken("Competition.TrophyScore")!);
            points.Add(await ReadPointsAsync());
        }

        Assert.Single(scores.Distinct());
        Assert.Single(points.Distinct());

        async Task<(int, int)> ReadPointsAsync()
        {
            var points = (0, 0);
            // ChangeAsync serves only for reading here: the lambda copies both numbers into the
            // local variable, which is returned once the call has been awaited.
            await server.ChangeAsync<ProgressBook>(progress => points = (progress.Of(owner).Xp, progress.Of(owner).CreatorScore));
            return points;
        }
    }

    [Fact]
    public async Task A_rating_round_ends_although_one_of_its_videos_is_gone()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.AskAsync("GET", $"videos/video/{await server.PublishAsync(token)}", credential: token))["LevelId"];
        var round = (await server.AskAsync("GET", $"videos/rating/{level}", credential: token)).Select(video => (long)video["Id"]!)
            .ToArray();
        // Hidden only after the round has been handed out, so the client holds an Id that it can
        // no longer rate. The remaining videos are rated, and the reward must still be paid.
        await server.ChangeAsync<Videos.VideoStore>(videos => videos.Hide(round[0]));

        foreach (var video in round[1..])
            await server.AskAsync("POST", "videos/rating", new { RaterLevelId = level, RatedVideoId = video, Rating = 4 }, token);
        await server.AskAsync("POST", $"client/api/gamification/reward/video-rater/{level}", credential: token);

        Assert.Equal(25, (await server.AskAsync("GET", "client/api/me/balance", credential: token))["SoftCurrencyAmount"]);
    }

    /// <summary>
    /// The last two columns are changes to the balance, not totals. For a new account a season
    /// level costs 5 gems per step above level 1, so level 5 costs 4 × 5 = 20 and level 1 nothing.
    /// A Price sent along must match: for level 3 that is 10, and with 5 nothing is taken.
    /// </summary>
    [Theory]
    [InlineData("POST", "deals/season-level", """{"TargetLevel": 2}""", 0, -5)]
    [InlineData("POST", "deals/season-level", """{"TargetLevel": 5}""", 0, -20)]
    [InlineData("POST", "deals/season-level", """{"TargetLevel": 1}""", 0, 0)]
    [InlineData("POST", "deals/season-level", """{"TargetLevel": 3, "Price": 10}""", 0, -10)]
    [InlineData("POST", "deals/season-level", """{"TargetLevel": 3, "Price": 5}""", 0, 0)]
    [InlineData("PUT", "gamification/premium", "{}", 0, -30)]
    [InlineData("POST", "deals/17202", "{}", 0, -12)]
    [InlineData("POST", "in-app-purchase/exchange-hard-currency", """{"ExchangeProductId": 2}""", 450, -20)]
    public async Task A_purchase_costs_its_price(string method, string path, string body, int coins, int gems)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // Books the money straight into the ledger, so that the purchase starts from 100 of each
        // currency. The exchange case then ends at 550 coins and 80 gems.
        await server.ChangeAsync<Ledger>(ledger => ledger.Book(server.OwnerOf(token), "savings", new Money(100, 100)));

        await server.AskAsync(method, $"client/api/{path}", JObject.Parse(body), token);
        var balance = await server.AskAsync("GET", "client/api/me/balance", credential: token);

        Assert.Equal((100 + coins, 100 + gems), ((int)balance["SoftCurrencyAmount"]!, (int)balance["HardCurrencyAmount"]!));
    }
}
