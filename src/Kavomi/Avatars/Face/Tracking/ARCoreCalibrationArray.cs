using System.Text;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>One measurement with the inputs at which it was taken.</summary>
public record struct ValueRange(float value, float x, float y, bool measured);

/// <summary>The line that fits one row.</summary>
public record struct TrendInfo(float rsquared, float yintercept, float slope);

/// <summary>A square grid of measurements over two inputs of the same range, for those who tune the face tracking.</summary>
public sealed class ARCoreCalibrationArray
{
    private const int DEFAULT_SIZE = 41;

    /// <summary>A hole is told by its first cells; the rest of a row may never have been reached.</summary>
    private const int TOLD_HOLES = 3;

    // The first index comes from the x input.
    private readonly ValueRange[,] _cells;
    private readonly TrendInfo[] _trends;
    private float _min;
    private float _max;
    private float _range;
    private bool _useInterpolation = true;

    public ARCoreCalibrationArray(float min, float max, int numValues = DEFAULT_SIZE)
    {
        ArrayMaxValues = numValues;
        _cells = new ValueRange[numValues, numValues];
        _trends = new TrendInfo[numValues];
        SetMappingRange(min, max);
    }

    /// <summary>Cells on each side.</summary>
    public int ArrayMaxValues { get; }

    /// <summary>Fits a line by least squares. Points that allow none give values that are not numbers.</summary>
    public static void LinearRegression(ReadOnlySpan<float> xVals, ReadOnlySpan<float> yVals, int inclusiveStart, int exclusiveEnd,
        out float rsquared, out float yintercept, out float slope)
    {
        var (sumX, sumY, sumXY, sumXX, sumYY) = (0f, 0f, 0f, 0f, 0f);
        for (var i = inclusiveStart; i < exclusiveEnd; i++)
        {
            var (x, y) = (xVals[i], yVals[i]);
            sumX += x;
            sumY += y;
            sumXY += x * y;
            sumXX += x * x;
            sumYY += y * y;
        }

        var count = (float)(exclusiveEnd - inclusiveStart);
        var r = (count * sumXY - sumY * sumX) / MathF.Sqrt((count * sumYY - sumY * sumY) * (count * sumXX - sumX * sumX));
        rsquared = r * r;
        slope = (sumXY - sumY * sumX / count) / (sumXX - sumX * sumX / count);
        yintercept = sumY / count - sumX / count * slope;
    }

    /// <summary>The cells keep what they hold.</summary>
    public void SetMappingRange(float min, float max) => (_min, _max, _range) = (min, max, max - min);

    public void UseIntepolation(bool use) => _useInterpolation = use;

    public int GetIndex(float input) => (int)MathF.Floor((input - _min) / _range * (ArrayMaxValues - 1));

    public void SetValue(float inputX, float inputY, float value, bool isMeasured)
    {
        if (inputX > _max || inputY > _max || inputX < _min) return;
        if (TryFind(inputX, inputY, out var x, out var y)) _cells[x, y] = new(value, inputX, inputY, isMeasured);
    }

    public float GetValue(float inputX, float inputY) => Read(inputX, inputY).value;

    /// <summary>The y input at which the cell's value was stored.</summary>
    public float GetYthisIndex(float inputX, float inputY) => Read(inputX, inputY).y;

    public bool IsMeasured(float inputX, float inputY) => Read(inputX, inputY).measured;

    /// <summary>The value between two cells of a row. On request the cell keeps the greatest or smallest value that it was given.</summary>
    public float GetValueInterpolation(float inputX, float inputY, float inputValue, bool writeToCalibration, bool isMax)
    {
        if (!TryFind(inputX, inputY, out var x, out var y)) return 0;

        var cell = _cells[x, y];
        var isExtreme = isMax ? inputValue > cell.value : inputValue < cell.value;
        var isEmpty = cell is { value: 0, measured: false };
        if (!writeToCalibration || !isExtreme && !isEmpty) return _useInterpolation ? Interpolate(x, y, inputY) : cell.value;

        _cells[x, y] = new(inputValue, inputX, inputY, true);
        return inputValue;
    }

    /// <summary>What the row's line says.</summary>
    public float GetLinearRegressionValue(float inputX, float inputY) =>
        TryFind(inputX, inputY, out var x, out _) ? _trends[x].yintercept + _trends[x].slope * inputY : 0;

