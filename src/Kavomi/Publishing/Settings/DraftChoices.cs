using System.Globalization;
using Common;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// For whom each video is that the user has not published yet, and what else he has chosen for it. It outlives the program and the login,
/// and nobody else gets to know it: a video for friends must never come back as one for everybody.
/// </summary>
public sealed class DraftChoices(TempFileManager files, IAuthRavura ravura, UnfinishedVideos unfinishedVideos) : IUserDataKeeper
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/DraftChoices.txt";

    /// <summary>By the key of a video that is no draft yet, else by its id. Holds also when the device is full.</summary>
    private Dictionary<string, VideoUploadingSettings>? _all;

    private long UserId => ravura.Profile?.GroupId ?? 0;

    public VideoUploadingSettings? Find(Level level) =>
        Read().TryGetValue(KeyOf(level), out var choices) && IsOwn(choices) ? choices : null;

    /// <summary>A video that was begun for somebody is for them until the user chooses others.</summary>
    public void Begin(Level level, VideoUploadingSettings first)
    {
        if (first.MessagePublishInfo is not null && Find(level) is null) Keep(level, first);
    }

    /// <summary>Those who play in the level are left out: the page tags whoever still does when it opens again.</summary>
    public void Keep(Level level, VideoUploadingSettings choices)
    {
        if (choices.PublishInfo is { } info)
        {
            var cast = level.GetTaggedMemberGroupIds(UserId);
            info.SelectedUsers?.RemoveAll(id => cast.Contains(id));
            info.OnClearPublishData = null; // it would hold the page
        }

        var all = Read();
        if (all.TryGetValue(KeyOf(level), out var kept) && !IsOwn(kept)) return; // its maker was logged out on the page

        all[KeyOf(level)] = choices with { UserId = UserId };
        Write(all);
    }

    /// <summary>The scene of a deleted video is a draft again, which must not be for more people than the video was.</summary>
    public void Keep(long levelId, Video deleted)
    {
        var all = Read();
        all[KeyOf(levelId)] = new VideoUploadingSettings(PublishingType.Post, new PublishInfo
        {
            Access = deleted.Access,
            SelectedUsers = deleted.NonCharacterTaggedGroups?.ConvertAll(person => person.GroupId),
            AllowRemix = deleted.AllowRemix,
            AllowComment = deleted.AllowComment,
            IsFilledIn = true,
        }, MessagePublishInfo: null) { UserId = UserId };
        Write(all);
    }

    /// <summary>The draft is published or deleted.</summary>
    public void Forget(long levelId)
    {
        var all = Read();
        if (all.Remove(KeyOf(levelId))) Write(all);
    }

    public void DeleteUserData()
    {
        var all = Read();
        foreach (var (key, choices) in all)
        {
            if (choices.UserId == UserId) all.Remove(key);
        }

        Write(all);
    }

    /// <summary>Former versions of the program didn't always note whose they are. Nobody else can open the draft.</summary>
    private bool IsOwn(VideoUploadingSettings choices) => choices.UserId == 0 || choices.UserId == UserId;

    private static string KeyOf(Level level) => level.Id > 0 ? KeyOf(level.Id) : level.DraftKey ?? "";

    private static string KeyOf(long levelId) => levelId.ToString(CultureInfo.InvariantCulture);

    [Inject]
    private void FollowDrafts(LevelSaver levelSaver) => levelSaver.DraftMade += (level, draft) =>
    {
        if (Find(level) is { } choices) Keep(draft, choices);
    };

    private Dictionary<string, VideoUploadingSettings> Read()
    {
        if (_all is not null) return _all;

        _all = files.GetData<Dictionary<string, VideoUploadingSettings>>(PATH) ?? [];
        var unfinished = unfinishedVideos.ReadDraftKeys();
        foreach (var givenUp in _all.Keys.Where(key => !long.TryParse(key, out _) && !unfinished.Contains(key))) _all.Remove(givenUp);
        return _all;
    }

    private void Write(Dictionary<string, VideoUploadingSettings> all) => Guarded.Run(() => files.SaveDataLocally(all, PATH));
}
