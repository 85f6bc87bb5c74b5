/*
 * Moves an event in two steps: Run waits for its turn and loads the animations, then the write
 * step hands all of it to Move. Move can also be called directly, once the event has its new set
 * location. It writes the animations and positions into the event, places characters, captions and
 * effect, and then sets up camera and formation. The order matters, because later steps read from
 * the event what earlier ones have written.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

/// <summary>Moves the characters of an event to another spawn position, and with them its effect, its captions and the camera.</summary>
internal sealed class CharacterSpawnPointChangingAlgorithm(
    EventChanges changes, EventAssetsProvider eventAssetsProvider, IAssetManager assetManager, ICameraSystem cameraSystem,
    EventCameraSetup cameraSetup, CharacterSpawnFormationChanger formationChanger, SpawnFormationProvider formationProvider,
    BodyAnimationForSpawnPositionLoader animationLoader, IBodyAnimationSelector<ChangingSpawnPositionContext> animationSelector,
    NotUsedAssetsUnloader notUsedAssetsUnloader, VfxPlacing vfxPlacing, IMetadataProvider metadata)
{
    /// <inheritdoc cref="Run(CharacterSpawnPositionInfo, Func{SelectedAnimations})"/>
    public Task<DbModelType[]?> Run(CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations) =>
        Run(spawnPosition, allowChangingAnimations ? SelectAnimationsFor(changes.Target!.GetSetLocation(), spawnPosition) : null);

    /// <param name="spawnPosition">One of the event's set location.</param>
    /// <param name="selectAnimations">Null leaves all body animations as they are.</param>
    /// <returns>The kinds of assets that were changed too; null when the change has failed or was dropped.</returns>
    public async Task<DbModelType[]?> Run(CharacterSpawnPositionInfo spawnPosition, Func<SelectedAnimations>? selectAnimations)
    {
        var (ev, alsoChanged) = (changes.Target!, Array.Empty<DbModelType>());
        var isWritten = await changes.Run<Destination?>(DbModelType.CharacterSpawnPosition, spawnPosition.Id, async change =>
        {
            // The position, the set location and the selection are read after the wait, so they
            // fit the event as earlier changes have left it.
            await change.WaitForTurn();
            // The characters are there already; the write step skips the null, and the caller gets
            // an empty array.
            if (spawnPosition.Id == ev.CharacterSpawnPositionId) return null;

            var setLocation = eventAssetsProvider.GetSetLocation(ev)
                ?? throw new InvalidOperationException($"Set location {ev.GetSetLocationId()} is not loaded.");
            return new Destination(setLocation, await animationLoader.Load(change, ev, selectAnimations?.Invoke()));
        }, next =>
        {
            if (next is null) return;

            // The former position is read here, before Move overwrites its id in the event.
            Move(ev, next.SetLocation, spawnPosition, ev.CurrentCharacterSpawnPosition(), next.Animations);
            if (next.Animations.Length > 0) alsoChanged = [DbModelType.BodyAnimation];
        });
        return isWritten ? alsoChanged : null;
    }

    /// <summary>What suits the new position is only decided when it is called.</summary>
    public Func<SelectedAnimations> SelectAnimationsFor(SetLocationFullInfo setLocation, CharacterSpawnPositionInfo spawnPosition)
    {
        var ev = changes.Target!;
        return () =>
        {
            // The selector holds one context at a time, so Setup and Select stay together.
            animationSelector.Setup(new ChangingSpawnPositionContext(ev, ev.GetSetLocation(), setLocation, spawnPosition.Id));
            return animationSelector.Select();
        };
    }

    /// <summary>The set location is the event's already.</summary>
    public void Move(
        Event ev, ISetLocationAsset setLocation, CharacterSpawnPositionInfo next, CharacterSpawnPositionInfo former,
        PreparedAnimation[] animations)
    {
        // Must be asked first, while the event still has its former position and formation.
        var keepsFormation = KeepsFormation(ev, former, next);
        // Written before Spread, which asks the event whether it has an animation for several
        // characters.
        foreach (var animation in animations) animation.Write();
        ev.CharacterSpawnPositionId = next.Id;
        var staysTogether = Spread(ev, next, keepsFormation);

        var characters = eventAssetsProvider.GetCharacters(ev);
        IAttachableAsset[] captions = [.. eventAssetsProvider.GetLoadedAssets(ev, DbModelType.Caption).Cast<IAttachableAsset>()];
        // What still hangs on another set location is freed before it is attached to this one.
        assetManager.DetachFromOtherSetLocations(setLocation, [.. characters, .. captions]);
        setLocation.PlaceEach(ev, characters);
        setLocation.Attach(next, captions);
        vfxPlacing.Place(ev);

        MoveCamera(setLocation, next);
        // Even a kept formation gives way to the default one when it is made for another number of
        // characters.
        ev.CharacterSpawnPositionFormationId = keepsFormation ? FindFittingFormation(ev) : formationProvider.GetDefaultSpawnFormationId(ev);
        // Characters who stand on separate positions of a group need no formation.
        if (staysTogether) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        cameraSetup.ChangeDistance(ev, former, next);
        // Comes last, when the event names what it uses after the move.
        notUsedAssetsUnloader.UnloadNotUsedAssets(ev);
    }

    /// <returns>Whether all share the one spawn position.</returns>
    private static bool Spread(Event ev, CharacterSpawnPositionInfo spawnPosition, bool keepsFormation)
    {
        var controllers = ev.GetOrderedCharacterControllers();
        var group = ev.GetSetLocation().GetGroupOf(spawnPosition);
        // With three characters and a group of four, each can have its own position. With four
        // characters and a group of three, all go to the one that was chosen.
        var maySpread = spawnPosition.AllowUsingSubSpawnPositions && group.Length >= controllers.Length;
        var staysTogether = !maySpread || keepsFormation || ev.HasSetupMultiCharacterAnimation();
        foreach (var (index, controller) in controllers.Index())
        {
            controller.CharacterSpawnPositionId = staysTogether ? spawnPosition.Id : group[index].Id;
        }

        return staysTogether;
    }

    /// <summary>
    /// The heading and the anchor are taken from the new spawn point before the focus is recentred,
    /// so that the camera settles around the new place and not the old one.
    /// </summary>
    private void MoveCamera(ISetLocationAsset setLocation, CharacterSpawnPositionInfo spawnPosition)
    {
        var spawnPoint = setLocation.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid);
        cameraSetup.TakeCamera(setLocation, spawnPosition);
        cameraSystem.UpdateFollowingState();
        cameraSystem.SetHeadingBias(spawnPoint.EulerAngles.Y);
        cameraSystem.SetCameraAnchor(spawnPoint);
        cameraSystem.RecenterFocus();
    }

    /// <summary>
    /// A stored formation for three stays with three characters; with two, or without a stored one,
    /// the default is taken.
    /// </summary>
    private long FindFittingFormation(Event ev)
    {
        var stored = ev.CharacterSpawnPositionFormationId is { } id ? formationProvider.GetSpawnPositionFormation(id) : null;
        return stored?.CharacterCount == ev.GetUniqueCharactersCount() ? stored.Id : formationProvider.GetDefaultSpawnFormationId(ev);
    }

    /// <summary>
    /// Decides whether the characters stay in formation on one position, or may spread over a
    /// group. The first rule that fits wins: a next position without a movement type keeps the
    /// formation, a type that does not support formations ends it, and a former position without a
    /// type keeps it.
    /// </summary>
    private bool KeepsFormation(Event ev, CharacterSpawnPositionInfo former, CharacterSpawnPositionInfo next)
    {
        if (next.MovementTypeId is not { } nextTypeId) return true;
        if (!GetMovementType(nextTypeId).SupportFormation) return false;
        if (former.MovementTypeId is not { } formerTypeId) return true;

        // Between positions of the same movement type, a formation that is just the default is not
        // worth keeping, so the characters may spread. One that differs from the default is kept
        // if the type supports it.
        var hasDefault = ev.CharacterSpawnPositionFormationId == formationProvider.GetDefaultSpawnFormationId(ev);
        if (formerTypeId == nextTypeId && hasDefault) return false;

        return GetMovementType(formerTypeId).SupportFormation;
    }

    /// <summary>
    /// The start pack must be loaded by now, and an unknown id throws.
    /// </summary>
    private MovementType GetMovementType(long id) => metadata.MetadataStartPack!.MovementTypes.First(type => type.Id == id);

    /// <summary>
    /// What the load step hands to the write step.
    /// </summary>
    private sealed record Destination(ISetLocationAsset SetLocation, PreparedAnimation[] Animations);
}
