/*
 * Draws the backdrop of a generated picture straight onto the canvas it is given. PicturePainter
 * calls PaintSky first, then PaintGlow if something hangs in the sky, then PaintGround, and each
 * paints over what is there, so the order matters. Inside a method, too, far things come before
 * near ones. Coordinates are shares from 0 to 1, with 0 at the top left, and become pixels only
 * when drawn. The Random is shared with the caller and seeded from the text: one more or one fewer
 * draw from it changes everything random that follows.
 */
using SkiaSharp;

namespace LocalServer.Media;

/// <summary>
/// Paints the sky and the ground of a picture, in the colour and light that its words ask for. Places are shares of the picture.
/// </summary>
internal sealed class SceneryPainter(SKCanvas canvas, SKSize size, float hue, float light, Random random)
{
    /// <summary>
    /// Measured from the top, as all heights here: a smaller number is higher up.
    /// </summary>
    private const float HORIZON = 0.58f;

    private const float FLOOR = 0.7f;
    /// <summary>
    /// A little below the upper edge of the road, which PaintGround puts at 0.85, so that things in
    /// a city stand on the road and not in the houses.
    /// </summary>
    private const float STREET = 0.87f;
    /// <summary>
    /// Below this light the outdoor sky gets stars instead of clouds.
    /// </summary>
    private const float NIGHT = 0.35f;

    /// <summary>How high in the picture something can stand on this ground.</summary>
    public static float NearestToHorizon(GroundKind ground) => ground switch
    {
        GroundKind.Room or GroundKind.Stage => FLOOR + 0.01f,
        GroundKind.Skyline => STREET,
        _ => HORIZON + 0.05f,
    };

    public void PaintSky(bool isOutside)
    {
        // Towards the bottom the sky shifts by 30 degrees of hue and gets lighter: a light of 0.7
        // becomes 0.88, and 0.9 stops at 0.97. Indoors the same gradient serves as the wall.
        Fill(new SKRect(0, 0, 1, 1), Tone(hue, 70, light), Tone(hue + 30, 80, Math.Min(light + 0.18f, 0.97f)));
        if (!isOutside) return;

        // Each cloud has its own band, beginning at 0.1, 0.2, 0.3 and 0.4 and at most 0.04 lower,
        // so they spread out and stay above the horizon.
        if (light < NIGHT) PaintStars(40, HORIZON);
        else for (var cloud = 0; cloud < 4; cloud++) PaintCloud(random.NextSingle(), 0.1f + 0.1f * cloud + 0.04f * random.NextSingle());
    }

    /// <summary>Light around the sun or the moon.</summary>
    public void PaintGlow(SKPoint middle, float radius)
    {
        // The radius is a share of the width alone, which keeps the glow round when the picture
        // isn't square.
        var (x, y, reach) = (middle.X * size.Width, middle.Y * size.Height, radius * size.Width);
        using var shader = SKShader.CreateRadialGradient(
            new SKPoint(x, y), reach, [new SKColor(255, 244, 200, 190), new SKColor(255, 244, 200, 0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawCircle(x, y, reach, paint);
    }

    public void PaintGround(GroundKind ground)
    {
        switch (ground)
        {
            case GroundKind.Stars:
                PaintStars(110, 1);
                break;
            case GroundKind.Room:
                PaintFloor(Tone(28, 45, 0.3f + light * 0.35f));
                PaintWindow(new SKRect(0.3f, 0.13f, 0.7f, 0.4f));
                break;
            case GroundKind.Stage:
                PaintFloor(Tone(24, 50, 0.25f + light * 0.25f));
                PaintCurtains();
                break;
            case GroundKind.Sea:
                PaintSea();
                break;
            case GroundKind.Skyline:
                // The far row is lighter and has more, narrower houses; the near one covers part
                // of it. The road comes last and hides the feet of both, which end at 0.86.
                PaintHouses(11, top: 0.26f, brightness: 0.34f, hasWindows: false);
                PaintHouses(7, top: 0.38f, brightness: 0.2f, hasWindows: true);
                Fill(new SKRect(0, 0.85f, 1, 1), Tone(230, 10, 0.3f), Tone(230, 12, 0.2f));
                // Five lane marks, beginning at 0.03, 0.24, 0.45, 0.66 and 0.87.
                for (var mark = 0.03f; mark < 1; mark += 0.21f)
                    Fill(new SKRect(mark, 0.925f, mark + 0.1f, 0.932f), SKColors.White, SKColors.White);
                break;
            case GroundKind.Peaks:
                // The second range stands lower, is less high and darker: foot 0.68, height 0.22
                // and brightness 0.5 against 0.58, 0.3 and 0.62. Only the two nearest rows of
                // hills follow, so the peaks stay visible.
                for (var row = 0; row < 2; row++) PaintPeaks(HORIZON + 0.1f * row, 0.3f - 0.08f * row, 0.62f - 0.12f * row);
                PaintHills(from: 2);
                break;
            default:
                PaintHills(from: 0);
                break;
        }
    }

    /// <summary>
    /// Saturation is a percentage but light a share, which is clamped and scaled here. Hues may run
    /// over, as callers add to them: 350 + 30 becomes 20. Below -360 the result would be negative.
    /// </summary>
    private static SKColor Tone(float hue, float saturation, float light) =>
        SKColor.FromHsl((hue + 360) % 360, saturation, Math.Clamp(light, 0, 1) * 100);

    private void PaintStars(int count, float bottom)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var star = 0; star < count; star++)
        {
            paint.Color = SKColors.White.WithAlpha((byte)random.Next(90, 230));
            var (x, y, radius) = (random.NextSingle(), bottom * random.NextSingle(), 0.002f + 0.004f * random.NextSingle());
            canvas.DrawCircle(x * size.Width, y * size.Height, radius * size.Width, paint);
        }
    }

    private void PaintCloud(float x, float y)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(105) };
        // All parts go into one path, because the white is translucent and separate shapes would
        // show brighter where they overlap.
        using var cloud = new SKPathBuilder();
        var puff = size.Width * (0.04f + 0.03f * random.NextSingle());
        for (var part = -2; part <= 2; part++)
        {
            // The radii are 0.7, 1, 1.3, 1 and 0.7 puffs. Each centre lies one radius above y, so
            // the circles share a flat base.
            var radius = puff * (1.3f - 0.3f * Math.Abs(part));
            cloud.AddCircle(x * size.Width + part * puff, y * size.Height - radius, radius);
        }

