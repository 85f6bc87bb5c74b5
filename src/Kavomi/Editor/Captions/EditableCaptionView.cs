using Modules.LevelManaging.Assets;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>The copy on the screen of the caption that is being edited.</summary>
public sealed class EditableCaptionView : CaptionView
{
    /// <summary>A double tap; passes the text.</summary>
    public event Action<string>? EditButtonClicked;

    public float RotationEulerAngle => Transform.LocalEulerAngles.Z;

    public override void OnPointerClick(PointerData pointer)
    {
        if (pointer.ClickCount == 2) EditButtonClicked?.Invoke(Text);
    }
}
