using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Localization;

namespace UIManaging.Pages.PublishPage;

/// <summary>A video on its way to publishing is a draft already, unless that was deleted on another device since. Then it is saved anew.</summary>
public sealed class DraftRestorer(ILevelRavura ravura, LevelSaver levelSaver, SecondTry secondTry, PublishingLocalization texts)
{
    /// <summary>A list of drafts that was read before lacks one.</summary>
    public event Action? Restored;

    /// <returns>False when the video is in no draft. The user has been told, and can try again.</returns>
    public async Task<bool> Restore(Level level, CancellationToken token = default)
    {
        var draft = await ravura.GetLevel(level.Id, token);
        return !draft.IsGone || await SaveAnew(level);
    }

    private async Task<bool> SaveAnew(Level level)
    {
        var result = await levelSaver.Save(level.Clone());
        if (result.IsSuccess) Restored?.Invoke();
        else if (!result.IsCancelled) secondTry.Offer(Terms.Current.Get("EDITOR_SAVING_FAILED"), texts.NotKept, Retry);
        return result.IsSuccess;

        void Retry() => _ = SaveAnew(level);
    }
}
