/*
 * Draws a panel of buttons and text fields over the picture and applies each press at once to the
 * coefficients that the rest of the class measures with. OnUpdate redraws the whole panel every
 * time, so the fields here hold what must outlast one drawing, such as typed text and switch
 * states. Rows are placed by a running position that each button or text field of the column moves
 * on, which makes the order of the calls the order on screen.
 */
using System.Numerics;

namespace Modules.FaceAndVoice.Face.Tracking;

// Buttons by which developers tune the measuring while it runs; KAVOMI_FACE_TOOLS=1 shows them.
public sealed partial class ARCoreBlendShapeVisualizer
{
    private const float DESIGNED_HEIGHT = 1334;
    private const int FONT_START_SIZE = 8;
    /// <summary>
    /// LEFT and TOP are fixed, while the sizes below are shares of the screen.
    /// </summary>
    private const float LEFT = 10;
    private const float TOP = 260;
    private const float HEIGHT_STEP = 0.0001f;
    private const float TIME_STEP = 0.01f;

    /// <summary>
    /// Read once for each instance, so setting the variable later does not bring up the panel.
    /// </summary>
    private readonly bool _isDebuggerEnabled = Environment.GetEnvironmentVariable("KAVOMI_FACE_TOOLS") == "1";
    private ARCoreMeshDebugger? _meshDebugger;
    /// <summary>
    /// Only chooses the button's label; the measuring keeps its own switch.
    /// </summary>
    private bool _datacollection;
    private bool _dataMarker;
    /// <summary>
    /// The text field hands back its edited text at each drawing, so it has to be stored for the
    /// next.
    /// </summary>
    private string _blendShapeIndexString = "0";
    private string _blendShapeValueString = "-1";

    protected override void OnUpdate()
    {
        if (_isDebuggerEnabled) DrawDebugger();
    }

    private void HideMeshDebugger()
    {
        // Deactivates the whole scene object, not just the component. A scene without one is left
        // as it is.
        _meshDebugger = World.Current.Scenes.FindComponent<ARCoreMeshDebugger>();
        if (_meshDebugger is not null) _meshDebugger.SceneObject.SetActive(false);
    }

