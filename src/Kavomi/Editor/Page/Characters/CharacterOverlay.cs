using System.Numerics;
using Extensions;
using Modules.LevelManaging.Assets;
using UIManaging.Pages.LevelEditor.AssetButtons;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// A button that follows a character's hips. When he leaves the view it waits at the edge, with an arrow that points at him.
/// </summary>
public sealed class CharacterOverlay : Component
{
    [Expected] private CharacterAnimationButton _button = null!;
    [Expected] private RectTransform _icon = null!;
    [Expected] private RectTransform _arrow = null!;
    [Optional] private Vector3 _hipOffset;

    /// <summary>The icon has its full size while the camera sees at most this many metres of height at the character.</summary>
    [Expected] private float _noScaleDistance;

    /// <summary>So many metres more, and it is gone.</summary>
    [Expected] private float _sizeThreshold;

    private ISetLocationAsset? _setLocationAsset;
    private ICharacterAsset? _characterAsset;
    private RectTransform _renderViewPort = null!;

    public bool IsFollowing => _characterAsset is not null;

    public float Distance { get; private set; }

    /// <summary>From the panel's middle.</summary>
    public Vector2 Position { get => SceneObject.Rect!.AnchoredPosition; set => SceneObject.Rect!.AnchoredPosition = value; }

    public Vector2 Size => SceneObject.Rect!.Size;

    public void Init(ISetLocationAsset setLocationAsset, ICharacterAsset characterAsset, int sequenceNumber, RectTransform renderViewPort)
    {
        (_setLocationAsset, _characterAsset, _renderViewPort) = (setLocationAsset, characterAsset, renderViewPort);
        setLocationAsset.Destroyed += OnAssetDestroyed;
        characterAsset.Destroyed += OnAssetDestroyed;
        _button.Init(sequenceNumber);
        SceneObject.SetActive(true);
        Follow();
    }

    public void CleanUp()
    {
        if (_characterAsset is not null) _characterAsset.Destroyed -= OnAssetDestroyed;
        if (_setLocationAsset is not null) _setLocationAsset.Destroyed -= OnAssetDestroyed;
        (_setLocationAsset, _characterAsset) = (null, null);
        SceneObject.SetActive(false);
    }

    public void Follow()
    {
        if (_setLocationAsset?.Camera is not { IsDestroyed: false } camera) return;
        if (_characterAsset?.HipTransform is not { IsDestroyed: false } hip) return;

        var anchor = hip.Position + _hipOffset;
        Distance = Vector3.Distance(camera.Transform.Position, anchor);
        var visibleHeight = Distance * 2 * MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        _icon.LocalScale = new Vector3(Math.Clamp(1 - (visibleHeight - _noScaleDistance) / _sizeThreshold, 0, 1));
        Place(camera.WorldToViewport(anchor));
    }

    private void Place(Vector3 viewportPoint)
    {
        var view = _renderViewPort.GetWorldRect();
        var panel = ((RectTransform)Transform.Parent!).GetWorldRect();
        var fromMiddle = new Vector2(viewportPoint.X - 0.5f, viewportPoint.Y - 0.5f);
        // What stands behind the camera comes out upside down and on the wrong side, and belongs beyond the edge.
        if (viewportPoint.Z < 0) fromMiddle /= -MathF.Max(fromMiddle.Length(), 0.001f);
        var wanted = view.Center + view.Size * fromMiddle - panel.Center;
        var reach = (panel.Size - Size) / 2;
        var position = Vector2.Clamp(wanted, -reach, reach);

        Position = position;
        _arrow.SetActive(position != wanted);
        _arrow.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(-position.X, position.Y));
    }

    private void OnAssetDestroyed(long assetId) => CleanUp();
}
