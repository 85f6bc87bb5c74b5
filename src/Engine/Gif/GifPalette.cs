/*
 * Reduces the pixels of one frame to a limited set of colours and maps colours to indices in it.
 * Choose sums the pixels into coarse cells, splits boxes of cells, and averages each box into one
 * palette entry. Find then searches that palette once per cell and keeps the answer in _indices,
 * so Colors must not change after the first call.
 */
namespace Engine;

/// <summary>The colours that serve a picture best: the most crowded part of its colour space is halved until there are enough.</summary>
internal sealed class GifPalette
{
    private const int SIZE = 256;
    private const int BITS = 5;
    private const int CELLS = 1 << (3 * BITS);
    private const short UNKNOWN = -1;

    private readonly short[] _indices = new short[CELLS];
    private readonly int _count;

    private GifPalette(List<Color32> colors)
    {
        _count = colors.Count;
        colors.CopyTo(Colors);
        Array.Fill(_indices, UNKNOWN);
    }

    public Color32[] Colors { get; } = new Color32[SIZE];

    /// <summary>
    /// Needs at least one pixel, as a box without cells cannot be measured. A picture of few
    /// colours yields fewer than count. GifEncoder asks for 255, so Find never returns 255, its
    /// transparent index.
    /// </summary>
    public static GifPalette Choose(ReadOnlySpan<Color32> pixels, int count)
    {
        var cells = new Cell[CELLS];
        foreach (var pixel in pixels) cells[IndexOf(pixel)].Add(pixel);

        var boxes = new List<Box> { new([.. cells.Where(cell => cell.Count > 0)]) };
        while (boxes.Count < count)
        {
            var widest = boxes.MaxBy(box => box.Weight)!;
            // The heaviest box has no spread left, so no box can be split usefully.
            if (widest.Weight == 0) break;

            boxes.Remove(widest);
            boxes.AddRange(widest.Halve());
        }
        return new([.. boxes.Select(box => box.Average)]);
    }

    /// <summary>
    /// Colours of one cell share the answer found for the first of them.
    /// </summary>
    public byte Find(Color32 color)
    {
        ref var index = ref _indices[IndexOf(color)];
        if (index == UNKNOWN) index = FindNearest(color);
        return (byte)index;
    }

    /// <summary>
    /// Keeps the top five bits of each channel: (255, 128, 8) gives 31, 16 and 1, so 31 * 1024 + 16
    /// * 32 + 1 = 32257.
    /// </summary>
    private static int IndexOf(Color32 color) =>
        (color.R >> (8 - BITS) << (2 * BITS)) | (color.G >> (8 - BITS) << BITS) | (color.B >> (8 - BITS));

    private short FindNearest(Color32 color)
    {
        var (nearest, least) = (0, int.MaxValue);
        for (var i = 0; i < _count; i++)
        {
            var (r, g, b) = (Colors[i].R - color.R, Colors[i].G - color.G, Colors[i].B - color.B);
            var distance = 3 * r * r + 6 * g * g + b * b;
            if (distance < least) (nearest, least) = (i, distance);
        }
        return (short)nearest;
    }

    private struct Cell
    {
        private int _r, _g, _b;

        public int Count { get; private set; }

        public readonly Color32 Average => new((byte)(_r / Count), (byte)(_g / Count), (byte)(_b / Count));

        public void Add(Color32 color)
        {
            _r += color.R;
            _g += color.G;
            _b += color.B;
            Count++;
        }
    }

    private sealed class Box
    {
        private readonly Cell[] _cells;
        private readonly Func<Color32, byte> _widestChannel;

        public Box(Cell[] cells)
        {
            _cells = cells;
            Func<Color32, byte>[] channels = [color => color.R, color => color.G, color => color.B];
            _widestChannel = channels.MaxBy(Measure)!;
            // The root damps the pixel count: a spread of 40 over 100 pixels (400) outweighs a
            // spread of 3 over 10,000 (300).
            Weight = Measure(_widestChannel) * Math.Sqrt(cells.Sum(cell => cell.Count));
        }

        /// <summary>0 when all its colours are one.</summary>
        public double Weight { get; }

        public Color32 Average
        {
            get
            {
                var count = _cells.Sum(cell => (long)cell.Count);
                return new(Mean(color => color.R), Mean(color => color.G), Mean(color => color.B));

                byte Mean(Func<Color32, byte> channel) => (byte)(_cells.Sum(cell => (long)channel(cell.Average) * cell.Count) / count);
            }
        }

        public Box[] Halve()
        {
            var sorted = _cells.OrderBy(cell => _widestChannel(cell.Average)).ToArray();
            var half = sorted.Sum(cell => (long)cell.Count) / 2;
            var split = 0;
            // Ending at Length - 2 leaves neither part empty: counts 1, 1, 1, 5 give half = 4 and
            // split = 2, three cells against one.
            for (var passed = 0L; split < sorted.Length - 2 && passed + sorted[split].Count <= half; split++) passed += sorted[split].Count;
            return [new(sorted[..(split + 1)]), new(sorted[(split + 1)..])];
        }

        private int Measure(Func<Color32, byte> channel) =>
            _cells.Max(cell => channel(cell.Average)) - _cells.Min(cell => channel(cell.Average));
    }
}
