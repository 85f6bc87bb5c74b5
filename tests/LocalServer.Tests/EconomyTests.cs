/*
 * Checks that purchases, rewards, seasons and crew contests move exactly the money and progress
 * they should. A typical test starts a server, signs in the sample user (person 2) or makes a new
 * account, sets the stage through ChangeAsync or SQL, sends requests and compares the balance with
 * the one before. What must count once is sent several times, often at the same moment through
 * Task.WhenAll, so that a check and its booking are tried against each other. Time passes when a
 * test moves server.Clock, which carries it over the ends of days, weeks and seasons.
 */
using System.Net;
using System.Text;
using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Work;
using Newtonsoft.Json.Linq;
using Ravura;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace LocalServer.Tests;

public class EconomyTests
{
    private const string CLAIM = "client/api/gamification/reward";

    [Fact]
    public async Task Money_for_one_buys_one()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // Thirteen gems pay for either of the offers below but not for both, which would take 16.
        // Of two purchases at the same moment one must therefore fail.
        await server.ChangeAsync<Ledger>(ledger => ledger.Book(server.OwnerOf(token), "savings", new Money(Gems: 13)));

        // A suit for 12 gems, and an effect for 4.
        var answers = await Task.WhenAll(
            new[] { 17202, 6006 }.Select(offer => server.AskAsync("POST", $"client/api/deals/{offer}", credential: token)));

