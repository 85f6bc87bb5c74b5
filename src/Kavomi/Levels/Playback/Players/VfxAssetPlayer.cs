using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Plays an effect. One that follows a body animation starts and stops at fixed times of each of its loops.</summary>
internal sealed class VfxAssetPlayer(AnimatorMonitorProvider monitorProvider) : GenericTimeDependAssetPlayer<IVfxAsset>
{
    /// <summary>Seconds until confetti, snow and petals have come down to the ground. Nobody wants to wait for them.</summary>
    private const float FALL = 5;

    private BodyAnimationAndVfxDto? _link;
    private (AnimatorMonitor Monitor, long AnimationId)? _followed;

    /// <summary>One that follows a character leaves its traces on a way that only playing can show.</summary>
    private bool FillsPlace => _link is null && string.IsNullOrEmpty(Target.RepresentedModel.AnchorPoint);

    private float ShownTime => FillsPlace ? StartTime + FALL : StartTime;

    /// <param name="link">Null for an effect that plays freely.</param>
    public void Follow(BodyAnimationAndVfxDto? link) => _link = link;

    public override void SetTarget(IAsset target)
    {
        base.SetTarget(target);
        Target.UnloadStarted += RemoveTimeTriggers;
    }

    public override void Cleanup()
    {
        Target.UnloadStarted -= RemoveTimeTriggers;
        RemoveTimeTriggers();
        base.Cleanup();
    }

    protected override void OnSimulate(float time)
    {
        if (_link is not null) StopComponents();
        SimulateComponents(ShownTime);
        Target.EnableAudio(false);
    }

    protected override void OnPlay()
    {
        // The live scene's effect may have been running for long; a take and its film begin alike.
        if (FillsPlace) SimulateComponents(ShownTime);

        if (_link is { } link) PlayWithBodyAnimation(link);
        else PlayComponents();
        Target.EnableAudio(true);
    }

    protected override void OnPause()
    {
        foreach (var component in Target.Components) component.Pause();
        Target.EnableAudio(false);
        Target.Stopwatch.Stop();
    }

    protected override void OnResume()
    {
        Target.Stopwatch.Start();
        foreach (var component in Target.Components) component.Resume();
        Target.EnableAudio(true);
    }

    protected override void OnStop()
    {
        Target.EnableAudio(false);
        RemoveTimeTriggers();
    }

    private void PlayWithBodyAnimation(BodyAnimationAndVfxDto link)
    {
        RemoveTimeTriggers();
        var animationId = link.BodyAnimation.Id;
        if (!monitorProvider.TryGetMonitor(animationId, out var monitor))
        {
            Log.Error($"[{nameof(VfxAssetPlayer)}] AnimatorMonitor for BodyAnimation {animationId} is not found");
            return;
        }

        _followed = (monitor, animationId);
        if (StartTime > 0)
        {
            StopComponents();
            SimulateComponents(StartTime % monitor.CurrentLength);
        }

        monitor.AddTimeTrigger(animationId, link.StartTime?.ToKilo() ?? 0, PlayComponents);
        var runsThroughout = link is { StartTime: null, EndTime: null };
        if (!runsThroughout) monitor.AddTimeTrigger(animationId, link.EndTime?.ToKilo() ?? 0, StopComponents);
    }

    private void RemoveTimeTriggers()
    {
        if (_followed is { } followed) followed.Monitor.RemoveTimeTriggers(followed.AnimationId);
        _followed = null;
    }

    private void PlayComponents()
    {
        foreach (var component in Target.Components) component.Play();
    }

    private void StopComponents()
    {
        foreach (var component in Target.Components) component.Stop();
    }

    private void SimulateComponents(float time)
    {
        foreach (var component in Target.Components) component.Simulate(time);
    }
}

internal sealed class VfxPlayerSetup : GenericSetup<VfxAssetPlayer>
{
    protected override void SetupPlayer(VfxAssetPlayer player, Event ev)
    {
        var link = ev.GetAnimationOfVfx();
        var cue = link is null
            ? ev.GetVfxController()!.ActivationCue
            : ev.GetCharacterBodyAnimationControllersWithAnimationId(link.BodyAnimation.Id)[0].ActivationCue;
        player.Follow(link);
        player.SetStartTime(cue.ToKilo());
    }
}
