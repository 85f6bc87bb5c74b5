/*
 * Paints a finished layout onto a Skia canvas in back-to-front order. Draw and DrawShadow both go
 * through the private Draw, which walks the shown lines and their pieces; DrawOutline walks them
 * itself with paints of its own. All of them end in DrawPiece, which picks between a line ending,
 * a picture and glyphs. One paint travels down the calls: its blur, stroke or filters hold for the
 * whole walk, while its colour is overwritten on the way, so each step has to set it before
 * drawing.
 */
using SkiaSharp;

namespace Engine.UI;

/// <summary>Draws a laid out text: its marks, glyphs, inline pictures and strokes, and the shadow below them.</summary>
internal readonly struct TextPainter(TextLayout layout)
{
    /// <summary>
    /// Skew per unit of height. Canvas y grows downwards, so a negative value leans tops to the
    /// right: 10 above the baseline moves 2 sideways.
    /// </summary>
    private const float SLANT = -0.2f;

    // For a font size of 1.
    private const float STROKE = 0.06f;
    private const float UNDERLINE_DEPTH = 0.1f;
    /// <summary>
    /// Height of a picture's centre above the baseline.
    /// </summary>
    private const float SPRITE_MIDDLE = 0.36f;

    /// <summary>Half as much light as white gives.</summary>
    private const float LIGHT = 0.5f;

    private static readonly Color DARK_LINE = Color.Parse("#1E1533"), LIGHT_LINE = Color.Parse("#F6F2FB");

    /// <param name="canvas">Its origin is the upper left corner of the rectangle.</param>
    /// <param name="color">For text without a colour of its own.</param>
    /// <param name="tint">Multiplied with all colours.</param>
    public void Draw(SKCanvas canvas, Color color, Color tint)
    {
        using var paint = new SKPaint { IsAntialias = true };
        Draw(canvas, paint, color, tint);
    }

    /// <summary>Draws what the letters throw on the picture behind them.</summary>
    public void DrawShadow(SKCanvas canvas, Shadow shadow, float alpha)
    {
        // Without a blur the filter is null, and the shadow gets sharp edges.
        using var blur = shadow.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2f) : null;
        using var paint = new SKPaint { IsAntialias = true, MaskFilter = blur };
        canvas.Save();
        canvas.Translate(shadow.X, shadow.Y);

        // White is neutral when multiplied, so text without a colour of its own comes out in
        // exactly the shadow's colour.
        Draw(canvas, paint, Color.WHITE, shadow.Color.WithAlpha(shadow.Color.A * alpha), isShadow: true);
        canvas.Restore();
    }

    /// <summary>Draws a line of this thickness all around the letters: dark around light ones, light around dark ones.</summary>
    public void DrawOutline(SKCanvas canvas, float thickness, Color color, float alpha)
    {
        // Weighs the channels by how bright they look: pure green gives 0.59 and gets the dark
        // line, pure red gives 0.3 and gets the light one.
        var line = color.R * 0.3f + color.G * 0.59f + color.B * 0.11f > LIGHT ? DARK_LINE : LIGHT_LINE;
        // A stroke straddles the edge it follows, so double width leaves the wanted thickness
        // outside.
        using var letters = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = thickness * 2, StrokeJoin = SKStrokeJoin.Round,
        };
        // Emoji are pictures, which have no edge to draw along.
        using var widened = SKImageFilter.CreateDilate(thickness, thickness);
        // SrcIn keeps the picture's alpha and replaces its colours, which turns an emoji into a
        // flat silhouette.
        using var filled = SKColorFilter.CreateBlendMode(line, SKBlendMode.SrcIn);
        using var emoji = new SKPaint { IsAntialias = true, ImageFilter = widened, ColorFilter = filled };
        using var all = new SKPaint { Color = Color.WHITE.WithAlpha(alpha) };
        // The layer fades everything once, on Restore. Fading each stroke instead would show where
        // neighbours overlap: two at 0.5 add up to 0.75.
        canvas.SaveLayer(all);
        foreach (var placed in layout.Lines.Where(layout.IsShown))
        foreach (var piece in layout.PiecesOf(placed))
        {
            if (piece.Run.Sprite is null) DrawPiece(canvas, piece.Run.Face is { IsEmoji: true } ? emoji : letters, placed, piece, Color.WHITE, line);
        }

        canvas.Restore();
    }

    private void Draw(SKCanvas canvas, SKPaint paint, Color color, Color tint, bool isShadow = false)
    {
        foreach (var line in layout.Lines)
        {
            if (!layout.IsShown(line)) continue;

            foreach (var piece in layout.PiecesOf(line))
            {
                // Pictures would show twice.
                if (!isShadow || piece.Run is { Sprite: null, Face: not { IsEmoji: true } })
                    DrawPiece(canvas, paint, line, piece, color, tint);
            }
        }
    }

    private void DrawPiece(SKCanvas canvas, SKPaint paint, PlacedLine line, LinePiece piece, Color color, Color tint)
    {
        if (piece.IsEnding)
        {
            // The ending takes the colour of the last letter in the line's span; Max keeps the
            // index valid when the span ends at 0.
            paint.Color = (layout.StyleAt(Math.Max(line.Span.End - 1, 0)).Color ?? color) * tint;
            DrawEnding(canvas, paint, line, piece.X);
            return;
        }

        var (run, style) = (piece.Run, piece.Run.Style);
        var width = layout.Shaped.WidthOf(piece.Start, piece.End);
        if (style.Mark.A > 0)
        {
            // The mark comes first so that the letters lie on top, and it fills the height of the
            // line, whatever the size of the piece.
            paint.Color = style.Mark * tint;
            canvas.DrawRect(SKRect.Create(piece.X, line.Top, width, line.Bottom - line.Top), paint);
        }

        paint.Color = (style.Color ?? color) * tint;
        if (run.Sprite is { } sprite)
        {
            // With size 20 and scale 1 the top lies 17.2 above the baseline and the bottom 2.8
            // below it.
            var top = line.Baseline - style.Size * (SPRITE_MIDDLE + sprite.Scale / 2f);
            DrawSprite(canvas, paint, sprite, SKRect.Create(piece.X, top, width, style.Size * sprite.Scale), tint);
            return;
        }

        DrawGlyphs(canvas, paint, line, piece);
        // Both strokes reuse the letters' paint and so their colour. At size 20 the underline
        // starts 2 below the baseline and is 1.2 thick.
        if (style.IsUnderlined)
            canvas.DrawRect(SKRect.Create(piece.X, line.Baseline + style.Size * UNDERLINE_DEPTH, width, style.Size * STROKE), paint);
        if (style.IsStruck)
            canvas.DrawRect(SKRect.Create(piece.X, line.Baseline - style.Size * run.Face.StrikeHeight, width, style.Size * STROKE), paint);
    }

    private void DrawEnding(SKCanvas canvas, SKPaint paint, PlacedLine line, float x)
    {
        using var font = new SKFont(layout.Shaped.MainFace.Typeface, layout.StyleAt(line.Span.Start).Size) { Subpixel = true };
        canvas.DrawText(line.Ending, x, line.Baseline, SKTextAlign.Left, font, paint);
    }

    private void DrawGlyphs(SKCanvas canvas, SKPaint paint, PlacedLine line, LinePiece piece)
    {
        var run = piece.Run;
        var glyphs = GlyphsOf(piece);
        if (glyphs.Length == 0) return;

        using var font = new SKFont(run.Face.Typeface, run.DrawnSize)
        {
            Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None,
            SkewX = run.Style.IsSlanted ? SLANT : 0,
        };
        using var builder = new SKTextBlobBuilder();
        var buffer = builder.AllocatePositionedRun(font, glyphs.Length);
        // Ids and points are parallel views of the builder's memory; both must be full before
        // Build.
        var ids = buffer.Glyphs;
        var points = buffer.Positions;
        var (x, at) = (piece.X, 0);
        foreach (var glyph in glyphs)
        {
            ids[at] = glyph.Id;
            // Offsets move this glyph alone, the advance moves all that follow. Points are already
            // canvas positions, hence the blob is drawn at 0, 0.
            points[at++] = new SKPoint(x + glyph.OffsetX, line.Baseline + glyph.OffsetY);
            x += glyph.Advance + (layout.Shaped.Text[glyph.Cluster] == ' ' ? line.SpaceWidening : 0);
        }

        using var blob = builder.Build();
        if (blob is not null) canvas.DrawText(blob, 0, 0, paint);
    }

    /// <summary>The glyphs of a piece; they stand in reading order, or against it in text that runs to the left.</summary>
    private ReadOnlySpan<TextGlyph> GlyphsOf(LinePiece piece)
    {
        var glyphs = layout.Shaped.Glyphs.Slice(piece.Run.FirstGlyph, piece.Run.GlyphCount);
        var isRightToLeft = piece.Run.IsRightToLeft;
        // Right to left, the bounds swap: for clusters 5 4 3 2 1 0 and letters 1 up to 4, the
        // range is 2..5, which holds 3 2 1.
        var from = CountBefore(glyphs, isRightToLeft ? piece.End : piece.Start, isRightToLeft);
        var to = CountBefore(glyphs, isRightToLeft ? piece.Start : piece.End, isRightToLeft);
        return glyphs[from..to];
    }

    /// <summary>
    /// Binary search, so clusters must be sorted in the given direction. Ascending it counts those
    /// below the letter, descending those at or above it; equal clusters stay together.
    /// </summary>
    private static int CountBefore(ReadOnlySpan<TextGlyph> glyphs, int letter, bool isDescending)
    {
        var (low, high) = (0, glyphs.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (isDescending ? glyphs[middle].Cluster >= letter : glyphs[middle].Cluster < letter) low = middle + 1;
            else high = middle;
        }

        return low;
    }

    private static void DrawSprite(SKCanvas canvas, SKPaint paint, SpriteGlyph glyph, SKRect area, Color tint)
    {
        if (glyph.Sprite is { } sprite && sprite.Texture is { IsDestroyed: false } texture)
        {
            var region = sprite.Region;
            // A picture keeps its own colours and takes only the tint's alpha.
            paint.Color = Color.WHITE.WithAlpha(tint.A);
            // Regions count y from the bottom, images from the top: in a texture 256 high, a YMax
            // of 74 gives top 182.
            canvas.DrawImage(texture.Image, SKRect.Create(region.X, texture.Height - region.YMax, region.Width, region.Height), area,
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
            return;
        }

        // Otherwise the icon keeps the text colour that DrawPiece has put on the paint.
        if (glyph.Color is { } own) paint.Color = own * tint;
        IconLibrary.Current.Draw(canvas, glyph.Symbol, area, paint);
    }
}
