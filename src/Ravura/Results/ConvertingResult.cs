/*
 * Tells whether a media conversion succeeded and, if so, the path of the converted file and its
 * upload id. GetSuccessResult derives the extension from the path once; GetFailedResult sets only
 * the message, so path and id are null then.
 */
using Ravura.Models.Common;

namespace Ravura.Results;

/// <summary>Answers with a media file that the server has converted.</summary>
public sealed class ConvertingResult : Result
{
    /// <summary>The reason for media that others must not see.</summary>
    public const string MODERATION_FAILED = "Media can not contain inappropriate content";

    private ConvertingResult(string convertedFilePath, string uploadId) : base(false)
    {
        ConvertedFilePath = convertedFilePath;
        UploadId = uploadId;
        Extension = FileExtensionManager.GetFileExtension(convertedFilePath);
    }

    private ConvertingResult(string? errorMessage) : base(errorMessage)
    {
    }

    public string ConvertedFilePath { get; } = null!;
    public string UploadId { get; } = null!;
    /// <summary>
    /// Not set after a failure, when it holds its type's default; check IsSuccess first.
    /// </summary>
    public FileExtension Extension { get; }

    public static ConvertingResult GetSuccessResult(string pathToResultFile, string uploadId) => new(pathToResultFile, uploadId);

    public static ConvertingResult GetFailedResult(string? errorMessage) => new(errorMessage);
}
