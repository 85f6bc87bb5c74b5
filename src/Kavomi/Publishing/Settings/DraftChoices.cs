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
    private Dictionary<string, VideoUploadingSettings> All => field ??= Read();

    private long UserId => ravura.Profile?.GroupId ?? 0;

    public VideoUploadingSettings? Find(Level level) =>
        All.TryGetValue(KeyOf(level), out var choices) && IsOwn(choices) ? choices : null;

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

        if (IsOwn(All.GetValueOrDefault(KeyOf(level)))) Keep(KeyOf(level), choices); // else its maker was logged out on the page
    }

    /// <summary>The scene of a deleted video is a draft again, which must not be for more people than the video was.</summary>
    public void Keep(long levelId, Video deleted) => Keep(KeyOf(levelId), new(PublishingType.Post, new PublishInfo
    {
        Access = deleted.Access,
        SelectedUsers = deleted.NonCharacterTaggedGroups?.ConvertAll(person => person.GroupId),
        AllowRemix = deleted.AllowRemix,
        AllowComment = deleted.AllowComment,
        IsFilledIn = true,
    }, MessagePublishInfo: null));

    /// <summary>The draft is published or deleted. But after a logout a message goes on waiting for its sender, with his choices.</summary>
    public void Forget(long levelId)
    {
        if (IsOwn(All.GetValueOrDefault(KeyOf(levelId))) && All.Remove(KeyOf(levelId))) Write();
    }

    public void DeleteUserData()
    {
        foreach (var own in All.Where(kept => kept.Value.UserId == UserId)) All.Remove(own.Key);
        Write();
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

    /// <summary>Without those of videos that were given up before they became drafts.</summary>
    private Dictionary<string, VideoUploadingSettings> Read()
    {
        var unfinished = unfinishedVideos.ReadDraftKeys();
        var all = files.GetData<Dictionary<string, VideoUploadingSettings>>(PATH) ?? [];
        return all.Where(kept => long.TryParse(kept.Key, out _) || unfinished.Contains(kept.Key)).ToDictionary();
    }

    private void Keep(string key, VideoUploadingSettings choices)
    {
        All[key] = choices with { UserId = UserId };
        Write();
    }

    private void Write() => Guarded.Run(() => files.SaveDataLocally(All, PATH));
}
