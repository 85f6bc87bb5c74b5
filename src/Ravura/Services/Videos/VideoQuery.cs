namespace Ravura.VideoServer;

/// <summary>Which part of a list of videos is asked for: so many from a video on, and so many before it.</summary>
internal readonly record struct VideoQuery(string? TargetVideo, int TakeNext, int TakePrevious = 0)
{
    public string BuildQuery()
    {
        if (!string.IsNullOrEmpty(TargetVideo))
            return $"?&$targetVideo={Uri.EscapeDataString(TargetVideo)}&$takeNext={TakeNext}&$takePrevious={TakePrevious}";

        return TakePrevious > 0 ? $"?&$takeNext={TakeNext}&$takePrevious={TakePrevious}" : $"?&$takeNext={TakeNext}";
    }
}
