using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Extensions;

public static class EditorMetadataExtensions
{
    /// <summary>The animations that characters play while one of them is dressed up.</summary>
    public static BodyAnimationInfo[] GetAllDressUpAnimations(this EditorMetadata metadata) =>
        (metadata.BackgroundCharacterAnimations ?? [])
            .Append(metadata.CharacterEditingAnimation)
            .DistinctBy(animation => animation.Id)
            .ToArray();
}
