/*
 * Gives direct access to the main bones of a ready-made body, so that CharacterAsset need not
 * search for them by name. Mouth and nose may be left unset and are then looked up below the head.
 */
namespace SharedAssetBundleScripts.Runtime.Character;

/// <summary>Names the bones of a character's body that came ready from the server.</summary>
[Downloadable]
public sealed class BakedViewRoot : Component
{
    [Expected] private SceneObject _head = null!;
    [Expected] private SceneObject _hips = null!;
    [Expected] private SceneObject _rightHandPinky1 = null!;
    [Expected] private SceneObject _leftHandPinky1 = null!;
    [Expected] private SceneObject _spine = null!;
    [Optional] private SceneObject? _hairRoot;
    [Optional] private SceneObject? _mouth;
    [Optional] private SceneObject? _nose;

    public SceneObject Head => _head;

    public SceneObject Hips => _hips;

    public SceneObject RightHandPinky1 => _rightHandPinky1;

    public SceneObject LeftHandPinky1 => _leftHandPinky1;

    public SceneObject Spine => _spine;

    public SceneObject? HairRoot => _hairRoot;

    /// <summary>
    /// A bone that is found is kept for later calls, while a failed search returns null and is
    /// repeated next time.
    /// </summary>
    public SceneObject? Mouth => _mouth ??= _head.Transform.FindDeep("MouthAdjust")?.SceneObject;

    public SceneObject? Nose => _nose ??= _head.Transform.FindDeep("NoseAdjust")?.SceneObject;
}
