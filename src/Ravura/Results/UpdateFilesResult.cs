using System.Collections.ObjectModel;

namespace Ravura.Results;

/// <summary>Answers with the updated files of events, by the id of the event.</summary>
public sealed class UpdateFilesResult : Result
{
    public UpdateFilesResult(IDictionary<long, List<FileInfo>> updatedEventFilesData) : base(false) =>
        UpdatedEventFilesData = new ReadOnlyDictionary<long, List<FileInfo>>(updatedEventFilesData);

    public UpdateFilesResult(string? errorMessage, int? statusCode) : base(errorMessage, statusCode)
    {
    }

    public IReadOnlyDictionary<long, List<FileInfo>> UpdatedEventFilesData { get; } = null!;
}
