/*
 * Describes a style by name, sort order, pictures and two default prompts. The prompts have no
 * initial value and stay null until filled, so readers must allow for a missing one.
 */
#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.VideoServer;

/// <summary>A style into which a video can be transformed.</summary>
public class TransformationStyle : INamed, IThumbnailOwner, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public List<FileInfo> Files { get; set; }
    [ProtoNewField(1)] public string DefaultPositivePrompt { get; set; }
    [ProtoNewField(2)] public string DefaultNegativePrompt { get; set; }
}
