/*
 * Builds one scene out of the loading, camera, layer and formation services and keeps what is in
 * it: place, position, characters and formation. OpenAsync has to finish first, as it fetches the
 * metadata, sets up the camera and loads the characters. ShowPlace, ShowFormation and Dance each
 * change one part and then call Arrange, which puts characters, props and camera in order again.
 * Assets are loaded through Await, which makes a task of the callbacks; a failed load comes out as
 * an IOException.
 */
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.CameraManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Kavomi.Stage;

/// <summary>A place with up to three characters and the camera on them, made of the services that the level editor uses.</summary>
public sealed class StageSet(
    IAssetManager assets,
    ICameraSystem cameras,
    ICameraTemplatesManager templates,
    CameraSettingProvider cameraSettings,
    ICameraFocusAnimationCurveProvider focusCurves,
    ISpawnFormationCameraAngleProvider angles,
    IFormation[] formations,
    ILayerManager layers,
    VfxBinder vfxBinder,
    IDataFetcher dataFetcher,
    IClientServerRavura ravura)
{
    public const long RACE_ID = 1;

    private static readonly long[] CAST = [10, 12, 1011];

    private ICharacterAsset[] _characters = [];
    /// <summary>
    /// Single matches the one character that OpenAsync puts into Cast; ShowFormation changes both
    /// together.
    /// </summary>
    private long _formationId = FormationType.Single.GetId();

    public event Action? PlaceChanged;

    public ISetLocationAsset? Place { get; private set; }

    /// <summary>Where in the place the characters stand.</summary>
    public CharacterSpawnPositionInfo Position { get; private set; } = null!;

    /// <summary>The characters that are in the picture.</summary>
    public ICharacterAsset[] Cast { get; private set; } = [];

    /// <summary>
    /// Readable only once the metadata has been fetched, which OpenAsync waits for.
    /// </summary>
    public IEnumerable<CameraAnimationTemplate> CameraMoves =>
        dataFetcher.MetadataStartPack!.CameraCategories.SelectMany(category => category.CameraAnimationTemplates);

    /// <summary>Fetches the catalogue and builds the characters.</summary>
    public async Task OpenAsync()
    {
        var fetched = new TaskCompletionSource();
        // The handlers stay attached, so they use the Try forms: a later fetch that raises either
        // event again finds the task completed and changes nothing.
        dataFetcher.OnDataFetched += () => fetched.TrySetResult();
        dataFetcher.OnFetchFailed += reason => fetched.TrySetException(new IOException(reason));
        dataFetcher.Fetch();
        await fetched.Task;

        cameraSettings.Initialize(dataFetcher.SpawnPositionSpaceSizes);
        templates.SetupCameraAnimationTemplates(CameraMoves, CameraMoves.First().Id);
        cameras.Initialize();
        cameras.SetFocusPointAdjustmentCurve(focusCurves.GetAnimationCurve(RACE_ID));
        (cameras.LookAt, cameras.Follow) = (true, true);

        var answer = await ravura.GetCharacters(CAST);
        // WhenAll keeps the order of the models, so _characters[0] is the one loaded with index 0
        // and its layer. An answer without models ends the opening with the server's message.
        var loaded = await Task.WhenAll((answer.Models ?? throw new IOException(answer.ErrorMessage)).Select((model, index) =>
            Load(model, new CharacterLoadArgs { Layer = layers.GetCharacterLayer(index) })));
        _characters = [.. loaded.Cast<ICharacterAsset>()];
        Cast = _characters[..1];
    }

    public async Task ShowPlace(SetLocationFullInfo model, CharacterSpawnPositionInfo position)
    {
        var args = new SetLocationLoadArgs { PictureInPictureLayerMask = layers.GetCharacterLayers() };
        (var former, Place, Position) = (Place, (ISetLocationAsset)await Load(model, args), position);
        Arrange();
        // Unloaded only after Arrange has attached the characters to the new place. If the load
        // gave back the same asset, as may be when just the position differs, it has to stay.
        if (former is not null && !ReferenceEquals(former, Place)) assets.Unload(former);
        PlaceChanged?.Invoke();
    }

    /// <summary>
    /// Takes the first characters of those loaded: with a count of 2, Arrange shows the first two
    /// and hides the rest. A count above the number loaded throws.
    /// </summary>
    public void ShowFormation(CharacterSpawnPositionFormation formation)
    {
        (_formationId, Cast) = (formation.Id, _characters[..formation.CharacterCount]);
        Arrange();
    }

    public async Task Dance(BodyAnimationInfo model)
    {
        var move = await Load<IBodyAnimationAsset>(model);
        // Those out of the picture get the clip as well, so that a larger formation later finds
        // them with the same move. The former clips are unloaded only when no character holds them
        // any more.
        foreach (var character in _characters) character.Animator!.Clip = move.BodyAnimation;
        assets.UnloadAll(DbModelType.BodyAnimation, [move]);
        Arrange();
    }

    /// <summary>Shows this asset in place of all others of its kind; null shows none.</summary>
    public async Task<IAsset?> Exchange(DbModelType kind, IEntity? model)
    {
        // Loads before it unloads, so a failed load leaves the present asset in place.
        var asset = model is null ? null : await Load<IAsset>(model);
        assets.UnloadAll(kind, asset is null ? null : [asset]);
        AttachProps();
        return asset;
    }

    public void MoveCamera(long templateId)
    {
        // Has to come first, since CurrentTemplateClip is read right after it to get the clip and
        // its speed.
        templates.ChangeTemplateAnimation(templateId);
        var clip = templates.CurrentTemplateClip;
        cameras.SetPlaybackSpeed(clip.DefaultSpeed);
        cameras.PlayTemplate(clip);
    }

    /// <summary>Goes on with the chosen move from where the camera is to begin.</summary>
    public void RestartCameraMove() => MoveCamera(templates.CurrentTemplateClip.Id);

    public async Task<T> Load<T>(IEntity model) where T : IAsset =>
        (T)await Await((onLoaded, onFailed, onCancelled) => assets.Load(model, onLoaded, onFailed, onCancelled));

    /// <summary>
    /// The load must report exactly one end, once: a second SetResult or SetException would throw.
    /// A cancelled load makes the waiting caller throw a TaskCanceledException.
    /// </summary>
    private static Task<IAsset> Await(Action<Action<IAsset>, Action<string>, Action> load)
    {
        var loading = new TaskCompletionSource<IAsset>();
        load(loading.SetResult, failure => loading.SetException(new IOException(failure)), loading.SetCanceled);
        return loading.Task;
    }

    private Task<IAsset> Load<TEntity, TArgs>(TEntity model, TArgs args)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new() =>
        Await((onLoaded, onFailed, onCancelled) => assets.Load(model, args, onLoaded, onFailed, onCancelled));

    /// <summary>
    /// Without a place it does nothing, so a formation or dance chosen early is only remembered
    /// until ShowPlace calls this. The characters are placed before the camera is aimed, because
    /// its targets are taken from them.
    /// </summary>
    private void Arrange()
    {
        if (Place is null) return;

        var point = Place.GetCharacterSpawnPositionTransform(Position.EngineGuid);
        Place.Attach(Position, _characters);
        foreach (var character in _characters) character.SetActive(Cast.Contains(character));
        formations.First(formation => formation.Id == _formationId).Run(Cast, point);
        AttachProps();
        AimCamera(Place, point);
    }

    private void AttachProps()
    {
        // Attaching starts from the assets active now, so it is repeated after each exchange and
        // arrangement. The effects are bound to the first of the cast, whoever that is.
        Place?.Attach(Position, [.. assets.GetActiveAssets<IVfxAsset>(), .. assets.GetActiveAssets<ICaptionAsset>()]);
        foreach (var effect in assets.GetActiveAssets<IVfxAsset>()) vfxBinder.Setup(effect, Cast[0]);
    }

    private void AimCamera(ISetLocationAsset place, Transform point)
    {
        cameras.SetCameraComponents(place.Camera, place.RigBrain);
        cameras.ChangeCameraSetting(cameraSettings.GetSettingWithSpawnPositionId(Position.SpawnPositionSpaceSizeId));
        cameras.SetCameraAnchor(point);
        cameras.SetHeadingBias(point.EulerAngles.Y);
        cameras.SetLookAtGroupMembers(Cast.Select(character => character.LookAtBoneSceneObject!.Transform));
        cameras.SetFollowGroupMembers(Cast.Select(character => character.SceneObject.Transform));
        cameras.SetGroupTargets();
        cameras.SetupCameraSettingsStartValues();

        // Those who stand behind each other are seen from the side.
        if (_formationId == FormationType.TrioQueue.GetId()) cameras.Set(CameraAnimationProperty.AxisX, angles.GetAngle(_formationId, 1));
        cameras.RecenterFocus();
        cameras.FocusOnTargetForce();
        // The restart that follows begins from this saved state; saved later, the move would start
        // from the former view.
        templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        RestartCameraMove();
    }
}
