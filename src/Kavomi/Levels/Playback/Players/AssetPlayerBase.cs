using Extensions;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal abstract class AssetPlayerBase<TAsset> : IAssetPlayer where TAsset : class, IAsset
{
    public DbModelType TargetType => Target.AssetType;

    public long AssetId => Target.Id;

    public IAsset TargetAsset => Target;

    public bool IsPlaying { get; private set; }

    protected TAsset Target { get; private set; } = null!;

    public virtual void SetTarget(IAsset target) => Target = (TAsset)target;

    public void Play()
    {
        IsPlaying = true;
        OnPlay();
    }

    public void Pause()
    {
        IsPlaying = false;
        OnPause();
    }

    public void Resume()
    {
        IsPlaying = true;
        OnResume();
    }

    public void Stop()
    {
        IsPlaying = false;
        OnStop();
    }

    public abstract void Simulate(float time);

    public virtual void Cleanup() { }

    protected abstract void OnPlay();

    protected virtual void OnPause() { }

    protected virtual void OnResume() { }

    protected virtual void OnStop() { }
}

internal abstract class GenericTimeDependAssetPlayer<TAsset> : AssetPlayerBase<TAsset>, ITimeDependAssetPlayer where TAsset : class, IAsset
{
    protected float StartTime { get; private set; }

    public void SetStartTime(float startTime) => StartTime = startTime;
}
