/*
 * Takes pictures of whole looks (outfits, theme collections and universes) and draws the icons of
 * wardrobe categories. The looks go through TakeLook, which builds a stage, poses one smiling
 * figure, takes one large picture and has it shrunk to the sizes asked for. TakeUniverses adds a
 * group picture in an opened place, which it unloads again. DrawCategories works without the
 * engine's camera and writes PNG files directly. ReadPreset serves the pictures of body and face
 * shapes.
 */
using System.Globalization;
using System.Numerics;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Thumbnails;

internal sealed partial class ThumbnailStudio
{
    /// <summary>Whom outfits without an owner belong to.</summary>
    private const long SAMPLE_USER = 2;

    /// <summary>That of person 0; each other's has an id by so much higher.</summary>
    private const long FIRST_MAIN_CHARACTER = 1000;

    /// <summary>
    /// The key names the folder of the pictures, and "-fill.svg" is added to the value to find the
    /// icon.
    /// </summary>
    private static readonly Dictionary<long, string> CATEGORY_ICONS = new()
    {
        [1] = "person", [2] = "smiley", [5] = "scissors", [6] = "mask-happy", [7] = "eye", [8] = "paint-brush", [NAILS] = "hand",
        [10] = "hoodie", [11] = "t-shirt", [12] = "pants", [13] = "dress", [14] = "sneaker", [15] = "eyeglasses",
    };

    /// <summary>Who stands for each universe, and where; the one in the middle also stands for it alone.</summary>
    private static readonly (long Id, long Place, long[] Characters)[] UNIVERSES = [(1, 1, [10, 20, 30]), (2, 5, [40, 41, 42])];

    /// <summary>Who shows each theme collection, and in what.</summary>
    private static readonly (long Id, long Character, long[] Wears)[] COLLECTIONS =
        [(1, 20, [5208, 10201, 14201]), (2, 30, [5207, 11244, 12206, 14203]), (3, 22, [5203, 10203, 14104]), (4, 40, [5101, 10401])];

    /// <summary>
    /// Finds the one row whose second word is the id, and fails if there is none or more than one.
    /// From the fifth word on come pairs such as "name=0.7", with underscores for spaces. Each
    /// value is pushed away from the middle: 0.7 with an exaggeration of 1.6 becomes 0.5 + 0.2 *
    /// 1.6 = 0.82, while 0.5 stays.
    /// </summary>
    private Dictionary<string, float> ReadPreset(long id, float exaggeration) =>
        Table.Read(Path.Combine(_content, "world/wardrobe/presets.txt")).Rows.Select(row => row.Rest().Split(' '))
            .Single(words => words[1] == $"{id}")[4..].Select(word => word.Split('='))
            .ToDictionary(
                pair => pair[0].Replace('_', ' '),
                pair => 0.5f + (float.Parse(pair[1], CultureInfo.InvariantCulture) - 0.5f) * exaggeration);

    /// <summary>On the character of whoever put them together, as the app takes them.</summary>
    private void TakeOutfits()
    {
        foreach (var (id, owner, wears) in Read<Outfit>("wardrobe/outfits"))
        {
            // Owner 5 gives character 1005, and no owner gives 1002.
            var character = Appearance.Of(_content, FIRST_MAIN_CHARACTER + (owner ?? SAMPLE_USER));
            TakeLook("Outfit", id, character with { Wears = [.. wears.Select(garment => $"{garment}")] }, 0.52f, 2.2f, 128, 256, SIZE);
        }
    }

    private void TakeCollections()
    {
        foreach (var (id, character, wears) in COLLECTIONS)
        {
            // The collection's garments replace what the character wears otherwise; they are not
            // added to it.
            var look = Appearance.Of(_content, character) with { Wears = [.. wears.Select(garment => $"{garment}")] };
            TakeLook("ThemeCollection", id, look, 0.68f, 1.5f, SIZE);
        }
    }

    private void TakeUniverses()
    {
        foreach (var (id, place, characters) in UNIVERSES)
        {
            Appearance[] looks = [.. characters.Select(character => Appearance.Of(_content, character))];
            // The small sizes show one figure, since three would be too small to tell apart; the
            // group below is saved only at the largest size.
            TakeLook("Universe", id, looks[1], 0.78f, 1.5f, 64, 128);

            var (scene, camera) = OpenPlace(place);
            var group = new SceneObject("Group");
            var (size, apart) = looks[1].Scale > 0 ? (looks[1].Height * PEBBLE_AIR, 0.34f) : (looks[1].Height, 0.31f);
            foreach (var (index, look) in looks.Index())
            {
                // The outer two stand a little farther back and are turned by 14 degrees to either
                // side, so this needs three characters with the main one in the middle.
                var figure = Pose(look, group.Transform, 180 + (index - 1) * 14);
                figure.Transform.Position = new Vector3((index - 1) * apart, 0, index == 1 ? 0 : 0.1f) * size;
                figure.GetComponentInChildren<LivelyFace>()!.Show(SMILE);
            }

            Step(20);
            // Shown on cards that cut off a quarter of the height.
            camera.FieldOfView = 39;
            Look(camera, looks[1].Height * 0.86f, size * 1.45f);
            Take(camera, SIZE, SIZE);
            Save("Universe", id, $"{SIZE}:{SIZE}");
            group.DestroyNow();
            _app.World.Scenes.Unload(scene);
        }
    }

    /// <summary>Height and distance are measured in the figure's own height.</summary>
    private void TakeLook(string kind, long id, Appearance look, float height, float distance, params int[] sizes)
    {
        var stage = new SceneObject("Stage");
        var camera = SetUp(stage, GROUNDS[id % GROUNDS.Length]);
        Pose(look, stage.Transform, 198).GetComponentInChildren<LivelyFace>()!.Show(SMILE);
        Step(20);

        // The factors are multiplied by the figure's height, so small and tall characters fill the
        // picture alike.
        Look(camera, height * look.Height, distance * look.Height);
        Take(camera, SIZE, SIZE);
        Save(kind, id, [.. sizes.Select(size => $"{size}:{size}")]);
        stage.DestroyNow();
    }

    /// <summary>White on nothing, for the app to colour.</summary>
    private void DrawCategories()
    {
        foreach (var (id, symbol) in CATEGORY_ICONS)
        {
            using var svg = new SKSvg();
            // Icons take their colour from their surroundings, which are missing here, so white is
            // written in.
            var drawing = svg.FromSvg(File.ReadAllText(Path.Combine(_content, $"look/icons/{symbol}-fill.svg"))
                .Replace("currentColor", "#FFF"))!;
            var folder = Directory.CreateDirectory(Path.Combine(_content, "files/WardrobeCategory", $"{id}")).FullName;
            foreach (var size in new[] { 128, 256, SIZE })
            {
                using var bitmap = new SKBitmap(size, size);
                using var canvas = new SKCanvas(bitmap);
                canvas.Clear(SKColors.Transparent);
                // One factor serves both directions, taken from the width: a drawing 256 wide is
                // doubled for 512.
                canvas.Scale(size / drawing.CullRect.Width);
                canvas.DrawPicture(drawing);
                // Written as PNG and not through Save, because JPEG cannot keep the transparent
                // ground.
                using var file = File.Create(Path.Combine(folder, $"Thumbnail_{size}x{size}.png"));
                bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
            }
        }
    }

    private sealed record Outfit(long Id, long? OwnerId, long[] WardrobeIds);
}
