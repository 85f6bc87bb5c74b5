using Ravura.Results;

namespace Ravura.Files;

/// <summary>Whether a file was uploaded, and the id under which the server knows its bytes.</summary>
public sealed class FileUploadResult : Result
{
    public FileUploadResult(FileInfo fileInfo, string uploadId) : base(false) => (FileInfo, UploadId) = (fileInfo, uploadId);

    public FileUploadResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    public string UploadId { get; } = null!;

    public FileInfo FileInfo { get; } = null!;
}

/// <summary>Where a media file goes to be converted, and where the converted one will be found.</summary>
public sealed class ConvertingUrlResponse : Result
{
    public ConvertingUrlResponse(
        string sourceFileDestinationUrl, string checkingFileExistenceUrl, string convertedFileUrl, string convertedFileExtension,
        string uploadId)
        : base(false)
    {
        SourceFileDestinationUrl = sourceFileDestinationUrl;
        CheckingFileExistenceUrl = checkingFileExistenceUrl;
        ConvertedFileUrl = convertedFileUrl;
        ConvertedFileExtension = convertedFileExtension;
        UploadId = uploadId;
    }

    public ConvertingUrlResponse(string? error) : base(error)
    {
    }

    public string SourceFileDestinationUrl { get; } = null!;
    public string CheckingFileExistenceUrl { get; } = null!;
    public string ConvertedFileUrl { get; } = null!;
    public string ConvertedFileExtension { get; } = null!;
    public string UploadId { get; } = null!;
}
