using Ravura.Models.Common;

namespace Extensions;

public static class EntityExtensions
{
    /// <summary>The first model of each id, in the same order.</summary>
    public static List<T> Unique<T>(this List<T> models) where T : IEntity => [.. models.DistinctBy(model => model.Id)];
}
