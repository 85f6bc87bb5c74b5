/*
 * Translates between the caption model's alignment and the label's, with one switch for each
 * direction.
 */
using Ravura.Models.ClientServer.Level.Full;

namespace Extensions;

/// <summary>Captions know three alignments, labels more.</summary>
public static class AlignmentExtensions
{
    public static TextAlignment ToRichTextAlignment(this CaptionTextAlignment alignment) => alignment switch
    {
        CaptionTextAlignment.Left => TextAlignment.Left,
        CaptionTextAlignment.Center => TextAlignment.Center,
        CaptionTextAlignment.Right => TextAlignment.Right,
        _ => throw new ArgumentOutOfRangeException(nameof(alignment), alignment, null),
    };

    /// <summary>
    /// The narrowing direction: only Left, Center and Right convert, and any other label alignment
    /// throws ArgumentOutOfRangeException, so callers must rule it out first.
    /// </summary>
    public static CaptionTextAlignment ToCaptionTextAlignment(this TextAlignment alignment) => alignment switch
    {
        TextAlignment.Left => CaptionTextAlignment.Left,
        TextAlignment.Center => CaptionTextAlignment.Center,
        TextAlignment.Right => CaptionTextAlignment.Right,
        _ => throw new ArgumentOutOfRangeException(nameof(alignment), alignment, null),
    };
}
