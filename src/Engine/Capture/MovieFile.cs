namespace Engine;

/// <summary>A movie whose last frames are still being written after its capture has stopped.</summary>
public sealed class MovieFile(string path)
{
    private readonly TaskCompletionSource<MediaError> _end = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public string Path => path;

    /// <summary>The file is whole and closed.</summary>
    public bool IsReady => _end.Task is { IsCompleted: true, Result: MediaError.None };

    /// <summary>Why there will be no file; <see cref="MediaError.None"/> as long as there is hope.</summary>
    public MediaError Error => _end.Task.IsCompleted ? _end.Task.Result : MediaError.None;

    /// <summary>Ends with the file, or with the reason why there is none.</summary>
    public Task<MediaError> Completion => _end.Task;

    internal void End(MediaError error) => _end.TrySetResult(error);
}
