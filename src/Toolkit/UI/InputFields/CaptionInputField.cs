using System.Numerics;
using Extensions;

namespace UIManaging.Common.InputFields;

/// <summary>
/// The field in which a caption is written on the picture: as large as its text, and typed into until it is done. What has no room on
/// the picture is shown smaller meanwhile.
/// </summary>
public class CaptionInputField : RichInputField
{
    private const float MOST_OF_HEIGHT = 0.55f;

    [Optional] private float _horizontalPadding = 110f;

    /// <summary>A caption that was scaled up may be wider than what is written anew. Its lines stay as they are.</summary>
    public float WidestLine { get; set; }

    private Label TargetText => TextLabel.Text.Length > 0 || Placeholder == null ? TextLabel : Placeholder;

    public void Refresh() => Fit(0f);

    public void SetAlignment(TextAlignment alignment)
    {
        if (TextLabel.Alignment == alignment) return;

        Fit(0f);
        TextLabel.Alignment = alignment;
        RoutineSource.Instance.ExecuteAtEndOfFrame(RefreshCaret);
    }

    /// <summary>The caption with a line break wherever it wraps on the screen.</summary>
    public string GetParsedText() =>
        Text.InsertNewLinesIfNotAdded(TextLabel.ConvertCharacterInfoToStringIndexes(TextLabel.GetExpectedNewLineIndexes()));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BlocksDeselection = true;
        OnValueChanged += OnTextChanged;
        if (Placeholder != null) Placeholder.Wraps = false;
    }

    protected override void OnDisabled()
    {
        OnValueChanged -= OnTextChanged;
        BlocksDeselection = false;
        base.OnDisabled();
    }

    private void OnTextChanged(string text) => Fit(2f * TargetText.GetPreferredSize("W").X);

    private void Fit(float margin)
    {
        var room = new Vector2(Screen.WIDTH - 2f * _horizontalPadding, Screen.HEIGHT * MOST_OF_HEIGHT);
        var width = Math.Min(TargetText.GetPreferredSize().X + margin, Math.Max(room.X, WidestLine + margin));
        var height = TargetText.GetPreferredSize(width).Y;
        ((RectTransform)Transform).SetSize(new Vector2(width, height));
        Transform.LocalScale = new Vector3(Math.Min(1, Math.Min(room.X / width, room.Y / height)));
    }
}
