/*
 * Makes the pictures of formations with posed characters before a camera, and those of voice
 * filters, movement types and loot boxes by drawing an icon on a gradient. TakeFormations builds a
 * stage for each formation, steps the app so that the poses take hold, and takes one picture.
 * DrawSymbols needs no stage: it writes an SVG to the temporary folder and puts the drawn result
 * where Save looks for the last picture.
 */
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using Engine;

namespace ContentBuilder.Thumbnails;

// The pictures of formations, voices, movement types and loot boxes, which have no bundle to show.
internal sealed partial class ThumbnailStudio
{
    /// <summary>By id: to the right, back, and turned by so many degrees, as the camera sees each character.</summary>
    private static readonly (float X, float Z, float Turn)[][] FORMATIONS =
    [
        [(0, 0, 0)],
        [(-0.5f, 0, 0), (0.5f, 0, 0)],
        [(-0.5f, 0, -90), (0.5f, 0, 90)],
        [(-0.4f, 0, 90), (0.4f, 0, -90)],
        [(-0.8f, 0, 0), (0, 0, 0), (0.8f, 0, 0)],
        [(0, 0.7f, 0), (-0.8f, -0.3f, -90), (0.8f, -0.3f, 90)],
        [(0, -0.6f, 0), (-0.75f, 0.5f, 0), (0.75f, 0.5f, 0)],
        [(0, -0.6f, 0), (-0.75f, 0.5f, 90), (0.75f, 0.5f, -90)],
        [(-0.45f, -0.8f, 25), (0, 0, 25), (0.45f, 0.8f, 25)],
    ];

    private const long FIRST_IN_FORMATION = 1011;

    /// <summary>
    /// Kind and id choose the folder the picture goes to, the icon is a file name in "look/icons"
    /// without its ending, and the two colours run from the upper left to the lower right.
    /// </summary>
    private static readonly (string Kind, long Id, string Icon, string From, string To)[] SYMBOLS =
    [
        ("VoiceFilter", 7, "prohibit", "#6B5C96", "#3E3163"),
        ("VoiceFilter", 1, "balloon-fill", "#FF9CCB", "#F0469C"),
        ("VoiceFilter", 2, "speaker-hifi-fill", "#9B6BFF", "#4B1FB0"),
        ("VoiceFilter", 3, "robot-fill", "#5FE6C8", "#1E9FB8"),
        ("VoiceFilter", 4, "broadcast-fill", "#FFD266", "#FF8A4C"),
        ("MovementType", 1, "person-simple-walk-fill", "#8B46FF", "#622ACD"),
        ("MovementType", 2, "couch-fill", "#8B46FF", "#622ACD"),
        ("MovementType", 3, "person-fill", "#8B46FF", "#622ACD"),
        ("LootBox", 1, "treasure-chest-fill", "#5AB8FF", "#622ACD"),
        ("LootBox", 2, "treasure-chest-fill", "#FFC94A", "#F95CAC"),
    ];

    private void TakeFormations()
    {
        foreach (var (index, formation) in FORMATIONS.Index())
        {
            var stage = new SceneObject("Stage");
            var camera = SetUp(stage, "#D9CCFF");
            // A turn of 0 must face the camera, which looks from the front along the depth axis,
            // so 180 is added.
            foreach (var (number, (x, z, turn)) in formation.Index())
                Pose(Appearance.Of(_content, FIRST_IN_FORMATION + number), stage.Transform, 180 + turn).Transform.Position = new Vector3(x, 0, z);
            Step(20);

            camera.Transform.EulerAngles = new Vector3(24, 0, 0);
            // Steps back from a point 0.8 above the ground, farther for more people: 3.8 for one,
            // 5.4 for three.
            camera.Transform.Position = new Vector3(0, 0.8f, 0) - camera.Transform.Forward * (3 + 0.8f * formation.Length);
            // Ids start at 1 while the table starts at 0, so its order must stay.
            TakeSquare(camera, "CharacterSpawnPositionFormation", index + 1);
            stage.DestroyNow();
        }
    }

    private void DrawSymbols()
    {
        var drawing = Path.Combine(_folder, "symbol.svg");
        foreach (var (kind, id, icon, from, to) in SYMBOLS)
        {
            // Only the children of the icon's root are taken, as they are set into another SVG.
            var shapes = string.Concat(XDocument.Load(Path.Combine(_content, "look/icons", icon + ".svg")).Root!.Elements());
            File.WriteAllText(drawing, $"""
                <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 420 420">
                  <linearGradient id="ground" x2="1" y2="1">
                    <stop stop-color="{from}" /><stop offset="1" stop-color="{to}" />
                  </linearGradient>
                  <rect width="420" height="420" fill="url(#ground)" />
                  <g transform="translate(82 82)" fill="#FFF">{shapes}</g>
                </svg>
                """);
            // Save reads this file, so it must be written before each call.
            File.WriteAllBytes(Picture, DrawnPicture.Draw(drawing, SIZE));
            Save(kind, id, kind == "MovementType" ? ["128:128"] : SQUARES);
        }
    }
}
