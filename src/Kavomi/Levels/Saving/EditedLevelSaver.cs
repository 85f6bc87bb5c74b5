using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>
/// Saves the level in an editor. Who doesn't want to wait for a slow line edits on: what is on its way becomes the same draft as what is
/// saved next. Saving clears local ids, so the server gets a copy.
/// </summary>
public sealed class EditedLevelSaver(ILevelEditor levelEditor) : IUserDataOwner
{
    private (Action<Level> OnSaved, Action<string> OnFailed)? _waiting;
    private Request? _underWay;
    private bool _mayBeOutdated;

    /// <summary>What was in the editor when the server last got a copy of it.</summary>
    private Level? _sent;

    public bool IsAwaited => _waiting is not null;

    public void Save(Action<Level> onSaved, Action<string> onFailed)
    {
        _waiting = (onSaved, onFailed);
        if (_underWay is null) Send();
    }

    /// <summary>
    /// Ends when the server has answered what is on its way to it, also when nobody waits for that. After a logout it never does, so that
    /// nothing is done in the next user's name.
    /// </summary>
    public Task WhenAnswered() => _underWay?.Answered.Task ?? Task.CompletedTask;

    public void StopWaiting() => (_waiting, _mayBeOutdated) = (null, true);

    /// <summary>Whoever undoes his changes goes on with the same draft, also when that is only being made.</summary>
    /// <returns>Whether the draft may have what is undone: the user has edited on after sending it.</returns>
    public bool GoOnWith(Level earlier)
    {
        var level = levelEditor.CurrentLevel!;
        earlier.Id = level.Id;
        if (_underWay?.Level == level) _underWay.Level = earlier;
        if (_sent != level) return false;

        _sent = earlier;
        return true;
    }

    /// <summary>The next user neither hears of what the former one was saving nor waits for it.</summary>
    void IUserDataOwner.ClearUserData() => (_waiting, _underWay, _sent) = (null, null, null);

    private void Send()
    {
        var request = _underWay = new Request { Level = _sent = levelEditor.CurrentLevel! };
        _mayBeOutdated = false;
        levelEditor.SaveLevel(request.Level.Clone(), saved =>
        {
            request.Level.Id = saved.Id; // else the next time would add another draft
            End(request, waiting => waiting.OnSaved(saved));
        }, error => End(request, waiting => waiting.OnFailed(error)));
    }

    private void End(Request request, Action<(Action<Level> OnSaved, Action<string> OnFailed)> tell)
    {
        if (_underWay != request) return;

        request.Answered.SetResult();

        _underWay = null;
        if (_waiting is not { } waiting) return;

        if (_mayBeOutdated)
        {
            Send();
            return;
        }

        _waiting = null;
        tell(waiting);
    }

    private sealed class Request
    {
        /// <summary>What is edited in place of the copy that is on its way.</summary>
        public required Level Level { get; set; }

        public TaskCompletionSource Answered { get; } = new();
    }
}
