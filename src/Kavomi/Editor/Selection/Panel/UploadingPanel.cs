using Engine.Device;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Puts a photo or a video of the user's into a set location that has room for one.</summary>
public sealed class UploadingPanel : Component
{
    [Inject] private ILevelManager _levelManager = null!;

    public void RefreshState(bool autoOpenGallery) =>
        SceneObject.SetActive(_levelManager.TargetEvent?.GetSetLocation() is { AllowPhoto: true } or { AllowVideo: true });

    public void OnSetLocationChanged(ISetLocationAsset setLocationAsset) => RefreshState(autoOpenGallery: true);
}
