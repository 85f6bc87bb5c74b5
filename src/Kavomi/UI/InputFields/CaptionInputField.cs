/*
 * Fits the field to its caption and can give the caption out with its wraps as line breaks. A
 * change of text leads to Fit, which measures the text, or the placeholder while there is none.
 * Enabling and disabling add and remove this handler in pairs.
 */
using System.Numerics;
using Engine;
using Engine.UI;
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
    public string GetParsedText()
    {
        var (letters, lines) = (TextLabel.Letters, TextLabel.Lines);
        var wraps = new List<int>();
        for (var i = 0; i < lines.Count - 1; i++)
        {
            var (last, next) = (lines[i].LastLetter, lines[i].LastLetter + 1);
            // Skips empty lines and those that end in a typed break. If letter 4 ends a line and 5
            // begins the next, the place of letter 5 in Text is noted.
            if (last >= lines[i].FirstLetter && next < letters.Count && Text[letters[last].SourceIndex] != '\n') wraps.Add(letters[next].SourceIndex);
        }

        return Text.InsertNewLinesIfNotAdded(wraps);
    }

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

    /// <summary>
    /// Leaves room for two wide letters while typing; Refresh fits without it.
    /// </summary>
    private void OnTextChanged(string text) => Fit(2f * TargetText.GetPreferredSize("W").X);

    private void Fit(float margin)
    {
        var size = TargetText.GetPreferredSize();
        // With a padding of 110 this is the screen's width less 220; the height has no such limit.
        var widest = Screen.WIDTH - 2f * _horizontalPadding;
        ((RectTransform)Transform).SetSize(new Vector2(Math.Min(size.X + margin, widest), size.Y));
    }
}
