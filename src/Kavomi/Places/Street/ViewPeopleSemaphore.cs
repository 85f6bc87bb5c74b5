/*
 * Passes each switch of the green lamp on to the listeners of OnPeopleGreenChanged, after the lamp
 * itself is set.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A traffic light for those who walk.</summary>
[Downloadable]
public sealed class ViewPeopleSemaphore : TLGraphicsControl
{
    public event Action<bool>? OnPeopleGreenChanged;

    public override void ChangeGreen(bool greenState)
    {
        base.ChangeGreen(greenState);
        OnPeopleGreenChanged?.Invoke(greenState);
    }
}
