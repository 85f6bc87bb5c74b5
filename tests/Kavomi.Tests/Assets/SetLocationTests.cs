/*
 * Loads places, captions and effects through the asset manager of an opened program and checks how
 * they behave together. Serve answers the backend's asset requests with sample bundles from the
 * disk, or with _servedInstead while that is set. The generic Load waits for the asset and throws
 * on failure; tests about failures or cancellation call the manager directly and wait for their
 * own flag. Place reads its model anew at each call, so a test may change it freely.
 */
using System.Numerics;
using System.Text;
using Engine.Files;
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.LevelManaging.Assets;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Ravura.Results;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Kavomi.Tests.Assets;

public sealed class SetLocationTests : IDisposable
{
    private const long ROOFTOP = 1, MESSAGE_ROOM = 6;

    private readonly OpenedProgram _program;
    private readonly IAssetManager _assets;
    /// <summary>
    /// While this is not null, Serve returns it for every model, so a test must set it back to null
    /// before a good load.
    /// </summary>
    private byte[]? _servedInstead;

    public SetLocationTests()
    {
        _program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetAssetAsync), Serve));
        _assets = _program.Get<IAssetManager>();
    }

    public void Dispose() => _program.Dispose();

    /// <summary>
    /// The cases break at different points: a bundle without a scene, a scene with just a camera,
    /// one with a camera and a canvas, and one whose text ends inside a tag.
    /// </summary>
    [Theory]
    [InlineData("objects/thing.xml", "<template><object/></template>")]
    [InlineData("scenes/bad.xml", "<scene name=\"bad\"><camera/></scene>")]
    [InlineData("scenes/bad.xml", "<scene name=\"bad\"><camera/><canvas/></scene>")]
    [InlineData("scenes/bad.xml", "<scene name=\"bad\"><cam")]
    public void A_bundle_that_is_no_set_location_fails_and_leaves_no_scene(string part, string text)
    {
        _servedInstead = AssetBundleWriter.Write([new(part, Encoding.UTF8.GetBytes(text))]);
        string? failure = null;
        _program.Rest(0.1f);

        _assets.Load(Place(ROOFTOP), onFailed: message => failure = message);
        _program.WaitUntil(() => failure is not null);

        Assert.Null(World.Current.Scenes.Find("bad"));
        // The same place is loaded again from its real bundle, which shows that the failure is not
        // remembered.
        _servedInstead = null;
        Assert.True(Load<ISetLocationAsset>(Place(ROOFTOP)).IsActive);
    }

    [Fact]
    public void A_load_cancelled_when_its_scene_stands_takes_the_scene_away()
    {
        using var cancellation = new CancellationTokenSource();
        // Cancels from within the event, when the scene already stands but the load has not yet
        // reported. For a scene of another name the condition gives null and nothing is cancelled.
        World.Current.Scenes.Loaded += scene => (scene.Name == "rooftop" ? cancellation : null)?.Cancel();
        var isCancelled = false;
        _program.Rest(0.1f);

        var args = new SetLocationLoadArgs { CancellationToken = cancellation.Token };
        _assets.Load(Place(ROOFTOP), args, onCancelled: () => isCancelled = true);
        _program.WaitUntil(() => isCancelled);

        Assert.Null(World.Current.Scenes.Find("rooftop"));
    }

    [Fact]
    public void Unloading_an_effect_does_not_forget_a_caption_of_the_same_id()
    {
        var place = Load<ISetLocationAsset>(Place(ROOFTOP));
        var (caption, effect) = (Load<ICaptionAsset>(Caption()), Load<IVfxAsset>(new VfxInfo { Id = 5 }));
        place.Attach(11, caption, effect);

        // Caption and effect share the id 5. Attachments kept by id alone would lose the caption
        // here, and it would then go down with the scene when the place is unloaded. It must
        // survive, with its canvas let go of the place's camera.
        _assets.Unload(effect);
        _assets.Unload(place);
        _program.Rest(0.1f);

        Assert.False(caption.SceneObject.IsDestroyed);
        Assert.Null(caption.CaptionView.Canvas.Camera);
    }

    [Fact]
    public void A_hidden_caption_stays_hidden_when_its_place_is_switched_on()
    {
        var (place, caption) = (Load<ISetLocationAsset>(Place(ROOFTOP)), Load<ICaptionAsset>(Caption()));
        place.Attach(11, caption);

        caption.SetActive(false);
        // Switching the place on must respect that the caption was hidden by itself beforehand.
        place.SetActive(true);

        Assert.False(caption.IsViewActive);
    }

    [Fact]
    public void Nothing_of_the_night_is_there_by_day_when_a_place_is_switched_on()
    {
        var place = Load<ISetLocationAsset>(Place(ROOFTOP));

        place.SetActive(false);
        // It is not enough to activate every root of the scene: the fireflies have to stay off by
        // day.
        place.SetActive(true);

        Assert.False(World.Current.Scenes.Find("rooftop")!.Roots.Single(root => root.Name == "Fireflies").IsActive);
    }

    [Fact]
    public void A_caption_takes_taps_where_the_viewport_shows_it()
    {
        var (place, caption) = (Load<ISetLocationAsset>(Place(ROOFTOP)), Load<ICaptionAsset>(Caption()));
        place.Attach(15, caption);
        var screen = SceneObject.CreateRect("Screen").AddComponent<Canvas>();
        // A high order keeps the program's own canvases from covering the viewport.
        screen.SortingOrder = 10_000;
        var viewport = SceneObject.CreateRect("Viewport", screen.Transform).AddComponent<RawImage>();
        ((RectTransform)viewport.Transform).Stretch(left: 540, bottom: 960);
        // One texture is both what the camera draws into and what the viewport shows. This is the
        // link by which a tap on the viewport can be led to a canvas of the place.
        viewport.Texture = place.Camera.Target = new RenderTexture(360, 640);
        _program.Rest(0.1f);

        // On a screen of 1080 by 1920 the viewport covers the part from (540, 960) to the upper
        // right corner, 540 by 960 in size. The caption sits at a quarter of the width and three
        // quarters of the height: 540 + 135 = 675 and 960 + 720 = 1680. The second point, (270,
        // 1440), is where it would be on the full screen, and must miss.
        Assert.Same(caption.CaptionView.SceneObject, TopmostAt(new Vector2(540 + 270 / 2f, 960 + 1440 / 2f)));
        Assert.NotSame(caption.CaptionView.SceneObject, TopmostAt(new Vector2(270, 1440)));
    }

    [Fact]
    public void The_picture_in_picture_stays_on_its_canvas_and_follows_the_render_scale()
    {
        var place = Load<ISetLocationAsset>(Place(MESSAGE_ROOM));
        var picture = place.PictureInPictureController!;

        // Each part of the position is held between 0 and 1, so (1.5, -0.2) becomes (1, 0). The
        // rotation of -30 reads back as 330. A scale of 0.75 turns 1080 by 1920 into 810 by 1440.
        picture.PictureNormalizedPosition = new Vector2(1.5f, -0.2f);
        picture.Rotation = -30;
        place.SetPictureInPictureRenderScale(0.75f);

        Assert.Equal(new Vector2(1, 0), picture.PictureNormalizedPosition);
        Assert.Equal(330, picture.Rotation, 0.01);
        Assert.Equal((810, 1440), (picture.PictureImage.Texture!.Width, picture.PictureImage.Texture.Height));
    }

    [Fact]
    public void The_day_goes_on_from_where_it_stands_and_takes_the_spawn_lights_along()
    {
        var place = Load<ISetLocationAsset>(Place(ROOFTOP));
        var day = place.DayNightController!;
        var light = place.CharacterSpawnPositions[0].LightGuidOwnersParent!.GetGuidOwners()[0].LightComponent;
        var heard = new List<DayStatus>();
        day.SetTime(0.4f);
        // Lets the jump to 0.4 settle before the handler is added, so the list holds what is
        // reported from here on.
        _program.Rest(0.1f);
        day.DayStatusChanged += heard.Add;

        day.SetSpeed(0.5f);
        // One second at speed 0.5 adds 0.5 to the 0.4 set before, not to the time at which the
        // place was loaded. On the way Day and then Night are reported.
        _program.Rest(1);

        Assert.Equal(0.9f, day.Time, 0.02);
        Assert.Equal([DayStatus.Day, DayStatus.Night], heard);
        Assert.Equal(0.2f * 1.8f, light.Intensity, 0.01);
    }

    [Fact]
    public void A_place_whose_unpacked_copy_is_damaged_comes_from_the_download()
    {
        var (place, copies) = (Place(ROOFTOP), _program.Get<UncompressedBundlesManager>());
        var bundle = place.SetLocationBundle;
        bundle.Files = [new FileInfo(FileType.MainFile, "1") { Platform = Platform.Android }];
        // Makes the sample bundle look like a file in the download cache, from which the manager
        // can unpack its copy.
        _program.Backend.OnGet(nameof(IRavura.EncryptionEnabled), () => false).OnGet(nameof(IRavura.TargetExtension), () => ".locked")
            .On(nameof(IRavura.GetCachedFileDataAsync), _ => Task.FromResult<FileData?>(new FileData()))
            .On(nameof(IRavura.GetCachedFileFullPath), _ => ContentFolder.PathOf("files/SetLocationBundle/1/MainFile.bundle"));
        var unpacking = copies.DecompressBundle(bundle);
        _program.WaitUntil(() => unpacking.IsCompleted);
        using (var copy = File.OpenWrite(copies.GetUnpackedBundlePath(bundle)!))
        {
            // Overwrites the second half with zeros and keeps the length, so the size of the file
            // does not give the damage away.
            copy.Position = copy.Length / 2;
            copy.Write(new byte[copy.Length / 2]);
        }

        Assert.True(Load<ISetLocationAsset>(place).IsActive);
        // The damaged copy is no longer offered, so a later load does not run into it again.
        Assert.Null(copies.GetUnpackedBundlePath(bundle));
    }

    [Fact]
    public void A_film_waits_for_its_place_while_the_line_is_down()
    {
        var requests = 0;
        // Takes the place of the answer set in the constructor. The first request fails with the
        // line down and later ones go to Serve, so Load succeeds if the manager asks again by
        // itself.
        _program.Backend.On(nameof(IRavura.GetAssetAsync), arguments =>
            requests++ == 0 ? Task.FromResult(new GetAssetResult("no connection") { IsLineDown = true }) : Serve(arguments));
        _assets.WaitsForLine = true;

        Assert.True(Load<ISetLocationAsset>(Place(ROOFTOP)).IsActive);
    }

    [Fact]
    public void Nothing_blurs_the_background_when_one_message_room_follows_another()
    {
        const string NAME = "CameraDepthOfFieldVolume";
        new SceneObject(NAME).SurviveSceneLoads();
        // Takes the first lasting root of that name.
        var blur = World.Current.Scenes.Lasting.Roots.First(root => root.Name == NAME);
        var next = Place(MESSAGE_ROOM);
        // Another id makes it a second asset beside the first, though both use the same bundle.
        next.Id++;
        var former = Load<ISetLocationAsset>(Place(MESSAGE_ROOM));
        var shown = Load<ISetLocationAsset>(next);

        // One message room is still shown, so the blur must stay off. It comes back when the last
        // one is unloaded; switching it on at each unload would be too early here.
        _assets.Unload(former);
        _program.Rest(0.1f);
        Assert.False(blur.IsActive);

        _assets.Unload(shown);
        _program.Rest(0.1f);
        Assert.True(blur.IsActive);
    }

    private static CaptionFullInfo Caption() => new() { Id = 5, Text = "Hello", FontSize = 80_000, PositionX = 2500, PositionY = 7500 };

    /// <summary>
    /// Single throws when the id is missing or there twice. The file list is replaced by one main
    /// file, and the content itself comes from Serve.
    /// </summary>
    private static SetLocationFullInfo Place(long id)
    {
        var text = File.ReadAllText(ContentFolder.PathOf("world/places/set-locations.json"));
        var place = JsonConvert.DeserializeObject<SetLocationFullInfo[]>(text)!.Single(place => place.Id == id);
        place.SetLocationBundle.Files = [new FileInfo("", FileType.MainFile, Platform.Android)];
        return place;
    }

    /// <summary>
    /// Relies on FindHits putting the topmost hit first. Returns null when the point hits nothing.
    /// </summary>
    private static SceneObject? TopmostAt(Vector2 point)
    {
        var hits = new List<Hit>();
        CanvasList.Current.FindHits(point, hits);
        return hits.Select(hit => hit.SceneObject).FirstOrDefault();
    }

    private object Serve(object?[] arguments)
    {
        var model = (IEntity)arguments[0]!;
        // The path is made from the type and id of the requested model. The bytes are opened as a
        // new bundle at each request, so no two loads share one.
        var file = _servedInstead ?? File.ReadAllBytes(ContentFolder.PathOf($"files/{model.GetModelType()}/{model.Id}/MainFile.bundle"));
        return Task.FromResult(new GetAssetResult(AssetBundle.Load(file), null, null, null));
    }

    /// <summary>
    /// Asset and failure message land in the same variable, which ends the wait either way. A
    /// message, or an asset of another type, fails the cast and is thrown as the text of the
    /// exception.
    /// </summary>
    private T Load<T>(IEntity model) where T : class
    {
        object? outcome = null;
        _program.Rest(0.1f);
        _assets.Load(model, asset => outcome = asset, failure => outcome = failure);
        _program.WaitUntil(() => outcome is not null);
        return outcome as T ?? throw new InvalidOperationException($"{outcome}");
    }
}
