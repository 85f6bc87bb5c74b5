using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class BodyAnimationExtensions
{
    /// <summary>Whether it is one part of an animation that several characters play together.</summary>
    public static bool IsMultiCharacter(this BodyAnimationInfo bodyAnimation) => bodyAnimation.BodyAnimationGroupId is not null;
}
