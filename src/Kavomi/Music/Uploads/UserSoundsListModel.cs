/*
 * Loads the user's own sounds and the trending ones page by page and turns the records into row
 * models. Both ask for a page by the number of records to skip, so targetId and takePrevious go
 * unused. The own list is also changed directly after an upload or a rename, which is why it
 * leaves out records whose id already has a row.
 */
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The user's own sounds, newest first.</summary>
public sealed class UserSoundsListModel(IMusicRavura ravura) : SoundsListModelBase<UserSoundFullInfo, PlayableUserSoundModel>
{
    protected override int DefaultPageSize => 7;

    /// <summary>It also counts among the loaded records, since it pushes all later pages on by one.</summary>
    public void Insert(int index, UserSoundFullInfo userSound)
    {
        // An index equal to the count is valid and appends.
        if (index < 0 || index > ItemModels.Count || !IsShown(userSound)) return;

        Models.Add(userSound);
        ItemModels.Insert(index, ToItemModel(userSound));
    }

    /// <summary>
    /// A known sound keeps its place; an unknown one goes to the end, and IsShown rejects it later
    /// when its page arrives. Models stays as it is, since a rename does not shift the pages.
    /// </summary>
    public void ReplaceOrAdd(UserSoundFullInfo userSound)
    {
        var index = ItemModels.FindIndex(item => item.Id == userSound.Id);
        if (index < 0) ItemModels.Add(ToItemModel(userSound));
        else ItemModels[index] = ToItemModel(userSound);
    }

    protected override async Task<UserSoundFullInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(await ravura.GetUserSoundsAsync(takeNext, Skip, token), "user sounds");

    protected override bool IsShown(UserSoundFullInfo sound) => !ItemModels.Exists(item => item.Id == sound.Id);

    protected override PlayableUserSoundModel ToItemModel(UserSoundFullInfo sound) => new(sound);
}

/// <summary>Sounds of all users that many videos use.</summary>
public sealed class TrendingUserSoundsListModel(IMusicRavura ravura)
    : SoundsListModelBase<PlayableTrendingUserSound, PlayableTrendingUserSoundModel>
{
    protected override int DefaultPageSize => 7;

    protected override async Task<PlayableTrendingUserSound[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        var page = Read(await ravura.GetTrendingUserSoundsAsync("", takeNext, Skip, token), "trending user sounds");
        // A null page is passed on as null and does not become an empty one.
        return page?.Select(sound => new PlayableTrendingUserSound(sound)).ToArray();
    }

    protected override PlayableTrendingUserSoundModel ToItemModel(PlayableTrendingUserSound sound) => new(sound);
}
