using Common.RavuraAdapter;
using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What has become of a flow's level: to what undoing leads, and what its draft has.</summary>
public sealed class LevelHistory
{
    private SentLevel? _sent;
    private bool _isResumed;

    /// <summary>How it was when the flow began, or after it was cast. None for a new video.</summary>
    public Level? Start { get; private set; }

    /// <summary>Whether what is made in the flow becomes a draft of its own.</summary>
    public bool IsNew => Start is not { Id: > 0 };

    /// <summary>The draft as the flow began with it. None for a new one, and when nobody knows what it had.</summary>
    public Level? FirstDraft { get; private set; }

    /// <summary>
    /// How it was when the user came from recording or opened it: to that undoing leads, also after a look into the wardrobe or at the
    /// publish page. None when nothing was edited since.
    /// </summary>
    public Level? Original { get; private set; }

    /// <summary>None without a draft, and when nobody knows what it has.</summary>
    public Level? Draft { get; private set; }

    /// <summary>Whether something was chosen or taken back outside the post-record editor, which keeps it on this device then.</summary>
    public bool HasUnkeptChanges { get; private set; }

    /// <summary>Whether undoing also gives up what an earlier run of the program has kept, so that there always is something to undo.</summary>
    public bool UndoesEarlierRun { get; private set; }

    /// <summary>Whether the server may have got what the user has made since.</summary>
    public bool IsSent => _sent is { MayHaveArrived: true };

    public async Task Open(Level level)
    {
        (Original, Start) = (await level.CloneAsync(), await level.CloneAsync());
        if (level.Id > 0) Draft = FirstDraft = Start;
    }

    /// <summary>The user goes on with what an earlier run of the program has kept.</summary>
    /// <param name="level">As it was kept.</param>
    /// <param name="draft">What the server has of it, if that is known.</param>
    public void Resume(Level level, Level? draft) =>
        (Start, Original, FirstDraft, _isResumed) = (level.Clone(), draft?.Clone(), draft, true);

    /// <summary>The roles were cast before the user could edit anything.</summary>
    public void Cast(Level level)
    {
        Start = level.Clone();
        HasUnkeptChanges = true;
    }

    public void EndRecording(Level level) => Original = level.Clone();

    /// <summary>Undoing gives up all that was made in the flow.</summary>
    public void LetUndoLeadToStart() => (Original, UndoesEarlierRun) = (Start?.Clone() ?? Original, _isResumed);

    public void NoteChange() => HasUnkeptChanges = true;

    public void BeginEditing(Level level)
    {
        Original ??= level.Clone();
        HasUnkeptChanges = false;
    }

    /// <summary>Whoever takes back what he has done goes on with the same draft.</summary>
    public void GoBackTo(Level earlier, Level level) =>
        (earlier.Id, earlier.DraftKey, earlier.ModifiedTime, HasUnkeptChanges) = (level.Id, level.DraftKey, level.ModifiedTime, true);

    /// <summary>Nothing was edited when the level was saved, so there is nothing to undo.</summary>
    public void ForgetOriginal() => Original = null;

    /// <summary>The user comes back from the publish page, with which the draft agrees.</summary>
    public async Task ComeBackWith(Level saved)
    {
        Draft = await saved.CloneAsync();
        Original ??= await saved.CloneAsync();
        Original.Description = saved.Description;
    }

    /// <summary>A copy of the level is on its way to the server.</summary>
    public SentLevel Send(Level level)
    {
        Draft = null;
        return _sent = new SentLevel(level.Clone(), _sent);
    }

    /// <summary>What the user makes from now on is another draft, unless the flow began with one.</summary>
    /// <returns>What the server may have got of it.</returns>
    public SentLevel? GiveUp()
    {
        var sent = IsSent ? _sent : null;
        _sent = null;
        if (sent is not null && IsNew) Start?.RenewDraftKey();
        return sent;
    }
}

/// <summary>A copy of an edited level that is on its way to the server, or was.</summary>
public sealed class SentLevel(Level copy, SentLevel? earlier)
{
    private readonly TaskCompletionSource _end = new();
    private readonly bool _hadArrived = earlier is { MayHaveArrived: true };

    public Level Copy => copy;

    /// <summary>Of the wait for an answer. Never comes after a logout, so that nothing is done in the next user's name.</summary>
    public Task End => _end.Task;

    /// <summary>0 as long as no answer has told it.</summary>
    public long DraftId { get; private set; } = earlier?.DraftId ?? 0;

    /// <summary>A draft may have it or an earlier state of it: the server hasn't refused them all.</summary>
    public bool MayHaveArrived { get; private set; } = true;

    public void Answer(LevelResult result)
    {
        DraftId = result.Level?.Id ?? DraftId;
        MayHaveArrived = result.Level is not null || result.IsLost || _hadArrived;
        _end.SetResult();
    }
}