        Assert.Single(answers, answer => (bool)answer["Ok"]!);
        var owned = await server.AskAsync("GET", "client/api/me/PurchasedAssetsInfo", credential: token);
        var gems = (int)(await server.AskAsync("GET", "client/api/me/balance", credential: token))["HardCurrencyAmount"]!;
        // Either one may win the race. If it was the effect, 13 - 4 leaves 9 gems, and if it was
        // the suit, 13 - 12 leaves 1.
        Assert.Equal(owned["Vfxs"]!.Any() ? 9 : 1, gems);
        Assert.NotEqual(owned["Vfxs"]!.Any(), owned["Wardrobes"]!.Any());
    }

    [Fact]
    public async Task An_exchange_that_is_sent_again_after_a_lost_answer_costs_once()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var before = await ReadBalanceAsync(server, token);

        // Three requests with one key arrive together, so the later ones may come while the first
        // is still being worked on. Three more follow over twelve minutes, and another after the
        // restart.
        var answers = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => ExchangeAsync("one")));
        for (var time = 1; time <= 3; time++)
        {
            server.Clock.Move(TimeSpan.FromMinutes(4));
            answers = [.. answers, await ExchangeAsync("one")];
        }
        // What is known about a key has to outlive the process, or the next request would be
        // charged again.
        await server.RestartAsync();
        answers = [.. answers, await ExchangeAsync("one")];
        var later = await ExchangeAsync("two");

        Assert.All(answers.Append(later), answer => Assert.Contains("\"Ok\":true", answer));
        // All eight requests report success, but only two keys were used. At 5 gems for an
        // exchange that makes 10.
        Assert.Equal(before.Hard - 2 * 5, (await ReadBalanceAsync(server, token)).Hard);

        // The body is the same each time, so only the key tells a repeated request from a new
        // exchange.
        async Task<string> ExchangeAsync(string key)
        {
            var body = new StringContent("""{"ExchangeProductId":1}""", Encoding.UTF8, "application/json");
            using var answer = await server.SendAsync(
                "POST", "client/api/in-app-purchase/exchange-hard-currency", body, token, idempotencyKey: key);
            return await answer.Content.ReadAsStringAsync();
        }
    }

    [Theory]
    [InlineData("level/2001")]
    [InlineData("season-quest/2700")]
    [InlineData("daily-quest/1")]
    [InlineData("creator-level/4")]
    [InlineData("onboarding/1")]
    [InlineData("battle/43")]
    [InlineData("crew/503")]
    public async Task A_reward_is_paid_once_however_often_it_is_claimed(string reward)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // One stage serves all the rows: likes and quest counts make the quests claimable, and the
        // trophies set by SQL below do the same for the reward of the crew.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, mine =>
        {
            mine.LikesToday = mine.LikesThisSeason = 10;
            mine.QuestCounts = new Dictionary<string, int> { ["feed_swipe"] = 5, ["like_video"] = 3 };
        }));
        await server.ChangeAsync<Session>(session => session.Run($"update trophies set count = 400 where crew = 1 and person = 2"));
        var before = await ReadBalanceAsync(server, token);

        // The claims run at the same moment, so a server that looked first and booked later
        // without holding the two together could pay twice.
        var answers = await Task.WhenAll(
            Enumerable.Range(0, 3).Select(_ => server.AskAsync("POST", $"{CLAIM}/{reward}", credential: token)));

        var paid = Assert.Single(answers, answer => (bool)answer["Ok"]!);
        Assert.All(answers.Where(answer => answer != paid), answer => Assert.Equal("RewardNotAvailable", answer["ErrorCode"]));
        var after = await ReadBalanceAsync(server, token);
        // The answer names only the currencies it pays, so a missing one counts as zero. The
        // difference in the balance must match it exactly.
        Assert.Equal(((int?)paid["SoftCurrency"] ?? 0, (int?)paid["HardCurrency"] ?? 0),
            (after.Soft - before.Soft, after.Hard - before.Hard));
        // A loot box leaves the balance as it was, and then its assets are the proof that
        // something was given.
        Assert.True(after != before || paid["LootBoxAssets"]!.Any());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(6, false)]
    public async Task Last_weeks_reward_is_still_paid_to_whom_the_end_of_the_week_surprises(int minutesLate, bool isPaid)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        await server.ChangeAsync<Session>(session => session.Run($"update trophies set count = 400 where crew = 1 and person = 2"));
        var end = (await server.ReadAsync<CrewModel>("client/api/crew/1", token)).Competition.EndDate;
        // Goes to one minute before the end of the contest, so that reward 501 is still claimed in
        // its own week.
        server.Clock.Move(end - server.Clock.GetUtcNow().UtcDateTime - TimeSpan.FromMinutes(1));
        await server.AskAsync("POST", $"{CLAIM}/crew/501", credential: token);
        // From one minute before the end, 1 + minutesLate minutes lead to minutesLate after it.
        // One minute late is still paid and six are not, so the time of grace ends somewhere
        // between.
        server.Clock.Move(TimeSpan.FromMinutes(1 + minutesLate));

        // 501 was paid before the week ended and must not be paid again in the time of grace. 502
        // was earned but not claimed, so it is paid once if the claim comes early enough.
        var again = await server.ReadAsync<ClaimRewardResultDto>($"{CLAIM}/crew/501", token, method: "POST");
        var late = await server.ReadAsync<ClaimRewardResultDto>($"{CLAIM}/crew/502", token, method: "POST");
        var twice = await server.ReadAsync<ClaimRewardResultDto>($"{CLAIM}/crew/502", token, method: "POST");
        var hunt = (await server.ReadAsync<CrewModel>("client/api/crew/1", token)).Competition;

        Assert.Equal((false, isPaid, false), (again.Ok, late.Ok, twice.Ok));
        // The late claim belongs to the week that is over. The new one begins without trophies and
        // must not list it among its own rewards.
        Assert.Equal(0, hunt.TrophyScore);
        Assert.Empty(hunt.ClaimedRewardIds ?? []);
    }

    [Fact]
    public async Task An_invitation_pays_both_sides_once()
    {
        await using var server = await TestServer.StartAsync();
        var (inviter, invited) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var (bystander, before) = (await server.SignInAsAsync("robin"), await ReadBalanceAsync(server, inviter));
        var invitation = await server.AskAsync("GET", "client/api/invitation-code/my", credential: inviter);
        var use = $"client/api/invitation-code/usage/{invitation["InvitationGuid"]}";
        var forInviter = $"{CLAIM}/inviter/{server.OwnerOf(invited)}";

        var answers = new List<bool>();
        // The order matters. First the inviter tries his own code, and both sides claim before it
        // has been used: all three fail. Then the invited person uses it, which works once, and
        // claims, which works once. At last a bystander asks for the inviter's reward in vain, and
        // the inviter gets it one time out of two.
        foreach (var (path, token) in new[]
        {
            (use, inviter), ($"{CLAIM}/invitee", invited), (forInviter, inviter),
            (use, invited), (use, invited), ($"{CLAIM}/invitee", invited), ($"{CLAIM}/invitee", invited),
            (forInviter, bystander), (forInviter, inviter), (forInviter, inviter),
        })
        {
            answers.Add(await server.StatusOfAsync("POST", path, credential: token) == HttpStatusCode.OK);
        }

        Assert.Equal([false, false, false, true, false, true, false, false, true, false], answers);
        // The new account had nothing, so its whole balance is the reward of 100. The inviter gets
        // the same on top of what he had.
        Assert.Equal((100, 0), await ReadBalanceAsync(server, invited));
        Assert.Equal((before.Soft + 100, before.Hard), await ReadBalanceAsync(server, inviter));
    }

    [Fact]
    public async Task Rewards_of_the_pass_are_for_those_who_have_bought_it()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var before = await ReadBalanceAsync(server, token);

        var answers = new List<bool>();
        // The reward is refused before the pass is bought and paid afterwards, so the refusal must
        // not use it up. Buying the pass a second time fails and costs nothing.
        foreach (var (method, path) in new[]
        {
            ("POST", "reward/level/2002"), ("PUT", "premium"), ("PUT", "premium"), ("POST", "reward/level/2002"),
        })
        {
            answers.Add((bool)(await server.AskAsync(method, $"client/api/gamification/{path}", credential: token))["Ok"]!);
        }

        Assert.Equal([false, true, false, true], answers);
        // The pass costs 30 gems, and its first reward is 3.
        Assert.Equal((before.Soft, before.Hard - 27), await ReadBalanceAsync(server, token));
    }

    [Fact]
    public async Task A_video_with_enough_stars_pays_its_owner_once()
    {
        await using var server = await TestServer.StartAsync();
        var (owner, bystander) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var video = await server.PublishAsync(owner);
        // Writing the ratings into the table spares the test three accounts that go through a
        // round of rating. Two are not enough for the reward, and the third one makes it due.
        await server.ChangeAsync<Session>(session => session.Run($"insert into ratings values (-1, {video}, 5), (-2, {video}, 5)"));
        Assert.False(await Claim(owner));

        await server.ChangeAsync<Session>(session => session.Run($"insert into ratings values (-3, {video}, 5)"));

        // The bystander comes first, because his attempt must neither pay him nor spoil the reward
        // for the owner.
        bool[] answers = [await Claim(bystander), await Claim(owner), await Claim(owner)];
        Assert.Equal([false, true, false], answers);

        async Task<bool> Claim(string token) =>
            (bool)(await server.AskAsync("POST", $"{CLAIM}/rated-video/{video}", credential: token))["Ok"]!;
    }

    [Fact]
    public async Task A_video_that_is_made_private_waits_for_no_more_stars()
    {
        await using var server = await TestServer.StartAsync();
        var owner = await server.SignInSampleUserAsync();
        var video = await server.PublishAsync(owner);
        // A single rating is too few for a reward, so the video is still collecting stars and
        // shows a RatingResult. Made private, it must no longer show one.
        await server.ChangeAsync<Session>(session => session.Run($"insert into ratings values (-1, {video}, 5)"));
        var before = await server.ReadAsync<Video>($"videos/video/{video}", owner);

        await server.AskAsync("POST", $"videos/video/{video}/access", new { Access = VideoAccess.Private }, owner);
        var after = await server.ReadAsync<Video>($"videos/video/{video}", owner);

        Assert.Equal((true, false), (before.RatingResult is not null, after.RatingResult is not null));
    }

    [Fact]
    public async Task A_loot_box_shows_all_that_it_may_hold_and_gives_what_is_missing()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // With these four granted beforehand only one of the five things in the box is still
        // missing. That takes chance out of the draw, and the test can name the asset that must
        // come.
        await server.ChangeAsync<Purchases>(purchases =>
        {
            foreach (var id in new[] { 11220, 11221, 11223, 11244 }) purchases.Grant(2, AssetStoreAssetType.Wardrobe, id);
        });
        await server.ChangeAsync<Session>(session => session.Run($"update trophies set count = 400 where crew = 1 and person = 2"));

        var opened = await server.ReadAsync<ClaimRewardResultDto>($"{CLAIM}/crew/503", token, method: "POST");

        // All five are listed, also those already owned. Only Asset tells which one was won.
        Assert.Equal(5, opened.LootBoxAssets.Count);
        Assert.All(opened.LootBoxAssets, asset => Assert.NotEmpty(asset.Files));
        Assert.Equal((9203L, AssetStoreAssetType.Wardrobe), (opened.Asset.Id, opened.Asset.AssetType));
    }

    [Fact]
    public async Task Clothes_that_are_won_or_bought_fit_every_gender()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // The experience makes reward 2009 claimable, and the 12 gems booked next are just the
        // price of the suit.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(server.OwnerOf(token), mine => mine.Xp = 350));

        await server.ChangeAsync<Ledger>(ledger => ledger.Book(server.OwnerOf(token), "savings", new Money(0, 12)));

        await server.AskAsync("POST", $"{CLAIM}/level/2009", credential: token);
        await server.AskAsync("POST", "client/api/deals/17202", credential: token);
        var owned = await server.AskAsync("GET", "client/api/me/PurchasedAssetsInfo", credential: token);

        // Two things were acquired, but four ids are owned: each thing brings a pair whose ids lie
        // 100 apart, such as 10102 and 10202.
        Assert.Equal([10102L, 10202L, 11125L, 11225L], owned["Wardrobes"]!.Select(id => (long)id).Order());
        await server.AskAsync("POST", "client/api/outfit", new { WardrobeIds = new[] { 10102 } }, token);
    }

    [Theory]
    [InlineData("sunny")]
    [InlineData("robin")]
    public async Task Whoever_the_sample_world_dresses_owns_what_he_wears(string name)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInAsAsync(name);
        var before = await ReadBalanceAsync(server, token);
        // In the sample world the id of a character is 1000 more than that of its person, so
        // person 2 has character 1002.
        var character = await server.AskAsync("GET", $"client/api/character/{1000 + server.OwnerOf(token)}", credential: token);
        var outfits = await server.AskAsync("GET", "client/api/outfit?take=100&skip=0", credential: token);

        await SaveAsync(character);
        // The list only supplies the ids. The clothes that SaveAsync sends are taken from the
        // answer for each single outfit.
        foreach (var id in outfits.Select(outfit => outfit["Id"]))
            await SaveAsync(await server.AskAsync("GET", $"client/api/outfit/{id}", credential: token));

        // Saving an outfit with something in it that is not owned could cost money. An unchanged
        // balance shows that nothing had to be bought.
        Assert.Equal(before, await ReadBalanceAsync(server, token));

        Task SaveAsync(JToken worn) =>
            server.AskAsync("POST", "client/api/outfit", new { WardrobeIds = worn["Wardrobes"]!.Select(item => (long)item["Id"]!) }, token);
    }

    [Theory]
    [InlineData(49, HttpStatusCode.Forbidden)]
    [InlineData(50, HttpStatusCode.OK)]
    public async Task Clothes_of_a_level_wait_for_it(int xp, HttpStatusCode answer)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // These clothes belong to a level that begins at 50 points, so 49 is the last value that
        // is refused and 50 the first that is accepted.
        var outfit = new { SaveMethod = 1, Files = Array.Empty<object>(), WardrobeIds = new[] { 11230 } };

        await server.ChangeAsync<ProgressBook>(progress => progress.Change(server.OwnerOf(token), mine => mine.Xp = xp));

        Assert.Equal(answer, await server.StatusOfAsync("POST", "client/api/Outfit", outfit, token));

        // Each season begins at the first level again, but what has been worn stays.
        server.Clock.Move(TimeSpan.FromDays(28));
        // With 50 points the clothes were saved in an outfit last season, and that keeps them
        // usable at the first level. With 49 nothing was saved, so the refusal stays.
        Assert.Equal(answer, await server.StatusOfAsync("POST", "client/api/Outfit", outfit, token));
    }

    [Fact]
    public async Task A_level_that_was_paid_stays_when_a_like_is_taken_back()
    {
        await using var server = await TestServer.StartAsync();
        var (token, friend) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        // The progress is set before the like arrives, so that the like adds to it and can be
        // taken away again after the purchase.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, mine => mine.Xp = 60));
        var video = (await server.AskAsync("GET", "videos/video/my-videos?takeNext=1", credential: token))[0]!["Id"];
        await server.AskAsync("POST", $"videos/video/{video}/like", credential: friend);
        var before = await ReadBalanceAsync(server, token);

        await BuyTwiceAsync();
        // Taking the like back must not push the owner below the level he has paid for. Otherwise
        // the claim that follows would fail, and the second pair of purchases would sell him the
        // same level again.
        await server.AskAsync("POST", $"videos/video/{video}/unlike", credential: friend);
        var claim = await server.AskAsync("POST", $"{CLAIM}/level/2005", credential: token);
        await BuyTwiceAsync();

        Assert.True((bool)claim["Ok"]!);
        // Of four purchases only one may be charged, at 5 gems. What the claimed reward pays in
        // gems is added from its own answer.
        Assert.Equal(before.Hard - 5 + (int)claim["HardCurrency"]!, (await ReadBalanceAsync(server, token)).Hard);

        // Both requests aim at level 3 and not at one level more, so the second has nothing left
        // to buy once the first is through.
        Task BuyTwiceAsync() => Task.WhenAll(Enumerable.Range(0, 2).Select(_ =>
            server.AskAsync("POST", "client/api/deals/season-level", new { TargetLevel = 3, Price = 5 }, token)));
    }

    [Fact]
    public async Task No_level_follows_the_last_one()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // 5000 points lie far beyond the 2700 at which the last level begins, so the search for a
        // next level runs off the end of the list.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, mine => mine.Xp = 5000));

        var xp = (await server.ReadAsync<MyProfile>("client/api/me", token)).LevelingProgress.Xp;

        Assert.Equal((2100, 2700), (xp.PreviousLevel.Xp, xp.CurrentLevel.Xp));
        Assert.Null(xp.NextLevel);
    }

    [Fact]
    public async Task Rating_others_pays_once_and_ends_the_round()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // A round of rating belongs to the level of one's own published video, so the test has to
        // publish before it can ask for one.
        var level = (await server.ReadAsync<Video>($"videos/video/{await server.PublishAsync(token)}", token)).LevelId;
        var round = await server.ReadAsync<List<Video>>($"videos/rating/{level}", token);
        // Asking again must bring the same videos in the same order, or somebody could reload
        // until he likes the choice.
        var again = await server.ReadAsync<List<Video>>($"videos/rating/{level}", token);

        // No video is rated yet, so the claim is refused. It must not use up the reward, which is
        // paid after the last rating.
        var tooEarly = await server.AskAsync("POST", $"{CLAIM}/video-rater/{level}", credential: token);
        foreach (var video in round)
            await server.AskAsync("POST", "videos/rating", new { RaterLevelId = level, RatedVideoId = video.Id, Rating = 4 }, token);
        var paid = await server.AskAsync("POST", $"{CLAIM}/video-rater/{level}", credential: token);
        // Once the reward is paid the round is closed: its videos are not handed out again, and a
        // rating already given can't be changed. SendAsync gives the bare response, whose text
        // holds the reason for the refusal.
        using var closed = await server.SendAsync("GET", $"videos/rating/{level}", credential: token);
        using var late = await server.SendAsync("POST", "videos/rating",
            new { RaterLevelId = level, RatedVideoId = round[0].Id, Rating = 1 }, token);

        Assert.Equal(round.Select(video => video.Id), again.Select(video => video.Id));
        Assert.Equal((false, true, 25), ((bool)tooEarly["Ok"]!, (bool)paid["Ok"]!, (int)paid["SoftCurrency"]!));
        Assert.Contains("Video participated in rating", await closed.Content.ReadAsStringAsync());
        Assert.Contains("ERROR_VIDEO_ALREADY_RATED", await late.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task Whoever_takes_a_task_plays_the_lead_in_all_its_scenes()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var own = (await server.ReadAsync<MyProfile>("client/api/me", token)).MainCharacterId!.Value;

        var scene = await server.ReadAsync<LevelFullData>("client/api/task/11/level", token);

        // The task has two scenes, and the first character in both must be the user's own. The
        // list of characters holds nobody else, so the one who was there before is replaced and
        // not just joined.
        Assert.Equal([own, own], scene.Level.Event.Select(e => e.CharacterController[0].CharacterId));
        Assert.Equal([own], scene.Characters.Select(character => character.Id));
    }

    [Fact]
    public async Task A_task_pays_its_first_video_and_a_battle_its_places()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // Type 4 selects battles, whose results are ready at a set time.
        var battle = (await server.ReadAsync<List<TaskInfo>>("client/api/task?takeNext=5&type=4", token))[0];
        // Two videos go into the same battle, but only the first may earn the payout of the task.
        for (var i = 0; i < 2; i++) await server.PublishAsync(token, change: level => level.SchoolTaskId = battle.Id);
        var task = await server.ReadAsync<TaskFullInfo>($"client/api/task/{battle.Id}", token);
        using var early = await server.SendAsync("GET", $"videos/battle/{battle.Id}/result", credential: token);

        // Goes one minute past the time at which the results are due, counted from where the clock
        // of the server stands now.
        server.Clock.Move(battle.BattleResultReadyAt!.Value - server.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromMinutes(1));
        // The test runs the due work itself and waits for it, so that the results and the notice
        // are there before they are asked for.
        await server.Service<Worker>().RunDueAsync();
        var results = await server.AskAsync("GET", $"videos/battle/{battle.Id}/result", credential: token);
        var notices = await server.AskAsync("GET", "notices/api/notifications", credential: token);

        // The task offers nothing more after the first video, so both payouts read 0. The balance
        // is read after the battle is decided and still holds just the 50 for that video.
        Assert.Equal((0, 0, 50), (task.XpPayout, task.SoftCurrencyPayout, (await ReadBalanceAsync(server, token)).Soft));
        Assert.False(early.IsSuccessStatusCode);
        Assert.Equal([300, 200, 100, 10], results.Take(4).Select(result => (int)result["SoftCurrency"]!));
        // One notice comes for the battle, although the account has two videos in it.
        Assert.Single(notices, notice => (string?)notice["notificationType"] == "BattleResultCompleted");
    }

    [Fact]
    public async Task Days_weeks_and_seasons_follow_each_other_and_leave_their_rewards()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // Clears what the sample world left to be claimed, so that the count at the end covers
        // this season alone.
        await server.AskAsync("POST", $"{CLAIM}/past", credential: token);
        // The values are chosen to part ways: the points belong to the season and the likes to the
        // day. After one day 60 points remain and the 9 likes are 0.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, mine => (mine.Xp, mine.LikesToday, mine.LikesThisSeason) = (60, 9, 0)));
        var season = await server.ReadAsync<CurrentSeason>("client/api/gamification/current-season", token);
        var crew = await server.ReadAsync<CrewModel>("client/api/crew/1", token);
        var hasHeardOfLikes = await HearsOfLikesAsync(server, token);

        server.Clock.Move(TimeSpan.FromDays(1));
        var tomorrow = await server.ReadAsync<MyProfile>("client/api/me", token);
        // Moves from the next day to one minute after the end of the season, whatever its length.
        // The week of the crew's contest ends on the way too.
        server.Clock.Move(season.EndDate - server.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromMinutes(1));
        var next = await server.ReadAsync<CurrentSeason>("client/api/gamification/current-season", token);
        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        var laterCrew = await server.ReadAsync<CrewModel>("client/api/crew/1", token);
        var past = await server.AskAsync("POST", $"{CLAIM}/past", credential: token);
        // The first claim has taken all that was left, so the second must find nothing.
        var nothing = await server.AskAsync("POST", $"{CLAIM}/past", credential: token);

        Assert.Equal((60, 0), (tomorrow.LevelingProgress.Xp.Xp, tomorrow.LevelingProgress.LikesReceivedToday));
        // The new season starts at the very moment the old one ends, with no gap in which points
        // would belong to neither, and the points begin at 0.
        Assert.Equal((season.EndDate, 0), (next.StartDate, me.LevelingProgress.Xp.Xp));
        // The notice about the quest of the old season must disappear with it.
        Assert.Equal((true, false), (hasHeardOfLikes, await HearsOfLikesAsync(server, token)));
        Assert.True(crew.Competition.TrophyScore > 0 && laterCrew.Competition is { TrophyScore: 0 } competition
            && competition.WeekNumber > crew.Competition.WeekNumber);
        // The free rewards of levels 1 and 2.
        Assert.Equal((2, 0), ((int)past["RewardCount"]!, (int)nothing["RewardCount"]!));
    }

    [Theory]
    [InlineData(-100)]
    [InlineData(25)]
    public async Task A_clock_that_is_wrong_for_a_while_costs_nobody_their_season(int days)
    {
        await using var server = await TestServer.StartAsync();
        server.Clock.Move(TimeSpan.FromDays(28));
        var token = await server.SignInSampleUserAsync();
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, mine => (mine.Xp, mine.IsPremium) = (60, true)));
        var season = await server.ReadAsync<CurrentSeason>("client/api/gamification/current-season", token);
        // This reward is left unclaimed on purpose. At the end it shows whether it was paid while
        // the clock was wrong or can still be claimed.
        var reward = season.Levels[0].Rewards[0].Id;
        // Takes what earlier seasons left, so that a payment after the jump can only come from the
        // season that is being tested.
        await server.AskAsync("POST", $"{CLAIM}/past", credential: token);

        server.Clock.Move(TimeSpan.FromDays(days));
        var past = await server.AskAsync("POST", $"{CLAIM}/past", credential: token);
        // Changes nothing itself, but goes through the book while the clock is wrong. That is when
        // the progress of the true season could be replaced by an empty one.
        await server.ChangeAsync<ProgressBook>(progress => progress.Change(2, _ => { }));
        server.Clock.Move(TimeSpan.FromDays(-days));
        var mine = (await server.ReadAsync<MyProfile>("client/api/me", token)).LevelingProgress;
        var claim = await server.AskAsync("POST", $"{CLAIM}/level/{reward}", credential: token);

        Assert.Equal((60, true), (mine.Xp.Xp, mine.IsPremium));
        // What was paid meanwhile as a reward of the past is claimed, and what wasn't can still be.
        var isPaid = (int)past["RewardCount"]! > 0;
        // With 25 days the season seems over, its rewards are paid as past ones, and the later
        // claim is refused. With -100 days nothing is paid, the reward is not marked as claimed,
        // and the claim succeeds. Either way it is paid once.
        Assert.Equal((days > 0, isPaid, !isPaid), (isPaid, mine.RewardClaimed?.Contains(reward) == true, (bool)claim["Ok"]!));
    }

    /// <summary>
    /// Looks for the notice that a season quest is accomplished in the list as it is now, so calls
    /// before and after a change of season can differ.
    /// </summary>
    private static async Task<bool> HearsOfLikesAsync(TestServer server, string token) =>
        (await server.AskAsync("GET", "notices/api/notifications", credential: token))
            .Any(notice => (string?)notice["notificationType"] == "SeasonQuestAccomplished");

    /// <summary>
    /// Returns both currencies as one tuple, which compares by value. So a test can check with a
    /// single comparison that neither of them has changed.
    /// </summary>
    private static async Task<(int Soft, int Hard)> ReadBalanceAsync(TestServer server, string token)
    {
        JToken balance = await server.AskAsync("GET", "client/api/me/balance", credential: token);
        return ((int)balance["SoftCurrencyAmount"]!, (int)balance["HardCurrencyAmount"]!);
    }
}
