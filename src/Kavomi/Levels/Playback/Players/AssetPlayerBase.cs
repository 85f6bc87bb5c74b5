/*
 * Gives asset players their common life cycle: the public calls record whether the player is
 * playing and then run the subclass's own step. SetTarget must come before the other calls and
 * Cleanup ends the use, since they add and remove the handler on the asset. Once the asset is
 * destroyed, playing, pausing, resuming, stopping and simulating do nothing.
 */
using Extensions;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal abstract class AssetPlayerBase<TAsset> : IAssetPlayer where TAsset : class, IAsset
{
    private bool _isTargetGone;

    public DbModelType TargetType => Target.AssetType;

    public long AssetId => Target.Id;

    public IAsset TargetAsset => Target;

    public bool IsPlaying { get; private set; }

    protected TAsset Target { get; private set; } = null!;

    public virtual void SetTarget(IAsset target)
    {
        Target = (TAsset)target;
        Target.Destroyed += OnTargetDestroyed;
    }

    public void Play() => Switch(isPlaying: true, OnPlay);

    public void Pause() => Switch(isPlaying: false, OnPause);

    public void Resume() => Switch(isPlaying: true, OnResume);

    public void Stop() => Switch(isPlaying: false, OnStop);

    public void Simulate(float time)
    {
        if (!_isTargetGone) OnSimulate(time);
    }

    public virtual void Cleanup() => Target.Destroyed -= OnTargetDestroyed;

    protected virtual void OnSimulate(float time) { }

    protected abstract void OnPlay();

    protected virtual void OnPause() { }

    protected virtual void OnResume() { }

    protected virtual void OnStop() { }

    private void Switch(bool isPlaying, Action step)
    {
        if (_isTargetGone) return;

        // Set before the step, so that the subclass already sees the new state while it runs.
        IsPlaying = isPlaying;
        step();
    }

    /// <summary>An edit unloads the asset that it replaces, while its player is still among those of the event.</summary>
    private void OnTargetDestroyed(long id)
    {
        // Has to come before the flag is set, or Switch would return early and OnStop would not
        // run.
        if (IsPlaying) Stop();
        _isTargetGone = true;
    }
}

internal abstract class GenericTimeDependAssetPlayer<TAsset> : AssetPlayerBase<TAsset>, ITimeDependAssetPlayer where TAsset : class, IAsset
{
    protected float StartTime { get; private set; }

    public void SetStartTime(float startTime) => StartTime = startTime;
}
