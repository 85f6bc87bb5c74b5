/*
 * Exercises the asset manager with real models from the server and a few made from local files.
 * Run first looks at places, characters, media and effects one after the other and takes pictures.
 * It then unloads everything, since the rounds that follow count objects, memory and surviving
 * references, and the last step expects an empty manager. Begin and Load turn the manager's
 * callbacks into tasks, and all other methods get their assets through these two. The three
 * characters in _cast are asked for again with every place.
 */
using System.Numerics;
using Engine.Files;
using Engine.Rendering;
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Kavomi.Walk;

/// <summary>Loads every kind of asset from the server, puts characters on every spawn position, and sees that nothing is left.</summary>
internal sealed class AssetsWalk : Walk
{
    /// <summary>
    /// Ids on the server. The loops count from ROOFTOP to MESSAGE_ROOM, so each id from 1 to 6 must
    /// be a place.
    /// </summary>
    private const long ROOFTOP = 1, STUDIO = 3, MESSAGE_ROOM = 6, SITTING = 2;
    private const long IDLE = 171, SIT = 176, STAR_RING = 6;
    private const int ROUNDS = 20;
    /// <summary>
    /// In bytes: 4 &lt;&lt; 20 is 4,194,304, or 4 MB.
    /// </summary>
    private const long MOST_GROWTH = 4 << 20;

