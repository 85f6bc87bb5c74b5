using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>A view that changes what a character wears.</summary>
public interface IWardrobeChangesPublisher
{
    event Action? WardrobeStartChanging;
    event Action? WardrobeChanged;

    bool CanSaveOutfit { get; }
}

/// <summary>
/// Lets one change of clothes run at a time. What is selected meanwhile is dropped, unless it was selected together with the running
/// change, as all items of one "clear" are: that waits for its turn.
/// </summary>
public sealed class WardrobeSelectionGate
{
    private readonly Queue<IEntity> _waiting = new();
    private long _startFrame;

    public bool IsBusy { get; private set; }

    /// <summary>False when the entity must not be applied now.</summary>
    public bool Admit(IEntity entity)
    {
        if (IsBusy && _startFrame == Time.FrameCount) _waiting.Enqueue(entity);
        return !IsBusy;
    }

    public void Begin() => (IsBusy, _startFrame) = (true, Time.FrameCount);

    /// <summary>Answers what is to be applied next, if anything.</summary>
    public IEntity? End()
    {
        IsBusy = false;
        return _waiting.TryDequeue(out var next) ? next : null;
    }

    public void Reset()
    {
        _waiting.Clear();
        IsBusy = false;
    }
}
