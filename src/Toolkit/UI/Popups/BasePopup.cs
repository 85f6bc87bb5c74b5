using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// Something that comes up over the page and answers through its configuration. The popup manager makes, shows and keeps it.
/// </summary>
public abstract class BasePopup : Component
{
    /// <summary>Above 0 the popup is drawn over others, whatever their order.</summary>
    [Optional] private int _sortOrder;

    /// <summary>What the back key presses; without it the key does nothing while the popup is open.</summary>
    [Optional] private Button? _backButton;

    /// <summary>What Enter presses: the button of a notice that leaves no choice.</summary>
    [Optional] private Button? _onlyAnswer;

    /// <summary>Until it has gone.</summary>
    private PopupConfiguration? _configuration;
    private Action<object?>? _onClose;
    private PopupMotion? _motion;
    private Stage _stage;
    private bool _isActivating;
    private (bool IsAsked, object? Result) _earlyHide;

    public event Action<BasePopup>? Hidden;

    private enum Stage
    {
        Resting,
        Coming,
        Shown,
        Leaving,
    }

    public PopupType Type { get; internal set; }

    public int SortOrder => _sortOrder;

    public bool IsShown => !IsDestroyed && _stage is (Stage.Shown or Stage.Leaving);

    /// <summary>True for popups that others need not wait for.</summary>
    public virtual bool NonBlockingQueue => !CoversPage;

    /// <summary>False for those that appear beside what the user does.</summary>
    internal virtual bool CoversPage => true;

    /// <summary>True where nothing of the page is left to see.</summary>
    internal virtual bool HidesPage => false;

    /// <summary>Some kinds have one answer at one time and several at another.</summary>
    internal virtual Button? OnlyAnswer => _onlyAnswer;

    /// <summary>In use from the moment it is to appear until it has gone.</summary>
    internal bool IsTaken => _stage != Stage.Resting || SceneObject.IsActive;

    /// <summary>It has been answered; taps while it slides away count no more.</summary>
    protected internal virtual bool IsLeaving => _stage == Stage.Leaving;

    public virtual void Configure(PopupConfiguration configuration) => (_configuration, _onClose) = (configuration, configuration.OnClose);

    public virtual void Show()
    {
        if (_stage != Stage.Resting) return;

        _motion = GetComponent<PopupMotion>();
        _stage = Stage.Coming;
        if (_motion is null)
        {
            Appear();
            OnShown();
            return;
        }

        var isDelayed = false;
        _motion.Come(() =>
        {
            Appear();
            if (isDelayed) HideIfAskedEarly();
        }, OnShown);
        isDelayed = true;
    }

    public void Hide() => Hide(null);

    /// <summary>Whether an answer that was asked for under this configuration still has a place here. It may come before the popup.</summary>
    protected bool IsShowing(PopupConfiguration configuration) => !IsDestroyed && !IsLeaving && _configuration == configuration;

    /// <summary>
    /// Runs a button's action and closes. The action may have closed it already, and the next popup may stand in it by now.
    /// </summary>
    protected void Answer(Action? action, object? result = null)
    {
        if (IsLeaving) return;

        var answered = _configuration;
        action?.Invoke();
        if (_configuration == answered) Hide(result);
    }

    /// <summary>Closes the popup; the result goes to whoever asked for it. One that went with its scene has nobody left to tell.</summary>
    public virtual void Hide(object? result)
    {
        if (IsDestroyed) return;

        if (_isActivating) _earlyHide = (true, result);
        else if (_stage == Stage.Coming) End(result);
        else if (_stage == Stage.Shown && _motion is null) End(result);
        else if (_stage == Stage.Shown)
        {
            _stage = Stage.Leaving;
            _motion!.Leave(() => End(result));
        }
    }

    public void SilentHide() => SceneObject.SetActive(false);

    internal virtual void GoBack() => _backButton?.Click();

    /// <summary>True when it has shown this too, so that no other popup need come for it.</summary>
    internal virtual bool TakesOver(PopupConfiguration configuration) => false;

    /// <summary>A popup can be asked to close while it is still coming up; the manager lets it when it knows the popup.</summary>
    internal void HideIfAskedEarly()
    {
        var (isAsked, result) = _earlyHide;
        _earlyHide = default;
        if (isAsked) Hide(result);
    }

    /// <summary>Ends a showing whose popup is needed for another one; nobody is told.</summary>
    internal void Abandon()
    {
        _onClose = null;
        Rest();
    }

    /// <summary>It has come up completely.</summary>
    protected virtual void OnShown() { }

    protected virtual void OnHidden() { }

    private void Appear()
    {
        _isActivating = true;
        SceneObject.SetActive(true);
        _isActivating = false;
        _stage = Stage.Shown;
    }

    private void End(object? result)
    {
        if (_onClose is { } onClose)
        {
            _onClose = null;
            Guarded.Run(() => onClose(result));
        }

        if (_stage == Stage.Resting) return;

        Rest();
        Hidden?.Invoke(this);
    }

    private void Rest()
    {
        _motion?.Stop();
        if (SceneObject.IsActiveInHierarchy) Entrance.LeaveAll(SceneObject);
        SilentHide();
        if (_stage == Stage.Resting) return;

        OnHidden();
        (_stage, _configuration) = (Stage.Resting, null);
    }
}
