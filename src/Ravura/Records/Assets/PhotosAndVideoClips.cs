#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A photo shown in the set location of an event.</summary>
public class PhotoFullInfo : IFilesAttachedEntity
{
    public long Id { get; set; } // below 0 while only this device has it
    public int ResolutionWidth { get; set; }
    public int ResolutionHeight { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A video shown in the set location of an event.</summary>
public class VideoClipFullInfo : IFilesAttachedEntity
{
    public long? Size { get; set; }
    public int? Duration { get; set; }
    public int? FrameRate { get; set; }
    public int ResolutionWidth { get; set; }
    public int ResolutionHeight { get; set; }
    public long Id { get; set; } // below 0 while only this device has it
    public List<FileInfo> Files { get; set; }
}
