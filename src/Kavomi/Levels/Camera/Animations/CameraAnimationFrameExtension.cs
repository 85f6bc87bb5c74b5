/*
 * Sorts the camera properties into groups, by which two frames are compared and a frame finds its
 * controller. The comparisons share HasEqualValues and differ only in the group they pass. The
 * converter and the recorder build on AllProperties as well.
 */
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

public static class CameraAnimationFrameExtension
{
    private const float PROPERTY_VALUES_POSSIBLE_DEVIATION = 0.001f;

    /// <summary>
    /// Sorted by enum value, which gives the field order of camera files.
    /// </summary>
    public static readonly IReadOnlyList<CameraAnimationProperty> AllProperties = Enum.GetValues<CameraAnimationProperty>();

    public static readonly IReadOnlyList<CameraAnimationProperty> TransformProperties =
        [PositionX, PositionY, PositionZ, RotationX, RotationY, RotationZ];

    public static readonly IReadOnlyList<CameraAnimationProperty> RigProperties = [AxisX, AxisY, Dutch, HeightRadius, OrbitRadius];

    public static readonly IReadOnlyList<CameraAnimationProperty> PostProcessingProperties = [DepthOfField, FocusDistance, FieldOfView];

    public static bool HasEqualRigValues(this CameraAnimationFrame frame1, CameraAnimationFrame frame2) =>
        HasEqualValues(frame1, frame2, RigProperties);

    public static bool HasEqualPostProcessingValues(this CameraAnimationFrame frame1, CameraAnimationFrame frame2) =>
        HasEqualValues(frame1, frame2, PostProcessingProperties);

    public static bool IsTransformProperty(this CameraAnimationProperty property) => TransformProperties.Contains(property);

    /// <summary>
    /// A frame that lacks even one of the six transform properties goes to the rig.
    /// </summary>
    internal static AnimationType GetAnimationType(this CameraAnimationFrame frame) =>
        TransformProperties.All(frame.Holds) ? AnimationType.TransformBased : AnimationType.RigBased;

    /// <summary>
    /// Properties that the first frame lacks are skipped; one that only the first holds makes
    /// GetValue throw. 1 and 1.0005 count as equal, 1 and 1.002 do not.
    /// </summary>
    private static bool HasEqualValues(
        CameraAnimationFrame first, CameraAnimationFrame second, IEnumerable<CameraAnimationProperty> group) =>
        group.Where(first.Holds).All(each => MathF.Abs(first.GetValue(each) - second.GetValue(each)) < PROPERTY_VALUES_POSSIBLE_DEVIATION);
}
