/*
 * Plays one body animation in step on a group of characters and starts the monitor of each, so
 * that effects can follow the animation. BodyAnimationPlayerSetup passes in the start time, the
 * spawn point and the characters; OnPlay then prepares the animators, places a pose and, if
 * enabled, begins restarting walkers. The characters may be exchanged while it plays. Stop and
 * Cleanup both end the monitoring and the restarting.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using static Ravura.Models.ServerConstants;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Makes all characters of an event who share a body animation perform it.</summary>
internal sealed class BodyAnimationPlayer(
    IMetadataProvider metadata, IEventEditor eventEditor, EventChanges changes, AnimatorMonitorProvider monitorProvider)
    : GenericTimeDependAssetPlayer<IBodyAnimationAsset>
{
    public const long POSE_ANIM_CATEGORY_ID = 6;

    private const string STATE = "Idle";

    /// <summary>Poses are made for two who stand side by side.</summary>
    private static readonly FormationSlot[] POSE_SLOTS = [new(Right: 0.5f), new(Right: -0.5f)];

    private readonly AnimationRestarter _animationRestarter = new(eventEditor, changes);
    /// <summary>
    /// Built from the first usable character's controller and then shared by all, which is how
    /// UpdatePlayedCharacters recognises somebody who still performs this animation.
    /// </summary>
    private AnimatorOverrideController? _overrideController;
    private ICharacterAsset[] _characters = [];
    private CharacterController[] _controllers = [];
    private Transform? _spawnPositionTransform;
    /// <summary>
    /// Read in OnPlay alone, so a change made during play waits for the next Play.
    /// </summary>
    private bool _restartEnabled;

    private BodyAnimationInfo Model => Target.RepresentedModel;

    private float Length => Target.BodyAnimation.Length;

    /// <summary>
    /// Null when the model has no movement type; an id that the metadata lacks makes First throw.
    /// </summary>
    private MovementType? MovementType =>
        Model.MovementTypeId is { } id ? metadata.MetadataStartPack!.MovementTypes.First(type => type.Id == id) : null;

    public override void SetTarget(IAsset target)
    {
        base.SetTarget(target);
        Target.UnloadStarted += StopMonitoring;
    }

    /// <summary>Characters that join while it plays fall into step with the others.</summary>
    public void SetCharacters(ICharacterAsset[] characters, CharacterController[] controllers)
    {
        // Has to run before the fields change: newcomers are those missing from the old list, and
        // they take their time from its members. If A and B play and B and C are passed, only C is
        // started, and B goes on undisturbed.
        if (IsPlaying) UpdatePlayedCharacters([.. characters.ExceptBy(_characters.Select(each => each.Id), each => each.Id)]);
        (_characters, _controllers) = (characters, controllers);

        // An animation that runs on into another event finds everybody put back into their formation.
        if (IsPlaying) AdjustPositionForAnimation();
    }

    /// <param name="transform">Null where everybody stands as the user has chosen, which a pose must not change.</param>
    public void SetSpawnPositionTransform(Transform? transform) => _spawnPositionTransform = transform;

    /// <summary>Keeps walking characters from leaving the scene.</summary>
    public void SetAutoRestarting(bool enabled) => _restartEnabled = enabled;

    protected override void OnSimulate(float time)
    {
        foreach (var character in _characters)
        {
            if (SetupAnimator(character) is not { } animator) continue;

            // Wraps as a loop does: a start of 1 second plus a time of 5 in a 4-second animation
            // gives the pose at 2 seconds.
            Pose(animator, (StartTime + time) % Length);
            // Holds the simulated pose still; Prepare sets the speed back to 1 when the animation
            // is played.
            animator.Speed = 0;
        }
    }

    public override void Cleanup()
    {
        _animationRestarter.StopRestarting();
        Target.UnloadStarted -= StopMonitoring;
        StopMonitoring();
        base.Cleanup();
    }

    protected override void OnPlay()
    {
        Prepare(_characters, StartTime % Length);
        AdjustPositionForAnimation();
        // Comes after the placing, because the restarter records where everybody stands at this
        // moment.
        if (_restartEnabled && Model.MovementTypeId == MetaData.LOCOMOTION_MOVEMENT_TYPE_ID) _animationRestarter.SetupRestarting(_characters);
    }

    /// <summary>
    /// Speed 0 holds the pose, so OnResume goes on from the same point. The monitors keep tracking,
    /// but the animator's time stands still and no new trigger comes due.
    /// </summary>
    protected override void OnPause() => SetSpeed(0);

    protected override void OnResume() => SetSpeed(1);

    protected override void OnStop()
    {
        StopMonitoring();
        _animationRestarter.StopRestarting();
    }

    private static void Pose(Animator animator, float seconds)
    {
        animator.PlayInFixedTime(STATE, 0, seconds);
        animator.Advance(0);
    }

    private void Prepare(ICharacterAsset[] characters, float seconds)
    {
        foreach (var character in characters)
        {
            if (SetupAnimator(character) is not { } animator) continue;

            // True only for a known movement type that does not depend on heels; without a type
            // the pattern fails and the heels still count.
            character.IgnoreHeightHeels = MovementType is { DependsOnCharacterHeelsHeight: false };
            animator.Speed = 1;
            Pose(animator, seconds);

            // An effect that follows this animation may come later, and its record of the animation does not say so.
            monitorProvider.GetOrAddMonitor(character).StartMonitoring(AssetId, seconds, Length);
        }
    }

    private Animator? SetupAnimator(ICharacterAsset character)
    {
        // Null tells the callers to skip this character, while the others still perform.
        if (character.Animator is not { Controller: { } controller } animator || animator == null) return null;

        animator.Overrides = _overrideController ??= new AnimatorOverrideController(controller) { [STATE] = Target.BodyAnimation };
        return animator;
    }

    private void AdjustPositionForAnimation()
    {
        // Places are changed for a pose with exactly two characters; a single one or a group of
        // three stays put.
        if (Model.BodyAnimationCategoryId != POSE_ANIM_CATEGORY_ID || _characters.Length != POSE_SLOTS.Length) return;
        if (_spawnPositionTransform is not { } spawnPoint) return;

        foreach (var controller in _controllers)
        {
            if (_characters.FirstOrDefault(each => each.Id == controller.CharacterId) is not { } character) continue;

            // Sequence numbers 0 and 1 pick the slots at 0.5 and -0.5. Two characters may still
            // carry numbers such as 0 and 2, and the one with 2 then merely turns as the spawn
            // point does.
            var number = controller.ControllerSequenceNumber;
            if (number < POSE_SLOTS.Length) POSE_SLOTS[number].Place(character, spawnPoint);
            else character.SceneObject.Transform.Rotation = spawnPoint.Rotation;
        }
    }

    private void UpdatePlayedCharacters(ICharacterAsset[] newcomers)
    {
        var leader = _characters.FirstOrDefault(character => character.Animator?.Overrides == _overrideController);
        // If the leader is 3 seconds in, the newcomers begin at 3 seconds; with no leader they
        // begin at the wrapped start time.
        Prepare(newcomers, leader?.PlaybackTime ?? StartTime % Length);
    }

    private void SetSpeed(float speed)
    {
        foreach (var character in _characters) character.Animator?.Speed = speed;
    }

    /// <summary>A character may have gone over to another player's animation, whose monitoring goes on.</summary>
    private void StopMonitoring()
    {
        foreach (var character in _characters)
        {
            if (monitorProvider.TryGetMonitorByCharacterId(character.Id, out var monitor) && monitor.AnimationId == AssetId)
            {
                monitor.StopMonitoring();
            }
        }
    }
}

internal sealed class BodyAnimationPlayerSetup(EventAssetsProvider eventAssets) : GenericSetup<BodyAnimationPlayer>
{
    protected override void SetupPlayer(BodyAnimationPlayer player, Event ev)
    {
        var controllers = ev.GetCharacterControllersWithBodyAnimationId(player.AssetId);
        var characters = eventAssets.GetCharacters(ev).Where(character => controllers.Any(each => each.CharacterId == character.Id));
        // The first controller's cue serves the whole group, and without controllers the start is
        // 0. Start time and spawn point are set before the characters, because SetCharacters uses
        // both at once when the player is already playing.
        player.SetStartTime(controllers.FirstOrDefault()?.GetBodyAnimationController()!.ActivationCue.ToKilo() ?? 0);
        player.SetSpawnPositionTransform(ev.IsFormationApplied() ? null
            : eventAssets.GetSetLocation(ev)?.GetCharacterSpawnPositionTransform(ev.CurrentCharacterSpawnPosition().EngineGuid));
        player.SetCharacters([.. characters], controllers);
    }
}
