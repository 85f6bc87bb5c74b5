/*
 * Wraps a label so that its rectangle follows its text, and reports clicks with the caption's id.
 * CaptionAsset writes the values; the getters read them back from the label, so there is no second
 * copy to keep in step. Only the text and the font size refit the rectangle by themselves.
 */
using System.Numerics;
using Extensions;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.LevelManaging.Assets;

/// <summary>The text of a caption, in a rectangle that is as large as the text.</summary>
public class CaptionView : Component, IPointerClickHandler
{
    /// <summary>Passes the caption's id.</summary>
    public event Action<long>? Clicked;

    [Expected] public Label TextComponent { get; private set; } = null!;

    /// <summary>
    /// Stays 0 until SetTargetCaptionId is called, and clicks would pass that 0.
    /// </summary>
    public long CaptionId { get; private set; }

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>
    /// Looked up at each read, and also found while the caption is hidden.
    /// </summary>
    public Canvas Canvas => GetComponentInParent<Canvas>(includeInactive: true)!;

    public float FontSize => TextComponent.FontSize;

    public Color Color => TextComponent.Color;

    public CaptionTextAlignment Alignment => TextComponent.Alignment.ToCaptionTextAlignment();

    public string Text
    {
        get => TextComponent.Text;
        set
        {
            TextComponent.Text = value;
            // A longer text needs a larger rectangle; without this it would keep the size of the
            // old text.
            ForceRefresh();
        }
    }

    public void SetTargetCaptionId(long id) => CaptionId = id;

    public void SetFontSize(float fontSize)
    {
        TextComponent.FontSize = fontSize;
        ForceRefresh();
    }

    /// <summary>
    /// Turns around the Z axis only, within the plane of the picture.
    /// </summary>
    public void SetRotation(float eulerAngle) => Transform.LocalEulerAngles = new Vector3(0, 0, eulerAngle);

    public void SetColor(Color color) => TextComponent.Color = color;

    public void SetAlignment(CaptionTextAlignment alignment) => TextComponent.Alignment = alignment.ToRichTextAlignment();

    /// <summary>
    /// Takes shares of the picture, not pixels, and sets the depth to 0.
    /// </summary>
    public void SetNormalizedPosition(Vector2 normalized) =>
        Transform.LocalPosition = new Vector3(RectTransform.GetLocalPositionFromNormalized(normalized), 0);

    public void SetActive(bool value) => SceneObject.SetActive(value);

    /// <summary>Fits the rectangle to the text at once, also while the caption is hidden.</summary>
    public void ForceRefresh() => RectTransform.SetSize(TextComponent.GetPreferredSize());

    public virtual void OnPointerClick(PointerData pointer) => Clicked?.Invoke(CaptionId);

    /// <summary>
    /// Drops the listeners, so that a destroyed view doesn't keep them in memory.
    /// </summary>
    protected override void OnDestroyed() => Clicked = null;
}
