using Common.RavuraAdapter;
using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>
/// Saves the level in an editor. Who doesn't want to wait for a slow line edits on: what is on its way becomes the same draft as what is
/// saved next. Saving clears local ids, so the server gets a copy.
/// </summary>
public sealed class EditedLevelSaver(ILevelEditor levelEditor) : IUserDataOwner
{
    private Request? _waiting;
    private SentLevel? _underWay;
    private bool _mayBeOutdated;

    /// <summary>What the draft gets after what is under way, though nobody waits for it.</summary>
    private (LevelHistory History, Level Earlier)? _takenBack;

    public bool IsAwaited => _waiting is not null;

    public void Save(LevelHistory history, Action<Level> onSaved, Action<string> onFailed)
    {
        _waiting = new(history, onSaved, onFailed);
        if (_underWay is null) Send(history, levelEditor.CurrentLevel!);
    }

    public void StopWaiting() => (_waiting, _mayBeOutdated) = (null, true);

    /// <summary>Nobody waits for it: the draft has already got what the user takes back, and the program may end before he leaves.</summary>
    public void TakeBack(LevelHistory history, Level earlier)
    {
        if (_underWay is null) Send(history, earlier);
        else _takenBack = (history, earlier.Clone()); // the user edits on
        StopWaiting();
    }

    /// <summary>The next user neither hears of what the former one was saving nor waits for it.</summary>
    void IUserDataOwner.ClearUserData() => (_waiting, _underWay) = (null, null);

    private void Send(LevelHistory history, Level level)
    {
        var sent = _underWay = history.Send(level);
        (_mayBeOutdated, _takenBack) = (false, null);
        levelEditor.SaveLevel(sent.Copy, saved => End(sent, new() { Level = saved }), failure => End(sent, failure));
    }

    /// <summary>One at a time: over a slow line an older state could arrive last.</summary>
    private void End(SentLevel sent, LevelResult result)
    {
        if (_underWay != sent) return;

        _underWay = null;
        sent.Answer(result);
        if (_waiting is not { } waiting)
        {
            // Unless all was given up since.
            if (_takenBack is { } undone && undone.History.IsSent) TakeBack(undone.History, undone.Earlier);
            return;
        }

        if (_mayBeOutdated)
        {
            Send(waiting.History, levelEditor.CurrentLevel!);
            return;
        }

        _waiting = null;
        if (result.Level is { } saved) waiting.OnSaved(saved);
        else waiting.OnFailed(result.ErrorMessage ?? "");
    }

    private sealed record Request(LevelHistory History, Action<Level> OnSaved, Action<string> OnFailed);
}
