namespace Ravura.Results;

public enum StreamingType
{
    FromDisk = 0,
    FromRam = 1,
}

/// <summary>Answers with a file on this device.</summary>
public abstract class FileResult : Result
{
    protected FileResult(string? filePath, StreamingType? streamingType, byte[]? rawData = null) : base(false)
    {
        FilePath = filePath;
        StreamingType = streamingType;
        RawData = rawData;
    }

    protected FileResult(string? errorMessage) : base(errorMessage)
    {
    }

    protected FileResult(bool isCanceled) : base(isCanceled)
    {
    }

    public string? FilePath { get; }
    public StreamingType? StreamingType { get; }

    /// <summary>The bytes of the file where they were kept in memory.</summary>
    public byte[]? RawData { get; }
    public bool Cached => FilePath is not null;
    public bool IsStreamedFile => StreamingType is not null;

    /// <summary>The line or the server has failed, so that the file may come at another try.</summary>
    public bool IsLineDown { get; init; }
}

/// <summary>A file that was downloaded into the cache, but not loaded.</summary>
public class FetchResult : FileResult
{
    public FetchResult(string? filePath, StreamingType? streamingType) : base(filePath, streamingType)
    {
    }

    public FetchResult(string? errorMessage) : base(errorMessage)
    {
    }

    private protected FetchResult(bool isCanceled) : base(isCanceled)
    {
    }
}

public sealed class CanceledFetchResult() : FetchResult(isCanceled: true);

/// <summary>A file that was loaded as a texture, a sound, a bundle or a text.</summary>
public class GetAssetResult : FileResult
{
    public GetAssetResult(object o, string? filePath, StreamingType? streamingType, byte[]? rawData)
        : base(filePath, streamingType, rawData) =>
        Object = o;

    public GetAssetResult(string? errorMessage) : base(errorMessage)
    {
    }

    private protected GetAssetResult(bool isCanceled) : base(isCanceled)
    {
    }

    public object Object { get; } = null!;
}

public sealed class CanceledGetAssetResult() : GetAssetResult(isCanceled: true);

/// <summary>Whether the files of an entity were updated.</summary>
public abstract class FileUpdateResult : Result
{
    private protected FileUpdateResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private protected FileUpdateResult(string? errorMessage) : base(errorMessage)
    {
    }
}

public sealed class SuccessUpdateResult() : FileUpdateResult(isRequestCanceled: false);

public sealed class FailUpdateResult(string? errorMessage) : FileUpdateResult(errorMessage);

public sealed class CanceledFileUpdateResult() : FileUpdateResult(isRequestCanceled: true);
