/*
 * Pins down the rules by which items in the level editor's selectors become selected, replaced,
 * locked and reported. Most tests fill a selector by hand with AddItems, act as the user through
 * TrySetIsSelectedByUser or as the editor through SetSelectedItems, and compare the raised events
 * with the state of Models. The outfit test also controls when and in what order its lists arrive.
 */
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace Kavomi.Tests.Editor.Selection;

public sealed class SelectionRuleTests : IDisposable
{
    private const Resolution SMALL = Resolution._128x128;

    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// "changed" is left out when the call is silent or the value is the one a new item already
    /// has. A body animation reports "applied" each time; a place or an outfit chosen aloud does
    /// not, since its choice has yet to be carried out. A silent outfit choice counts as applied
    /// already.
    /// </summary>
    [Theory]
    [InlineData("move", true, false, "set changed applied")]
    [InlineData("move", false, false, "set applied")]
    [InlineData("move", true, true, "set applied")]
    [InlineData("place", true, false, "set changed")]
    [InlineData("outfit", true, false, "set changed")]
    [InlineData("outfit", true, true, "set applied")]
    public void Places_and_outfits_count_as_applied_only_when_the_editor_says_so(string kind, bool value, bool silent, string events)
    {
        AssetSelectionItemModel item = kind switch
        {
            "move" => new AssetSelectionBodyAnimationModel(SMALL, new BodyAnimationInfo(), ""),
            "place" => new AssetSelectionSetLocationModel(SMALL, new SetLocationFullInfo(), ""),
            _ => new AssetSelectionOutfitModel(0, SMALL, new OutfitShortInfo()),
        };
        var heard = new List<string>();
        item.OnIsSelectedChangedSilentEvent += _ => heard.Add("set");
        item.OnIsSelectedChangedEvent += _ => heard.Add("changed");
        item.OnModelApplied += _ => heard.Add("applied");

        item.SetIsSelected(value, silent);

        Assert.Equal(events, string.Join(' ', heard));
    }

    [Fact]
    public void An_outfit_replaces_the_former_one_silently_comes_off_at_a_second_tap_and_ignores_taps_while_locked()
    {
        var selector = new OutfitAssetSelector("Outfit", false);
        selector.AddItems([.. new[] { 1, 2 }.Select(id => new AssetSelectionOutfitModel(id, SMALL, new OutfitShortInfo { Id = id }))]);
        var changes = new List<(long, bool)>();
        selector.OnSelectedItemChangedEvent += item => changes.Add((item.ItemId, item.IsSelected));

        // Taps on 1, 2 and 2 again: the second tap takes outfit 1 off without an event, so no (1,
        // false) appears among the changes.
        foreach (var index in new[] { 0, 1, 1 }) selector.Models[index].TrySetIsSelectedByUser();
        selector.LockItems();
        // Locked, this tap must neither select outfit 1 nor add a fourth change.
        selector.Models[0].TrySetIsSelectedByUser();

        Assert.Equal([(1, true), (2, true), (2, false)], changes);
        Assert.DoesNotContain(selector.Models, item => item.IsSelected);
    }

    [Fact]
    public void An_effect_that_stands_in_two_tabs_is_switched_off_in_both()
    {
        var selector = new VfxAssetSelector(new() { LoaderCreator = _ => null! });
        selector.AddItems([.. new[] { -1, 1 }.Select(tab => new AssetSelectionVfxModel(SMALL, new VfxInfo { Id = 6, VfxCategoryId = tab }, ""))]);
        // Selecting by id marks both entries of effect 6. It happens before the subscription, so
        // only the tap is recorded.
        selector.SetSelectedItems([6]);
        var changes = new List<(long, bool)>();
        selector.OnSelectedItemChangedEvent += item => changes.Add((item.CategoryId, item.IsSelected));

        selector.Models[1].TrySetIsSelectedByUser();

        Assert.DoesNotContain(selector.Models, item => item.IsSelected);
        // The entry in tab -1 goes off too, but only the tapped one reports it.
        Assert.Equal([(1, false)], changes);
    }

