/*
 * Checks values that records work out from their other fields: flags, equality, sorted lists,
 * reward types, sums and short forms. The tests fill in the few fields that matter and read the
 * derived value directly. Many cases are about fields left unset, since null and zero can mean
 * different things here. Where several fields compete or lists are merged, the expected values
 * also fix the order of precedence.
 */
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.Common;

namespace Ravura.Tests.Records;

public class DerivedValueTests
{
    /// <summary>
    /// Ids of zero or below are not known to the server. With id 0 the clothes decide: one piece
    /// makes the outfit unsaved, none means there is nothing to save.
    /// </summary>
    [Theory]
    [InlineData(5, 1, false)]
    [InlineData(-3, 1, true)]
    [InlineData(0, 1, true)]
    [InlineData(0, 0, false)]
    public void An_outfit_with_clothes_is_unsaved_until_the_server_knows_it(long id, int clothes, bool unsaved)
    {
        var outfit = new OutfitFullInfo { Id = id, Wardrobes = [.. Enumerable.Repeat(new WardrobeFullInfo(), clothes)] };

        Assert.Equal(unsaved, new CharacterController { Outfit = outfit }.UnsavedOutfitEnabled);
        Assert.False(new CharacterController().UnsavedOutfitEnabled);
    }

    [Fact]
    public void The_same_character_in_the_same_outfit_is_one_pair()
    {
        var bare = new CharacterAndOutfit(new CharacterFullInfo { Id = 1 }, null);

        // The two characters are different objects with the same id, so equality and hash code
        // must both go by the id for the set to keep one.
        Assert.Single(new HashSet<CharacterAndOutfit> { bare, new(new CharacterFullInfo { Id = 1 }, null) });
        // No outfit is not the same as an outfit with id 0.
        Assert.NotEqual(bare, new CharacterAndOutfit(bare.Character, new OutfitFullInfo()));
    }

    [Fact]
    public void Backgrounds_and_recipes_stand_in_one_order_those_without_first()
    {
        var options = new BackgroundOptions
        {
            Backgrounds = [new() { Id = 1, SortOrder = 5 }, new() { Id = 2 }],
            BackgroundSettings = [new() { Id = 3, SortOrder = 1 }, new() { Id = 4, SortOrder = 5 }],
        };

        // Both lists are merged and sorted by SortOrder: 2 has none and comes first, then 3 with
        // 1. Items 1 and 4 tie at 5, and the background goes before the recipe.
        Assert.Equal([2, 3, 1, 4], options.Options.Select(option => option.Id));
    }

    [Fact]
    public void An_editor_hears_only_of_the_features_that_were_set()
    {
        var settings = new LevelEditorSettings { VideoMessageSettings = new(), MusicSettings = new(), BodyAnimationSettings = new() };

        // The settings come in a fixed order, not in the order in which they were assigned above.
        Assert.Equal<ILevelEditorSetting>(
            [settings.BodyAnimationSettings, settings.MusicSettings, settings.VideoMessageSettings], settings.Settings);
        // Zoom settings are set here and still don't appear in the list.
        Assert.Empty(new CharacterEditorSettings { ZoomSettings = new() }.Settings);
    }

    /// <summary>
    /// What counts is whether a field is set and not its amount, so a soft currency of 0 still
    /// comes before the asset. Hard currency goes before XP, and XP and loot box each go before an
    /// asset.
    /// </summary>
    public static TheoryData<IRewardModel, RewardType> Rewards => new()
    {
        { new SeasonReward { SoftCurrency = 0, Asset = new() }, RewardType.SoftCurrency },
        { new SeasonReward { HardCurrency = 1, Xp = 5 }, RewardType.HardCurrency },
        { new SeasonReward { Xp = 5, Asset = new() }, RewardType.XP },
        { new CrewReward { LootBox = new(), Asset = new() }, RewardType.Lootbox },
        { new CrewReward { Asset = new() }, RewardType.Asset },
        { new SeasonReward(), RewardType.None },
    };

    [Theory]
    [MemberData(nameof(Rewards))]
    public void A_reward_counts_as_the_first_thing_that_it_pays(IRewardModel reward, RewardType type) =>
        Assert.Equal(type, reward.GetRewardType());

    [Fact]
    public void Rewards_of_past_seasons_add_up_and_name_each_asset_once()
    {
        var first = new ClaimPastRewardsResult { RewardCount = 2, SoftCurrency = 10, Assets = [new() { Id = 1 }, new() { Id = 2, Title = "first" }] };
        var second = new ClaimPastRewardsResult { RewardCount = 1, SoftCurrency = 5, Assets = [new() { Id = 2 }, new() { Id = 3 }] };

        // The last result has null for its assets, which the addition must take as an empty list.
        var sum = first + second + new ClaimPastRewardsResult { HardCurrency = 4, Assets = null };

        Assert.Equal((3, 15, 4), (sum.RewardCount, sum.SoftCurrency, sum.HardCurrency));
        // Asset 2 occurs in both results. The one from the left operand is kept, as its title
        // "first" shows.
        Assert.Equal(["1 ", "2 first", "3 "], sum.Assets.Select(asset => $"{asset.Id} {asset.Title}"));
    }

    [Fact]
    public void A_crew_in_short_counts_each_member_whom_the_user_knows_once()
    {
        var crew = new CrewModel
        {
            Members =
            [
                new() { Group = new GroupShortInfo { Id = 1 }, IsFollower = true },
                new() { Group = new GroupShortInfo { Id = 2 } },
                new() { Group = new GroupShortInfo { Id = 3 }, IsFollowing = true },
                new() { Group = new GroupShortInfo { Id = 4 }, IsFriend = true, IsFollower = true, IsFollowing = true },
            ],
        };

        var info = crew.ToCrewShortInfo();

        // Member 4 has all three flags but counts as a friend alone, so the three numbers don't
        // overlap. Member 2 has none and is in no count.
        Assert.Equal((1, 1, 1, 0), (info.FriendsCount, info.FollowersCount, info.FollowingCount, info.TrophyScore));
        // Members are sorted by how close they are to the user: friend, follower, followed, then
        // the rest.
        Assert.Equal([4, 1, 3, 2], info.Members.Select(member => member.Id));
        // Member 3 is merely followed by the user, and the flag is true for that as well.
        Assert.Equal([true, false, true, true], crew.Members.Select(member => member.IsFriendOrFollower));
        Assert.Empty(new CrewModel().ToCrewShortInfo().Members);
    }

    [Fact]
    public void Files_are_attached_to_a_message_in_their_order()
    {
        var message = new AddMessageModel();

        message.AttachFile(new Engine.Texture(2, 2), FileExtension.Jpg);
        message.AttachFile("/tmp/a.png");

        Assert.Equal([FilePlacingType.InMemory, FilePlacingType.OnDisk], message.Files.Select(file => file.PlacingType));
        // FF D8 are the first two bytes of a JPEG, so the texture was really encoded in the format
        // asked for.
        Assert.Equal([0xFF, 0xD8], message.Files[0].FileRawData[..2]);
    }
}
