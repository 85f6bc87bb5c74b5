/*
 * Lays a rectangle over the character as the picture's own camera sees it. Init makes it a child
 * of the picture and calls Refresh, which projects the character's feet and head into the view and
 * derives anchor and size from them. The anchor is a share of the picture, so the rectangle keeps
 * its place in it as the picture moves.
 */
using System.Numerics;
using Modules.LevelManaging.Assets;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Marks where the character stands inside its picture, and moves with the picture.</summary>
public sealed class CharacterViewProjection : Component
{
    private ISetLocationAsset _setLocationAsset = null!;
    private ICharacterAsset _characterAsset = null!;

    public RectTransform RectTransform => SceneObject.Rect!;

    public void Init(ISetLocationAsset setLocationAsset, ICharacterAsset characterAsset)
    {
        (_setLocationAsset, _characterAsset) = (setLocationAsset, characterAsset);
        Transform.SetParent(setLocationAsset.PictureInPictureController!.PictureRectTransform, keepWorldPlace: false);
        (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        // With the pivot at the bottom middle, the rectangle stands on the projected feet and
        // grows upwards from them.
        RectTransform.Pivot = new Vector2(0.5f, 0);
        Refresh();
    }

    public void Refresh()
    {
        var picture = _setLocationAsset.PictureInPictureController!;
        var feet = _characterAsset.LowestMiddleWorldPoint;
        var feetInView = picture.PictureInPictureCamera.WorldToViewport(feet);
        var headInView = picture.PictureInPictureCamera.WorldToViewport(feet + Vector3.UnitY * _characterAsset.Height);

        RectTransform.AnchorMin = RectTransform.AnchorMax = new Vector2(feetInView.X, feetInView.Y);
        RectTransform.AnchoredPosition = Vector2.Zero;
        // With feet at 0.2, head at 0.8 and a picture 500 high, this gives 300; a character 0.5
        // wide and 2 tall then gets a width of 75.
        var height = (headInView.Y - feetInView.Y) * picture.PictureRectTransform.Height;
        RectTransform.SetSize(new Vector2(height * _characterAsset.Width / _characterAsset.Height, height));
    }
}
