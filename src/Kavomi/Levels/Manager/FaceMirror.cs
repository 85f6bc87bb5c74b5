/*
 * Switches face tracking for the target event and hands the tracked face to its characters.
 * SetupFor, SetRecording and SetTracking all end in Refresh, which either releases the mirroring
 * characters or waits for the next face update. The first update that carries a face ends that
 * wait, and OnFacesChanged then chooses the characters anew. While they mirror, their requests
 * about centering and lighting are passed on through the events of this class.
 */
using Common.Permissions;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.FaceAndVoice.Face.Facade;
using Modules.FaceAndVoice.Face.Recording;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Lets the characters of the target event mirror the user's face, and says whether a take records it.</summary>
internal sealed class FaceMirror(
    TargetEventScene scene, IEventEditor eventEditor, IAssetManager assetManager, ARFaceManager faceManager,
    IArSessionManager sessionManager, IFaceAnimRecorder faceAnimRecorder, IPermissionsHelper permissionsService)
{
    /// <summary>Those that mirror the face now, also when they have left the target event since.</summary>
    private readonly List<ICharacterAsset> _mirroringCharacters = [];

    public event Action? RecordingStateChanged;
    public event Action? CenterFaceStarted;
    public event Action? CenterFaceFinished;
    public event Action? BetterLightingStarted;
    public event Action? BetterLightingFinished;

    public bool IsRecordingEnabled { get; private set; }

    /// <summary>
    /// SetRecording gives both flags the same value, but SetTracking changes this one alone. With
    /// tracking on and recording off, a face update starts no mirroring.
    /// </summary>
    public bool IsTrackingEnabled { get; private set; }

    /// <summary>All characters have the face of the one in focus.</summary>
    public bool IsSharedByAll
    {
        get => eventEditor.UseSameFaceFx;
        set
        {
            eventEditor.UseSameFaceFx = value;
            // While tracking is on, this only waits for another face update; StartMirroring reads
            // the new value then, and until that moment the former characters go on mirroring.
            Refresh();
        }
    }

    private ICharacterAsset? TargetOrFirstLoaded =>
        eventEditor.TargetCharacterAsset ?? assetManager.GetAllLoadedAssets<ICharacterAsset>().FirstOrDefault();

    public void SetRecording(bool isEnabled)
    {
        IsRecordingEnabled = isEnabled;
        SetTracking(isEnabled);
        // Comes last, so that listeners find both flags and the session already switched. It is
        // also raised when the value has not changed.
        RecordingStateChanged?.Invoke();
    }

    public void SetTracking(bool isEnabled)
    {
        IsTrackingEnabled = isEnabled;
        sessionManager.SetARActive(isEnabled);
        Refresh();
    }

    public void SetupFor(Event template)
    {
        var hasFaces = template.GetFaceAnimations().Length > 0;
        IsSharedByAll = hasFaces && template.IsGroupFocus();
        // Needs both the template's face animations and the camera permission. A group template
        // with faces but no permission thus ends with sharing on, and recording and tracking off.
        SetRecording(hasFaces && permissionsService.HasPermission(PermissionTarget.Camera));
    }

    /// <summary>Call it when others are in the scene or in focus.</summary>
    public void Refresh()
    {
        // Without an event the flags keep their new values, but subscription and characters stay
        // as they are until a call that finds an event.
        if (!scene.HasEvent) return;

        // Removing first keeps it to one subscription however often this is called; removing an
        // absent handler does nothing.
        faceManager.FacesChanged -= OnFacesChanged;
        if (!IsTrackingEnabled)
        {
            StopMirroring();
            return;
        }

        faceManager.FacesChanged += OnFacesChanged;
        SetupRecorder();
    }

    /// <summary>Characters get another mesh with each outfit.</summary>
    public void SetupRecorder()
    {
        if (TargetOrFirstLoaded?.SkinnedMeshRenderer is { } faceMesh) faceAnimRecorder.Init(faceMesh);
    }

    /// <summary>One update is enough: from then on the characters read the face themselves.</summary>
    private void OnFacesChanged(ARFacesChanged changes)
    {
        // An update without faces leaves the handler attached, so the next one is tried. Of
        // several faces, the first is taken.
        if (changes.Updated is not [var face, ..]) return;

        faceManager.FacesChanged -= OnFacesChanged;
        // The characters go on reading this object, so it has to outlive a loss of tracking.
        face.DestroyOnRemoval = false;
        // Has to run before StartMirroring, which appends to the list: a character added twice
        // would have its handlers attached twice and raise each request twice.
        StopMirroring();
        if (IsRecordingEnabled && IsTrackingEnabled) StartMirroring(face);
    }

    private void StartMirroring(ARFace face)
    {
        if (IsSharedByAll) _mirroringCharacters.AddRange(scene.Characters);
        else if (TargetOrFirstLoaded is { } target) _mirroringCharacters.Add(target);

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

    private void OnCenterFaceStarted() => CenterFaceStarted?.Invoke();

    private void OnCenterFaceFinished() => CenterFaceFinished?.Invoke();

    private void OnBetterLightingStarted() => BetterLightingStarted?.Invoke();

    private void OnBetterLightingFinished() => BetterLightingFinished?.Invoke();
}
