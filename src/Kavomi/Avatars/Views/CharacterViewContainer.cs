/*
 * Builds characters' bodies and caches them by character and outfit. GetView returns a loaded view
 * or calls SpawnView, which tries a baked body from the server first and builds one from the
 * recipe if that yields nothing. Both ways measure the body and fill a SpawnedViewData, which
 * GetView wraps and adds to _loadedViews. A released view stays in that list, parked under the
 * hidden holder, until Unload or Dispose destroys it and its Destroyed event removes it. With
 * _optimizeMemory set, _loadingCount makes recipe builds wait for each other.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Files;
using Engine.Rendering;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using SharedAssetBundleScripts.Runtime.Character;

namespace Modules.KavomiUMA.ViewManagement;

/// <summary>Builds characters' bodies, and keeps each for whoever asks for the same character in the same outfit.</summary>
public sealed class CharacterViewContainer(AvatarHelper avatarHelper, IStorageRavura ravura, ICharacterEditor characterEditor) : IDisposable
{
    /// <summary>
    /// Milliseconds between two looks at whether another build has finished.
    /// </summary>
    private const int POLL = 25;
    private const string HEAD = "Head";
    private const string ANIMATOR_CONTROLLER = "Animator/CharacterController";

    private readonly List<CharacterView> _loadedViews = [];
    private SceneObject? _holder;
    private int _loadingCount;
    private bool _optimizeMemory;

    /// <summary>What hangs here is not drawn.</summary>
    private Transform Holder
    {
        get
        {
            // Made on first use; it survives scene loads, and so do the views parked under it.
            if (_holder == null)
            {
                _holder = new SceneObject("CharacterViewHolder");
                _holder.SetActive(false);
                _holder.SurviveSceneLoads();
            }

            return _holder!.Transform;
        }
    }

    /// <exception cref="OperationCanceledException">It was cancelled.</exception>
    /// <exception cref="InvalidOperationException">The character could not be built.</exception>
    public async Task<CharacterView> GetView(CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token = default)
    {
        // Views in use match as well as parked ones, so callers asking for the same pair share one
        // body. A null outfit id matches only a view in the character's own clothes.
        if (_loadedViews.Find(known => IsOf(known, character.Id, outfit?.Id)) is { } loaded) return loaded;

        var data = await SpawnView(character, outfit, token);
        data.SceneObject!.Name = $"CharacterView {character.Id}/{outfit?.Id}";
        var view = new CharacterView(character.Id, outfit, data);
        _loadedViews.Add(view);
        // Release has already hidden and detached the view when this runs; the holder then carries
        // it over scene changes.
        view.Released += released => released.SceneObject.SetParent(Holder);
        view.Destroyed += destroyed => _loadedViews.Remove(destroyed);
        return view;
    }

    public bool HasPreparedView(long characterId, long? outfitId) => _loadedViews.Exists(view => IsOf(view, characterId, outfitId));

    public IReadOnlyCollection<CharacterView> GetLoadedViewsList() => _loadedViews;

    /// <summary>
    /// Copied into an array first, because each Destroy removes its view from the list being
    /// searched.
    /// </summary>
    public void UnloadAllCharacterViews(long characterId) => Unload([.. _loadedViews.Where(view => view.CharacterId == characterId)]);

    public void Unload(CharacterView[] views)
    {
        foreach (var view in views)
        {
            // Only a body built from a recipe has an avatar whose resources must be given back,
            // and that comes before its scene object is destroyed.
            if (view is { ViewType: ViewType.GeneratedRuntime, Avatar: { } avatar }) avatarHelper.ReleaseAvatarResources(avatar);
            view.Destroy();
        }

        // Beside the running scene: a collection that waits for its end would hold up the frame.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>Slower, but one body at a time and no bundle longer than needed.</summary>
    public void SetOptimizeMemory(bool enable)
    {
        if (enable == _optimizeMemory) return;

        // Only a warning: the value changes anyway, and builds under way read it at their next
        // wait or after their load.
        if (_loadingCount > 0) Log.Warning("There are characters loading while trying to change memory optimization setting");
        _optimizeMemory = enable;
    }

    /// <summary>What is parked here outlives its scene otherwise.</summary>
    public void Dispose()
    {
        foreach (var view in _loadedViews.ToArray()) view.Destroy();
        if (_holder != null) _holder!.Destroy();
    }

    private static bool IsOf(CharacterView view, long characterId, long? outfitId) =>
        view.CharacterId == characterId && view.OutfitId == outfitId;

    /// <summary>Height and width of the whole body with what it wears, at rest.</summary>
    public static (float Height, float Width) Measure(SceneObject view)
    {
        var renderers = view.GetComponentsInChildren<SkinnedMeshRenderer>(true).Where(renderer => renderer.Mesh is not null).ToArray();
        if (renderers.Length == 0) throw new InvalidOperationException($"{view.Name} has no body.");

        var bounds = renderers.Aggregate(
            Bounds.EMPTY, (all, renderer) => all.Including(renderer.Mesh!.Bounds.Min).Including(renderer.Mesh.Bounds.Max));
        var top = GetTop(view.Transform.FindDeep(HEAD), renderers[0].Mesh!, bounds.Max.Y);
        // The first bone's scale turns mesh units into world units: a mesh from 0 to 2 on Y at a
        // scale of 0.9 gives 1.8.
        var scale = renderers[0].Bones[0].WorldScale;
        return ((top - bounds.Min.Y) * scale.Y, (bounds.Max.X - bounds.Min.X) * scale.X);
    }

    /// <summary>Small people have larger heads than the mesh, and what grows there stands higher.</summary>
    private static float GetTop(Transform? head, Mesh mesh, float top)
    {
        // IndexOf gives a negative number for a missing bone; the top of the mesh then stands
        // unchanged.
        if (head is null || Array.IndexOf(mesh.BoneNames, HEAD) is not (>= 0 and var index)) return top;

        // A bind pose leads from mesh space to the bone's space, so its inverse tells where the
        // head bone sits in the mesh.
        Matrix4x4.Invert(mesh.BindPoses[index], out var atRest);
        var neck = atRest.Translation.Y;
        // Only what is above the bone is scaled: with neck 1.5, top 1.8 and a head scale of 1.2
        // the top becomes 1.5 + 0.3 × 1.2 = 1.86.
        return neck + (top - neck) * head.LocalScale.Y;
    }

    private async Task<SpawnedViewData> SpawnView(CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token)
    {
        foreach (var bakedView in character.BakedViews?.Where(view => view.OutfitId == outfit?.Id) ?? [])
        {
            // A baked view without a suitable file is passed over for the next one, but a file
            // that gives no body ends the search and the recipe is used.
            if (bakedView.Files?.Find(file => file.Platform == Platform.Android) is not { } file) continue;

            var data = await SpawnBakedView(bakedView, file, token);
            if (data.SceneObject is not null) return data;
            break;
        }

        return await SpawnViewBasedOnUmaData(character, outfit, token);
    }

    private async Task<SpawnedViewData> SpawnBakedView(BakedView bakedView, FileInfo file, CancellationToken token)
    {
        var result = await ravura.GetCharacterBakedView(bakedView, file, cacheFile: true, token);
        // The default value has a null SceneObject, which tells SpawnView to fall back to the
        // recipe.
        if (!result.IsSuccess || result.Object is not AssetBundle bundle) return default;

        var templates = await bundle.LoadAllAsync<SceneObject>();
        var view = templates is [var template, ..] ? template.Copy() : null;
        // After the copy is made; what was loaded from the bundle stays, as the copy still uses
        // it.
        bundle.Unload(withObjects: false);
        if (view is null) return default;

        if (view.GetComponent<BakedViewRoot>()?.HairRoot is { } hairRoot) hairRoot.AddComponent<SpringBones>().Root = hairRoot;
        // Measured before the animator is advanced, while the bones are as the template has them.
        var (height, width) = Measure(view);
        if (view.GetComponent<Animator>() is { } animator)
        {
            animator.Controller = Resources.Load<AnimatorController>(ANIMATOR_CONTROLLER);
            animator.Advance(1);
        }

        return new SpawnedViewData(null, view, bakedView.HeelsHeight, height, width, ViewType.Baked);
    }

    private async Task<SpawnedViewData> SpawnViewBasedOnUmaData(
        CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token)
    {
        using var bundles = avatarHelper.UseBundles();
        // Getting no avatar counts as being cancelled.
        var avatar = await characterEditor.CreateNewAvatar(character.GenderId, token) ?? throw new OperationCanceledException(token);
        try
        {
            while (_optimizeMemory && _loadingCount > 0) await Task.Delay(POLL, token);

            // No await lies between the check above and this line, so while builds run on one
            // thread, only one waiter gets through at a time.
            _loadingCount++;
            try
            {
                // Only now: whoever had the turn before has been dressed.
                characterEditor.SetTargetAvatar(avatar);
                await characterEditor.LoadCharacter(character, outfit, token);
                // Looked at once more, in case the load ended normally although the token was
                // cancelled.
                token.ThrowIfCancellationRequested();
                if (!avatar.Data.IsValid) throw new InvalidOperationException($"Character {character.Id} could not be built.");

                if (_optimizeMemory) characterEditor.UnloadNotUsedUmaBundles();
            }
            finally
            {
                // Done on failure too: a count left above zero would keep later builds waiting
                // without end while memory is being saved.
                _loadingCount--;
            }

            var (height, width) = Measure(avatar.SceneObject);
            return new SpawnedViewData(
                avatar, avatar.SceneObject, characterEditor.GetHeelsHeight(avatar), height, width, ViewType.GeneratedRuntime);
        }
        catch
        {
            // No CharacterView owns the avatar yet, so a failed or cancelled build must remove it
            // here.
            avatar.SceneObject.Destroy();
            throw;
        }
    }
}
