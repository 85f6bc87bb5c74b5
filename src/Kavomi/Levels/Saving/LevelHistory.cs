using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What has become of a flow's level: to what undoing leads, and what its draft has.</summary>
public sealed class LevelHistory
{
    private SentLevel? _sent;

    /// <summary>How it was when the flow began. None for a new video.</summary>
    public Level? Start { get; set; }

    /// <summary>
    /// How it was when the user came from recording or opened it: to that undoing leads, also after a look into the wardrobe or at the
    /// publish page. None when nothing was edited since.
    /// </summary>
    public Level? Original { get; set; }

    /// <summary>None without a draft, and when nobody knows what it has.</summary>
    public Level? Draft { get; private set; }

    /// <summary>Whether something was chosen or taken back outside the post-record editor, which keeps it on this device then.</summary>
    public bool HasUnkeptChanges { get; set; }

    public async Task Open(Level level)
    {
        Original = await level.CloneAsync();
        Draft = Start = await level.CloneAsync();
    }

    /// <summary>The user comes back from the publish page, with which the draft agrees.</summary>
    public async Task ComeBackWith(Level saved)
    {
        Draft = await saved.CloneAsync();
        Original ??= await saved.CloneAsync();
        Original.Description = saved.Description;
    }

    /// <summary>Whoever takes back what he has done goes on with the same draft, also when that is only being made.</summary>
    public void GoOnWith(Level earlier, Level level)
    {
        (earlier.Id, HasUnkeptChanges) = (level.Id, true);
        if (_sent?.Level != level) return;

        _sent.Level = earlier;
        Draft = null; // may have what is taken back
    }

    /// <summary>A copy of the level is on its way to the server.</summary>
    public SentLevel Send(Level level) => _sent = new SentLevel { Level = level, Copy = level.Clone() };

    /// <summary>Ends when the server has answered. What the user makes from now on is another draft.</summary>
    /// <returns>What he has sent of it, if he has.</returns>
    public async Task<SentLevel?> GiveUpDraft()
    {
        if (_sent is not { } sent) return null;

        _sent = null;
        await sent.Answered.Task;
        return sent;
    }
}

public sealed class SentLevel
{
    /// <summary>What is edited in place of the copy that is on its way. It becomes the same draft.</summary>
    public required Level Level { get; set; }

    public required Level Copy { get; init; }

    public DateTime SentAt { get; } = Time.UtcNow;

    /// <summary>Never after a logout, so that nothing is done in the next user's name.</summary>
    public TaskCompletionSource Answered { get; } = new();
}
