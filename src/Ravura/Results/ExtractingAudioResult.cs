using Engine;

namespace Ravura.Results;

/// <summary>Answers with the sound of a video.</summary>
public sealed class ExtractingAudioResult : Result
{
    public ExtractingAudioResult(AudioClip audioClip, string filePath, string? copyrightsCheckInfo) : base(false)
    {
        AudioClip = audioClip;
        FilePath = filePath;
        CopyrightsCheckInfo = copyrightsCheckInfo;
    }

    public ExtractingAudioResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    public AudioClip AudioClip { get; } = null!;
    public string FilePath { get; } = null!;

    /// <summary>What the check of the sound for rights found, to be handed on unchanged.</summary>
    public string? CopyrightsCheckInfo { get; }
}
