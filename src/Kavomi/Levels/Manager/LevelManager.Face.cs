using Common.Permissions;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Lets characters mirror the user's face.
internal sealed partial class LevelManager
{
    /// <summary>Those that mirror the face now, also when they have left the target event since.</summary>
    private readonly List<ICharacterAsset> _mirroringCharacters = [];

    public event Action? FaceRecordingStateChanged;
    public event Action? UseSameFaceFxChanged;
    public event Action? RequestPlayerCenterFaceStarted;
    public event Action? RequestPlayerCenterFaceFinished;
    public event Action? RequestPlayerNeedsBetterLightingStarted;
    public event Action? RequestPlayerNeedsBetterLightingFinished;

    public bool IsFaceRecordingEnabled { get; private set; }

    public bool IsFaceTrackingEnabled { get; private set; }

    public bool UseSameFaceFx
    {
        get => eventEditor.UseSameFaceFx;
        set
        {
            eventEditor.UseSameFaceFx = value;
            UpdateFaceManagerSettings();
        }
    }

    public void SetFaceRecording(bool isEnabled)
    {
        IsFaceRecordingEnabled = isEnabled;
        SetFaceTracking(isEnabled);
        FaceRecordingStateChanged?.Invoke();
    }

    public void SetFaceTracking(bool isEnabled)
    {
        IsFaceTrackingEnabled = isEnabled;
        sessionManager.SetARActive(isEnabled);
        UpdateFaceManagerSettings();
    }

    private void SetupFaceTrackingBasedOnTemplate(Event template)
    {
        var hasFaces = template.GetFaceAnimations().Length > 0;
        UseSameFaceFx = hasFaces && template.IsGroupFocus();
        SetFaceRecording(hasFaces && permissionsService.HasPermission(PermissionTarget.Camera));
    }

    private void RefreshFaceTrackingTarget()
    {
        if (IsFaceRecordingEnabled) UpdateFaceManagerSettings();
    }

    private void UpdateFaceManagerSettings()
    {
        if (!HasTargetEvent) return;

        faceManager.FacesChanged -= OnFacesChanged;
        if (!IsFaceTrackingEnabled)
        {
            StopMirroring();
            return;
        }

        faceManager.FacesChanged += OnFacesChanged;
        SetupFaceRecorder();
    }

    /// <summary>Characters get another mesh with each outfit.</summary>
    private void SetupFaceRecorder()
    {
        if (GetTargetCharacterOrFirstLoaded()?.SkinnedMeshRenderer is { } faceMesh) faceAnimRecorder.Init(faceMesh);
    }

    /// <summary>One update is enough: from then on the characters read the face themselves.</summary>
    private void OnFacesChanged(ARFacesChanged changes)
    {
        if (changes.Updated is not [var face, ..]) return;

        faceManager.FacesChanged -= OnFacesChanged;
        face.DestroyOnRemoval = false;
        StopMirroring();
        if (IsFaceRecordingEnabled && IsFaceTrackingEnabled) StartMirroring(face);
    }

    private void StartMirroring(ARFace face)
    {
        if (UseSameFaceFx) _mirroringCharacters.AddRange(GetCurrentCharactersAssets());
        else if (GetTargetCharacterOrFirstLoaded() is { } target) _mirroringCharacters.Add(target);

        foreach (var character in _mirroringCharacters)
        {
            character.StartMirroringTrackedUserFace(face);
            character.RequestPlayerCenterFaceStarted += OnCenterFaceStarted;
            character.RequestPlayerCenterFaceFinished += OnCenterFaceFinished;
            character.RequestPlayerNeedsBetterLightingStarted += OnBetterLightingStarted;
            character.RequestPlayerNeedsBetterLightingFinished += OnBetterLightingFinished;
        }
    }

    private void StopMirroring()
    {
        foreach (var character in _mirroringCharacters)
        {
            character.StopMirroringTrackedUserFace();
            character.RequestPlayerCenterFaceStarted -= OnCenterFaceStarted;
            character.RequestPlayerCenterFaceFinished -= OnCenterFaceFinished;
            character.RequestPlayerNeedsBetterLightingStarted -= OnBetterLightingStarted;
            character.RequestPlayerNeedsBetterLightingFinished -= OnBetterLightingFinished;
        }

        _mirroringCharacters.Clear();
    }

    private ICharacterAsset? GetTargetCharacterOrFirstLoaded() =>
        TargetCharacterAsset ?? assetManager.GetAllLoadedAssets<ICharacterAsset>().FirstOrDefault();

    private void OnCenterFaceStarted() => RequestPlayerCenterFaceStarted?.Invoke();

    private void OnCenterFaceFinished() => RequestPlayerCenterFaceFinished?.Invoke();

    private void OnBetterLightingStarted() => RequestPlayerNeedsBetterLightingStarted?.Invoke();

    private void OnBetterLightingFinished() => RequestPlayerNeedsBetterLightingFinished?.Invoke();
}
