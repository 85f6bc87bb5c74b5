using Engine;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Something that comes up over the page and answers through its configuration. The popup manager makes, shows and keeps it.</summary>
public abstract class BasePopup : Component
{
    /// <summary>Above 0 the popup is drawn over others, whatever their order.</summary>
    [Optional] private int _sortOrder;

    private Action<object?>? _onClose;
    private bool _isActivating;
    private (bool IsAsked, object? Result) _earlyHide;

    public event Action<BasePopup>? Hidden;

    public PopupType Type { get; internal set; }

    public int SortOrder => _sortOrder;

    public bool IsShown { get; private set; }

    /// <summary>True for popups that others need not wait for.</summary>
    public virtual bool NonBlockingQueue => false;

    /// <summary>In use from the moment it is to appear until it has gone.</summary>
    internal virtual bool IsTaken => SceneObject.IsActive;

    public virtual void Configure(PopupConfiguration configuration) => _onClose = configuration.OnClose;

    public virtual void Show()
    {
        if (IsShown) return;

        _isActivating = true;
        SceneObject.SetActive(true);
        _isActivating = false;
        IsShown = true;
    }

    public void Hide() => Hide(null);

    /// <summary>Closes the popup; the result goes to whoever asked for it.</summary>
    public virtual void Hide(object? result)
    {
        if (_isActivating) _earlyHide = (true, result);
        if (!IsShown) return;

        TellResult(result);
        if (IsShown) FinishHiding();
    }

    public void SilentHide() => SceneObject.SetActive(false);

    /// <summary>A popup can be asked to close while it is still coming up; the manager lets it when it knows the popup.</summary>
    internal void HideIfAskedEarly()
    {
        var (isAsked, result) = _earlyHide;
        _earlyHide = default;
        if (isAsked) Hide(result);
    }

    /// <summary>Ends a showing whose popup is needed for another one; nobody is told.</summary>
    internal virtual void Abandon()
    {
        _onClose = null;
        SilentHide();
        if (!IsShown) return;

        OnHidden();
        IsShown = false;
    }

    protected virtual void OnHidden() { }

    protected void TellResult(object? result)
    {
        if (_onClose is not { } onClose) return;

        _onClose = null;
        Guarded.Run(() => onClose(result));
    }

    protected void FinishHiding()
    {
        SilentHide();
        OnHidden();
        IsShown = false;
        Hidden?.Invoke(this);
    }
}
