using System.Numerics;
using Extensions;

namespace UIManaging.Common.InputFields;

/// <summary>The field in which a caption is written on the picture: as large as its text, and typed into until it is done.</summary>
public class CaptionInputField : RichInputField
{
    [Optional] private float _horizontalPadding = 110f;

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
        var size = TargetText.GetPreferredSize();
        var widest = Screen.WIDTH - 2f * _horizontalPadding;
        ((RectTransform)Transform).SetSize(new Vector2(Math.Min(size.X + margin, widest), size.Y));
    }
}
