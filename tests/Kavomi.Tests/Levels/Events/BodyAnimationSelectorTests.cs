/*
 * Checks which characters get a new body animation when they move to another spawn position.
 * Select builds an event's context with the same set location before and after, so only the
 * position changes, and returns a map from character id to animation id. A character that is
 * missing from the map keeps its animation.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing;

namespace Kavomi.Tests;

public class BodyAnimationSelectorTests
{
    /// <summary>
    /// Animations, movement types and categories are numbered apart, so the same value in two of
    /// these groups means nothing.
    /// </summary>
    private const long OLD_DEFAULT = 1, NEW_DEFAULT = 2, CHOSEN = 3;
    private const long SITTING = 2, STANDING = 3, ALSO_ALLOWED = 4;
    private const long DANCES = 2, KEPT_CATEGORY = 6;

    /// <summary>
    /// The animation stays if it is the new position's own default, if its movement type is the
    /// main or a secondary one, or if it has another movement type but a kept category. Without a
    /// movement type even the kept category doesn't help, and the old position's default goes
    /// although it would suit.
    /// </summary>
    [Theory]
    [InlineData(NEW_DEFAULT, STANDING, DANCES, false)]
    [InlineData(CHOSEN, null, KEPT_CATEGORY, true)]
    [InlineData(CHOSEN, ALSO_ALLOWED, DANCES, false)]
    [InlineData(CHOSEN, STANDING, KEPT_CATEGORY, false)]
    [InlineData(CHOSEN, STANDING, DANCES, true)]
    [InlineData(CHOSEN, SITTING, DANCES, false)]
    [InlineData(OLD_DEFAULT, SITTING, DANCES, true)]
    public void An_animation_gives_way_only_when_it_does_not_suit_or_was_a_default(long id, long? movement, long category, bool givesWay)
    {
        var ev = TestEvents.Of(cast: [(10, null)]);
        var setLocation = ev.GetSetLocation();
        setLocation.CharacterSpawnPosition =
        [
            new() { Id = 0, DefaultBodyAnimationId = OLD_DEFAULT },
            new()
            {
                Id = 1, DefaultBodyAnimationId = NEW_DEFAULT, MovementTypeId = SITTING,
                SecondaryMovementTypeIds = [ALSO_ALLOWED], KeepAnimationCategoryIds = [KEPT_CATEGORY],
            },
        ];
        ev.CharacterController.First().SetBodyAnimation(new() { Id = id, MovementTypeId = movement, BodyAnimationCategoryId = category });

        Assert.Equal(givesWay, Select(ev, nextSpawnPositionId: 1).ContainsKey(10));
    }

    [Fact]
    public void Characters_that_spread_over_a_group_each_get_the_default_of_their_own_position()
    {
        var ev = TestEvents.Of(cast: [(10, null), (11, null)]);
        ev.GetSetLocation().CharacterSpawnPosition =
        [
            new() { Id = 1, SpawnPositionGroupId = 1, SpawnOrderIndex = 1, DefaultBodyAnimationId = 51 },
            new() { Id = 2, SpawnPositionGroupId = 1, SpawnOrderIndex = 0, DefaultBodyAnimationId = 50 },
        ];

        // SpawnOrderIndex decides, not the id: character 10 gets animation 50 from position 2,
        // whose index is 0, though position 1 was asked for.
        Assert.Equal(new Dictionary<long, long> { [10] = 50, [11] = 51 }, Select(ev, nextSpawnPositionId: 1));
    }

    private static Dictionary<long, long> Select(Event ev, long nextSpawnPositionId)
    {
        var selector = new BodyAnimationForChangingSpawnPositionSelector();
        selector.Setup(new ChangingSpawnPositionContext(ev, ev.GetSetLocation(), ev.GetSetLocation(), nextSpawnPositionId));
        return selector.Select().CharacterToBodyAnimation;
    }
}
