namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A crossing of two ways where those who turn have their green together with the others.</summary>
[Downloadable]
public sealed class TogetherArrowSemaphoreSystem : StandardSemaphoreSystem
{
    protected override void Blink(bool isLit)
    {
        base.Blink(isLit);
        if (CurrentFlickType == FlickType.CarGreen) Array.ForEach(CurCarLights, light => light.ChangeArrowEmission(isLit));
    }

    protected override void BeginGreen(ViewCarSemaphore light)
    {
        base.BeginGreen(light);
        light.ChangeArrow(true);
    }

    protected override void EndGreen(ViewCarSemaphore light)
    {
        light.ChangeArrow(false);
        base.EndGreen(light);
    }
}
