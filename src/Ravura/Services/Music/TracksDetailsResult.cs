using Ravura.Models.ClientServer;
using Ravura.Results;
using Ravura.Services._7Digital.Models;

namespace Ravura.Services._7Digital;

/// <summary>Answers with licensed tracks, and with those among them that cannot be had.</summary>
public sealed class TracksDetailsResult : Result
{
    private TracksDetailsResult(bool isCanceled) : base(isCanceled)
    {
    }

    private TracksDetailsResult(string? errorMessage) : base(errorMessage)
    {
    }

    public ExternalTrackInfo[] Models { get; private init; } = null!;
    public TrackError[] TrackErrors { get; private init; } = null!;

    public static TracksDetailsResult Success(ExternalTrackInfo[] models, TrackError[] trackErrors) =>
        new(isCanceled: false) { Models = models, TrackErrors = trackErrors };

    public static TracksDetailsResult Error(string? error) => new(error);
}
