
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Names the parts of a set location's scene that the app drives.</summary>
[Downloadable]
public sealed class SetLocationRoot : Component
{
    [Optional] public UserPhotoVideoPlayer? PhotoVideoPlayer { get; private set; }

    [Optional] public PictureInPictureController? PictureInPictureController { get; private set; }

    [Expected] public CharacterGuidOwnersParent CharacterGuidOwnersParent { get; private set; } = null!;
}

/// <summary>Lets events of a scene show and hide its object.</summary>
[Downloadable]
public sealed class SceneParentComponent : Component
{
    public void SetActive(bool value) => SceneObject.SetActive(value);
}
