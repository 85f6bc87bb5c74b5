using Common.Pools;

namespace UIManaging.SnackBarSystem;

public enum SnackBarType
{
    Undefined = 0,
    Information = 1,
    InformationDark = 2,
    AssetLoading = 3,
    VideoPublished = 4,
    SeasonLikes = 5,
    Success = 6,
    PurchaseSuccess = 7,
    PurchaseFailed = 8,
    AssetClaimed = 9,
    SuccessDark = 10,
    InviterFollowed = 11,
    StyleBattleResultCompleted = 12,
    Fail = 13,
    InformationShort = 14,
    VideoSharedToChat = 15,
    OnboardingSeasonLikes = 16,
    MessagesLocked = 17,
    TransferCrewOwnership = 100,
}

public enum SnackBarState
{
    None = 0,
    Ready = 1,
    Appearing = 2,
    Shown = 3,
    Disappearing = 4,
    Hidden = 5,
}

/// <summary>What a snack bar shows. Made anew for each request.</summary>
public abstract class SnackBarConfiguration
{
    /// <summary>Seconds in full view; the usual time when left out.</summary>
    public float? Time { get; set; }

    public string? Title { get; set; }

    public abstract SnackBarType Type { get; }

    /// <summary>The bar has a button that opens another page, so it waits while the user has unsaved work before him.</summary>
    public virtual bool LeadsElsewhere => false;

    /// <summary>About what the user is just doing, so it comes even where the page keeps the screen free.</summary>
    public virtual bool IsAdvice => false;
}

/// <summary>Hides the bar that was made for a request.</summary>
public sealed class SnackBarToken
{
    private readonly Action _hideAction;

    public SnackBarToken(Action hideAction)
    {
        ArgumentNullException.ThrowIfNull(hideAction);
        _hideAction = hideAction;
    }

    public void TryHide() => _hideAction();
}

/// <summary>A short message above the page. It leaves by itself, when it is swiped up, or through its token.</summary>
public abstract class SnackBar : Component, IPoolable<SnackBar>
{
    [Optional] private Label? _title;
    [Optional] private DragSwipeGestureComponent? _dragSwipeGesture;

    protected SnackBar()
    {
        Token = new SnackBarToken(RequestHide);
    }

    public event Action<SnackBar>? HideRequested;

    public event Action<SnackBar>? Used;

    public abstract SnackBarType Type { get; }

    public SnackBarState State { get; private set; }

    public float? Time { get; private set; }

    public string? Title { get; private set; }

    public bool LeadsElsewhere { get; private set; }

    public bool IsAdvice { get; private set; }

    public SnackBarToken Token { get; }

    public bool Visible { set => SceneObject.SetActive(value); }

    public virtual void MarkAsUsed() => Used?.Invoke(this);

    public virtual void Configure(SnackBarConfiguration configuration)
    {
        (Time, Title) = (configuration.Time, configuration.Title);
        (LeadsElsewhere, IsAdvice) = (configuration.LeadsElsewhere, configuration.IsAdvice);
        if (_title != null) _title.Text = Title ?? "";
        State = SnackBarState.Ready;
    }

    public virtual void OnAppearing() => State = SnackBarState.Appearing;

    public virtual void OnShown()
    {
        State = SnackBarState.Shown;
        if (_dragSwipeGesture == null) return;

        _dragSwipeGesture.Initialize();
        _dragSwipeGesture.SwipeUp += OnSwipeUp;
        _dragSwipeGesture.Tap += OnTap;
    }

    public virtual void OnDisappearing() => State = SnackBarState.Disappearing;

    public virtual void OnHidden()
    {
        State = SnackBarState.Hidden;
        if (_dragSwipeGesture is not { IsInitialized: true }) return;

        _dragSwipeGesture.CleanUp();
        _dragSwipeGesture.SwipeUp -= OnSwipeUp;
        _dragSwipeGesture.Tap -= OnTap;
    }

    public void RequestHide() => HideRequested?.Invoke(this);

    protected virtual void OnTap() { }

    protected virtual void OnSwipeUp() => RequestHide();

    protected override void OnCreated() => _dragSwipeGesture ??= GetComponentInChildren<DragSwipeGestureComponent>(true);
}

/// <summary>A snack bar with a configuration of its own kind.</summary>
public abstract class SnackBar<T> : SnackBar where T : SnackBarConfiguration
{
    protected T? Configuration { get; private set; }

    public override void Configure(SnackBarConfiguration configuration)
    {
        base.Configure(configuration);
        if (configuration is not T typed)
        {
            Log.Error($"Wrong configuration type {configuration.GetType().Name} for snack bar {GetType().Name}!");
            return;
        }

        Configuration = typed;
        OnConfigure(typed);
    }

    protected virtual void OnConfigure(T configuration) { }
}
