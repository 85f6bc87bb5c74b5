/*
 * Smooths a stream of vectors, each component on its own but all with the same coefficients. The
 * constructor derives these from order, sample rate and cutoff; Init fills the history with a
 * first sample, and Apply then computes each output from the newest input and the stored inputs
 * and outputs. Apply doesn't ask whether Init has run: without it the history is zero and the
 * output climbs from there. Samples have to come at the rate given to the constructor, or the
 * cutoff shifts.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>A digital Butterworth low-pass filter of order 1 to 4, made by the bilinear transform.</summary>
public sealed class ButterworthFilter : ILowPassFilter
{
    /// <summary>
    /// Design treats every order above 3 as 4, so a higher limit needs its own case there;
    /// otherwise Step would read past the end of the coefficients.
    /// </summary>
    private const uint HIGHEST_ORDER = 4;
    private const double ROOT_2 = 1.4142135623730951;

    // The fourth-order polynomial is s⁴ + C1 s³ + C2 s² + C1 s + 1.
    private const double C1 = 2.613125929752753;
    /// <summary>
    /// The polynomial is the product of s² + 0.7654 s + 1 and s² + 1.8478 s + 1: C1 is the sum of
    /// the middle factors, C2 is 2 plus their product, 1.4142.
    /// </summary>
    private const double C2 = 3.414213562373095;

    private readonly int _order;
    private readonly int _vectorSize;
    private readonly double[] _feedForward;
    private readonly double[] _feedback;

    // One row for each sample, the newest first.
    private readonly double[,] _inputs;
    private readonly double[,] _outputs;
    private bool _isInitialized;

    /// <param name="fs">Samples a second.</param>
    /// <param name="fc">The cutoff frequency in hertz.</param>
    /// <param name="vectorSize">Components that are filtered side by side.</param>
    public ButterworthFilter(uint order, double fs, double fc, uint vectorSize)
    {
        // An order out of range is silently moved into it: 0 becomes 1, and 9 becomes 4.
        _order = (int)Math.Clamp(order, 1, HIGHEST_ORDER);
        _vectorSize = (int)vectorSize;
        _inputs = new double[_order + 1, _vectorSize];
        _outputs = new double[_order + 1, _vectorSize];
        (_feedForward, _feedback) = Design(_order, Math.Tan(fc * Math.PI / fs));
    }

    public bool IsInit() => _isInitialized;

    public bool Init(ReadOnlySpan<float> input)
    {
        if (input.Length != _vectorSize) return false;

        for (var component = 0; component < _vectorSize; component++)
        {
            // A constant input passes this filter unchanged, so a history full of the first sample
            // is its settled state, and the output starts at that sample without a swing.
            for (var age = 1; age <= _order; age++) _inputs[age, component] = _outputs[age, component] = input[component];
        }

        return _isInitialized = true;
    }

    public bool Apply(ReadOnlySpan<float> input, Span<float> output)
    {
        // On a wrong length neither the output nor the history is touched.
        if (output.Length != input.Length || input.Length != _vectorSize) return false;

        for (var component = 0; component < _vectorSize; component++) output[component] = Step(component, input[component]);
        return true;
    }

    /// <param name="k">The cutoff, warped as the bilinear transform warps frequencies.</param>
    private static (double[] FeedForward, double[] Feedback) Design(int order, double k)
    {
        // The cutoff must lie between 0 and half the sample rate, where the tangent grows without
        // bound. At 60 samples a second and 15 hertz k is 1, and order 1 becomes the mean of the
        // last two inputs: weights 0.5 and 0.5, feedback 0.
        var (k2, k3, k4) = (k * k, k * k * k, k * k * k * k);
        var (gain, feedForward, feedback) = order switch
        {
            1 => (k + 1, new[] { k, k }, new[] { k - 1 }),
            2 => (k2 + ROOT_2 * k + 1, [k2, 2 * k2, k2], [2 * k2 - 2, k2 - ROOT_2 * k + 1]),
            3 => (k3 + 2 * k2 + 2 * k + 1,
                [k3, 3 * k3, 3 * k3, k3],
                [3 * k3 + 2 * k2 - 2 * k - 3, 3 * k3 - 2 * k2 - 2 * k + 3, k3 - 2 * k2 + 2 * k - 1]),
            _ => (k4 + C1 * k3 + C2 * k2 + C1 * k + 1,
                [k4, 4 * k4, 6 * k4, 4 * k4, k4],
                new[]
                {
                    4 * k4 + 2 * C1 * k3 - 2 * C1 * k - 4,
                    6 * k4 - 2 * C2 * k2 + 6,
                    4 * k4 - 2 * C1 * k3 + 2 * C1 * k - 4,
                    k4 - C1 * k3 + C2 * k2 - C1 * k + 1,
                }),
        };
        // The leading 1 stands for the newest output, so that an index in either array is a
        // sample's age; Step begins its feedback at age 1.
        return ([.. feedForward.Select(value => value / gain)], [1, .. feedback.Select(value => value / gain)]);
    }

    private float Step(int component, float input)
    {
        _inputs[0, component] = input;
        var sum = _feedForward[0] * input;
        for (var age = 1; age <= _order; age++)
            sum += _feedForward[age] * _inputs[age, component] - _feedback[age] * _outputs[age, component];

        // Rounded before it is stored, so the feedback works with exactly the value the caller
        // gets.
        var output = (float)sum;
        _outputs[0, component] = output;
        // Moves from the oldest row down; the other way round, the newest sample would be copied
        // over the whole history.
        for (var age = _order; age >= 1; age--)
        {
            _inputs[age, component] = _inputs[age - 1, component];
            _outputs[age, component] = _outputs[age - 1, component];
        }

        return output;
    }
}
