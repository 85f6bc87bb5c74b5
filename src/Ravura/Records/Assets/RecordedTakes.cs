#nullable disable
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>The recorded move of the camera.</summary>
public class CameraAnimationFullInfo : IMainFileContainable
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
    [ProtoNewField(1)] public CameraAnimationFrameInfo FirstFrame { get; set; }
    [ProtoNewField(2)] public CameraAnimationFrameInfo LastFrame { get; set; }
    [ProtoNewField(3)] public long CameraAnimationTemplateId { get; set; }
}

/// <summary>The recorded movement of a face.</summary>
public class FaceAnimationFullInfo : IMainFileContainable
{
    public long Id { get; set; }
    public int Duration { get; set; } // milliseconds
    public int? MusicStartCue { get; set; } // where the music stood when the recording began
    public List<FileInfo> Files { get; set; }
}

/// <summary>A recorded voice.</summary>
public class VoiceTrackFullInfo : IMainFileContainable
{
    public long Id { get; set; }
    public int Duration { get; set; }
    public long? VoiceOwnerGroupId { get; set; } // who recorded it; absent when it is not a user's own voice
    public List<FileInfo> Files { get; set; }
}
