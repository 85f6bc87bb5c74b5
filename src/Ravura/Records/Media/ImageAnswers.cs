#nullable disable
using Ravura.Http;

namespace Ravura.ClientServer.ImageGeneration;

/// <summary>A picture that was made, and where it lies on this device.</summary>
public class StabilityCreateImageResponse : IOkResponse
{
    public bool Ok { get; set; }
    public string ErrorMessage { get; set; }
    public string UploadId { get; set; } // names it when it is saved in a level
    public string LocalFilePath { get; set; }
    public string SignedFileUrl { get; set; }
}

/// <summary>A picture that is being made.</summary>
public class ReplicateProgressResponse
{
    public string PredictionId { get; set; }
    public bool Ok { get; set; }
    public string ErrorMessage { get; set; }
}

/// <summary>How far a picture is; once it is ready, where it lies on this device.</summary>
public class ReplicateResultResponse : IOkResponse
{
    public bool IsReady { get; set; }
    public bool Ok { get; set; }
    public string ErrorMessage { get; set; }
    public string UploadId { get; set; } // names it when it is saved in a level
    public string LocalFilePath { get; set; }
    public string SignedFileUrl { get; set; }
}
