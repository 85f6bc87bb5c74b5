using Extensions;
using Models;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Ravura.Models.ClientServer.Assets;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>A body animation that has been loaded for a character, and is not given to it yet.</summary>
internal sealed record PreparedAnimation(CharacterController Performer, BodyAnimationInfo Animation, IAsset Asset)
{
    public void Write()
    {
        Performer.SetBodyAnimation(Animation);
        Performer.GetBodyAnimationController()!.ActivationCue = 0;
        Asset.SetActive(true);
    }
}

/// <summary>
/// Gives characters another body animation. One of a group stands for the whole group: its animations are dealt out to all characters in
/// their order, who gather in the default formation. So do two who share a pose.
/// </summary>
internal sealed class BodyAnimationChanger(
    EventChanges changes, IAnimationGroupProvider animationGroupProvider, BodyAnimationForSpawnPositionLoader animationLoader,
    ISpawnFormationProvider formationProvider, CharacterSpawnFormationChanger formationChanger)
{
    public Task<bool> Run(BodyAnimationInfo animation, CharacterController[] performers)
    {
        var ev = changes.Target!;
        return changes.Run(DbModelType.BodyAnimation, animation.Id, async change =>
        {
            await change.Load(animation, new BodyAnimationLoadArgs());
            await change.WaitForTurn();
            return await Prepare(change, animation, [.. performers.Intersect(ev.CharacterController)], ev.GetOrderedCharacterControllers());
        }, prepared => Write(ev, prepared), performers);
    }

    /// <summary>Gives each character its own.</summary>
    public Task<bool> Run(Func<SelectedAnimations> selectAnimations)
    {
        var ev = changes.Target!;
        return changes.Run(DbModelType.BodyAnimation, 0, async change =>
        {
            await change.WaitForTurn();
            return await animationLoader.Load(change, ev, selectAnimations());
        }, prepared => Write(ev, prepared), [.. ev.CharacterController]);
    }

    /// <param name="change">The change that it is a part of.</param>
    /// <param name="animation">What was chosen.</param>
    /// <param name="performers">For whom.</param>
    /// <param name="cast">All who will be in the event.</param>
    public async Task<PreparedAnimation[]> Prepare(
        EventChange change, BodyAnimationInfo animation, CharacterController[] performers, CharacterController[] cast)
    {
        if (animation.BodyAnimationGroupId is not { } groupId || cast.Length == 1)
        {
            var asset = await change.Load(animation, new BodyAnimationLoadArgs());
            return [.. performers.Select(performer => new PreparedAnimation(performer, animation, asset))];
        }

        var group = await animationGroupProvider.GetAnimationGroup(groupId, change.Token)
            ?? throw new InvalidOperationException($"Body animation group {groupId} could not be fetched.");
        return await Task.WhenAll(group.Zip(cast, async (part, performer) =>
            new PreparedAnimation(performer, part, await change.Load(part, new BodyAnimationLoadArgs()))));
    }

    public void Write(Event ev, PreparedAnimation[] animations)
    {
        var stoodWithinReach = CharacterSpawnFormationChanger.ActTogether(ev);
        foreach (var animation in animations) animation.Write();
        var isMadeForSeveral = animations.Any(each => each.Animation.BodyAnimationGroupId is not null)
            || animations.Length > 0 && IsPoseOfTwo(ev);
        if (!isMadeForSeveral)
        {
            if (stoodWithinReach) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
            return;
        }

        formationChanger.Run(formationProvider.GetDefaultSpawnFormationId(ev), ev);
        foreach (var controller in ev.CharacterController) controller.CharacterSpawnPositionId = ev.CharacterSpawnPositionId;
    }

    private static bool IsPoseOfTwo(Event ev) => ev.GetOrderedCharacterControllers() is [var one, var other]
        && one.GetBodyAnimation() is { BodyAnimationCategoryId: BodyAnimationPlayer.POSE_ANIM_CATEGORY_ID } pose
        && other.GetBodyAnimation()?.Id == pose.Id;
}
