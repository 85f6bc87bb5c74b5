/*
 * Builds an engine curve from its data form, taking over each key's time, value, tangents and
 * weights.
 */
using Engine;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class AnimationDtoExtensions
{
    public static AnimationCurve ToAnimationCurve(this AnimationCurveDto dto) =>
        new(dto.Keys.Select(key => new CurveKey(key.Time, key.Value, key.InTangent, key.OutTangent, key.InWeight, key.OutWeight)));
}
