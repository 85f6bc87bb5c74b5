/*
 * Turns the text and looks of a Markup into measured glyphs, all within the constructor.
 * FindLevels gives the reading direction of each letter, Split cuts each stretch of one style into
 * runs of one font and level, and Shape or AddSprite stores a run. They fill _runs in the order of
 * the text, _glyphs, of which a run owns a slice, and Advances, with a width per letter.
 * TextLayout searches the runs by their end, so their order must stay.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine.UI;

/// <summary>A stretch of letters of one look, one font and one reading direction; or a single inline picture.</summary>
internal readonly record struct TextRun(
    int Start, int End, TextStyle Style, FontFace Face, byte Level, int FirstGlyph, int GlyphCount, SpriteGlyph? Sprite)
{
    public bool IsRightToLeft => (Level & 1) == 1;

    public float DrawnSize => Style.Size * Face.Scale;
}

internal struct TextGlyph
{
    public ushort Id;

    /// <summary>First letter that the glyph stands for.</summary>
    public int Cluster;
    public float Advance;
    public float OffsetX;
    /// <summary>
    /// Positive is downwards, since Shape turns the sign of the font's offset round.
    /// </summary>
    public float OffsetY;
}

/// <summary>A text with its glyphs chosen and measured, not yet broken into lines.</summary>
internal sealed class ShapedText
{
    private const char JOINER = '\u200D';

    /// <summary>
    /// Reused by the calls on one thread and made in Shape, as a field initializer would run on one
    /// thread only.
    /// </summary>
    [ThreadStatic]
    private static Buffer? t_buffer;

    private readonly FontLibrary _fonts;
    private readonly List<TextRun> _runs = [];
    private readonly List<TextGlyph> _glyphs = [];

    public ShapedText(Markup markup, FontLibrary fonts, FontFace face)
    {
        (Markup, _fonts, MainFace) = (markup, fonts, face);
        Advances = new float[markup.Text.Length];
        var levels = FindLevels(markup.Text);
        for (var i = 0; i < markup.Styles.Count; i++)
        {
            var end = i + 1 < markup.Styles.Count ? markup.Styles[i + 1].Start : markup.Text.Length;
            Split(markup.Styles[i].Start, end, markup.Styles[i].Style, levels);
        }
    }

    public Markup Markup { get; }

    public string Text => Markup.Text;

    public FontFace MainFace { get; }

    public ReadOnlySpan<TextRun> Runs => CollectionsMarshal.AsSpan(_runs);

    /// <summary>The glyphs of all runs, each run's from left to right.</summary>
    public ReadOnlySpan<TextGlyph> Glyphs => CollectionsMarshal.AsSpan(_glyphs);

    /// <summary>Width of what begins at each letter; 0 inside a glyph that stands for several.</summary>
    public float[] Advances { get; }

    /// <summary>
    /// A glyph's whole width lies on its first letter: for a glyph of width 12 over three letters,
    /// the first alone gives 12 and the other two give 0. An empty range gives 0.
    /// </summary>
    public float WidthOf(int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++) width += Advances[i];
        return width;
    }

    /// <summary>The width of a sign that the text itself doesn't have.</summary>
    public float WidthOfEnding(string ending, float size)
    {
        using var font = new SKFont(MainFace.Typeface, size);
        return font.MeasureText(ending);
    }

    /// <summary>
    /// Null means that nothing is read from right to left, which Split takes as level 0. Otherwise
    /// each paragraph gets its levels on its own, and the line feeds between them keep 0.
    /// </summary>
    private static byte[]? FindLevels(string text)
    {
        if (!Bidi.HasRightToLeft(text)) return null;

        var levels = new byte[text.Length];
        for (var start = 0; start < text.Length;)
        {
            var end = text.IndexOf('\n', start);
            if (end < 0) end = text.Length;
            Bidi.FindLevels(text.AsSpan(start, end - start), levels.AsSpan(start, end - start));
            start = end + 1;
        }

        return levels;
    }

    /// <summary>Parts a stretch of one style wherever the font or the reading direction changes.</summary>
    private void Split(int start, int end, TextStyle style, byte[]? levels)
    {
        var main = _fonts.Find(style.Font, style.Weight) ?? MainFace;
        var unwanted = _fonts.GetUnwanted(main);
        var face = main;
        var runStart = start;
        for (var i = start; i < end;)
        {
            var letter = Text[i];
            var length = 1;
            var isBreak = letter is '\n' or Markup.SPRITE;
            var next = face;
            // A letter that continues the one before it keeps its font, so that an accent or a
            // joined emoji isn't parted by a font change.
            if (!isBreak && !Continues(i, runStart))
            {
                Rune.DecodeFromUtf16(Text.AsSpan(i, end - i), out var rune, out length);
                var wantsEmoji = rune.Value >= 0x1F000 || (i + length < Text.Length && Text[i + length] == Emoji.VARIATION);
                var isInMain = letter < 0x250 && !wantsEmoji && !unwanted.Contains(letter);
                next = isInMain ? main : _fonts.FindFor(rune.Value, main, style.Weight, wantsEmoji);
            }

            var isNewLevel = levels is not null && i > runStart && levels[i] != levels[i - 1];
            // The run up to here is shaped with the old face before the next one takes over: when
            // "ab" is followed by an emoji from another font, 0 to 2 is shaped on reaching the
            // emoji.
            if (i > runStart && (isBreak || isNewLevel || next != face))
            {
                Shape(runStart, i, style, face, levels?[runStart] ?? 0);
                runStart = i;
            }

            face = next;
            if (isBreak)
            {
                // A picture gets a run of its own, a line feed none; either way the next run
                // begins behind it.
                if (letter == Markup.SPRITE) AddSprite(i, style, main, levels?[i] ?? 0);
                runStart = i + 1;
            }

            i += length;
        }

        if (end > runStart) Shape(runStart, end, style, face, levels?[runStart] ?? 0);
    }

    /// <summary>Marks, joiners and skin tones belong to the letter before them, and so does what a joiner ties to it.</summary>
    private bool Continues(int index, int runStart)
    {
        if (index == runStart) return false;

        var letter = Text[index];
        if (letter is JOINER or Emoji.VARIATION or Emoji.KEYCAP || Text[index - 1] == JOINER) return true;
        if (letter == '\uD83C' && index + 1 < Text.Length && Text[index + 1] is >= '\uDFFB' and <= '\uDFFF') return true;
        // Reached on its own when its high half was a continuation, as that moves on by one letter
        // only.
        if (char.IsLowSurrogate(letter)) return true;
        return letter >= 0x300 && char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
    }

    private void AddSprite(int index, TextStyle style, FontFace face, byte level)
    {
        var glyph = Markup.Sprites.Find(sprite => sprite.Position == index).Glyph;
        // A SPRITE letter typed in the source has no picture; it gets no run and keeps the width
        // 0.
        if (glyph is null) return;

        var aspect = glyph.Sprite is { } sprite ? sprite.Region.Width / sprite.Region.Height : 1f;
        // At size 40 and scale 1.15, a region of 64 by 32 takes 92.
        Advances[index] = style.Size * glyph.Scale * aspect;
        _runs.Add(new TextRun(index, index + 1, style, face, level, _glyphs.Count, 0, glyph));
    }

    private void Shape(int start, int end, TextStyle style, FontFace face, byte level)
    {
        var buffer = t_buffer ??= new Buffer();
        buffer.ClearContents();
        // Passing the whole text with a range, rather than a slice, makes the clusters indexes
        // into Text.
        buffer.AddUtf16(Text.AsSpan(), start, end - start);
        buffer.GuessSegmentProperties();
        // Set after the guess, which would otherwise take the direction from the script of the
        // letters instead of the level.
        buffer.Direction = (level & 1) == 1 ? Direction.RightToLeft : Direction.LeftToRight;
        face.Shaper.Shape(buffer);

        var first = _glyphs.Count;
        var scale = style.Size * face.Scale / FontFace.UNITS;
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
        {
            var cluster = (int)infos[i].Cluster;

            // Some fonts draw a "V" so close to the word before it that the space is gone.
            var width = Text[cluster] == ' ' ? face.Shaper.GetHorizontalGlyphAdvance(infos[i].Codepoint) : positions[i].XAdvance;
            var advance = width * scale;
            _glyphs.Add(new TextGlyph
            {
                Id = (ushort)infos[i].Codepoint, Cluster = cluster, Advance = advance,
                OffsetX = positions[i].XOffset * scale, OffsetY = -positions[i].YOffset * scale,
            });
            // Adds up because several glyphs can share a cluster, such as a letter and its accent.
            // Letters without a glyph of their own stay 0, by which TextLayout knows that they
            // share the one before.
            Advances[cluster] += advance;
        }

        _runs.Add(new TextRun(start, end, style, face, level, first, infos.Length, null));
    }
}