    [Fact]
    public async Task The_outfits_are_those_of_whoever_is_chosen_last_and_a_list_that_did_not_come_is_asked_for_again()
    {
        var answers = new List<(long GenderId, TaskCompletionSource<OutfitShortInfo[]?> Answer)>();
        // Each request is kept open, so the test can answer in any order and later see which lists
        // were asked for.
        var selector = new OutfitAssetSelector("Outfit", false) { Fetch = genderId =>
        {
            answers.Add((genderId, new TaskCompletionSource<OutfitShortInfo[]?>()));
            return answers[^1].Answer.Task;
        } };
        var (first, second) = (selector.OfferFor([1]), selector.OfferFor([2]));
        // The choice is made before any outfit is there and has to take hold when the list with 20
        // arrives.
        selector.SetSelectedItems([20]);
        answers[1].Answer.SetResult([new OutfitShortInfo { Id = 20 }, new OutfitShortInfo { Id = 21 }]);
        // This answer comes late, for a choice already overtaken: it must not replace the list
        // shown, yet it is kept for the request for both at the end.
        answers[0].Answer.SetResult([new OutfitShortInfo { Id = 10 }]);

        Assert.True(await first && await second);
        Assert.Equal([(20, true), (21, false)], selector.Models.Select(item => (item.ItemId, item.IsSelected)));

        var failed = selector.OfferFor([3]);
        answers[2].Answer.SetResult(null);
        Assert.False(await failed);
        // A null answer is a failure, not an empty list: the scroll must not count as ended, or
        // nothing would ask again.
        Assert.True(selector.Models.Count == 0 && !selector.IsEndOfScroll(0));
        var retry = selector.DownloadInitialPage(0);
        // An empty array is a valid answer, so this time the end is reached.
        answers[3].Answer.SetResult([]);
        await retry;
        Assert.True(selector.IsEndOfScroll(0));

        // Of all together, and without another request.
        Assert.True(await selector.OfferFor([1, 2]));
        Assert.Equal([10, 20, 21], selector.Models.Select(item => item.ItemId));
        // Number 3 appears twice because its first answer failed; 1 and 2 are served from what
        // came before. A new request for them would have stayed unanswered and left the await
        // above hanging.
        Assert.Equal([1, 2, 3, 3], answers.Select(answer => answer.GenderId));
    }

    [Fact]
    public void A_friend_who_is_a_star_is_one_character_and_the_limits_hold()
    {
        var tapped = new List<long>();
        var selector = new CharacterAssetSelector(
            character => tapped.Add(((IEntity)character).Id), 1, 2, StandIn<ICameraSystem>.Create().Object,
            new() { LoaderCreator = _ => null! });
        selector.AddItems([new AssetSelectionCharacterModel(new CharacterFullInfo { Id = 7 })]);
        selector.SetSelectedItems([7]);
        // The entry for 7 added without a tab gives way to the one of tab 3, which takes over its
        // place and its selection; the entry of tab 2 follows as a second view of the same
        // character.
        selector.AddItems([Character(7, tab: 3), Character(7, tab: 2), Character(8, tab: 3), Character(9, tab: 3)]);
        var (friend, star, second, third) = (selector.Models[0], selector.Models[1], selector.Models[2], selector.Models[3]);
        Assert.True(friend is { IsSelected: true, IsProxy: false, CategoryId: 3 } && star.IsSelected);

        // The last one stays, a third finds no room, and a tap on the star's entry takes the friend out too.
        foreach (var item in new[] { star, second, third, star }) item.TrySetIsSelectedByUser();

        // At least one and at most two may be selected. The first tap would leave none and is
        // refused, 8 joins 7, 9 is refused as a third, and the last tap removes 7. Refused taps do
        // not reach the callback.
        Assert.Equal([8, 7], tapped);
        Assert.Equal([second], selector.Models.Where(item => item.IsSelected));
    }

    [Fact]
    public void A_spawn_position_that_comes_with_a_page_and_with_the_event_shows_once()
    {
        CharacterSpawnPositionInfo[] positions = [new() { Id = 1, AvailableForSelection = true }, new() { Id = 2 }];
        var place = new SetLocationFullInfo { Id = 5, CategoryId = 3, CharacterSpawnPosition = [.. positions] };
        var @event = new Event { CharacterSpawnPositionId = 1, SetLocationController = [new() { SetLocation = place }] };
        var selector = new SpawnPositionAssetSelector("Spawn Points");
        selector.AddItems(positions.Select((each, index) => new AssetSelectionSpawnPositionModel(index, SMALL, each, 1, place.Id, "")));

        selector.SetSelectedItemsAsInEvent(null!, @event, StandIn<IDataFetcher>.Create().Object, silent: true);

        // Position 2 is not available for selection and position 1 comes from both sources, so
        // exactly one item may remain.
        Assert.True(Assert.Single(selector.GridSpawnerModel.Items) is { ItemId: 1, IsSelected: true });
    }

    [Fact]
    public void A_page_that_comes_while_a_choice_is_carried_out_is_locked_with_the_rest()
    {
        var selector = new OutfitAssetSelector("Outfit", false);
        // The lock is set while the selector is still empty, so it has to be remembered for items
        // added later, and unlocking has to reach them as well.
        selector.LockItems();
        selector.AddItems([new AssetSelectionOutfitModel(0, SMALL, new OutfitShortInfo { Id = 1 })]);

        selector.Models[0].TrySetIsSelectedByUser();
        Assert.False(selector.Models[0].IsSelected);
        selector.UnlockItems();
        selector.Models[0].TrySetIsSelectedByUser();

        Assert.True(selector.Models[0].IsSelected);
    }

    private static AssetSelectionCharacterModel Character(long id, long tab) => new(SMALL, new CharacterInfo { Id = id }, tab, false);
}
