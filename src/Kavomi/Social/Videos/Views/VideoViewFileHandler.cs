using Engine.Files;
using Newtonsoft.Json;
using Ravura.VideoServer;

namespace Modules.VideoStreaming.Feed;

/// <summary>Views that wait on this device until their user logs in again.</summary>
public sealed record UnsentViews(long? UserId, VideoView[] Views);

/// <summary>Keeps views that could not be sent until the next login. A logout ends them, and so does the login of somebody else.</summary>
public sealed class VideoViewFileHandler(IAuthRavura ravura) : IUserDataOwner
{
    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, "Save/FeedVideoViews", "VideoViews.txt");

    public bool HasDataFromPreviousSession => File.Exists(_path);

    public VideoView[] LoadPreviousSessionNotSentData()
    {
        try
        {
            var unsent = JsonConvert.DeserializeObject<UnsentViews>(SafeFile.ReadAllText(_path));
            return unsent?.UserId == ravura.Profile?.Id ? unsent?.Views ?? [] : [];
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
        SafeFile.WriteAllText(_path, JsonConvert.SerializeObject(new UnsentViews(ravura.Profile?.Id, [.. kept, .. views])));
    }
}
