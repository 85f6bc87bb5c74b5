using Common;
using Engine.Files;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;
using TipsManagment;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Tests.Economy;

public class SeasonTests
{
    [Fact]
    public void A_payout_fills_the_bar_level_by_level()
    {
        // XpRequired is a running total, so the step after level 1 is 250 - 100 = 150 wide and the
        // next one 450 - 250 = 200. With 180 points the bar starts at 180 - 100 = 80. The payout
        // brings 330, which fills the first step and leaves 330 - 250 = 80 in the second.
        var season = new CurrentSeason { Levels = [new() { XpRequired = 100 }, new() { XpRequired = 250 }, new() { XpRequired = 450 }] };
        var bar = new SeasonLevelInfoAnimatedModel(currentXp: 180, xpReward: 150, season, levelBeforeTask: 1);

        // UpdateForNextCycle comes first in the tuple because C# evaluates the elements from left
        // to right: the values read after it belong to the cycle it has just set up. True
        // announces that another cycle follows.
        Assert.Equal((true, 80f, 150f, 150), (bar.UpdateForNextCycle(), bar.StartValue, bar.EndValue, bar.MaxValue));
        Assert.Equal((false, 0f, 80f, 200), (bar.UpdateForNextCycle(), bar.StartValue, bar.EndValue, bar.MaxValue));
    }

    /// <summary>
    /// The levels above 10 are hidden. At 9 the bonuses are locked; at 10 they are open though none
    /// is reached; at 12 the levels 11 and 12 can be claimed and 13 is next.
    /// </summary>
    [Theory]
    [InlineData(9, 0, 11, true)]
    [InlineData(10, 0, 11, false)]
    [InlineData(12, 2, 13, false)]
    public void Bonuses_open_with_the_hidden_levels(int level, int claimable, int next, bool isLocked)
    {
        var bonuses = Track(level).Items.OfType<SeasonRepeatableBonusesRewardsLevelModel>().Single();

        Assert.Equal(
            (claimable, next, isLocked), (bonuses.BonusesCanBeClaimed.Count, bonuses.NextLockedBonus!.Level, bonuses.IsBonusesLocked));
    }

    [Fact]
    public void A_bonus_can_be_claimed_as_soon_as_its_level_is_reached()
    {
        var track = Track(userLevel: 10);

        track.ApplyLevel(11);

        // The model is looked up after ApplyLevel, so the check holds whether the track changes
        // its items or replaces them.
        var bonuses = track.Items.OfType<SeasonRepeatableBonusesRewardsLevelModel>().Single();
        Assert.Equal((11, 12), (bonuses.BonusesCanBeClaimed.Single().Level, bonuses.NextLockedBonus!.Level));
    }

    [Fact]
    public void The_divider_follows_the_level_and_goes_at_the_top()
    {
        var track = Track(userLevel: 3);

        track.ApplyLevel(4);
        // Index 6 means that six entries stand before the divider at level 4.
        Assert.Equal(6, track.Items.IndexOf(track.Items.OfType<SeasonRewardsDividerModel>().Single()));

        // 10 is the last public level, and once it is reached the list has no divider left.
        track.ApplyLevel(10);
        Assert.Empty(track.Items.OfType<SeasonRewardsDividerModel>());
    }

    [Fact]
    public void The_heart_stands_in_one_row_whatever_the_likes()
    {
        // The goals come unsorted, 50 before 10, so a goal's neighbour in this list is not its
        // neighbour in value.
        var season = new CurrentSeason { Quests = [new() { Value = 50 }, new() { Value = 10 }, new() { Value = 100 }] };

        // 0 to 119 likes take in the stretch before the first goal, the goals themselves and the
        // likes beyond the last one at 100. Single fails on a list without a heart as well as on
        // one with two.
        Assert.All(Enumerable.Range(0, 120), likes =>
            Assert.Single(new SeasonLikesListModel(season, likes, [], null).Quests, quest => SeasonLikesQuestView.Locate(quest).HasHeart));
    }

