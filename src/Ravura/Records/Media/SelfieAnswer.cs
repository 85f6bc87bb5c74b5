/*
 * Holds the decoded answer about a selfie as a tree of structs: the outer answer carries the
 * predictions, and these carry the face, the hair and the colours. Since the parts are structs, a
 * missing part is not null but reads as zeros, false and null strings. Callers therefore need the
 * success flag to tell a real prediction from an empty one.
 */
#nullable disable
namespace Ravura.Services.SelfieAvatar;

/// <summary>What the selfie service saw in a photo.</summary>
public struct JSONSelfie
{
    public string image_id { get; set; }
    /// <summary>
    /// Reading this property yields a copy, so a nested value cannot be set through it; change a
    /// local copy and assign that back whole.
    /// </summary>
    public UMAPredictions predictions { get; set; }
    public float request_time { get; set; }
    public string request_status { get; set; } // the reason when there was no success
    public bool success { get; set; }
}

public struct UMAPredictions
{
    public int gender { get; set; }
    public int ethnicity { get; set; }
    public FaceAttribute faceAttributes { get; set; }
    public HairAttribute hairAttributes { get; set; }
    public bool hasGlasses { get; set; }
    public SelfieColor skinColor { get; set; }
}

public struct FaceAttribute
{
    public short chinWidth { get; set; }
    public short eyeLowerlid { get; set; }
    public short eyePosition { get; set; }
    public short eyeRotate { get; set; }
    public short eyeSize { get; set; }
    public short eyeUpperlid { get; set; }
    public short eyeWidth { get; set; }
    public short eyebrowPosition { get; set; }
    public short eyebrowRotate { get; set; }
    public short eyebrowSize { get; set; }
    public short eyebrowThickness { get; set; }
    public short faceWidth { get; set; }
    public short jawLength { get; set; }
    public short jawWidth { get; set; }
    public short mouthCorners { get; set; }
    public short mouthCupidbow { get; set; }
    public short mouthCupidbowAdjust { get; set; }
    public short mouthLowerlipSize { get; set; }
    public short mouthTeardrop { get; set; }
    public short mouthTeardropAdjust { get; set; }
    public short mouthUpperlipSize { get; set; }
    public short nosePosition { get; set; }
    public short noseTipRotate { get; set; }
    public short noseWidth { get; set; }
}

public struct HairAttribute
{
    public int facialHairType { get; set; }
    public string hairCode { get; set; }
    public SelfieColor hairColor { get; set; }
    public int hairCurve { get; set; }
    public int hairLength { get; set; }
    public short hairBangs { get; set; }
}

/// <summary>
/// With nothing filled in, the four members are 0, the same as for a colour sent as four zeros.
/// </summary>
public struct SelfieColor
{
    public short a { get; set; }
    public short b { get; set; }
    public short g { get; set; }
    public short r { get; set; }
}
