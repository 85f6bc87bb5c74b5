using Common;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// What the user has chosen on the publish page for each of his drafts, above all who may watch it. It outlives the program and the
/// login: a draft for friends must never come back as one for everybody. Whom else he wanted to send it to, and what he wrote to them, is
/// forgotten at the logout.
/// </summary>
public sealed class DraftChoices(TempFileManager files, IAuthRavura ravura) : IUserDataOwner, IUserDataKeeper
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/DraftChoices.txt";

    /// <summary>Holds also when the device is full.</summary>
    private Dictionary<long, VideoUploadingSettings>? _all;

    private long UserId => ravura.Profile?.GroupId ?? 0;

    public VideoUploadingSettings? Find(long levelId) => Read().TryGetValue(levelId, out var choices) ? choices : null;

    /// <summary>Those who play in the level are left out: the page tags whoever still does when it opens again.</summary>
    public void Keep(Level level, VideoUploadingSettings choices)
    {
        var cast = level.GetTaggedMemberGroupIds(UserId);
        choices.PublishInfo.SelectedUsers?.RemoveAll(id => cast.Contains(id));
        choices.PublishInfo.OnClearPublishData = null; // it would hold the page
        var all = Read();
        all[level.Id] = choices with { UserId = UserId };
        Write(all);
    }

    /// <summary>The scene of a deleted video is a draft again, which must not be for more people than the video was.</summary>
    public void Keep(long levelId, Video deleted)
    {
        var all = Read();
        all[levelId] = new VideoUploadingSettings(PublishingType.Post, new PublishInfo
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
        if (all.Remove(levelId)) Write(all);
    }

    public void ClearUserData()
    {
        var all = Read();
        foreach (var levelId in all.Keys) all[levelId] = all[levelId] with { MessagePublishInfo = null };
        if (all.Count > 0) Write(all);
    }

    public void DeleteUserData()
    {
        var all = Read();
        foreach (var (levelId, choices) in all)
        {
            if (choices.UserId == UserId) all.Remove(levelId);
        }

        Write(all);
    }

    [Inject]
    private void FollowDrafts(LevelSaver levelSaver) => levelSaver.DraftMade += Copy;

    /// <summary>The draft goes on as another one.</summary>
    private void Copy(long levelId, long nextLevelId)
    {
        var all = Read();
        if (!all.TryGetValue(levelId, out var choices)) return;

        all[nextLevelId] = choices;
        Write(all);
    }

    private Dictionary<long, VideoUploadingSettings> Read() => _all ??= files.GetData<Dictionary<long, VideoUploadingSettings>>(PATH) ?? [];

    private void Write(Dictionary<long, VideoUploadingSettings> all) => Guarded.Run(() => files.SaveDataLocally(all, PATH));
}
