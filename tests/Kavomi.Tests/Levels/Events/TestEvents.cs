/*
 * Builds events from linked records, so that editing code can be tested without loading assets.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests;

/// <summary>Events as records alone, without any asset.</summary>
internal static class TestEvents
{
    /// <summary>
    /// The cast is numbered from 0 in the order given, so (1, 400), (2, null) become numbers 0 and
    /// 1, of which only the first has an outfit. Without a cast the event has no characters.
    /// </summary>
    public static Event Of(int sequence = 1, long setLocationId = 1, params (long Id, long? OutfitId)[] cast)
    {
        var ev = new Event { LevelSequence = sequence, CameraController = [new CameraController()] };
        ev.SetSetLocation(new SetLocationFullInfo { Id = setLocationId, CharacterSpawnPosition = [] });
        foreach (var (number, (id, outfitId)) in cast.Index())
        {
            var controller = new CharacterController { ControllerSequenceNumber = number };
            controller.SetCharacter(new CharacterFullInfo { Id = id });
            controller.SetOutfit(outfitId is { } outfit ? new OutfitFullInfo { Id = outfit } : null);
            controller.SetBodyAnimationController(new CharacterControllerBodyAnimation());
            // Animation 201 is the same for the whole cast.
            controller.SetBodyAnimation(new BodyAnimationInfo { Id = 201 });
            ev.CharacterController.Add(controller);
        }

        return ev;
    }
}
