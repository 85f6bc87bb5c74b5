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
        return lists.Find<BodyAnimationInfo>(WorldTable.MOVES,
            new AssetPage(filter.Target, filter.TakeNext, filter.TakePrevious, filter.Name), move =>
            (filter.BodyAnimationCategoryId is null || move.BodyAnimationCategoryId == filter.BodyAnimationCategoryId)
            && (filter.MovementTypeIds is not { Length: > 0 } types || move.MovementTypeId is not { } type || types.Contains(type))
            && (filter.BodyAnimationGroupId is null || move.BodyAnimationGroupId == filter.BodyAnimationGroupId)
            && (emotion is null || move.Id == emotion.BodyAnimationId)
            && (move.BodyAnimationGroupId is null || move.OrderIndexInGroup == 0
                && (filter.CharacterCount is not { } count || Group(move.BodyAnimationGroupId.Value).Count == count)));
    }

    public List<BodyAnimationInfo> Group(long id) =>
        [.. tables.All<BodyAnimationInfo>(WorldTable.MOVES).Where(move => move.BodyAnimationGroupId == id)
            .OrderBy(move => move.OrderIndexInGroup)];

    /// <summary>One record for each id, since a single one that is missing would undo a whole change.</summary>
    public List<BodyAnimationInfo> Get(IEnumerable<long> ids) =>
        [.. ids.Distinct().Select(id => tables.Get<BodyAnimationInfo>(WorldTable.MOVES, id))];
}
