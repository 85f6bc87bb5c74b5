using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>
/// Saves the level in an editor. Who doesn't want to wait for a slow line edits on: what is on its way becomes the same draft as what is
/// saved next. Saving clears local ids, so the server gets a copy.
/// </summary>
public sealed class EditedLevelSaver(ILevelEditor levelEditor)
{
    private (Action<Level> OnSaved, Action<string> OnFailed)? _waiting;
    private Level? _underWay;
    private bool _mayBeOutdated;

    public bool IsAwaited => _waiting is not null;

    public void Save(Action<Level> onSaved, Action<string> onFailed)
    {
        _waiting = (onSaved, onFailed);
        if (_underWay is null) Send();
    }

    public void StopWaiting() => (_waiting, _mayBeOutdated) = (null, true);

    /// <summary>Whoever undoes his changes goes on with the same draft, also when that is only being made.</summary>
    public void GoOnWith(Level earlier)
    {
        var level = levelEditor.CurrentLevel!;
        earlier.Id = level.Id;
        if (_underWay == level) _underWay = earlier;
    }

    private void Send()
    {
        (_underWay, _mayBeOutdated) = (levelEditor.CurrentLevel!, false);
        levelEditor.SaveLevel(_underWay.Clone(), saved =>
        {
            _underWay!.Id = saved.Id; // else the next time would add another draft
            End(waiting => waiting.OnSaved(saved));
        }, error => End(waiting => waiting.OnFailed(error)));
    }

    private void End(Action<(Action<Level> OnSaved, Action<string> OnFailed)> tell)
    {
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
}
