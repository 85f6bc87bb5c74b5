using LocalServer.World;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Catalogue;

/// <summary>Body animations. One for several characters is a group of single ones, of which lists show the first.</summary>
public class Moves(WorldTables tables, AssetLists lists)
{
    public List<BodyAnimationInfo> Find(BodyAnimationFilterModel filter)
    {
        var emotion = filter.EmotionId is { } id ? tables.Get<EmotionPlan>(WorldTable.EMOTIONS, id) : null;
        return lists.Find<BodyAnimationInfo>(
            WorldTable.MOVES, new AssetPage(filter.Target, filter.TakeNext, filter.TakePrevious, filter.Name), move =>
                (filter.BodyAnimationCategoryId is null || move.BodyAnimationCategoryId == filter.BodyAnimationCategoryId)
                && IsOfType(move, filter.MovementTypeIds)
                && (filter.BodyAnimationGroupId is null || move.BodyAnimationGroupId == filter.BodyAnimationGroupId)
                && (emotion is null || move.Id == emotion.BodyAnimationId)
                && IsListed(move, filter.CharacterCount));
    }

    public List<BodyAnimationInfo> Group(long id) =>
        [.. tables.All<BodyAnimationInfo>(WorldTable.MOVES).Where(move => move.BodyAnimationGroupId == id)
            .OrderBy(move => move.OrderIndexInGroup)];

    /// <summary>One record for each id, since a single one that is missing would undo a whole change.</summary>
    public List<BodyAnimationInfo> Get(IEnumerable<long> ids) =>
        [.. ids.Distinct().Select(id => tables.Get<BodyAnimationInfo>(WorldTable.MOVES, id))];

    /// <summary>A move without a type is of every type.</summary>
    private static bool IsOfType(BodyAnimationInfo move, long[]? types) =>
        types is not { Length: > 0 } || move.MovementTypeId is not { } type || types.Contains(type);

    /// <summary>Single moves always are; the first of a group stands for all of it, if it has as many as there are characters.</summary>
    private bool IsListed(BodyAnimationInfo move, int? characterCount)
    {
        if (move.BodyAnimationGroupId is not { } group) return true;

        return move.OrderIndexInGroup == 0 && (characterCount is null || Group(group).Count == characterCount);
    }
}
