using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Plays an effect. One that belongs to a body animation starts and stops at fixed times of each of its loops.</summary>
internal sealed class VfxAssetPlayer(AnimatorMonitorProvider monitorProvider) : GenericTimeDependAssetPlayer<IVfxAsset>
{
    private AnimatorMonitor? _monitor;

    public BodyAnimationAndVfxDto? Link => Target.RepresentedModel.BodyAnimationAndVfx;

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
        if (Link is not null) StopComponents();
        SimulateComponents(StartTime);
        Target.EnableAudio(false);
    }

    protected override void OnPlay()
    {
        if (Link is { } link)
        {
            PlayWithBodyAnimation(link);
            return;
        }

        PlayComponents();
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
        if (!monitorProvider.TryGetMonitor(animationId, out _monitor))
        {
            Log.Error($"[{nameof(VfxAssetPlayer)}] AnimatorMonitor for BodyAnimation {animationId} is not found");
            return;
        }

        if (StartTime > 0)
        {
            StopComponents();
            SimulateComponents(StartTime % _monitor.CurrentLength);
        }

        _monitor.AddTimeTrigger(animationId, link.StartTime?.ToKilo() ?? 0, PlayComponents);
        var runsThroughout = link is { StartTime: null, EndTime: null };
        if (!runsThroughout) _monitor.AddTimeTrigger(animationId, link.EndTime?.ToKilo() ?? 0, StopComponents);
        Target.EnableAudio(true);
    }

    private void RemoveTimeTriggers()
    {
        _monitor?.RemoveTimeTriggers(Link!.BodyAnimation.Id);
        _monitor = null;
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
        var cue = player.Link is { } link
            ? ev.GetCharacterBodyAnimationControllersWithAnimationId(link.BodyAnimation.Id).FirstOrDefault()?.ActivationCue
            : ev.GetVfxController()!.ActivationCue;
        if (cue is { } start) player.SetStartTime(start.ToKilo());
    }
}