    private User _user = null!;
    private IAssetManager _assets = null!;
    private IRavura _server = null!;
    /// <summary>
    /// Full models of three characters, filled in Run. Their index here decides their layer and
    /// where they stand.
    /// </summary>
    private CharacterFullInfo[] _cast = [];

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _assets, _server) = (user, user.Get<IAssetManager>(), user.Get<IRavura>());
        _cast = user.Await(_server.GetCharacters([10, 12, 1011])).Models!;
        user.Pages!.CurrentPage!.SceneObject.SetActive(false);

        for (var place = ROOFTOP; place <= MESSAGE_ROOM; place++) StandOnEveryPosition(place);
        PassTheDay();
        ShowOwnMedia(STUDIO);
        ShowOwnMedia(MESSAGE_ROOM);
        SeekEffects();
        // SeekEffects leaves its place and the characters loaded, and the rounds below must begin
        // with nothing.
        _assets.UnloadAll();
        LoadAndUnloadEverything();
        AskForMissingFiles();
    });

    private static List<FileInfo> LocalFile(string path, FileExtension extension) => [new FileInfo(path, FileType.MainFile, extension)];

    /// <summary>
    /// Counts by transforms, and includes inactive objects and the lasting scene, so that something
    /// merely hidden or moved there still shows up as left behind.
    /// </summary>
    private static int CountObjects() => World.Current.Scenes.All.Append(World.Current.Scenes.Lasting)
        .SelectMany(scene => scene.Roots).Sum(root => root.GetComponentsInChildren<Transform>(includeInactive: true).Length);

    private void StandOnEveryPosition(long placeId)
    {
        var (place, characters) = (LoadPlace(placeId), LoadCast());
        foreach (var position in place.RepresentedModel.CharacterSpawnPosition)
        {
            // A position that supports formations and belongs to no group gets all three
            // characters, any other only the first.
            var standing = characters[..(position.SupportFormation && position.SpawnPositionGroupId is null ? 3 : 1)];
            var moveId = position.MovementTypeId == SITTING ? SIT : IDLE;
            var move = Load<IBodyAnimationAsset>(_user.Await(_server.GetBodyAnimationAsync(moveId)).Model!);
            foreach (var (index, character) in characters.Index())
            {
                // All characters are attached each time, but those without a place here are
                // hidden. The next position may need them again.
                character.SetActive(index < standing.Length);
                character.Animator!.Clip = move.BodyAnimation;
                place.Attach(position, character);
                // Puts the first character in the middle and the others beside him: index 0 gives
                // (1 % 3) - 1 = 0, index 1 gives 1 and index 2 gives -1, each times 0.7.
                character.SceneObject.Transform.LocalPosition = new Vector3((index + 1) % 3 - 1, 0, 0) * 0.7f;
            }

            LookAt(place, position);
            TakePicture(place, $"{place.SceneName}-{position.Id}");
            foreach (var character in standing) ExpectInPicture(place, character, position);
        }

        _assets.Unload(place);
        // The characters are still attached when their place is unloaded, so unloading it must not
        // take them along.
        Expect(characters.All(character => character.SceneObject != null && character.HasView), "that characters outlive their place");
    }

    private void PassTheDay()
    {
        var place = LoadScene(ROOFTOP);
        // Times are fractions of a day. They also name the pictures: 0.27 becomes day-27.
        foreach (var time in (float[])[0, 0.27f, 0.5f, 0.77f])
        {
            place.DayNightController!.SetTime(time);
            TakePicture(place, $"day-{time * 100:00}");
        }

        var filter = _user.Await(_server.GetCameraFilterListAsync(null, 10, 0)).Models!.First(filter => filter.Id == 3);
        Load<ICameraFilterVariantAsset>(filter.CameraFilterVariants[0]);
        place.Attach(place.RepresentedModel.GetDefaultSpawnPosition(), Load<ICaptionAsset>(NewCaption()), Load<IVfxAsset>(Effects()[0]));
        _user.Watch(1.5);
        TakePicture(place, "caption-over-filter");
        // The same view in landscape, while TakePicture takes upright ones, so that the caption
        // can be compared in both shapes.
        File.WriteAllBytes(PictureFile("caption-landscape"), place.Camera.TakePicture(640, 360).EncodePng());
        // Spares the characters, so only the place, filter, caption and effect go.
        _assets.UnloadAllExceptFor(_assets.GetAllLoadedAssets(DbModelType.Character));
    }

    private void ShowOwnMedia(long placeId)
    {
        var place = LoadScene(placeId);
        var background = _user.Await(_server.GetSetLocationBackgroundListAsync(1, 0)).Models![0];
        // Counts how often a video has really appeared. Waiting for it to equal the round means
        // that the second round needs an event of its own, though the file is the same.
        var shown = 0;
        place.MediaPlayer!.VideoShown += _ => shown++;
        // Not every place has this controller. Without one, both settings are skipped.
        place.PictureInPictureController?.PictureNormalizedPosition = new Vector2(0.65f, 0.3f);
        place.PictureInPictureController?.PictureSize = 0.7f;

        // The same video must come back after a photo.
        for (var round = 1; round <= 2; round++)
        {
            place.MediaPlayer.ShowTexture(Load<ISetLocationBackgroundAsset>(background).Texture);
            if (round == 1) TakePicture(place, $"{place.SceneName}-photo");
            place.MediaPlayer.PlayVideo(Load<IVideoClipAsset>(NewVideo()).FilePath, 1);
            _user.WaitUntil(() => shown == round, "the video on the wall");
        }

        TakePicture(place, $"{place.SceneName}-video");
        _assets.Unload(place);
    }

    private void SeekEffects()
    {
        var place = LoadScene(STUDIO);
        foreach (var model in Effects())
        {
            var effect = Load<IVfxAsset>(model);
            place.Attach(place.RepresentedModel.GetDefaultSpawnPosition(), effect);
            _user.Get<VfxBinder>().Setup(effect, _assets.GetActiveAssets<ICharacterAsset>()[0]);
            // The parts are evaluated from left to right: forward to 2 seconds, back to 0.7, and
            // to 2 again. The middle result is dropped, as it only forces the effect to go back in
            // time.
            var (first, _, again) = (ParticlesAt(effect, 2), ParticlesAt(effect, 0.7f), ParticlesAt(effect, 2));
            // Checked before the distances, because Zip would silently pass over surplus particles
            // and Max can't work on an empty sequence.
            Expect(first.Length > 0 && first.Length == again.Length, $"particles of {model.Name} at two seconds");
            Expect(first.Zip(again, Vector3.Distance).Max() < 0.001f, $"that {model.Name} looks the same at the same time");
            if (model.Id == STAR_RING) TakePicture(place, "star-ring");
            _assets.Unload(effect);
            Expect(!place.IsAttached(effect), "that an unloaded effect is forgotten");
        }

        static Vector3[] ParticlesAt(IVfxAsset effect, float time)
        {
            foreach (var component in effect.Components) component.Simulate(time);
            var systems = effect.SceneObject.GetComponentsInChildren<ParticleSystem>();
            // Positions are copied into a new array, so the next Simulate can't change a result
            // that is still to be compared.
            return [.. systems.SelectMany(system => system.Particles.ToArray()).Select(particle => particle.Position)];
        }
    }

    private void LoadAndUnloadEverything()
    {
        // Made once and used in all rounds, so that the models themselves don't add to the growth.
        var models = ModelsOfOtherKinds();
        var (objects, memory) = (0, 0L);
        for (var round = 1; round <= ROUNDS; round++)
        {
            // Goes through the places in turn: round 1 takes place 2, round 5 takes 6, round 6
            // takes 1 and round 7 takes 2 again.
            var former = LoadAndUnload(models, placeId: 1 + round % MESSAGE_ROOM);
            // One collection isn't enough: an object with a finalizer is freed only by a
            // collection after its finalizer has run. The steps let the engine drop what it still
            // holds for a frame.
            for (var i = 0; i < 3; i++)
            {
                _user.Step();
                GC.Collect();
                GC.WaitForPendingFinalizers();
            }

            // A target that is still there after the collections is held by somebody. The names of
            // such types go into the message.
            var kept = former.Select(reference => reference.Target?.GetType().Name).OfType<string>().ToArray();
            Expect(kept.Length == 0, $"that nothing holds on to {string.Join(", ", kept)}");

            // By then every place has been there once, and the caches are full.
            if (round == MESSAGE_ROOM + 1) (objects, memory) = (CountObjects(), GC.GetTotalMemory(forceFullCollection: true));
        }

        // Compares with the state after round 7, so it covers the 13 rounds from 8 to 20.
        var growth = GC.GetTotalMemory(forceFullCollection: true) - memory;
        Console.WriteLine($"objects {objects} → {CountObjects()}, memory {growth / 1024:+0;-0} KB");
        Expect(CountObjects() <= objects, "no objects left behind");
        Expect(growth < MOST_GROWTH, "no memory left behind");
    }

    /// <summary>
    /// Stays a method of its own because its locals hold the assets. Only after it returns, with
    /// nothing but weak references, can the collector free them. Moved into the loop, they could be
    /// kept alive by those very locals.
    /// </summary>
    private WeakReference[] LoadAndUnload(IEntity[] models, long placeId)
    {
        var place = LoadScene(placeId);
        // The filter comes after Load, so every model is loaded, and only effects and captions are
        // attached as well.
        foreach (var asset in models.Select(Load<IAsset>).Where(asset => asset is IVfxAsset or ICaptionAsset))
            place.Attach(place.RepresentedModel.GetDefaultSpawnPosition(), (IAttachableAsset)asset);
        _user.Step();

        var loaded = _assets.GetAllLoadedAssets();
        // Fails as soon as the manager knows a kind of asset that isn't loaded here. A new kind
        // therefore needs a model in ModelsOfOtherKinds.
        Expect(loaded.Select(asset => asset.AssetType).Distinct().Count() == _assets.AssetTypes.Count, "an asset of every kind");
        var meshes = place.Scene.Roots.SelectMany(root => root.GetComponentsInChildren<MeshRenderer>()).Select(renderer => renderer.Mesh!);
        // Runs the lazy query for the meshes now. After unloading, there would be no renderers
        // left to find them by.
        EngineObject[] heavy = [.. meshes, .. loaded.OfType<IPhotoAsset>().Select(photo => photo.Texture!)];
        _assets.UnloadAll();
        _user.Step();
        Expect(heavy.All(engineObject => engineObject.IsDestroyed), "that meshes and textures go with their assets");
        return [.. loaded.Select(asset => new WeakReference(asset))];
    }

    /// <summary>
    /// Gives one garment and one filter a file version that the server doesn't have, and expects
    /// both loads to fail without leaving anything behind. Then the garment gets its files back and
    /// the same character is loaded once more, so a failure must not be remembered.
    /// </summary>
    private void AskForMissingFiles()
    {
        var stranger = _user.Await(_server.GetCharacter(11)).Model!;
        var filter = _user.Await(_server.GetCameraFilterListAsync(null, 10, 0)).Models!.Last().CameraFilterVariants[0];
        var garment = stranger.Wardrobes[0].UmaBundle;
        // Kept for the second try, as the next line overwrites it in the model itself.
        var garmentFiles = garment.Files;
        garment.Files = filter.Files = JsonConvert.DeserializeObject<List<FileInfo>>("""[{"File": "MainFile", "Version": "unknown"}]""");

        foreach (var model in (IEntity[])[stranger, filter])
        {
            string? failure = null;
            _assets.Load(model, onFailed: message => failure = message);
            _user.WaitUntil(() => failure is not null, $"the failure of {model}");
        }

        _user.Step();
        // Checks the finished character mesh as well, since it is not part of the list of loaded
        // assets.
        Expect(_assets.GetAllLoadedAssets().Length == 0 && !_assets.IsCharacterMeshReady(stranger.Id, null), "nothing half made");

        garment.Files = garmentFiles;
        var worn = Load<ICharacterAsset>(stranger).Avatar!.Wardrobe;
        Expect(worn.Count == stranger.Wardrobes.Count, "that the next try dresses the character fully");
    }

    /// <summary>
    /// Gathers the models that LoadAndUnload takes along besides place and characters. It also
    /// writes the files for those made here, and File.Copy refuses to overwrite, so it can run only
    /// once for a data folder.
    /// </summary>
    private IEntity[] ModelsOfOtherKinds()
    {
        var (photo, voice) = (Path.Combine(DataFolder, "photo.png"), Path.Combine(DataFolder, "voice.ogg"));
        var (face, camera) = (Path.Combine(DataFolder, "face.txt"), ContentFolder.PathOf("files/CameraAnimation/1/MainFile.txt"));
        File.WriteAllBytes(photo, new Texture(640, 480).EncodePng());
        File.Copy(ContentFolder.PathOf("world/effects/sounds/rain.ogg"), voice);
        File.WriteAllText(face, "");
        // Models made here have no record on the server. Several share the id -1, which works only
        // as long as assets are told apart by kind too.
        return
        [
            _user.Await(_server.GetBodyAnimationAsync(IDLE)).Model!,
            _user.Await(_server.GetSongsAsync(1, 0)).Models![0],
            _user.Await(_server.GetUserSoundsAsync(1, 0)).Models![0],
            _user.Await(_server.GetTrackDetails(9001)).Model!,
            _user.Await(_server.GetCameraFilterListAsync(null, 1, 0)).Models![0].CameraFilterVariants[0],
            _user.Await(_server.GetSetLocationBackgroundListAsync(1, 0)).Models![0],
            .. Effects(),
            NewCaption(),
            NewVideo(),
            new PhotoFullInfo { Id = -1, Files = LocalFile(photo, FileExtension.Png) },
            new VoiceTrackFullInfo { Id = -1, Files = LocalFile(voice, FileExtension.Ogg) },
            new FaceAnimationFullInfo { Id = -1, Files = LocalFile(face, FileExtension.Txt) },
            new CameraAnimationFullInfo { Id = -1, Files = LocalFile(camera, FileExtension.Txt) },
        ];
    }

    /// <summary>
    /// The text has a tag that is never closed, a line break within it and an emoji, which a plain
    /// caption wouldn't put to the test.
    /// </summary>
    private static CaptionFullInfo NewCaption() => new()
    {
        Id = 1, Text = "Up on the <b>roof\ntonight 🌙", FontSize = 84_000, PositionX = 5000, PositionY = 8200, RotationDegrees = 6000,
        TextColorRgb = "#FFC94A", TextAlignment = CaptionTextAlignment.Center,
    };

    private static VideoClipFullInfo NewVideo() =>
        new() { Id = -1, Files = LocalFile(Path.Combine(ContentFolder.StreamingAssets, "Video/intro.mp4"), FileExtension.Mp4) };

    private VfxInfo[] Effects() => _user.Await(_server.GetVfxListAsync(null, 20, 0, raceId: 1)).Models!;

    /// <summary>A place with all characters on its default position.</summary>
    private ISetLocationAsset LoadScene(long placeId)
    {
        var place = LoadPlace(placeId);
        var position = place.RepresentedModel.GetDefaultSpawnPosition();
        foreach (var (index, character) in LoadCast().Index())
        {
            place.Attach(position, character);
            // Same order as in StandOnEveryPosition: the first in the middle, the others 0.7 to
            // either side.
            character.SceneObject.Transform.LocalPosition = new Vector3((index + 1) % 3 - 1, 0, 0) * 0.7f;
        }

        LookAt(place, position);
        return place;
    }

    private ISetLocationAsset LoadPlace(long id)
    {
        // Names the same three layers that LoadCast gives to the characters. If one changes, the
        // other must follow.
        var args = new SetLocationLoadArgs { PictureInPictureLayerMask = Layers.MaskOf("Character0", "Character1", "Character2") };
        var model = _user.Await(_server.GetSetLocationAsync(id)).Model!;
        var place = _user.Await(Begin<ISetLocationAsset, SetLocationFullInfo, SetLocationLoadArgs>(model, args));
        // LookAt sets the camera by hand, and an active rig could move it away again.
        place.RigBrain.Enabled = false;
        return place;
    }

    /// <summary>
    /// Loads all three at the same time. WhenAll returns them in the order of _cast, whichever is
    /// ready first, so the index still fits the layer.
    /// </summary>
    private ICharacterAsset[] LoadCast() => _user.Await(Task.WhenAll(_cast.Select((character, index) =>
        Begin<ICharacterAsset, CharacterFullInfo, CharacterLoadArgs>(character, new() { Layer = Layers.Find($"Character{index}") }))));

    /// <summary>
    /// For assets that need arguments of their own. It only starts the loading, so that LoadCast
    /// can wait for several at once, and a failure reaches whoever awaits the task as an
    /// IOException.
    /// </summary>
    private Task<TAsset> Begin<TAsset, TEntity, TArgs>(TEntity model, TArgs args)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        var loading = new TaskCompletionSource<TAsset>();
        _assets.Load(model, args, asset => loading.SetResult((TAsset)asset), failure => loading.SetException(new IOException(failure)));
        return loading.Task;
    }

    /// <summary>
    /// Waits until the asset is there, and throws if loading fails or the asset isn't a T.
    /// </summary>
    private T Load<T>(IEntity model)
    {
        var loading = new TaskCompletionSource<T>();
        _assets.Load(model, asset => loading.SetResult((T)asset), failure => loading.SetException(new IOException(failure)));
        return _user.Await(loading.Task);
    }

    private static void LookAt(ISetLocationAsset place, CharacterSpawnPositionInfo position)
    {
        var spot = place.GetCharacterSpawnPositionTransform(position.EngineGuid);
        // Both points are given relative to the spot, so the camera stands 5 units before it
        // whichever way it is turned, and looks slightly down from a height of 1.3 to 1.
        place.Camera.Transform.Position = spot.TransformPoint(new Vector3(0, 1.3f, 5));
        place.Camera.Transform.LookAt(spot.TransformPoint(new Vector3(0, 1, 0)));
    }

    private static void ExpectInPicture(ISetLocationAsset place, ICharacterAsset character, CharacterSpawnPositionInfo position)
    {
        var (eye, face) = (place.Camera.Transform.Position, character.LookAtBoneSceneObject!.Transform.Position);
        // X and Y between 0 and 1 lie within the picture. Z must be positive, as a point behind
        // the camera can have such values too.
        var seen = place.Camera.WorldToViewport(face);
        Expect(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"a face in the picture at {position.Name}");
        // The look-at bone lies in front of the head bone, so it is the nearer one only while the
        // character faces the camera.
        Expect(Vector3.Distance(eye, face) < Vector3.Distance(eye, character.HeadBoneSceneObject!.Transform.Position),
            $"that the face is turned to the camera at {position.Name}");
    }

    private static string PictureFile(string name) => Path.Combine(PicturesOf("assets"), name + ".png");

    private void TakePicture(ISetLocationAsset place, string name)
    {
        // Lets the scene run on briefly, so that changes made just before are visible in the
        // picture.
        _user.Watch(0.3);
        File.WriteAllBytes(PictureFile(name), place.Camera.TakePicture(360, 640).EncodePng());
    }
}
