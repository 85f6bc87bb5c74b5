using Common.ApplicationCore;
using Common.Permissions;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <param name="PermissionStatus">The status after the request.</param>
/// <param name="IsSkipped">The user declined the app's own popup, so the system was not asked.</param>
/// <param name="ErrorMessage">Why the system's request failed.</param>
public sealed record PermissionRequestResult(
    PermissionStatus PermissionStatus = PermissionStatus.NotDetermined,
    bool IsSkipped = false,
    string? ErrorMessage = null)
{
    public bool IsError => ErrorMessage is not null;

    public bool IsGranted => !IsError && !IsSkipped && PermissionStatus.IsGranted();
}

/// <summary>Knows one permission, asks for it, and points to the settings once it has been refused.</summary>
public abstract class PermissionHelperBase(IPermissionsHelper permissionsHelper, PopupManagerHelper popupManagerHelper)
    : IStartable, IDisposable
{
    [Inject] private IAppEventsSource _appEventsSource = null!;
    [Inject] protected LevelEditorPopupLocalization Localization = null!;

    public event Action<PermissionStatus>? PermissionStatusChanged;

    public event Action? OpenAppSettingsRequestCanceled;

    public PermissionStatus PermissionStatus { get; private set; }

    public bool IsStatusDetermined => PermissionStatus.IsDetermined();

    public bool IsPermissionGranted => PermissionStatus.IsGranted();

    protected abstract PermissionTarget PermissionTarget { get; }

    protected Action<PermissionRequestResult>? ResultCallback { get; private set; }

    public virtual void Initialize()
    {
        UpdatePermissionStatus();
        _appEventsSource.ApplicationFocused += OnApplicationFocus;
    }

    public void Dispose() => _appEventsSource.ApplicationFocused -= OnApplicationFocus;

    /// <summary>Calls back only when the user was really asked: not when he is sent to the settings, nor when it is granted.</summary>
    public void RequestPermission(Action<PermissionRequestResult>? resultCallback)
    {
        ResultCallback = resultCallback;

        // The settings open inside our own window, so no change of focus tells that the user has been there.
        var wasGranted = IsPermissionGranted;
        UpdatePermissionStatus();
        if (IsPermissionGranted && !wasGranted) OnPermissionRequestSucceeded();
        else RequestPermissionInternal();
    }

    /// <summary>Devices come and go.</summary>
    public void UpdatePermissionStatus()
    {
        var status = permissionsHelper.GetPermissionState(PermissionTarget);
        if (status == PermissionStatus) return;

        PermissionStatus = status;
        PermissionStatusChanged?.Invoke(status);
    }

    protected abstract void RequestPermissionInternal();

    protected virtual void OnApplicationFocus(bool isFocused)
    {
        if (isFocused) UpdatePermissionStatus();
    }

    protected virtual void OnPermissionRequestSucceeded()
    {
        UpdatePermissionStatus();
        ReportStatus();
    }

    protected void RequestTargetPermission() =>
        permissionsHelper.RequestPermission(PermissionTarget, OnPermissionRequestSucceeded, OnPermissionRequestFailed);

    protected void ReportStatus() => ResultCallback?.Invoke(new PermissionRequestResult(PermissionStatus));

    protected void RequestOpenAppPermissionMenuWithPopup(string title, string description) => popupManagerHelper.ShowDialogPopup(
        title,
        description,
        Localization.PermissionDeniedPopupCancelButton,
        () => OpenAppSettingsRequestCanceled?.Invoke(),
        Localization.PermissionDeniedPopupSettingsButton,
        permissionsHelper.OpenNativeAppPermissionMenu);

    private void OnPermissionRequestFailed(string error)
    {
        UpdatePermissionStatus();
        ResultCallback?.Invoke(new PermissionRequestResult(ErrorMessage: error));
    }
}