    [Fact]
    public void Each_visit_offers_the_goals_that_the_likes_have_reached_and_nobody_has_claimed()
    {
        var season = new CurrentSeason
        {
            EndDate = DateTime.UtcNow.AddDays(1),
            Quests = [new() { Id = 1, Value = 5, Title = "", Rewards = [new() { Id = 9, SoftCurrency = 10 }] }],
        };
        // One like short of the goal of 5. The backend hands out this same instance at each read,
        // so the assignments further down act as news from the server.
        var progress = new UserCard { LikesReceivedThisSeason = 4 };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(
                new MyProfile { LevelingProgress = progress }))));
        // The season's id is stored as seen before the page opens, so that the season popup
        // doesn't come up over the tab that is checked.
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());

        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Quests));
        Assert.False(program.Shows("Claim"));

        // Going to another page ends the visit, so the season page has to take in the changed
        // progress when it is opened again.
        program.Open(new VerificationCodeArgs());
        progress.LikesReceivedThisSeason = 5;
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Quests));
        program.WaitForText("Claim");

        program.Open(new VerificationCodeArgs());
        progress.RewardClaimed = [9]; // on another device
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Quests));
        // A wait rather than an instant check, since the button may stay on show until the new
        // read has come in.
        program.WaitUntil(() => !program.Shows("Claim"));
    }

    [Fact]
    public void A_tap_on_a_popup_that_comes_over_a_tip_does_not_dismiss_the_tip()
    {
        const string TIP = "Rewards for your likes are in this tab";
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1), Quests = [] };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(
                new MyProfile { LevelingProgress = new UserCard() }))));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        program.Get<TipManager>().ShowTipsById(TipId.QuestClaimSeasonLikes);
        program.WaitForText(TIP);

        program.Get<PopupManager>().ShowPopup(new SeasonPopupConfiguration { ExploreSeason = () => { } });
        program.WaitForText("Explore the season");
        // Gives the popup time to appear, so that the tap meets it and not the page below.
        program.Rest(1);
        program.Tap("Explore the season");
        program.Rest(1);

        // The tap has closed the popup and nothing else: the tip is still there.
        Assert.Equal((false, true), (program.Shows("Explore the season"), program.Shows(TIP)));

        // This popup is open while the tab is tapped, so a rule by which any open popup protects
        // the tip would fail here.
        program.Get<PopupManager>().ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
        program.Rest(1);
        program.Tap("Rewards");
        program.Rest(0.5f);

        Assert.False(program.Shows(TIP)); // what only stands beside the page doesn't keep it
    }

    [Theory]
    [InlineData(SeasonPageArgs.Tab.Quests)]
    [InlineData(SeasonPageArgs.Tab.Rewards)]
    public void The_tab_with_which_the_page_opens_is_underlined_at_each_visit(SeasonPageArgs.Tab tab)
    {
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1) };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(""))));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());

        // For Quests the visits run Quests, Rewards, Quests, Quests; for Rewards they run Rewards,
        // Rewards, Quests, Rewards. Both cases thus contain a change of tab as well as the same
        // tab twice in a row.
        foreach (var opened in new[] { tab, SeasonPageArgs.Tab.Rewards, SeasonPageArgs.Tab.Quests, tab })
        {
            program.Open(new SeasonPageArgs(opened));
            program.Rest(1);

            var strip = program.Pages.CurrentPage!.GetComponentInChildren<Tabs>()!;
            var chosen = strip.GetComponentsInChildren<Toggle>().Single(toggle => toggle.IsOn);
            // Both centres are taken in world coordinates, so it doesn't matter which parents the
            // toggle and the mark have. The tolerance forgives a shift of up to two units.
            Assert.Equal(((RectTransform)chosen.Transform).GetWorldRect().Center.X, strip.Mark!.GetWorldRect().Center.X, tolerance: 2f);
            program.Open(new VerificationCodeArgs());
        }
    }

    /// <summary>
    /// The user is at level 1 and asks for level 3. When the answer is lost but the level has
    /// become 3, the purchase went through; when it is still 1, the purchase failed.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(1, true)]
    public void A_purchase_without_an_answer_has_failed_only_when_the_level_is_as_before(int levelAfter, bool hasFailed)
    {
        const string FAILURE = "The purchase didn't work. Please try again.";
        // Shared by the user's profile and the purchase handler, which changes it before it
        // answers with the error. A read after the error thus finds the new level.
        var level = new UserLevelInfo { Level = 1 };
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1), LevelHardCurrencyPrice = 5 };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile
            {
                UserBalance = new UserBalance { HardCurrencyAmount = 10 },
                LevelingProgress = new UserCard { Xp = new XpInfo { CurrentLevel = level } },
            })))
            .On(nameof(IRavura.PurchaseSeasonLevel), _ =>
            {
                level.Level = levelAfter;
                return Task.FromResult(Result<AssetPurchaseResult>.Error("no answer"));
            }));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        // True includes inactive objects, which is needed because the preview is hidden until Show
        // is called.
        var preview = program.Pages.CurrentPage!.GetComponentsInChildren<SeasonRewardPreviewPopup>(true).Single();
        var models = preview.SceneObject.Scene.Container!.Resolve<SeasonRewardPreviewModel.Factory>();
        preview.Show(models.Create(new SeasonReward { SoftCurrency = 40 }, targetLevel: 3, isLocked: false));

        program.Rest(0.5f);
        program.Tap("Unlock");
        program.Rest(0.5f);
        program.Tap("Yes, unlock");

        program.Rest(1);
        // Failure keeps the preview open and shows the message; success closes the preview without
        // a word, although the answer was an error.
        Assert.Equal((hasFailed, hasFailed), (preview.IsActiveAndEnabled, program.Shows(FAILURE)));
    }

    [Fact]
    public void A_purchase_that_ends_late_leaves_alone_what_is_being_bought_since()
    {
        // Each purchase call adds an unfinished source and returns its task, so index 0 belongs to
        // level 3 and index 1 to level 5, and the test can finish them separately.
        var purchases = new List<TaskCompletionSource<Result<AssetPurchaseResult>>>();
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1), LevelHardCurrencyPrice = 5 };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile
            {
                LevelingProgress = new UserCard { Xp = new XpInfo { CurrentLevel = new UserLevelInfo { Level = 1 } } },
            })))
            .On(nameof(IRavura.PurchaseSeasonLevel), _ =>
            {
                purchases.Add(new());
                return purchases[^1].Task;
            }));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        var preview = program.Pages.CurrentPage!.GetComponentsInChildren<SeasonRewardPreviewPopup>(true).Single();
        var models = preview.SceneObject.Scene.Container!.Resolve<SeasonRewardPreviewModel.Factory>();
        Buy(level: 3);
        preview.Hide();
        program.Rest(0.5f);
        Buy(level: 5);

        // The answer for level 3 arrives while the preview shows level 5, whose own purchase is
        // still pending. Closing now would take away the wrong preview.
        purchases[0].SetResult(Result<AssetPurchaseResult>.Success(new AssetPurchaseResult()));
        program.Rest(0.5f);
        Assert.True(preview.IsActiveAndEnabled);

        // This answer belongs to the level on show, so now the preview has to close.
        purchases[1].SetResult(Result<AssetPurchaseResult>.Success(new AssetPurchaseResult()));
        program.WaitUntil(() => !preview.IsActiveAndEnabled);

        // Goes the user's way through preview, Unlock and confirmation, with rests so that each
        // popup can appear before the next tap. On return the purchase is still pending, because
        // only the test finishes its source.
        void Buy(int level)
        {
            preview.Show(models.Create(new SeasonReward { SoftCurrency = 40 }, level, isLocked: false));
            program.Rest(0.5f);
            program.Tap("Unlock");
            program.Rest(0.5f);
            program.Tap("Yes, unlock");
        }
    }

    /// <summary>
    /// The second claim is sent either while the first coins fly or after they have landed; the sum
    /// must be the same both times.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_claim_that_is_answered_after_the_last_coins_have_landed_adds_to_them(bool isSentWhileTheyFly)
    {
        // ReadUser looks these variables up when it runs, coins and isConnected only after its
        // wait. The source completed at once lets the reads of the opening page through; the fresh
        // one set later holds back the reads that follow.
        var (coins, isConnected, reading) = (100, true, new TaskCompletionSource());
        reading.SetResult();
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1) };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => ReadUser()));
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, season.Id.ToString());
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        var rewards = program.Pages.CurrentPage!.GetComponentsInChildren<RewardFlowManager>(true).Single();

        // Two payouts get two holds, one before each StartAnimation. The second hold falls before
        // or after the end of the first animation, depending on the case.
        rewards.HoldWallet();
        (coins, reading) = (150, new TaskCompletionSource());
        rewards.StartAnimation(0, 50, 0);
        if (isSentWhileTheyFly) rewards.HoldWallet();
        program.WaitUntil(() => !rewards.IsRunning);
        if (!isSentWhileTheyFly) rewards.HoldWallet();
        // Releases the read only after the first coins have landed. It reports 150: the 100 from
        // the start and the payout of 50.
        reading.SetResult();
        program.Rest(0.5f);
        // From here on reads fail, so the final amount can't be fetched from the server and has to
        // be worked out from what the program already knows.
        isConnected = false;
        rewards.StartAnimation(0, 20, 0);
        program.WaitUntil(() => !rewards.IsRunning);
        program.Rest(0.5f);

        // 150 + 20 = 170. An amount of 150 would have lost the second payout, and 220 would have
        // counted the first one twice.
        Assert.Equal(170, program.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount);

        async Task<ProfileResult<MyProfile>> ReadUser()
        {
            await reading.Task;
            var user = new MyProfile { UserBalance = new UserBalance { SoftCurrencyAmount = coins }, LevelingProgress = new UserCard() };
            return isConnected ? new ProfileResult<MyProfile>(user) : new ProfileResult<MyProfile>("no connection");
        }
    }

    [Fact]
    public async Task Who_logs_out_before_his_coins_are_read_leaves_none_to_the_next_user()
    {
        // The backend's lambda reads this variable at each call, so replacing the task later
        // changes the answers from then on.
        var reading = Task.FromResult(new ProfileResult<MyProfile>(new MyProfile { UserBalance = new UserBalance { SoftCurrencyAmount = 100 } }));
        var season = new CurrentSeason { EndDate = DateTime.UtcNow.AddDays(1) };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(season)))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = 5 })))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => reading)
            .On(nameof(IRavura.LogOut), _ => new LogOutResult()));
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        var user = program.Get<LocalUserDataHolder>();
        await user.DownloadProfile(refreshUserInfo: false);
        var rewards = program.Pages.CurrentPage!.GetComponentsInChildren<RewardFlowManager>(true).Single();
        var late = new TaskCompletionSource<ProfileResult<MyProfile>>();
        reading = late.Task;

        rewards.HoldWallet();
        rewards.StartAnimation(0, 50, 0);
        program.WaitUntil(() => !rewards.IsRunning);
        // The logout falls between the landing of the coins and the answer to the read. The 100
        // coins and the payout of 50 belong to the user who has left, so neither may turn up in
        // the wallet once the read comes back cancelled.
        program.Get<UserAccountManager>().Logout();
        late.SetResult(ProfileResult<MyProfile>.CanceledInstance());
        program.Rest(0.5f);

        Assert.Equal(0, user.UserBalance.SoftCurrencyAmount);
    }

    [Fact]
    public void A_preview_closes_once_its_level_is_reached_since_the_track_offers_the_reward_then()
    {
        // Captured by the backend's answer, which builds a new user from it at each read.
        var level = 1;
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Error("")))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(
                new MyProfile { LevelingProgress = new UserCard { Xp = new XpInfo { CurrentLevel = new UserLevelInfo { Level = level } } } }))));
        program.Open(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        var preview = program.Pages.CurrentPage!.GetComponentsInChildren<SeasonRewardPreviewPopup>(true).Single();
        var models = preview.SceneObject.Scene.Container!.Resolve<SeasonRewardPreviewModel.Factory>();
        preview.Show(models.Create(new SeasonReward { SoftCurrency = 40 }, targetLevel: 3, isLocked: false));

        // 2 is still below the target level of 3, so the preview stays; 3 reaches the target and
        // closes it.
        Reach(2);
        Assert.True(preview.IsActiveAndEnabled);

        Reach(3);
        Assert.False(preview.IsActiveAndEnabled);

        // The level has to be set before the refresh, because the backend looks it up when it is
        // asked. The rest lets the answer arrive, as the refresh isn't awaited.
        void Reach(int next)
        {
            level = next;
            program.Get<LocalUserDataHolder>().RefreshUserInfo();
            program.Rest(0.1f);
        }
    }

    [Fact]
    public void Tip_progress_is_read_back_and_a_cut_off_file_starts_empty()
    {
        using var app = new AppWorld();
        var progress = new TutorialProgress();
        progress.MarkTipAsDone(120);
        progress.MarkTipAsIgnored(203);
        progress.Save();
        // Each Reload reads the file again, so the comparison is with what was saved and not with
        // what progress holds in memory. Ignoring a tip raises its count but doesn't make it done.
        Assert.Equal((true, false, 1), (Reload().GetItem(120).Done, Reload().GetItem(203).Done, Reload().GetItem(203).IgnoreCount));

        var path = Path.Combine(app.DataFolder, "TutorialProgress.prg");
        // Drops the last nine bytes to imitate a write that was cut off. Load has to cope without
        // throwing, and even the tip that was marked first is gone.
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..^9]);
        Assert.False(Reload().GetItem(120).Done);
    }

    /// <summary>
    /// Starts from a new instance, so that whatever it returns can only come from the file.
    /// </summary>
    private static TutorialProgress Reload()
    {
        var progress = new TutorialProgress();
        progress.Load();
        return progress;
    }

    /// <summary>
    /// Levels 1 to 10 are public and 11 to 13 hidden, and each has one reward whose id equals the
    /// level. With nothing claimed and no premium pass, the state of the track follows from
    /// userLevel alone.
    /// </summary>
    private static SeasonRewardsListModel Track(int userLevel)
    {
        var levels = Enumerable.Range(1, 13).Select(level => new SeasonLevel
        {
            Level = level,
            LevelType = level > 10 ? UserLevelType.Hidden : UserLevelType.Public,
            Rewards = [new SeasonReward { Id = level, SoftCurrency = 10 }],
        });
        return new SeasonRewardsListModel(new CurrentSeason { Levels = [.. levels] }, userLevel, [], hasPremiumPass: false, () => { });
    }
}
