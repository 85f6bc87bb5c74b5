/*
 * Turns pairs of a shared colour's id and its colour number into a list of new model objects, in
 * the order of the pairs.
 */
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class UmaColorExtensions
{
    public static List<UmaSharedColorInfo> ConvertToOutfitAndUmaSharedColor(this IEnumerable<KeyValuePair<long, int>> sharedColors) =>
        [.. sharedColors.Select(color => new UmaSharedColorInfo { UmaSharedColorId = color.Key, Color = color.Value })];
}
