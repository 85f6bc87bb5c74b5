using Engine.Files;
using Newtonsoft.Json;
using Ravura.VideoServer;

namespace Modules.VideoStreaming.Feed;

/// <summary>Keeps views that could not be sent until the next login. A logout ends them: the next one may be somebody else's.</summary>
public sealed class VideoViewFileHandler : IUserDataOwner
{
    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, "Save/FeedVideoViews", "VideoViews.txt");

    public bool HasDataFromPreviousSession => File.Exists(_path);

    public VideoView[] LoadPreviousSessionNotSentData()
    {
        try
        {
            return JsonConvert.DeserializeObject<VideoView[]>(SafeFile.ReadAllText(_path)) ?? [];
        }
        catch (JsonException exception)
        {
            Log.Warning($"The views of the last session cannot be read: {exception.Message}");
            return [];
        }
    }

    /// <summary>What cannot be deleted now stays until the next time.</summary>
    public void DeleteSavedDataFromPreviousSession() => SafeFile.CleanUp(_path);

    void IUserDataOwner.ClearUserData() => DeleteSavedDataFromPreviousSession();

    /// <summary>Adds them to what is still there.</summary>
    public void Save(VideoView[] views)
    {
        var kept = HasDataFromPreviousSession ? LoadPreviousSessionNotSentData() : [];
        SafeFile.WriteAllText(_path, JsonConvert.SerializeObject(kept.Concat(views)));
    }
}
