/*
 * Names vertex numbers of the tracked face mesh, so that a landmark is picked from a vertex array
 * by constant and not by bare number. ARCoreFaceVertData uses eight of them to put recorded points
 * where a tracked face would have them. Each of those eight has to lie below
 * TrackedFace.VERTEX_COUNT, the length of the array that a recorded frame is spread into.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Landmarks among the vertices of the tracked face. Left and right are the face's own.</summary>
public static class ARCoreFaceMeshConstants
{
    public const int EYE_LEFT_INSIDE_CORNER = 362;
    public const int EYE_RIGHT_INSIDE_CORNER = 133;
    public const int EYE_LEFT_OUTSIDE_CORNER = 263;
    public const int EYE_RIGHT_OUTSIDE_CORNER = 33;
    public const int EYE_LEFT_TOP_LID = 386;
    public const int EYE_RIGHT_TOP_LID = 159;
    public const int EYE_LEFT_BOTTOM_LID = 374;
    public const int EYE_RIGHT_BOTTOM_LID = 145;
    public const int EYE_LEFT_TOP_OUTER_LID = 257;
    public const int EYE_RIGHT_TOP_OUTER_LID = 27;
    public const int EYE_LEFT_BOTTOM_OUTER_LID = 253;
    public const int EYE_RIGHT_BOTTOM_OUTER_LID = 23;
    public const int BROW_UPPER_LEFT = 282;
    public const int BROW_UPPER_RIGHT = 52;
    public const int NOSTRIL_LEFT = 327;
    public const int NOSTRIL_RIGHT = 98;
    public const int CHEEK_LEFT = 330;
    public const int CHEEK_RIGHT = 101;
    public const int MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT = 287;
    public const int MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT = 57;
    public const int MOUTH_OUTSIDE_CORNER_1ST_POINT_LEFT = 291;
    public const int MOUTH_OUTSIDE_CORNER_1ST_POINT_RIGHT = 61;
    public const int LIP_UPPER_OFF_CENTER_LEFT = 302;
    public const int LIP_UPPER_OFF_CENTER_RIGHT = 72;
    public const int LIP_LOWER_OFF_CENTER_LEFT = 316;
    public const int LIP_LOWER_OFF_CENTER_RIGHT = 86;
    public const int MID_PHILTRUM = 164;
    public const int CHIN_CENTER = 175;
    public const int LIP_LOW_CENTER_UPPER = 13;
    /// <summary>
    /// A recorded frame holds this point in slot 5 and LIP_LOW_CENTER_UPPER in slot 6, counted from
    /// 0, so the slots don't follow the vertex numbers.
    /// </summary>
    public const int LIP_HIGH_CENTER_LOWER = 14;
    public const int LIP_LOWER_MIDDLE_RIGHTHALF = 180;
    public const int CHIN_CENTER_TO_LIP_LOWEST_MID_POINT = 200;
}
