/*
 * Adding, replacing and removing a character each run as a change in two steps. The first fetches
 * and loads what is needed, waits for its turn and checks the event, but leaves its records alone;
 * the second writes the controllers and ends in Arrange, which places the characters and sets
 * layers, animations and formation. A swap loads nothing and just passes the places around. The
 * sequence numbers of the controllers are the order that places and layers follow, so they must be
 * right before Arrange is called.
 */
using Common;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Adds and replaces the characters of an event, and keeps their numbers, spawn positions and layers in order.</summary>
internal sealed class CharactersChanger(
    EventChanges changes, IAssetManager assetManager, AvatarHelper avatarHelper, ILayerManager layerManager, ICameraSystem cameraSystem,
    BodyAnimationChanger bodyAnimationChanger, IAnimationGroupProvider animationGroupProvider,
    BodyAnimationForNewCharacterLoader newCharacterAnimationLoader,
    DefaultBodyAnimationForSpawnPositionLoader defaultAnimationLoader, ISpawnFormationProvider formationProvider,
    CharacterSpawnFormationChanger formationChanger, VfxPlacing vfxPlacing)
{
    /// <returns>Null when the change has failed or was dropped.</returns>
    public async Task<ICharacterAsset?> SpawnCharacter(Chosen<CharacterFullInfo> chosen)
    {
        var (ev, spawned) = (changes.Target!, (ICharacterAsset?)null);
        await changes.Run(DbModelType.Character, chosen.Id, async change =>
        {
            var character = await chosen.Fetch(change.Token);
            var asset = (ICharacterAsset)await change.Load(character, new CharacterLoadArgs());
            await change.WaitForTurn();
            // Checked after the wait, because earlier changes may have brought in the same
            // character or filled the event meanwhile.
            RequireAbsence(character, ev);
            if (ev.GetUniqueCharactersCount() >= Constants.CHARACTERS_IN_EVENT_MAX)
                throw new InvalidOperationException($"The event has no room for character {character.Id}.");

            var controller = GetControllerForNewCharacter(character, ev);
            return (Asset: asset, Controller: controller, Animations: await PrepareAnimations(change, ev, controller));
        }, next =>
        {
            // Those who are there already are spread over the group before the newcomer looks for
            // a free position. Two characters who both stand on 10, with a group of 10, 11 and 12,
            // go to 10 and 11, and the newcomer gets 12.
            UpdateCharacterSpawnPositions(ev);
            next.Controller.CharacterSpawnPositionId = FindFreeSpawnPosition(ev);
            ev.CharacterController.Add(next.Controller);
            next.Asset.SetActive(true);
            // Chosen after the newcomer was added, so that it fits the new number of characters.
            ev.CharacterSpawnPositionFormationId = formationProvider.GetDefaultSpawnFormationId(ev);
            Arrange(ev, next.Animations, isInFormation: ShouldUseSpawnFormation(ev));
            spawned = next.Asset;
        }, chosen.Id);
        return spawned;
    }

    /// <summary>The old character stays until the new one, who comes in its own clothes, can take the place.</summary>
    /// <returns>Null when the change has failed or was dropped.</returns>
    public async Task<ICharacterAsset?> ReplaceCharacter(
        CharacterFullInfo oldCharacter, Chosen<CharacterFullInfo> chosen, bool unloadReplaced)
    {
        var (ev, shown) = (changes.Target!, (ICharacterAsset?)null);
        await changes.Run(DbModelType.Character, chosen.Id, async change =>
        {
            var newCharacter = await chosen.Fetch(change.Token);

            // A new look of the same character is only built when the old one is gone.
            var isSame = newCharacter.Id == oldCharacter.Id;
            if (isSame && unloadReplaced) Unload(oldCharacter);

            var asset = (ICharacterAsset)await change.Load(newCharacter, new CharacterLoadArgs());
            await change.WaitForTurn();
            // The same character in a new look is in the event already, so the check would refuse
            // it.
            if (!isSame) RequireAbsence(newCharacter, ev);
            // Looked up after the wait; First throws when the old character has left the event by
            // then.
            var replaced = ev.CharacterController.First(each => each.CharacterId == oldCharacter.Id);
            return (Asset: asset, Character: newCharacter, Controller: replaced);
        }, next =>
        {
            // An outfit change that is still under way belongs to the old character, and must not
            // be written after the outfit is cleared below.
            changes.Drop(DbModelType.Outfit, oldCharacter.Id);
            next.Controller.SetCharacter(next.Character);
            next.Controller.SetOutfit(null);
            // Asked after the controller has its new character. For a new look of the same
            // character the controller is still found, so the asset that was just loaded is
            // neither unloaded nor hidden.
            if (ev.GetCharacterControllerByCharacterId(oldCharacter.Id) is null)
            {
                if (unloadReplaced) Unload(oldCharacter);
                else assetManager.GetActiveAssetOfType<ICharacterAsset>(oldCharacter.Id)?.SetActive(false);
            }

            next.Asset.SetActive(true);
            // No animations are passed, since the new character takes over the controller with the
            // animation it has.
            Arrange(ev, [], isInFormation: ev.AreCharactersOnTheSameSpawnPosition());
            shown = next.Asset;
        }, oldCharacter.Id);
        return shown;
    }

    /// <summary>The last character of an event stays.</summary>
    /// <returns>False when the change has failed or was dropped.</returns>
    public async Task<bool> RemoveCharacter(CharacterFullInfo character)
    {
        var ev = changes.Target!;
        if (ev.CharactersCount() < 2) return false;

        return await changes.Run(DbModelType.Character, character.Id, async change =>
        {
            await change.WaitForTurn();
            var removed = ev.CharacterController.First(each => each.CharacterId == character.Id);
            CharacterController[] others = [.. ev.GetOrderedCharacterControllers().Where(each => each != removed)];
            // Checked again after the wait: two removals asked for at once on a pair both pass the
            // first check, and the second one has to stop here.
            if (others.Length == 0) throw new InvalidOperationException("An event needs a character.");

            // The animations are prepared for those who stay while the removed character is still
            // in the event, so a failure up to here leaves the event complete.
            return (Controller: removed, Animations: await PrepareAnimationsForRest(change, ev, others));
        }, next =>
        {
            changes.Drop(DbModelType.Outfit, character.Id);
            assetManager.Unload(character);
            ev.CharacterController.Remove(next.Controller);
            ev.UpdateCharacterSequenceNumbers();
            // The removed controller is out of the event when the others are renumbered, so it
            // still has its old number to compare with.
            UpdateTargetCharacterSequenceNumber(ev, next.Controller.ControllerSequenceNumber);
            UpdateCharacterSpawnPositions(ev);
            // Chosen after the removal, for the number of characters who are left.
            ev.CharacterSpawnPositionFormationId = formationProvider.GetDefaultSpawnFormationId(ev);
            Arrange(ev, next.Animations, isInFormation: ev.AreCharactersOnTheSameSpawnPosition());
        }, character.Id);
    }

    /// <summary>
    /// Each character moves on to the place of the next one. A part in a move for several is made for its place, and stays there; any other
    /// move goes with the character.
    /// </summary>
    /// <returns>False when it was dropped.</returns>
    public Task<bool> SwapCharacters() => changes.Arrange(_ => Task.FromResult(changes.Target!), ev =>
    {
        var actors = ev.GetOrderedCharacterControllers();
        var actTogether = CharacterSpawnFormationChanger.ActTogether(ev);
        // A copy of all places is needed, because the loop overwrites the controllers that it
        // would otherwise read from.
        var places = Array.ConvertAll(
            actors, actor => (actor.ControllerSequenceNumber, actor.CharacterSpawnPositionId, Move: actor.GetBodyAnimation()));
        // With the numbers 0, 1 and 2, the characters get 1, 2 and 0; the remainder takes the last
        // one back to the first place.
        for (var i = 0; i < actors.Length; i++)
        {
            (actors[i].ControllerSequenceNumber, actors[i].CharacterSpawnPositionId, var move) = places[(i + 1) % places.Length];
            if (actTogether) actors[i].SetBodyAnimation(move!);
        }

        // The numbers have changed but the list has not, so it is sorted anew.
        ev.CharacterController = [.. ev.GetOrderedCharacterControllers()];
        // On a shared position it is the formation that sets the characters apart; otherwise each
        // one has to be moved to its own position.
        if (ev.AreCharactersOnTheSameSpawnPosition()) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        else PlaceEach(ev);
    });

    private static void RequireAbsence(CharacterFullInfo character, Event ev)
    {
        if (ev.GetCharacterControllerByCharacterId(character.Id) is not null)
            throw new InvalidOperationException($"Character {character.Id} is in the event already.");
    }

    private static CharacterController GetControllerForNewCharacter(CharacterFullInfo character, Event ev)
    {
        // The newcomer starts as a copy of the first character's controller, and so has a position
        // and an animation even if none is found for it. The id, number, character and outfit must
        // not be shared, so they are set anew.
        var controller = ev.GetOrderedCharacterControllers()[0].Clone();
        controller.Id = 0;
        // Numbers start at 0, so the count is the next free one: after 0 and 1 comes 2.
        controller.ControllerSequenceNumber = ev.CharactersCount();
        controller.SetCharacter(character);
        controller.SetOutfit(null);
        return controller;
    }

    private static long FindFreeSpawnPosition(Event ev)
    {
        // When the whole group is taken, the newcomer shares the event's main position.
        var taken = ev.CharacterController.Select(each => each.CharacterSpawnPositionId).ToArray();
        return ev.GetSpawnPositionGroup().FirstOrDefault(position => !taken.Contains(position.Id))?.Id ?? ev.CharacterSpawnPositionId;
    }

    /// <summary>
    /// Gives the characters the positions of the group in their order. Zip ends with the shorter
    /// side, so with four characters and a group of three the fourth stays where it was.
    /// </summary>
    private static void UpdateCharacterSpawnPositions(Event ev)
    {
        if (!ev.CurrentCharacterSpawnPosition().AllowUsingSubSpawnPositions) return;

        foreach (var (controller, position) in ev.GetOrderedCharacterControllers().Zip(ev.GetSpawnPositionGroup()))
        {
            controller.CharacterSpawnPositionId = position.Id;
        }
    }

    /// <summary>The camera stays with its character, or goes to the one before the removed one.</summary>
    private static void UpdateTargetCharacterSequenceNumber(Event ev, int removedNumber)
    {
        // With target 2, removing 1 gives 1; with target 0, removing 2 changes nothing. Removing 0
        // while it is the target gives 0, since Max keeps it from turning into -1, which would
        // mean the whole group. A negative target stays as it is until one character is left, who
        // then becomes the target.
        var target = ev.TargetCharacterSequenceNumber;
        if (ev.GetUniqueCharactersCount() == 1) target = ev.GetFirstCharacterController()!.ControllerSequenceNumber;
        else if (target >= removedNumber) target = Math.Max(target - 1, 0);
        ev.TargetCharacterSequenceNumber = target;
    }

    /// <summary>
    /// A formation is needed where the characters cannot stand on separate positions of a group,
    /// and is kept where one is applied already.
    /// </summary>
    private static bool ShouldUseSpawnFormation(Event ev)
    {
        var spawnPosition = ev.CurrentCharacterSpawnPosition();
        return !spawnPosition.HasGroup() || !spawnPosition.AllowUsingSubSpawnPositions || ev.IsFormationApplied();
    }

    /// <summary>An animation for several has no part for a newcomer, so all get another one.</summary>
    private async Task<PreparedAnimation[]> PrepareAnimations(EventChange change, Event ev, CharacterController newcomer)
    {
        CharacterController[] cast = [.. ev.GetOrderedCharacterControllers(), newcomer];
        try
        {
            // A temporary event holds the cast, so the question can be asked before the newcomer
            // is added. The newcomer is a copy of the first controller and counts with its
            // animation.
            if (new Event { CharacterController = [.. cast] }.HasSetupMultiCharacterAnimation())
                return await PrepareDefaultAnimation(change, ev, cast);

            // Null means that no animation was found, and the newcomer keeps the copied one.
            var animation = await newCharacterAnimationLoader.Fetch(ev, change.Token);
            return animation is null ? [] : await bodyAnimationChanger.Prepare(change, animation, [newcomer], cast);
        }
        catch (InvalidOperationException exception)
        {
            // Without it the character does the same as the first one.
            Log.Exception(exception);
            return [];
        }
    }

    /// <summary>Those who stay may have lost a partner that their animation needs.</summary>
    private async Task<PreparedAnimation[]> PrepareAnimationsForRest(EventChange change, Event ev, CharacterController[] others)
    {
        var rest = new Event { CharacterController = [.. others] };
        var partners = rest.GetCharacterCountUsedTheSameMultiCharacterAnimation();
        // Without performers of an animation for several, nothing can be lost. A single performer
        // matters only when nobody else is left: the survivor of a pair goes on to the comparison
        // below.
        if (partners == 0 || (partners == 1 && others.Length > 1)) return [];

        try
        {
            var group = await animationGroupProvider.GetAnimationGroup(rest.GetMultiCharacterAnimationGroupId(), change.Token);
            // A group of three with two characters left does not match, so both get the default
            // animation. The same happens when the group could not be fetched and is null.
            return group?.Length == rest.GetUniqueCharactersCount() ? [] : await PrepareDefaultAnimation(change, ev, others);
        }
        catch (InvalidOperationException exception)
        {
            // The character goes all the same.
            Log.Exception(exception);
            return [];
        }
    }

    /// <summary>
    /// The whole cast gets the one animation, so it is passed both as those who change and as all
    /// who take part.
    /// </summary>
    private async Task<PreparedAnimation[]> PrepareDefaultAnimation(EventChange change, Event ev, CharacterController[] cast) =>
        await bodyAnimationChanger.Prepare(change, await defaultAnimationLoader.Fetch(ev, change.Token), cast, cast);

    /// <summary>
    /// The camera lets go of its look-at target first, as that may be part of the character about
    /// to be unloaded.
    /// </summary>
    private void Unload(CharacterFullInfo character)
    {
        cameraSystem.ForgetLookAtTarget();
        assetManager.Unload(character);
    }

    /// <summary>
    /// Returns the active characters for the layers that Arrange sets. They are returned even if
    /// the set location is not loaded, in which case none of them is moved.
    /// </summary>
    private ICharacterAsset[] PlaceEach(Event ev)
    {
        var characters = assetManager.GetActiveAssets<ICharacterAsset>();
        assetManager.GetActiveAssetOfType<ISetLocationAsset>(ev.GetSetLocationId())?.PlaceEach(ev, characters);
        return characters;
    }

    /// <summary>
    /// The common end of a change of characters. The event must have its final controllers,
    /// numbers, positions and formation id by now. The formation runs after the placing, because it
    /// arranges characters who were put on one position, and the effect follows when they stand
    /// where they belong.
    /// </summary>
    private void Arrange(Event ev, PreparedAnimation[] animations, bool isInFormation)
    {
        var characters = PlaceEach(ev);
        foreach (var controller in ev.CharacterController)
        {
            // The layer depends on the sequence number, so it is set again for all after each
            // change; a controller without an active character is passed over.
            var layer = layerManager.GetCharacterLayer(controller.ControllerSequenceNumber);
            characters.FirstOrDefault(character => character.Id == controller.CharacterId)?.SetLayer(layer);
        }

        bodyAnimationChanger.Write(ev, animations);
        if (isInFormation) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        vfxPlacing.Place(ev);
        avatarHelper.UnloadAllUmaBundles();
    }
}