    private void DrawDebugger()
    {
        var gui = DeveloperGui.Current;
        // A screen 1334 high gives 16.8, cut to 16; one twice as high gives 33.
        gui.FontSize = (int)(Screen.HEIGHT / DESIGNED_HEIGHT * 3 * FONT_START_SIZE * 0.7f);
        if (_blendShapeCoefficients.EnableDebugTextMouth || _blendShapeCoefficients.EnableDebugTextEyes)
            gui.Label(new Rect(LEFT, TOP, Screen.WIDTH * 0.9f, Screen.HEIGHT * 0.4f), DescribeLight() + _blendShapeCoefficients.DebugText);

        var (width, height) = ((int)(Screen.WIDTH * 0.2f), (int)(Screen.HEIGHT * 0.03f));
        var step = height + (int)(Screen.HEIGHT * 0.003f);
        // On a height of 2000 the step is 60 + 6, so the first row starts at 260 + 600 + 66 = 926.
        var top = TOP + (int)(Screen.HEIGHT * 0.3f) + step;
        var eyes = _blendShapeCoefficients.ArCoreBlendShapeEyes;

        if (IsPressed("Eyes")) _blendShapeCoefficients.EnableDebugTextEyes = !_blendShapeCoefficients.EnableDebugTextEyes;
        if (IsPressed("Mouth")) _blendShapeCoefficients.EnableDebugTextMouth = !_blendShapeCoefficients.EnableDebugTextMouth;
        if (IsPressed(_datacollection ? "*Data Collection" : "Data Collection")) ToggleDataCollection();
        if (IsPressed("ZeroExceptOver")) _blendShapeCoefficients.ToggleZeroAllExceptOverrides();
        _blendShapeIndexString = gui.TextField(NextRow(width), _blendShapeIndexString);
        _blendShapeValueString = gui.TextField(NextRow(width), _blendShapeValueString);
        var isOverrideComplete = _blendShapeIndexString.Length > 0 && _blendShapeValueString.Length > 0;
        // The button must stand left of the &&, since asking is also what draws it. The other way
        // round, an empty field would make it vanish and pull up the rows below.
        if (IsPressed("set blendshape") && isOverrideComplete)
            _blendShapeCoefficients.SetOverrideValue(_blendShapeIndexString, _blendShapeValueString);

        // Drawn without NextRow, so it sits at the right edge, level with the next row, and takes
        // no place in the column.
        if (gui.Button(new Rect(Screen.WIDTH - width, top, width, 2 * height), $"Data Mark: {_dataMarker}")) _dataMarker = !_dataMarker;
        // Handed on at each drawing, not only after a press.
        eyes.DataMark(_dataMarker);

        // Made before the buttons, so a press shows in these labels only at the next drawing.
        var (low, high) = (FormattableString.Invariant($"{eyes.EyeHeightDown} {eyes.lastLow:0.000000}"),
            FormattableString.Invariant($"{eyes.EyeHeightUp} {eyes.lastHigh:0.000000}"));
        if (IsPressed($"UseDynamicHeights {eyes.UseDynamicHeights}", 2)) eyes.UseDynamicHeights = !eyes.UseDynamicHeights;
        if (IsPressed($"Eyes MovAve + {eyes.MovingAverageSize}", 2)) ChangeMovingAverage(1);
        if (IsPressed($"Eyes MovAve - {eyes.MovingAverageSize}", 2)) ChangeMovingAverage(-1);
        if (IsPressed($"Eyes MouthCountSmoothTime + {eyes.MouthCountSmoothTime}", 2)) eyes.MouthCountSmoothTime += TIME_STEP;
        if (IsPressed($"Eyes MouthCountSmoothTime - {eyes.MouthCountSmoothTime}", 2)) eyes.MouthCountSmoothTime -= TIME_STEP;
        if (IsPressed($"EyeHeightDown + : {low}", 2)) eyes.EyeHeightDown += HEIGHT_STEP;
        if (IsPressed($"EyeHeightDown - : {low}", 2)) eyes.EyeHeightDown -= HEIGHT_STEP;
        if (IsPressed($"EyeHeightUp + : {high}", 2)) eyes.EyeHeightUp += HEIGHT_STEP;
        if (IsPressed($"EyeHeightUp - : {high}", 2)) eyes.EyeHeightUp -= HEIGHT_STEP;

        bool IsPressed(string text, int columns = 1) => gui.Button(NextRow(columns * width), text);

        // Moves on first and returns the place before the move: with top at 926 and a step of 66
        // it returns 926 and leaves 992.
        Rect NextRow(float rowWidth)
        {
            top += step;
            return new Rect(LEFT, top - step, rowWidth, height);
        }

        void ChangeMovingAverage(int change)
        {
            // The size is changed before the reset, so the average starts again under the new
            // size.
            eyes.MovingAverageSize += change;
            eyes.ResetMovingAverage();
        }
    }

    private string DescribeLight()
    {
        var facePosition = Face?.Transform.Position ?? Vector3.Zero;
        var cameraPosition = _arCameraManager != null ? _arCameraManager.Transform.Position : Vector3.Zero;
        // A missing reading shows as 0, just like darkness. The second faceLocation is the
        // camera's position.
        return FormattableString.Invariant(
            $" bright:{_light.AverageBrightness ?? 0:0.0000} colortemp:{_light.AverageColorTemperature ?? 0:0.0000} ")
            + FormattableString.Invariant(
                $"correction:{_light.ColorCorrection} faceLocation: {facePosition} faceLocation: {cameraPosition}\n");
    }

    private void ToggleDataCollection()
    {
        // Flipped together with the measuring's own switch; toggling that one elsewhere would make
        // the label tell the opposite.
        _datacollection = !_datacollection;
        _blendShapeCoefficients.ToggleDataCollection();
    }
}
