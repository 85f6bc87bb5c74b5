namespace Engine;

/// <summary>Why a film could not be played or made.</summary>
public enum MediaError
{
    None,

    /// <summary>Neither a web address nor a plain file that was asked for as one.</summary>
    AddressNotAllowed,
    AddressNotFound,
    ServerRefused,
    ConnectionLost,
    TimedOut,
    FileNotFound,
    FileCutOff,
    NotAVideo,
    DiskFull,
    EncodingFailed,

    /// <summary>The ffmpeg program is not installed.</summary>
    ProgramMissing,
}

/// <summary>Ends work on a film with the reason that is shown to others.</summary>
public sealed class MediaException(MediaError error, string message) : Exception(message)
{
    public MediaError Error { get; } = error;
}
