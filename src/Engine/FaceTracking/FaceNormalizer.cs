using System.Numerics;

namespace Engine.FaceTracking;

/// <summary>
/// Gives everybody the same face at rest, and lets it move as its owner's face does. Those who measure expressions compare heights of
/// tenths of a millimetre, which differ from person to person, and with the way a head is held.
/// </summary>
internal sealed class FaceNormalizer(Vector3[] restingFace)
{
    /// <summary>About a minute: a face that was not calm at first is understood after a while.</summary>
    private const int MOST_REMEMBERED = 1800;

    /// <summary>People look into the camera more or less calmly; a face that is turned away is seen too badly to learn from.</summary>
    private const float LEAST_FACING = 0.95f;

    // The network sees lids move by millimetres. Tenths of one close an eye, and less than that is noise.
    private const float LID_MOVEMENT = 0.13f;

    // What moves along on skin, and is taken into account by those who measure: in metres for a full smile, and for a unit of pitch.
    private const float RESTING_CORNER = -0.044f;
    private const float FULL_SMILE = 0.1f / 14;
    private const float LIDS_SINK_WITH_SMILE = 0.0049f;
    private const float BROWS_SINK_WITH_SMILE = 0.00327f;
    private const float BROWS_SINK_WITH_PITCH = 0.0133f;

    private const float SPEAKING_LIP_GAP = 0.003f;
    private const int QUICKLY_REPLACED = 5;

    private const int MOUTH_CORNER = 57;
    private const int UPPER_LIP = 13;
    private const int LOWER_LIP = 14;
    private const int CHIN_CENTER = 175;

    private static readonly (int Upper, int Lower)[] LIDS =
    [
        (159, 145), (158, 153), (160, 144), (157, 154), (161, 163), (386, 374), (385, 380), (387, 373), (384, 381), (388, 390),
    ];

    private static readonly int[] CHIN = [175, 152, 199, 200, 148, 377, 171, 396, 208, 428];
    private static readonly int[] BROWS = [52, 53, 46, 65, 55, 63, 105, 66, 107, 70, 282, 283, 276, 295, 285, 293, 334, 296, 336, 300];

    private readonly Vector3[] _ownRest = new Vector3[TrackedFace.VERTEX_COUNT];
    private int _remembered;

    /// <summary>Another person may come.</summary>
    public void Forget() => _remembered = 0;

    /// <param name="face">In the head's own frame; changed in place.</param>
    /// <param name="forward">Of the head.</param>
    public void Normalize(Vector3[] face, Vector3 forward)
    {
        if (_remembered == 0 || forward.Z > LEAST_FACING) Learn(face);
        for (var i = 0; i < face.Length; i++) face[i] += restingFace[i] - _ownRest[i];

        // The network sees lips better than the chin, which goes down at least as far.
        var chinLag = face[CHIN_CENTER].Y - restingFace[CHIN_CENTER].Y - (face[LOWER_LIP].Y - restingFace[LOWER_LIP].Y);
        foreach (var vertex in CHIN) face[vertex].Y -= MathF.Max(chinLag, 0);

        var smile = Math.Clamp((face[MOUTH_CORNER].Y - RESTING_CORNER) / FULL_SMILE, 0, 1);
        foreach (var (upper, lower) in LIDS)
        {
            var opening = face[upper].Y - face[lower].Y - (restingFace[upper].Y - restingFace[lower].Y);
            face[upper] = restingFace[upper];
            face[upper].Y += opening * LID_MOVEMENT - smile * LIDS_SINK_WITH_SMILE;
        }

        foreach (var brow in BROWS) face[brow].Y -= smile * BROWS_SINK_WITH_SMILE + forward.Y * BROWS_SINK_WITH_PITCH;
    }

    private static float LipGapOf(Vector3[] face) => Vector3.Distance(face[UPPER_LIP], face[LOWER_LIP]);

    /// <summary>Of a mouth that speaks, only the moments count in which it is closed.</summary>
    private void Learn(Vector3[] face)
    {
        var opening = _remembered == 0 ? 0 : LipGapOf(face) - LipGapOf(_ownRest);
        if (opening > SPEAKING_LIP_GAP) return;
        if (opening < -SPEAKING_LIP_GAP) _remembered = Math.Min(_remembered, QUICKLY_REPLACED);

        if (_remembered < MOST_REMEMBERED) _remembered++;
        // The first face replaces what was known, which may hold values that are no numbers.
        if (_remembered == 1) face.CopyTo(_ownRest, 0);
        else for (var i = 0; i < face.Length; i++) _ownRest[i] += (face[i] - _ownRest[i]) / _remembered;
    }
}
