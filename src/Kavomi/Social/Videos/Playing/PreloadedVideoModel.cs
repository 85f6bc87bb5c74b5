/*
 * Loads a video into a file and tells views when it is ready and when to play. LoadVideo
 * downloads, Save writes the file and raises VideoLoaded, and StartVideo raises VideoStarted for
 * the views. _currentRequest marks the download that still counts: after each wait LoadVideo
 * compares it with its own request and gives up if they differ.
 */
using System.Security.Cryptography;
using System.Text;
using Engine.Files;
using Ravura.Models.VideoServer;

namespace UIManaging.Common;

/// <summary>A video that is played from a file, so that several can start at the same moment.</summary>
public interface ILocalVideoModel
{
    event Action VideoLoaded;
    event Action VideoStarted;

    Video Video { get; }
    string? LocalFilePath { get; }
    bool IsLoaded { get; }
    bool IsStarted { get; }

    void LoadVideo();
    void StartVideo();
    void Error(string message);
    void CleanUp();
}

/// <summary>Downloads a whole video before it is played, however often that takes, and deletes the file when it is cleaned up.</summary>
public sealed class PreloadedVideoModel(Video video, string url) : ILocalVideoModel
{
    private const string SAVE_PATH_DIRECTORY = "PreloadedVideos";

    private static readonly TimeSpan PAUSE_AFTER_FAILURE = TimeSpan.FromSeconds(2);

    private WebRequest? _currentRequest;

    public event Action? VideoLoaded;
    public event Action? VideoStarted;

    public event Action<string>? VideoError;

    public Video Video => video;

    public string Url => url;

    public string? LocalFilePath { get; private set; }

    public bool IsLoaded { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Deletes what an ended program has left behind.</summary>
    public static void DeleteLeftovers()
    {
        // Empties the whole folder, so it has to run before any model has saved a file there.
        var folder = Path.Combine(World.Current.Settings.DataFolder, SAVE_PATH_DIRECTORY);
        if (!Directory.Exists(folder)) return;

        foreach (var file in Directory.GetFiles(folder)) SafeFile.CleanUp(file);
    }

    public async void LoadVideo()
    {
        // The field also stays set during the pause after a failure, so a second call can't start
        // another download beside the one that will be repeated.
        if (IsLoaded || _currentRequest is not null) return;
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Error("The video has no web address.");
            return;
        }

        using var request = _currentRequest = new WebRequest(url);
        await request.Send().Completion!;
        // CleanUp has dropped this download meanwhile, so its result is neither saved nor
        // reported.
        if (_currentRequest != request) return;

        if (request.IsSuccess)
        {
            // Cleared before saving, so that LoadVideo can be called again if the file can't be
            // written. That failure is not repeated by itself.
            _currentRequest = null;
            Save(request.Data);
            return;
        }

        Error(request.ErrorText);
        await Task.Delay(PAUSE_AFTER_FAILURE);
        if (_currentRequest != request) return;

        // Without this the call below would return at its first check.
        _currentRequest = null;
        LoadVideo();
    }

    public void StartVideo()
    {
        // Before loading, only the first start is announced. Once loaded, each call raises the
        // event again, which lets a view open the file it lacked at an earlier start.
        if (!IsLoaded && IsStarted) return;

        IsStarted = true;
        VideoStarted?.Invoke();
    }

    public void Error(string message) => VideoError?.Invoke(message);

    public void CleanUp()
    {
        _currentRequest?.Abort();
        (_currentRequest, IsStarted) = (null, false);
        if (LocalFilePath is not null) SafeFile.CleanUp(LocalFilePath); // it may still be played
        LocalFilePath = null;
    }

    /// <summary>The key comes from a server, so it must not be able to name another folder.</summary>
    private static string ToFileName(string key) => key.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
        ? key
        : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(key)));

    private void Save(byte[] data)
    {
        // A key such as "ab_1" gives video_ab_1.mp4, while "a/b" is replaced by its hash in hex.
        // Without a key the video's id is used.
        var name = ToFileName(string.IsNullOrEmpty(video.Key) ? video.Id.ToString() : video.Key);
        var path = Path.Combine(World.Current.Settings.DataFolder, SAVE_PATH_DIRECTORY, $"video_{name}.mp4");
        try
        {
            SafeFile.WriteAllBytes(path, data);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Error(exception.Message);
            return;
        }

        (LocalFilePath, IsLoaded) = (path, true);
        // Raised last, so that handlers already find LocalFilePath and IsLoaded set.
        VideoLoaded?.Invoke();
    }
}