        // Fills the notches between the circles along the base, from the centre of the first to
        // that of the last.
        cloud.AddRect(new SKRect(x * size.Width - 2 * puff, y * size.Height - puff, x * size.Width + 2 * puff, y * size.Height));
        using var path = cloud.Detach();
        canvas.DrawPath(path, paint);
    }

    private void PaintHills(int from)
    {
        for (var row = from; row < 4; row++)
        {
            // Rows begin at 0.58, 0.69, 0.8 and 0.91. Each shape reaches down to the bottom edge,
            // so a nearer row covers the one behind it.
            var top = HORIZON + row * 0.11f;
            using var line = new SKPathBuilder();
            line.MoveTo(0, size.Height);
            line.LineTo(0, size.Height * top);
            for (var hill = 0; hill < 3; hill++)
            {
                // Each hill takes a third of the width and starts where the last one ended, which
                // keeps the ridge unbroken. The control point lies above the ridge and pulls the
                // curve up.
                line.QuadTo(
                    size.Width * (hill + 0.5f) / 3, size.Height * (top - 0.05f * (1 + random.NextSingle())),
                    size.Width * (hill + 1) / 3, size.Height * (top + 0.012f * random.NextSingle()));
            }

            line.LineTo(size.Width, size.Height);
            line.Close();
            using var path = line.Detach();
            // Nearer rows are darker: with a light of 0.7 the first has 0.52 and the last 0.355.
            var brightness = 0.24f + light * 0.4f - row * 0.055f;
            Fill(path, Tone(95 + row * 14, 48, brightness + 0.07f), Tone(110 + row * 14, 45, brightness - 0.1f), top - 0.05f, top + 0.16f);
        }
    }

    /// <summary>Each with snow on its top and a side in the shade.</summary>
    private void PaintPeaks(float foot, float height, float brightness)
    {
        for (var peak = 0; peak < 4; peak++)
        {
            // One peak in each quarter of the width. Neighbours are less than 0.4 apart and each
            // is at least 0.2 wide to either side, so their feet meet without a gap.
            var (x, half) = ((peak + 0.2f + 0.6f * random.NextSingle()) / 4, 0.2f + 0.06f * random.NextSingle());
            var top = foot - height * (0.7f + 0.3f * random.NextSingle());
            var snow = top + (foot - top) * 0.3f;
            var rock = Tone(hue + 20, 16, brightness * (0.45f + light * 0.6f));
            FillTriangle(new(x, top), new(x - half, foot), new(x + half, foot), rock);
            // Translucent black over the right part darkens the rock without a second colour; the
            // snow comes after it and stays bright.
            FillTriangle(new(x, top), new(x + half * 0.12f, foot), new(x + half, foot), SKColors.Black.WithAlpha(36));
            // The snow line lies 0.3 of the way down, where the peak is 0.3 of its half width to
            // either side, so the corners of the cap lie exactly on the slopes.
            FillTriangle(new(x, top), new(x - half * 0.3f, snow), new(x + half * 0.3f, snow), Tone(215, 40, 0.55f + light * 0.5f));
        }

        Fill(new SKRect(0, foot, 1, 1), Tone(110, 40, 0.2f + light * 0.35f), Tone(110, 40, 0.2f + light * 0.3f));
    }

    private void PaintSea()
    {
        Fill(new SKRect(0, HORIZON, 1, 1), Tone(205, 70, 0.22f + light * 0.3f), Tone(180, 60, 0.35f + light * 0.35f));
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(80), StrokeWidth = size.Height * 0.003f };
        for (var wave = 0; wave < 26; wave++)
        {
            // Nearness sets both the height and the length of a wave: those by the horizon are
            // 0.03 of the width long, the nearest almost 0.11.
            var (nearness, x) = (random.NextSingle(), random.NextSingle() * size.Width);
            var y = size.Height * (HORIZON + 0.01f + 0.2f * nearness);
            canvas.DrawLine(x, y, x + size.Width * (0.03f + 0.08f * nearness), y, paint);
        }

        using var shore = new SKPathBuilder();
        shore.MoveTo(0, size.Height * 0.81f);
        shore.CubicTo(size.Width * 0.3f, size.Height * 0.76f, size.Width * 0.6f, size.Height * 0.84f, size.Width, size.Height * 0.78f);
        shore.LineTo(size.Width, size.Height);
        shore.LineTo(0, size.Height);
        shore.Close();
        using var path = shore.Detach();
        using var foam = new SKPaint
        {
            IsAntialias = true, Color = SKColors.White.WithAlpha(170), IsStroke = true, StrokeWidth = size.Height * 0.012f,
        };
        // The stroke is centred on the edge of the beach and the sand is painted over its inner
        // half, which leaves foam on the water's side only. In the other order it would lie on the
        // sand as well.
        canvas.DrawPath(path, foam);
        Fill(path, Tone(42, 75, 0.4f + light * 0.42f), Tone(34, 60, 0.3f + light * 0.4f), 0.78f, 1);
    }

    private void PaintHouses(int count, float top, float brightness, bool hasWindows)
    {
        var width = 1f / count;
        for (var house = 0; house < count; house++)
        {
            var roof = top + 0.2f * random.NextSingle();
            var wall = brightness + light * 0.3f + 0.05f * random.NextSingle();
            // Each house is 2% wider than its share, so that no sky shines through between
            // neighbours.
            Fill(
                new SKRect(house * width, roof, (house + 1.02f) * width, 0.86f), Tone(hue + 15, 30, wall), Tone(hue + 35, 35, wall + 0.1f));
            if (!hasWindows) continue;

            for (var row = roof + 0.02f; row < 0.82f; row += 0.035f)
            {
                for (var column = 0; column < 3; column++)
                {
                    // Three windows of 0.16 of the house begin at 0.16, 0.42 and 0.68, which
                    // leaves 0.16 free on both sides.
                    var left = (house + 0.16f + column * 0.26f) * width;
                    // About two windows in three are lit; the others are a darker shade of the
                    // wall.
                    var pane = random.Next(3) > 0 ? Tone(46, 95, 0.74f) : Tone(hue + 15, 30, wall - 0.08f);
                    Fill(new SKRect(left, row, left + width * 0.16f, row + 0.018f), pane, pane);
                }
            }
        }
    }

    /// <summary>Boards that run towards the viewer, and a round carpet on them.</summary>
    private void PaintFloor(SKColor wood)
    {
        // ToHsl gives brightness as a percentage while Tone wants a share, hence the division by
        // 100; saturation is a percentage in both.
        wood.ToHsl(out var woodHue, out var saturation, out var brightness);
        Fill(new SKRect(0, FLOOR, 1, 1), wood, Tone(woodHue, saturation, brightness / 100 + 0.1f));
        using var gap = new SKPaint { IsAntialias = true, Color = SKColors.Black.WithAlpha(40), StrokeWidth = size.Width * 0.004f };
        // The gaps are 0.09 apart at the wall and 0.2 at the bottom edge, spreading from the
        // middle, which makes the floor look deep.
        for (var board = -6; board <= 6; board++)
            canvas.DrawLine(size.Width * (0.5f + board * 0.09f), size.Height * FLOOR, size.Width * (0.5f + board * 0.2f), size.Height, gap);
        Fill(new SKRect(0, FLOOR - 0.018f, 1, FLOOR), Tone(hue, 30, 0.95f), Tone(hue, 30, 0.8f));
        using var carpet = new SKPaint { IsAntialias = true, Color = Tone(hue + 150, 45, 0.62f) };
        canvas.DrawOval(size.Width * 0.5f, size.Height * 0.87f, size.Width * 0.4f, size.Height * 0.065f, carpet);
        carpet.Color = Tone(hue + 150, 50, 0.74f);
        canvas.DrawOval(size.Width * 0.5f, size.Height * 0.87f, size.Width * 0.32f, size.Height * 0.05f, carpet);
    }

    private void PaintWindow(SKRect frame)
    {
        // The whole frame is filled first, and the four panes laid on it leave its bars showing.
        Fill(frame, SKColors.White, Tone(hue, 30, 0.9f));
        var (middle, bar) = (new SKPoint(frame.MidX, frame.MidY), 0.018f);
        foreach (var (left, right) in new[] { (frame.Left + bar, middle.X - bar / 2), (middle.X + bar / 2, frame.Right - bar) })
        {
            // The upper pane ends in the colour that the lower one begins with, so the sky runs on
            // behind the bar.
            Fill(new SKRect(left, frame.Top + bar / 2, right, middle.Y - bar / 4), Tone(210, 75, 0.7f), Tone(200, 75, 0.8f));
            Fill(new SKRect(left, middle.Y + bar / 4, right, frame.Bottom - bar / 2), Tone(200, 75, 0.8f), Tone(190, 70, 0.88f));
        }
    }

    private void PaintCurtains()
    {
        const int FOLDS = 5;
        for (var fold = 0; fold < FOLDS; fold++)
        {
            var (left, right) = (fold * 0.045f, (fold + 1) * 0.045f);
            var (bright, dark) = (Tone(350, 70, 0.5f - fold % 2 * 0.1f), Tone(345, 75, 0.32f - fold % 2 * 0.06f));
            // Reaches 0.03 below the edge of the floor, so it has to be painted after PaintFloor.
            // Five folds cover 0.225 of the width, and the next line mirrors them on the right.
            Fill(new SKRect(left, 0, right, FLOOR + 0.03f), bright, dark);
            Fill(new SKRect(1 - right, 0, 1 - left, FLOOR + 0.03f), bright, dark);
        }

        using var cloth = new SKPaint { IsAntialias = true, Color = Tone(350, 70, 0.42f) };
        // The ovals are centred on the top edge, so only their lower halves show. Each reaches
        // 0.14 to either side with centres 0.25 apart, so they overlap.
        for (var swag = 0.125f; swag < 1; swag += 0.25f)
            canvas.DrawOval(size.Width * swag, 0, size.Width * 0.14f, size.Height * 0.09f, cloth);
    }

    private void FillTriangle(SKPoint first, SKPoint second, SKPoint third, SKColor colour)
    {
        using var triangle = new SKPathBuilder();
        triangle.MoveTo(first.X * size.Width, first.Y * size.Height);
        triangle.LineTo(second.X * size.Width, second.Y * size.Height);
        triangle.LineTo(third.X * size.Width, third.Y * size.Height);
        triangle.Close();
        using var path = triangle.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// The gradient runs over the height of the area itself; the same colour twice gives a plain
    /// one.
    /// </summary>
    private void Fill(SKRect area, SKColor top, SKColor bottom)
    {
        using var paint = MakeGradient(top, bottom, area.Top, area.Bottom);
        canvas.DrawRect(area.Left * size.Width, area.Top * size.Height, area.Width * size.Width, area.Height * size.Height, paint);
    }

    /// <summary>
    /// The path is already in pixels, whereas from and to are shares of the height; beyond them the
    /// end colours go on.
    /// </summary>
    private void Fill(SKPath path, SKColor top, SKColor bottom, float from, float to)
    {
        using var paint = MakeGradient(top, bottom, from, to);
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// The caller disposes of the paint. The shader can be released here because the paint holds
    /// its own reference to it.
    /// </summary>
    private SKPaint MakeGradient(SKColor top, SKColor bottom, float from, float to)
    {
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, from * size.Height), new SKPoint(0, to * size.Height), [top, bottom], SKShaderTileMode.Clamp);
        return new SKPaint { IsAntialias = true, Shader = shader };
    }
}