    /// <summary>Fits a line to the positive values of each row and answers with the slopes; 0 for a row without any.</summary>
    public float[] CalculateTrendData(bool printLog, string context)
    {
        var (inputs, values, slopes) = (new float[ArrayMaxValues], new float[ArrayMaxValues], new float[ArrayMaxValues]);
        for (var x = 0; x < ArrayMaxValues; x++)
        {
            var count = 0;
            for (var y = 0; y < ArrayMaxValues; y++)
            {
                if (_cells[x, y].value > 0) (inputs[count], values[count++]) = (_cells[x, y].y, _cells[x, y].value);
            }

            if (count == 0) continue;

            LinearRegression(inputs, values, 0, count, out var rsquared, out var yintercept, out var slope);
            _trends[x] = new(rsquared, yintercept, slope);
            slopes[x] = slope;
        }

        if (printLog) PrintTrends(context);
        return slopes;
    }

    /// <summary>The lines of the rows stay.</summary>
    public void ResetCalibration() => Array.Clear(_cells);

    /// <summary>Writes the measured cells to the log as source code.</summary>
    public void PrintAllDataToLog(string context)
    {
        Log.Info($"public static float[] {context} = {{");
        foreach (var (value, x, y, measured) in _cells)
        {
            if (value != 0 && measured)
                Log.Info(FormattableString.Invariant($"{x}f, {y}f, {value}f, // {context} float inputX, float inputY, float value"));
        }

        Log.Info($"}}; // {context}");
    }

    /// <summary>Names up to three cells without a measurement behind each run of measured ones.</summary>
    public string GetDebugArrayHoles()
    {
        var text = new StringBuilder("holes: ");
        for (var x = 0; x < ArrayMaxValues; x++)
        {
            var left = 0;
            for (var y = 0; y < ArrayMaxValues; y++)
            {
                if (_cells[x, y].measured) left = TOLD_HOLES;
                else if (left-- > 0) text.Append($"({x} {y}),");
            }
        }

        return text.ToString();
    }

    /// <summary>Names the cells without a measurement around a place.</summary>
    public string GetLocalDebugArrayHoles(float inputX, float inputY, int squareRadius)
    {
        if (!TryFind(inputX, inputY, out var centerX, out var centerY)) return "";

        var text = new StringBuilder("holes: ");
        for (var x = Math.Max(centerX - squareRadius, 0); x < Math.Min(centerX + squareRadius, ArrayMaxValues); x++)
        {
            for (var y = Math.Max(centerY - squareRadius, 0); y < Math.Min(centerY + squareRadius, ArrayMaxValues); y++)
            {
                if (!_cells[x, y].measured) text.Append($"({x} {y}),");
            }
        }

        return text.ToString();
    }

    /// <summary>All measured cells, a line for each y index.</summary>
    public string GetDebugText(string context)
    {
        var text = new StringBuilder(context);
        for (var y = 0; y < ArrayMaxValues; y++)
        {
            for (var x = 0; x < ArrayMaxValues; x++)
            {
                var (lowestX, lowestY, cell) = (GetRangeFromIndex(x), GetRangeFromIndex(y), _cells[x, y]);
                if (cell.measured)
                    text.Append(FormattableString.Invariant($"[({x},{y}){lowestX:0.0},{lowestY:0.0}]: {cell.value:0.00000} | "));
            }

            text.Append('\n');
        }

        return text.ToString();
    }

    public void PrintDebug(string context) => Log.Info(GetDebugText(context));

    private ValueRange Read(float inputX, float inputY) => TryFind(inputX, inputY, out var x, out var y) ? _cells[x, y] : default;

    private bool TryFind(float inputX, float inputY, out int x, out int y)
    {
        (x, y) = (GetIndex(inputX), GetIndex(inputY));
        return x >= 0 && x < ArrayMaxValues && y >= 0 && y < ArrayMaxValues;
    }

    /// <summary>The lowest input of an index.</summary>
    private float GetRangeFromIndex(int index) => _min + _range * ((float)index / (ArrayMaxValues - 1));

    private float Interpolate(int x, int y, float inputY)
    {
        var cell = _cells[x, y];
        var neighbour = inputY < cell.y && y >= 1 ? _cells[x, y - 1]
            : inputY > cell.y && y < ArrayMaxValues - 1 ? _cells[x, y + 1]
            : default;
        if (neighbour.y == 0) return cell.value;

        return neighbour.value + (inputY - neighbour.y) * ((cell.value - neighbour.value) / (cell.y - neighbour.y));
    }

    private void PrintTrends(string context)
    {
        Log.Info($"TrendData {context}");
        for (var x = 0; x < ArrayMaxValues; x++)
        {
            Log.Info(FormattableString.Invariant($"_trendArray[{x}].slope = {_trends[x].slope}; "));
            Log.Info(FormattableString.Invariant($"_trendArray[{x}].yintercept = {_trends[x].yintercept}; "));
        }
    }
}
